#include "game/round/boxes/SpecialBoxes.h"

#include "game/collection/BoxTypes.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/effects/Dropshadow.h"
#include "game/foundation/effects/ParticleManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/GameManager.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/WeaponAbilityHandler.h"
#include "game/round/weapons/WeaponManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(BoxDefault);
COMPONENT(BoxScore);
COMPONENT(BoxWithIcon);
COMPONENT(BoxWithParticles);
COMPONENT(CurrencyBox);
COMPONENT(BoxGold);
COMPONENT(BoxSpecialXP);
COMPONENT(BoxAmmunition);
COMPONENT(BoxExplosion);
COMPONENT(WeaponBoxPowerup);

// --- score

void BoxScore::ResetBox() {
    Box::ResetBox();
    Write(scoreLabel, std::to_string(Score()));
}

// --- fire and smoke

void BoxWithParticles::ShowAdditionalElements() {
    for (Ref<engine::Particles> each : additonalElements) each->Play();
}
void BoxWithParticles::HideAdditionalElements() {
    for (Ref<engine::Particles> each : additonalElements) {
        each->StopEmitting();
        each->Clear();
    }
}

std::vector<Object*> BoxWithParticles::AdditionalElements() const {
    std::vector<Object*> all;
    for (Ref<engine::Particles> each : additonalElements) all.push_back(each->object);
    return all;
}

// --- gold and star XP

void CurrencyBox::ResetBox() {
    BoxWithIcon::ResetBox();
    amountToDrop = AmountToDrop(Random::Int(CurrentBoxData()->GetBoxLevelable()->GetCurrentLevelData().stats.Reward()));
    bool doubled = DoubleCurrencyManager::Active() == Currency() && CurrentCustomization();
    if (doubled) SetPicture(CurrentCustomization()->DoubleCurrencySpecialSprite());
    if (dropshadow) dropshadow->RefreshSprite();
}

void CurrencyBox::Reward() {
    if (!alreadyGrantedReward) {
        std::string gained = ExtensionMethods::FormatWithSeparators(Pay(amountToDrop));
        AddPopupData(PopupData(RewardPopup()).SetTextPopup("+" + gained));
    }
    ShowCurrency();
    BoxWithIcon::Reward();
}

void CurrencyBox::RewardNothing() {
    ShowCurrency();
    BoxWithIcon::RewardNothing();
}

void CurrencyBox::ShowCurrency() {
    bool doubled = DoubleCurrencyManager::Active() == Currency();
    ParticleManager::Instance()->InstantiateParticleEffect(Particles(doubled), object->Position());
}

int BoxGold::AmountToDrop(int byChance) const {
    const WeaponStats* weapon = WeaponManager::Instance()->CurrentLevelWeaponStats();
    return weapon ? RoundUp(weapon->CurrencyMultiplier() * static_cast<float>(byChance)) : byChance;
}

int BoxGold::Pay(int amount) { return GoldManager::Instance()->AddValueIngame(amount); }

int BoxSpecialXP::Pay(int amount) {
    return static_cast<int>(SpecialLevelManager::Instance()->AddIngameXP(static_cast<float>(amount)));
}

// --- ammunition

void BoxAmmunition::ResetBox() {
    Box::ResetBox();
    AddPopupData(PopupData(PopupType::Powerup).SetTextPopup("+ " + popupText.Value()));
}

void BoxAmmunition::Reward() {
    if (!alreadyGrantedReward) {
        BulletManager::Instance()->AddBullet(bulletAmount);
        Sounds()->PlayAudioClip(rewardSound);
    }
    Box::Reward();
}

// --- explosion

void BoxExplosion::ClearAir() {
    Sounds()->PlayAudioClip(rewardSound);
    BoxSpawnManager::Instance()->RemoveAllBoxes(BoxSpawnManager::Source::ExplosionBox);
}

void BoxExplosion::Reward() {
    if (!alreadyGrantedReward) ClearAir();
    BoxWithParticles::Reward();
}

void BoxExplosion::RewardNothing() {
    ClearAir();
    BoxWithParticles::RewardNothing();
}

// --- power-ups

void WeaponBoxPowerup::ResetBox() {
    BoxPowerup::ResetBox();
    AddPopupData(PopupData(PopupType::Powerup).SetTextPopup("+ " + WeaponToSpawn()->UnlockableName().Value()));
    for (Ref<Sprite> icon : {weaponIconSpriteRenderer, iconShadowSpriteRenderer}) {
        icon->picture = WeaponToSpawn()->PreviewImage();
        icon->visible = !GameManager::IsInSandbox();  // where it brings none
    }
}

void WeaponBoxPowerup::DisableReward() {
    disableReward = true;
    RemovePopupData(PopupType::Powerup);
}

void WeaponBoxPowerup::Reward() {
    if (!disableReward && !WeaponAbilityHandler::IsAbilityActive && !alreadyGrantedReward) {
        Sounds()->PlayAudioClip(rewardSound);
        WeaponManager::Instance()->WillSwitchWeapon(WeaponToSpawn()->GetSelectedOrDefaultWeaponCustomization());
        InvokePowerupCollectedEvent();
    }
    BoxPowerup::Reward();
}

}  // namespace Zandrel

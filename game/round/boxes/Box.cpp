#include "game/round/boxes/Box.h"

#include "game/collection/BoxTypes.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/effects/Dropshadow.h"
#include "game/foundation/effects/ParticleManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/BoxManager.h"
#include "game/round/CameraShake.h"
#include "game/round/CameraZoom.h"
#include "game/round/FreezeManager.h"
#include "game/round/GameManager.h"
#include "game/round/IngameScoreMultiplier.h"
#include "game/round/Lesson.h"
#include "game/round/PopupManager.h"
#include "game/round/SandboxSessionStateManager.h"
#include "game/round/ScoreManager.h"
#include "game/round/boxes/BoxBurn.h"
#include "game/round/boxes/BoxCollisionForwarder.h"
#include "game/round/boxes/BoxExplosionSoundManager.h"
#include "game/round/boxes/BoxSlowmotion.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/IBullet.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(Box);
COMPONENT(BoxPowerup);

namespace {
constexpr float kXpPerBox = 2;
constexpr float kWhiteSeconds = 0.03f, kSquashedSeconds = 0.04f, kCalmSeconds = 0.15f;
constexpr Vec2 kSquash{1.15f, 0.85f};
constexpr Colour kWhite{8, 8, 8};  // a picture is white from there on
}  // namespace

// --- creation and reuse

void Box::OnCreated() {
    sprite = object->Find<Sprite>();
    dropshadow = object->Find<Dropshadow>();
    collision = object->Find<BoxCollisionForwarder>();
    boxBurn = object->Find<BoxBurn>();
    body = object->Find<Body>();
    specialCollisionHandler = object->Find<ISpecialBoxCollisionHandler>();
    activeArmorMode = armorMode;
    RememberOriginal();
}

void Box::RememberOriginal() {
    original.removeLive = removeLive;
    original.scale = object->Scale();
    original.gravityScale = body->GravityScale();
    original.mass = body->Mass();
    original.damping = body->Damping();
    if (!boxIcon) return;
    original.iconPosition = boxIcon->LocalPosition();
    original.iconScale = boxIcon->Scale();
}

void Box::ResetBox() {
    removed = destructionProcessed = markedForDestroy = isArmored = false;
    alreadyGrantedBullet = alreadyGrantedReward = false;
    destroyReason = BoxDestroyReason::Default;
    destroyTextPopupData.clear();
    returnToPoolAction = {};
    removeLive = original.removeLive;
    float size = BoxSpawnManager::Instance()->BoxSize();
    object->SetScale(original.scale * size);
    object->SetPose(PosedBy::Touch, {});
    body->SetVelocity({});
    body->SetSpin(0);
    body->SetGravityScale(original.gravityScale);
    body->SetMass(original.mass);
    body->SetDamping(original.damping);
    PutOnSkin();
    UpdateScore();
    ShowAdditionalElements();
    if (dropshadow) {
        dropshadow->SetOffsetScale(size);
        dropshadow->RefreshSprite();
    }
    if (collision) collision->ResetCollision();
    if (specialCollisionHandler) specialCollisionHandler->ResetState();
    if (boxBurn) boxBurn->ResetBurn();
    for (Ref<FreezeEffect> ice : object->FindAllInChildren<FreezeEffect>(true)) Destroy(ice->object);
    for (Ref<BoxSlowmotion> slow : object->FindAll<BoxSlowmotion>()) Destroy(slow);
}

float Box::GetScoreFactor() const {
    return boxData ? boxData->GetBoxLevelable()->GetCurrentLevelData().stats.ScoreFactor() : 1;
}

void Box::UpdateScore() {
    const WeaponStats* weapon = WeaponManager::Instance()->CurrentLevelWeaponStats();
    if (!weapon || GameManager::IsInComboMode()) return;
    scoreOnDestroy = RoundUp(GetScoreFactor() * static_cast<float>(weapon->ScoreStats()));
}

// --- its skin

void Box::PutOnSkin() {
    explosionTemplate = backupExplosionTemplate;
    particleTemplate = backupParticleTemplate;
    material = backupMaterial;
    currentCustomization = GetBoxCustomizationToUse();
    ApplyCustomization();
    if (sprite) boxSprite = sprite->picture;
}

Ref<BoxCustomization> Box::GetBoxCustomizationToUse() const {
    if (boxType == BoxType::Event || !boxData) return {};
    Ref<SandboxSessionStateManager> sandbox = SandboxSessionStateManager::Instance();
    Ref<BoxCustomization> chosen =
        sandbox ? sandbox->GetSelectedSandboxBoxCustomization(boxData) : Ref<BoxCustomization>();
    return chosen ? chosen : boxData->GetSelectedOrDefaultBoxCustomization();
}

void Box::ApplyCustomization() {
    if (!currentCustomization) return Log::Message("Skipping ApplyCustomization for: " + object->Name());
    const std::vector<Ref<Picture>>& pictures = currentCustomization->SpriteList();
    if (sprite && !pictures.empty()) sprite->picture = pictures.size() > 1 ? Random::Of(pictures) : pictures.front();
    if (boxIcon) {
        boxIcon->SetLocalPosition(original.iconPosition + currentCustomization->OffsetIcon());
        boxIcon->SetScale(original.iconScale * currentCustomization->IconScale());
    }
    explosionTemplate = currentCustomization->ExplosionTemplate();
    particleTemplate = currentCustomization->ParticleTemplate();
    material = currentCustomization->Material();
    ApplyCollisionHandler(currentCustomization->BoxCollisionHandler());
}

void Box::ApplyCollisionHandler(const Class* type) {
    Ref<Component> present = specialCollisionHandler.As<Component>();
    if (present && &present->GetClass() != type) {
        specialCollisionHandler->ResetState();
        Destroy(present);
        specialCollisionHandler = {};
    }
    if (type && !specialCollisionHandler)
        specialCollisionHandler = object->Add(*type).As<ISpecialBoxCollisionHandler>();
}

int Box::SetSortingOrder(int sortingOrder) {
    if (dropshadow) dropshadow->SetSortingOrder(sortingOrder);
    if (!sprite) return sortingOrder;
    object->SetOrder(++sortingOrder);
    for (Object* each : AdditionalElements()) each->SetOrder(++sortingOrder);
    return sortingOrder;
}

void Box::ShowAdditionalElements() {
    for (Object* each : AdditionalElements()) each->SetActive(true);
}
void Box::HideAdditionalElements() {
    for (Object* each : AdditionalElements()) each->SetActive(false);
}

// --- armour

void Box::SetArmorMode(BoxArmorMode mode) {
    if (armorMode != BoxArmorMode::PreventArmor) activeArmorMode = mode;
}

void Box::ApplyArmorCheck() {
    if (activeArmorMode == BoxArmorMode::PreventArmor || !currentCustomization) return;
    Ref<ArmoredBoxData> armour = currentCustomization->GetArmoredBoxData();
    Ref<BoxSpawnManager> boxes = BoxSpawnManager::Instance();
    float chance = boxes->WantedArmoredBoxChance.Or(boxes->ArmoredBoxChance());
    bool wears = activeArmorMode == BoxArmorMode::ForceArmor || (chance > 0 && chance >= Random::Float(0, 1));
    if (!wears || !armour) return;
    isArmored = true;
    if (sprite) sprite->picture = armour->ArmoredSprite();
    HideAdditionalElements();
    if (dropshadow) dropshadow->RefreshSprite();
}

void Box::DisableArmor() {
    isArmored = false;
    if (sprite) sprite->picture = boxSprite;
    if (dropshadow) dropshadow->RefreshSprite();
    Ref<ArmoredBoxData> armour = currentCustomization->GetArmoredBoxData();
    if (Ref<ParticleManager> particles = ParticleManager::Instance()) {
        particles->InstantiateParticleEffect(armour->BreakArmorEffect(), object->Position());
        particles->InstantiateParticleEffect(armour->BreakArmorExplosion(), object->Position());
    }
    if (!armour->ArmorBreakSounds().empty()) {
        const ArmoredBoxData::ArmorBreakSound& sound = Random::Of(armour->ArmorBreakSounds());
        Sounds()->PlayAudioClip(sound.sound, sound.volume);
    }
    if (collision) collision->ResetCollision();
    alreadyGrantedBullet = false;
    ShowAdditionalElements();
}

// --- hits

void Box::GrantBullet() {
    if (!std::exchange(alreadyGrantedBullet, true)) BulletManager::Instance()->AddBullet(1);
}

void Box::BulletHit(Ref<IBullet> bullet) {
    GrantBullet();
    if (!hit.IsRunning()) hit = ShowHit();
    bullet->BoxCollision(this);
}

/// Under steady fire it doesn't flicker.
Routine Box::ShowHit() {
    object->SetPose(PosedBy::Touch, {.scale = kSquash, .colour = kWhite});
    co_await Seconds(kWhiteSeconds);
    object->SetPose(PosedBy::Touch, {.scale = kSquash});
    co_await Seconds(kSquashedSeconds);
    object->SetPose(PosedBy::Touch, {});
    co_await Seconds(kCalmSeconds);
}

void Box::OnProjectileCollided(Ref<IBullet> bullet) {
    BulletHit(bullet);
    if (isArmored) {
        DisableArmor();
        if (!ForceDestroyArmoredBoxes) return;
        HandleProjectileCollision(BoxManager::Instance()->BoxKillDelay());
        if (collision) collision->DisableCollision();
    } else if (specialCollisionHandler && specialCollisionHandler->ShouldHandleProjectileCollision(this)) {
        MarkBoxDestroyedByProjectileCollision();
        if (GameManager::IsPlaying()) Reward();
        specialCollisionHandler->HandleProjectileCollision(this, bullet);
    } else if (bullet->UseOwnBoxDestroyHandler(this)) {
        MarkBoxDestroyedByProjectileCollision();
    } else {
        HandleProjectileCollision(BoxManager::Instance()->BoxKillDelay());
    }
}

void Box::MarkBoxDestroyedByProjectileCollision() {
    removeLive = false;
    markedForDestroy = true;
    destroyReason = BoxDestroyReason::ProjectileCollision;
}

/// Until it bursts it hangs in the air.
void Box::HandleProjectileCollision(float boxKillDelay) {
    MarkBoxDestroyedByProjectileCollision();
    body->SetGravityScale(0);
    body->SetVelocity({});
    body->SetSpin(0);
    ExtensionMethods::CallAfterDelay(this, [this] { BoxSpawnManager::Instance()->RemoveBox(this); }, boxKillDelay);
}

void Box::DelayedHandleProjectileCollision(float boxKillDelay) {
    if (specialCollisionHandler && specialCollisionHandler->HandleDelayedProjectileCollision(this)) return;
    HandleProjectileCollision(boxKillDelay);
}

// --- falling out

bool Box::IsSeen() const {
    Vec2 corner = CameraZoom::Instance()->Corner();
    return object->Find<Collider>()->WorldBounds().Overlaps({-corner, corner});
}
bool Box::HasFallenOut() const { return object->Position().y < BoxManager::Instance()->RemoveBoxPosY(); }

void Box::OnFrame() {
    if (!HasFallenOut()) return;
    if (markedForDestroy) return DelayedHandleProjectileCollision(0);  // nobody waits for the hammer on it
    HandleFailedToDestroyBoxOutOfBounds();
    BoxSpawnManager::Instance()->RemoveBox(this);
}

void Box::HandleFailedToDestroyBoxOutOfBounds() {
    destroyReason = BoxDestroyReason::OutOfBounds;
    if (removeLive) BoxManager::Instance()->BoxMissed(this);
}

// --- the end

void Box::OnDisposed() { ProcessBoxDestruction(); }

/// True once, if there is something to see: not for who fell out, nor while the scene is being left.
bool Box::BeginDestruction() {
    if (std::exchange(destructionProcessed, true)) return false;
    return destroyReason != BoxDestroyReason::OutOfBounds && (removed || !object->IsBeingDestroyed());
}

void Box::ShowExplosion() {
    Ref<ParticleManager> particles = ParticleManager::Instance();
    if (!particles) return;
    Ref<RadiusExplosion> sized =
        particles->InstantiateParticleEffect(particleTemplate, object->Position()).As<RadiusExplosion>();
    if (sized && explosionRadius > 0) sized->SetRadius(explosionRadius);
    particles->InstantiateParticleEffect(explosionTemplate, object->Position());
}

/// Who leaves while nothing is played, as on the way home, does so in silence and pays nothing.
void Box::ProcessBoxDestruction() {
    if (!BeginDestruction()) return;
    CameraShake::Instance()->TriggerShake();
    ShowExplosion();
    if (GameManager::IsPlaying()) {
        if (BoxExplosionSoundManager::Instance()) BoxExplosionSoundManager::Instance()->PlayExplosionSound(material);
        GameManager::IsInSandbox() ? RewardNothing() : Reward();
        if (GameManager::IsInComboMode() && !destroyTextPopupData.empty()) CreatePopup();
        bool killed = destroyReason == BoxDestroyReason::ProjectileCollision ||
                      destroyReason == BoxDestroyReason::AbilityEffectCollision;
        bool counts = !Lesson::TutorialActiveOrWillBeActive && !GameManager::IsInSandbox();
        if (killed && counts) InvokeIntBoxDestroyedEvent();
    }
    onBoxDestroyed.Raise(destroyReason, boxType);
}

void Box::InvokeIntBoxDestroyedEvent() {
    if (boxDestroyedEvent) boxDestroyedEvent->Invoke(1);
}

void Box::Reward() {
    if (Lesson::TutorialActiveOrWillBeActive) return;
    GrantBullet();
    if (alreadyGrantedReward || !GameManager::IsScored()) return;
    int score = IngameScoreMultiplier::GetMultipliedScore(scoreOnDestroy);
    AddPopupData(PopupData(PopupType::Score).SetTextPopup("+" + ExtensionMethods::FormatWithSeparators(score)));
    ScoreManager::AddScore(score);
    const WeaponStats* weapon = WeaponManager::Instance()->CurrentLevelWeaponStats();
    if (weapon) PlayerLevelManager::Instance()->AddIngameXP(kXpPerBox * weapon->CurrencyMultiplier());
    CreatePopup();
    alreadyGrantedReward = true;
}

void Box::RewardNothing() {
    GrantBullet();
    AddPopupData(PopupData(RewardPopup()).SetTextPopup("+0"));
    CreatePopup();
}

void Box::RemovePopupData(PopupType type) {
    std::erase_if(destroyTextPopupData, [&](const PopupData& data) { return data.type == type; });
}

void Box::CreatePopup() {
    Ref<PopupManager> popups = PopupManager::Instance();
    PopupData* chosen = popups->GetMostImportantPopup(destroyTextPopupData);
    if (!chosen) return;
    chosen->position = object->Position();
    popups->CreatePopup(*chosen);
}

void Box::RemoveFromScene() {
    if (!returnToPoolAction) return Destroy(Ref<Object>(object));
    object->SetActive(false);
    std::function<void(Ref<Box>)> giveBack = std::exchange(returnToPoolAction, {});
    giveBack(this);
}

void BoxPowerup::InvokePowerupCollectedEvent() {
    if (powerupCollectedEvent) powerupCollectedEvent->Invoke(1);
}

}  // namespace Zandrel

#include "game/round/ComboCountManager.h"

#include "game/collection/Background.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/BoosterManagers.h"
#include "game/collection/goals/ComboModeManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/BoxManager.h"
#include "game/round/FreezeManager.h"
#include "game/round/GameManager.h"
#include "game/round/Lesson.h"
#include "game/round/Popup.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxGameOver.h"
#include "game/round/hud/ComboDisplay.h"
#include "game/round/hud/IngameCurrencyDisplay.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/PowerupManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponAbilityHandler.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(ComboCountManager);
COMPONENT(ComboShotChainManager);
COMPONENT(TrickshotManager);

namespace {
constexpr float kAfterAbility = 1.5f, kFade = 1;
constexpr int kLeastForgiven = 3;
}  // namespace

void ComboCountManager::OnCreated() {
    GameManager::onGameStart.Add(this, &ComboCountManager::OnGameStart);
    BoxSpawnManager::onBoxDestroyed.Add(this, &ComboCountManager::OnBoxDestroyed);
    BoxManager::onBoxMissed.Add(this, &ComboCountManager::ResetCombo);
    BulletManager::onProjectileMissed.Add(this, &ComboCountManager::OnProjectileMissed);
    PowerupManager::onPowerupStarted.Add(this, &ComboCountManager::OnPowerupStarted);
    PowerupManager::onPowerupEnded.Add(this, &ComboCountManager::OnPowerupEnded);
    WeaponManager::OnDefaultWeaponCreated.Add(this, &ComboCountManager::OnDefaultWeaponCreated);
    WeaponAbilityHandler::OnActionAbilityActivated.Add(this, &ComboCountManager::OnAbilityActivated);
    WeaponAbilityHandler::OnActionAbilityDeActivated.Add(this, &ComboCountManager::OnAbilityDeActivated);
}

void ComboCountManager::OnGameStart() {
    HighestComboThisRound = 0;
    Ref<ComboLordManager> booster = ComboLordManager::Instance();
    allowableComboDropTimes = booster->IsBoosterSelected() ? booster->AllowableComboDropTimes() : 0;
}

// --- the multiplier of the weapon

void ComboCountManager::SetComboMultiplier(float multiplier) {
    comboBaseAmount = static_cast<int>(multiplier);
    comboBonusChance = multiplier - static_cast<float>(comboBaseAmount);
}

void ComboCountManager::OnDefaultWeaponCreated() {
    const WeaponStats* stats = WeaponManager::Instance()->CurrentLevelWeaponStats();
    if (!stats) return;
    SetComboMultiplier(stats->ComboMultiplier());
    if (!GameManager::IsInComboMode()) comboPopupInterval *= std::max(1, comboBaseAmount);
}

int ComboCountManager::ComboForBoxHit() const {
    return comboBaseAmount + (Random::Float(0, 1) <= comboBonusChance ? 1 : 0);
}

// --- which boxes count

bool ComboCountManager::IsComboGameplayRunning() const { return GameManager::GameRunning; }

bool ComboCountManager::IsComboHit(const Box& box) const {
    BoxDestroyReason reason = box.DestroyReason();
    bool fell = reason == BoxDestroyReason::OutOfBounds || reason == BoxDestroyReason::ComboModeWeaponSwitching;
    return !fell && IsComboGameplayRunning();
}

/// A black box only counts while it is frozen; hit by a shot it costs the combo.
bool ComboCountManager::ShouldCountCombo(const Box& box) {
    BoxDestroyReason reason = box.DestroyReason();
    if (preventCombo || Lesson::TutorialActiveOrWillBeActive || reason == BoxDestroyReason::SandboxSettingsChanges)
        return false;
    if (const BoxGameOver* black = dynamic_cast<const BoxGameOver*>(&box)) {
        if (reason == BoxDestroyReason::AbilityEffectCollision) return false;
        if (reason == BoxDestroyReason::ProjectileCollision && !box.object->FindInChildren<FreezeEffect>()) {
            if (!black->IsKillable()) ResetCombo();
            return false;
        }
    }
    return IsComboHit(box);
}

// --- counting

void ComboCountManager::OnBoxDestroyed(Ref<Box> box) {
    if (!ShouldCountCombo(*box)) return;
    combo += GameManager::IsInComboMode() ? 1 : ComboForBoxHit();
    HighestComboThisRound = std::max(HighestComboThisRound.Get(), combo);
    onComboChanged.Raise(combo);
    if (GameManager::IsInComboMode()) ComboModeManager::Instance()->UpdateHighestCombo(combo);
    if (combo < minCombo) return;
    if (!std::exchange(comboActive, true)) StartComboDisplay();
    bool claimed = ClaimStages(*box);
    bool intervalComplete = !claimed && IsPopupDue();
    if (intervalComplete) {
        AddCountPopup(*box);
        Sounds()->PlayAudioClip(comboPopupSoundEffect, soundVolume);
    }
    comboDisplay->ComboChanged(combo, (claimed || intervalComplete) && !GameManager::IsInSandbox());
}

bool ComboCountManager::ClaimStages(Box& box) {
    bool any = false;
    for (ComboStage& stage : stages) {
        if (stage.count > combo || std::exchange(stage.comboClaimed, true)) continue;
        any = true;
        currentStage = &stage;
        AddCountPopup(box);
        ApplyStage(stage, kFade);
        Sounds()->PlayAudioClip(stage.sound, soundVolume);
    }
    return any;
}

void ComboCountManager::AddCountPopup(Box& box) {
    PopupData data(PopupType::CountCombo);
    int last = std::exchange(lastComboPopup, combo);
    std::optional<Colour> colour = currentStage ? std::optional(currentStage->displayColor) : std::nullopt;
    data.InitFunction = [self = Ref<ComboCountManager>(this), last, colour](Ref<Popup> popup) {
        Ref<CountPopup> count = popup.As<CountPopup>();
        if (!count || !self) return;
        count->Setup(last, self->combo);
        if (colour) count->SetColor(*colour);
    };
    box.AddPopupData(data);
}

void ComboCountManager::ApplyStage(const ComboStage& stage, float fadeSeconds) {
    comboDisplay->SetDisplay(stage.displayColor, stage.fontSize);
    if (coinDisplay) coinDisplay->SetDisplay(stage.displayColor);
    if (Ref<Background> target = Background::ColorTarget) target->FadeColor(stage.displayColor, fadeSeconds, true);
}

void ComboCountManager::StartComboDisplay() {
    if (!GameManager::IsInComboMode()) currentStage = nullptr;
    comboDisplay->Show();
}

// --- losing it

bool ComboCountManager::ForgiveDrop() {
    bool forgives = allowableComboDropTimes > 0 && combo >= kLeastForgiven && GameManager::IsScored();
    if (!forgives || PowerupManager::IsPowerupActiveDebounced()) return false;
    allowableComboDropTimes--;
    ComboLordManager::Instance()->NotifyAllowableComboDropsChanged();
    return true;
}

void ComboCountManager::ResetCombo() {
    if (ForgiveDrop()) return;
    comboDisplay->Hide();
    combo = lastComboPopup = ComboResetValue();
    for (ComboStage& stage : stages) stage.comboClaimed = GameManager::IsInComboMode() && stage.count <= combo;
    if (!GameManager::IsInComboMode()) ResetLook();
    comboActive = false;
    onComboChanged.Raise(combo);
    Sounds()->PlayAudioClip(failSound);
}

void ComboCountManager::ResetLook() {
    currentStage = nullptr;
    if (Ref<Background> target = Background::ColorTarget) target->ResetColor();
    if (coinDisplay) coinDisplay->ResetDisplay();
}

void ComboCountManager::OnProjectileMissed(bool resetCombo) {
    if (resetCombo && IsComboGameplayRunning() && !preventComboLossOnMiss) ResetCombo();
}

void ComboCountManager::OnAbilityActivated() {
    disablePreventComboLossRoutine.Stop();
    preventComboLossOnMiss = true;
}
void ComboCountManager::OnAbilityDeActivated() {
    disablePreventComboLossRoutine.Stop();
    if (!object->IsActiveInHierarchy()) return;  // the scene ends, and with it the weapon
    disablePreventComboLossRoutine =
        ExtensionMethods::CallAfterDelay(this, [this] { preventComboLossOnMiss = false; }, kAfterAbility);
}

// --- a power-up doesn't cost it

void ComboCountManager::OnPowerupStarted() {
    if (!IsComboGameplayRunning() || GameManager::IsInComboMode()) return;
    comboBeforePowerup = combo;
    onComboChanged.Raise(combo);
    stageBeforePowerup = currentStage;
}

void ComboCountManager::OnPowerupEnded() {
    if (comboBeforePowerup < combo || comboBeforePowerup < minCombo) return;
    combo = comboBeforePowerup;
    onComboChanged.Raise(combo);
    for (ComboStage& stage : stages) stage.comboClaimed = combo >= stage.count;
    comboActive = true;
    comboDisplay->Show();
    currentStage = stageBeforePowerup;
    if (currentStage) ApplyStage(*currentStage, kFade);
    comboDisplay->ComboChanged(combo, false);
}

// --- several with one shot

void ComboShotChainManager::OnCreated() {
    WeaponManager::onShotFired.Add(this, &ComboShotChainManager::OnShotFired);
    WeaponManager::onWeaponCreated.Add(this, &ComboShotChainManager::OnWeaponCreated);
    BoxSpawnManager::onBoxDestroyed.Add(this, &ComboShotChainManager::OnBoxDestroyed);
}

void ComboShotChainManager::OnWeaponCreated(Ref<Weapon> weapon) {
    Ref<WeaponCustomization> skin = WeaponManager::Instance()->ActiveWeaponCustomization();
    blockComboChains = skin && skin->GetWeaponData()->IsPowerup() && weapon->NoComboChains();
}

void ComboShotChainManager::OnBoxDestroyed(Ref<Box> box) {
    constexpr int kLeast = 3;
    combo = blockComboChains ? 0 : combo + 1;
    bool airIsEmpty = BoxSpawnManager::Instance()->BoxesInAir().empty();
    if (!GameManager::GameRunning || GameManager::IsInComboMode() || !airIsEmpty || combo < kLeast) return;
    box->AddPopupData(PopupData(PopupType::Combo).SetTextPopup("X" + std::to_string(combo)));
}

void TrickshotManager::OnCreated() { BoxSpawnManager::onBoxDestroyed.Add(this, &TrickshotManager::OnBoxDestroyed); }

void TrickshotManager::OnBoxDestroyed(Ref<Box> box) {
    if (!enableTrickshots || box->DestroyReason() != BoxDestroyReason::ProjectileCollision) return;
    bool quick = boxDestroyTimer < timeBetweenBoxDestroy && !quickBoxComboSounds.empty();
    quickBoxDestroyComboCounter =
        quick ? std::min(quickBoxDestroyComboCounter + 1, static_cast<int>(quickBoxComboSounds.size()) - 1) : -1;
    if (quick) Sounds()->PlayAudioClip(quickBoxComboSounds[static_cast<size_t>(quickBoxDestroyComboCounter)]);
    boxDestroyTimer = 0;
}

}  // namespace Zandrel

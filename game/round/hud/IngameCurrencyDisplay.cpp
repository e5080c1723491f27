#include "game/round/hud/IngameCurrencyDisplay.h"

#include "game/collection/BoxTypes.h"
#include "game/collection/balances/GoldManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/widgets/AnchorPosTweener.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxSpawnManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(IngameCurrencyDisplay);
COMPONENT(IngameCoinDisplay);
COMPONENT(IngameXPDisplayBase);
COMPONENT(IngameXPDisplay);
COMPONENT(IngameSpecialXpDisplay);
COMPONENT(IngameCurrencyDisplayManager);

// --- all of them

void IngameCurrencyDisplay::OnCreated() {
    initialColor = background->colour;
    doubleModeActive = DoubleCurrencyManager::Active() == DoubleCurrencyRef();
    doubleModeIcon->SetActive(doubleModeActive);
    if (doubleModeActive) {
        background->picture = doubleModeBackground;
        background->colour = Colour{};
    }
    SubscribeToValueChanged();
}

void IngameCurrencyDisplay::SetDisplay(Colour colour) {
    if (!doubleModeActive) background->colour = colour;
}

void IngameCurrencyDisplay::Appear() {
    if (std::exchange(active, true)) return;
    displayParent->SetActive(true);
    if (Ref<AnchorPosTweener> sliding = object->Find<AnchorPosTweener>()) sliding->MoveIn();
}

void IngameCurrencyDisplay::UpdateDisplay(int) {
    constexpr float kPunch = 0.5f, kSeconds = 0.25f;
    Appear();
    UpdateLabel();
    punch.Complete();
    punch = PunchScale(label->object, {kPunch, kPunch}, kSeconds);
}

void IngameCurrencyDisplay::UpdateLabel() { Write(label, ExtensionMethods::FormatWithSeparators(ReferenceValue())); }

void IngameCoinDisplay::SubscribeToValueChanged() {
    GoldManager::onIngameValueChanged.Add(this, &IngameCoinDisplay::UpdateDisplay);
}
int IngameCoinDisplay::ReferenceValue() const { return GoldManager::Instance()->ValueIngame(); }

// --- experience

void IngameXPDisplayBase::OnCreated() {
    IngameCurrencyDisplay::OnCreated();
    levelLock->SetActive(false);
    // Neither the last level nor a locked one gains anything that could bring the counter.
    if (Track().MaxLevelReached()) {
        UpdateLabel();
    } else if (Track().IsLevelLocked()) {
        SetLevelLock();
    } else {
        return;
    }
    BoxSpawnManager::onBoxDestroyed.Add(this, &IngameXPDisplayBase::OnFirstBoxDestroyed);
}

std::string IngameXPDisplayBase::Progress() const {
    return std::to_string(ReferenceValue()) + "/" +
           std::to_string(static_cast<int>(Track().GetRequiredXP(Track().CurrentLevel() + 1)));
}

void IngameXPDisplayBase::SetLevelLock() {
    if (std::exchange(levelLockActive, true)) return;
    levelLock->SetActive(true);
    for (Ref<Image> image : {background, xpIcon, doubleIconBackground}) image->colour = lockedColor;
    for (Ref<Label> text : {label, doubleIconLabel}) text->SetColour(lockedColor);
    Write(label, Progress());
}

void IngameXPDisplayBase::OnFirstBoxDestroyed(Ref<Box> box) {
    if (!IsBoxOfCorrectCurrency(box)) return;
    Appear();
    BoxSpawnManager::onBoxDestroyed.Remove(this, &IngameXPDisplayBase::OnFirstBoxDestroyed);
}

void IngameXPDisplayBase::OnLevelUp() {
    if (Track().IsLevelLocked()) SetLevelLock();
}

void IngameXPDisplayBase::UpdateLabel() {
    if (levelLockActive) return;
    Write(label, Track().MaxLevelReached() ? maxLevelStringL.Value() : Progress());
}

void IngameXPDisplay::SubscribeToValueChanged() {
    PlayerLevelManager::OnXPGained.Add(this, &IngameXPDisplay::OnXPGained);
    PlayerLevelManager::OnLevelUp.Add(this, &IngameXPDisplay::OnLevelUp);
}
void IngameSpecialXpDisplay::SubscribeToValueChanged() {
    SpecialLevelManager::OnXPGained.Add(this, &IngameSpecialXpDisplay::OnXPGained);
    SpecialLevelManager::OnLevelUp.Add(this, &IngameSpecialXpDisplay::OnLevelUp);
}
bool IngameSpecialXpDisplay::IsBoxOfCorrectCurrency(Ref<Box> box) const { return box->Type() == BoxType::SpecialXP; }

// --- which one

void IngameCurrencyDisplayManager::OnCreated() {
    using Currency = DoubleCurrencyManager::Currency;
    Currency doubled = DoubleCurrencyManager::Active();
    levelDisplay->SetActive(doubled == Currency::XP);
    specialLevelDisplay->SetActive(doubled == Currency::SpecialXP);
    goldDisplay->SetActive(doubled != Currency::XP && doubled != Currency::SpecialXP);
}

}  // namespace Zandrel

#include "game/Zandrel.h"
#include "game/collection/balances/BoosterManagers.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/widgets/AnchorPosTweener.h"
#include "game/round/GameManager.h"
#include "game/round/weapons/PowerupManager.h"

namespace Zandrel {

/// How often the boosters of this round still help, one picture for each time. Away while a power-up runs.
class BoostersDisplay : public Component {
protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void MoveIn();
    void OnPowerupStarted();
    void OnWillEndPowerup();
    void OnBlackBoxHitForgiven() { UseOne(*blackBusterContainer); }
    void OnComboDropForgiven() { UseOne(*comboLordContainer); }
    void UseOne(Object& container);
    void UpdateBoostersPosition();
    Ref<Object> Inner() const;

    Ref<Object> blackBusterContainer, comboLordContainer;
    EDITOR_FIELDS(BoostersDisplay, Component, blackBusterContainer, comboLordContainer)
};
COMPONENT(BoostersDisplay);

namespace {
constexpr float kFirstDelay = 0.4f, kReturnDelay = 0.1f;
bool IsRight() { return GameManager::orientation == GameManager::Orientation::Right; }
}  // namespace

/// On the side where the weapon isn't.
void BoostersDisplay::OnCreated() {
    Ref<AnchorPosTweener> sliding = object->Find<AnchorPosTweener>();
    if (IsRight()) {
        Rectangle place = object->GetRectangle();
        place.anchorMin.x = place.anchorMax.x = place.pivot.x = 0;
        place.position.x = -place.position.x;
        object->SetRectangle(place);
        sliding->FlipStartPosX();
    }
    sliding->Initialize();
    BlackBusterManager::onAllowableBlackBoxHitsChanged.Add(this, &BoostersDisplay::OnBlackBoxHitForgiven);
    ComboLordManager::onAllowedComboDropsChanged.Add(this, &BoostersDisplay::OnComboDropForgiven);
    PowerupManager::onPowerupStarted.Add(this, &BoostersDisplay::OnPowerupStarted);
    PowerupManager::onWillEndPowerup.Add(this, &BoostersDisplay::OnWillEndPowerup);
}

void BoostersDisplay::OnStarted() {
    blackBusterContainer->SetActive(BlackBusterManager::Instance()->IsBoosterSelected());
    comboLordContainer->SetActive(ComboLordManager::Instance()->IsBoosterSelected());
    UpdateBoostersPosition();
    ExtensionMethods::CallAfterDelay(this, [this] { MoveIn(); }, kFirstDelay);
}

void BoostersDisplay::MoveIn() { object->Find<AnchorPosTweener>()->MoveIn(); }
void BoostersDisplay::OnPowerupStarted() { object->Find<AnchorPosTweener>()->MoveOut(); }
void BoostersDisplay::OnWillEndPowerup() {
    if (IsActiveAndEnabled()) ExtensionMethods::CallAfterDelay(this, [this] { MoveIn(); }, kReturnDelay);
}

/// The one at the edge of the screen; when it is empty the other takes its place.
Ref<Object> BoostersDisplay::Inner() const { return IsRight() ? comboLordContainer : blackBusterContainer; }

void BoostersDisplay::UseOne(Object& container) {
    auto isThere = [](Object* each) { return each->IsActive(); };
    auto icons = container.Children();
    auto next = std::find_if(icons.begin(), icons.end(), isThere);
    if (next == icons.end()) return;
    (*next)->SetActive(false);
    if (std::any_of(icons.begin(), icons.end(), isThere)) return;
    container.SetActive(false);
    UpdateBoostersPosition();
}

void BoostersDisplay::UpdateBoostersPosition() {
    Ref<Object> inner = Inner(), outer = inner == blackBusterContainer ? comboLordContainer : blackBusterContainer;
    if (inner->IsActive() || !outer->IsActive()) return;
    Rectangle place = outer->GetRectangle(), edge = inner->GetRectangle();
    place.anchorMin.x = edge.anchorMin.x;
    place.anchorMax.x = edge.anchorMax.x;
    place.pivot.x = edge.pivot.x;
    place.position.x = edge.position.x;
    outer->SetRectangle(place);
}

}  // namespace Zandrel

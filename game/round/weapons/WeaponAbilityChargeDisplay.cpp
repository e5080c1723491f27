#include "game/round/weapons/WeaponAbilityChargeDisplay.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/round/GameManager.h"

namespace Zandrel {

COMPONENT(WeaponAbilityChargeDisplay);

namespace {
constexpr float kHiddenX = 100, kStartDelay = 0.4f;
}  // namespace

void WeaponAbilityChargeDisplay::OnCreated() {
    defaultPlace = moveTransform->GetRectangle();
    RefreshOrientation();
}

void WeaponAbilityChargeDisplay::OnStarted() {
    moveTransform->SetAnchoredPosition(HiddenPosition());
    ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            RefreshOrientation();
            Show();
        },
        kStartDelay);
}

bool WeaponAbilityChargeDisplay::StandsOnRight() {
    return (GameManager::orientation == GameManager::Orientation::Right) != GameManager::IsInSandbox();
}

/// On the right side it mirrors to the right edge.
void WeaponAbilityChargeDisplay::RefreshOrientation() {
    if (isLeaving) return;
    tween.Kill();
    Rectangle place = StandsOnRight() ? ExtensionMethods::Mirrored(defaultPlace) : defaultPlace;
    place.position.y = Height();
    moveTransform->SetRectangle(place);
}

float WeaponAbilityChargeDisplay::Height() const {
    return defaultPlace.position.y + (StandsOnRight() && !GameManager::IsInSandbox() ? raisedOnTheRight : 0);
}

Vec2 WeaponAbilityChargeDisplay::HiddenPosition() const { return {StandsOnRight() ? kHiddenX : -kHiddenX, Height()}; }

Tween WeaponAbilityChargeDisplay::SlideTo(Vec2 place) {
    tween.Kill();
    return tween = MoveAnchoredTo(moveTransform, place, animationSpeed);
}

void WeaponAbilityChargeDisplay::Show() {
    if (isLeaving) return;
    object->SetActive(true);
    RefreshOrientation();
    Vec2 target = moveTransform->AnchoredPosition();
    moveTransform->SetAnchoredPosition(HiddenPosition());
    SlideTo(target);
}

void WeaponAbilityChargeDisplay::Destroy() {
    isLeaving = true;
    SlideTo(HiddenPosition()).Then(For(this, [this] { Zandrel::Destroy(Ref<Object>(object)); }));
}

}  // namespace Zandrel

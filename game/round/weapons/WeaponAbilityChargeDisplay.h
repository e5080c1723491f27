#pragma once

#include "engine/Controls.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// The charge of the weapon's ability, on the side on which the player holds it. The playground has up to four weapons
/// there, with one charge: it is shown on the other side.
class WeaponAbilityChargeDisplay : public Component {
public:
    void Show();
    void Hide() { object->SetActive(false); }
    /// Slides out first.
    void Destroy();
    void SetToCharge() { sliderForeground->picture = sliderCharging; }
    void SetToDischarge() { sliderForeground->picture = sliderDischarging; }
    void SetChargePercentage(float share) { sliderForeground->fill = Clamp01(share); }
    void RefreshOrientation();

protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    static bool StandsOnRight();
    Vec2 HiddenPosition() const;
    float Height() const;
    Tween SlideTo(Vec2 place);

    float animationSpeed = 0.5f;  // seconds
    float raisedOnTheRight = 0;   // the weapon stands higher there
    Ref<Picture> sliderCharging, sliderDischarging;
    Ref<Object> moveTransform;
    Ref<Image> sliderForeground;
    EDITOR_FIELDS(WeaponAbilityChargeDisplay, Component, animationSpeed, raisedOnTheRight, sliderCharging,
                  sliderDischarging, moveTransform, sliderForeground)

    Tween tween;
    Rectangle defaultPlace;
    bool isLeaving = false;  // its weapon may go before it has come
};

}  // namespace Zandrel

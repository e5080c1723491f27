#pragma once

#include "engine/Sprites.h"
#include "game/Zandrel.h"

namespace Zandrel {

class Weapon;

/// Turns the player's fingers or mouse into aim and shots of one weapon. The weapon doesn't point at the finger: its
/// angle follows the height of it.
class WeaponInputHandler : public Component {
public:
    enum class WeaponControlMode {
        AimAndRelease,  ///< letting go fires
        AimAndClick     ///< another finger fires, or a key
    };
    /// The player's choice, for weapons that are made from now on.
    static inline PerRun<WeaponControlMode> ControlMode = WeaponControlMode::AimAndClick;
    /// Whether the player aims with a mouse.
    static bool EnablePcControls();

    Event<> OnFire;
    Event<bool> OnAimAction;  ///< begun or ended
    Event<bool> OnDragStateChanged;
    Event<float> OnAimRotationChanged;  ///< degrees

    /// Input counts while `checkActive` agrees. An aim of another weapon ends.
    void SetWeapon(Ref<Weapon> weapon, std::function<bool()> checkActive);
    void SetControlSystem(WeaponControlMode mode) { controlMode = mode; }
    void ResetAim();

    bool IsAiming() const { return isAiming; }
    bool Dragging() const { return dragging; }
    float Angle() const { return angle; }
    Vec2 AimPosition() const { return aimPosition; }  ///< of the finger, in the world

protected:
    void OnCreated() override { SetControlSystem(ControlMode); }
    void OnFrame() override;

private:
    void TouchControls();
    void MouseControls();
    void StartAiming();
    void Released();
    void AimAt(Vec2 pixel);
    void TryFire();
    EDITOR_FIELDS(WeaponInputHandler, Component)

    Ref<Weapon> activeWeapon;
    std::function<bool()> checkActive;
    WeaponControlMode controlMode = WeaponControlMode::AimAndClick;
    int aimTouchId = 0;
    bool isAiming = false, dragging = false, wasDragging = false, wasShotPressedBefore = false;
    float angle = 0;
    Vec2 aimPosition;
};
ENUM_NAMES(WeaponInputHandler::WeaponControlMode, AimAndRelease, AimAndClick)

/// The hand that pulls the weapon, while the player aims with a mouse.
class MouseCursor : public Component {
protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnDisposed() override;

private:
    EDITOR_FIELDS(MouseCursor, Component)
    Ref<Sprite> spriteRenderer;
};

}  // namespace Zandrel

#include "game/round/weapons/WeaponInputHandler.h"

#include "engine/Canvas.h"
#include "engine/Input.h"
#include "engine/Pointer.h"
#include "engine/Window.h"
#include "game/round/MomentSounds.h"
#include "game/round/weapons/Ammunition.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(WeaponInputHandler);
COMPONENT(MouseCursor);

bool WeaponInputHandler::EnablePcControls() { return Input::HasMouse(); }

void WeaponInputHandler::SetWeapon(Ref<Weapon> weapon, std::function<bool()> check) {
    if (weapon == activeWeapon) return;
    ResetAim();
    activeWeapon = weapon;
    checkActive = std::move(check);
}

void WeaponInputHandler::OnFrame() {
    if (!activeWeapon || !checkActive || !checkActive()) {
        wasDragging = false;  // told again to a weapon that has stopped meanwhile
        return;
    }
    EnablePcControls() ? MouseControls() : TouchControls();
    if (dragging != wasDragging) OnDragStateChanged.Raise(dragging);
    wasDragging = dragging;
}

void WeaponInputHandler::TryFire() {
    if (!activeWeapon) return;
    if (activeWeapon->CanShoot()) return OnFire.Raise();
    if (!activeWeapon->GetAmmunition()->HasAmmo()) MomentSounds::Play(*object, &MomentSounds::empty);
}

// --- fingers and mouse

void WeaponInputHandler::TouchControls() {
    const std::vector<Input::Touch>& touches = Input::Touches();
    if (touches.empty()) {
        aimTouchId = 0;
        return Released();
    }
    for (const Input::Touch& touch : touches) {
        bool fires = controlMode == WeaponControlMode::AimAndClick && touches.size() > 1 && touch.began;
        if (fires) TryFire();
        if (touches.size() > 1 && touch.finger != aimTouchId) continue;
        aimTouchId = touch.finger;
        AimAt(touch.place);
        StartAiming();
    }
}

void WeaponInputHandler::MouseControls() {
    if (!Input::MouseHeld()) return Released();
    StartAiming();
    AimAt(Input::MousePlace());
    if (controlMode == WeaponControlMode::AimAndRelease) return;
    bool pressed = !Input::Typed().empty() || Input::Held(Key::F) || Input::Held(Key::Space);
    if (pressed && !wasShotPressedBefore) TryFire();
    wasShotPressedBefore = pressed;
}

// --- aim

void WeaponInputHandler::StartAiming() {
    if (!std::exchange(isAiming, true)) OnAimAction.Raise(true);
}

void WeaponInputHandler::Released() {
    if (isAiming && controlMode == WeaponControlMode::AimAndRelease) OnFire.Raise();
    dragging = false;
    ResetAim();
}

void WeaponInputHandler::ResetAim() {
    if (std::exchange(isAiming, false)) OnAimAction.Raise(false);
}

void WeaponInputHandler::AimAt(Vec2 pixel) {
    Vec2 shake = Camera::Main()->object->Position();  // it rests in the middle of the world
    aimPosition = Camera::Main()->ScreenToWorld(pixel) - shake;
    dragging = true;
    bool right = activeWeapon && activeWeapon->StandsOnRight();
    float turn = WeaponManager::sensitivity * aimPosition.y * WeaponManager::distanceToCenterMultiplier;
    bool upwards = right != WeaponManager::invertedControls;
    angle = (upwards ? turn : -turn) + (right ? 180.0f : 0.0f);
    OnAimRotationChanged.Raise(angle);
}

// --- the cursor

void MouseCursor::OnStarted() { spriteRenderer = object->Find<Sprite>(); }

/// The arrow stays for the buttons, and whenever there is nothing to aim.
void MouseCursor::OnFrame() {
    bool aims = Input::HasMouse() && Input::MouseHeld() && !Pointer::HoldsControl() && GameManager::IsPlaying();
    if (std::exchange(spriteRenderer->visible, aims) != aims) Window::ShowCursor(!aims);
    object->SetPosition(Camera::Main()->ScreenToWorld(Input::MousePlace()));
}

void MouseCursor::OnDisposed() { Window::ShowCursor(true); }

}  // namespace Zandrel

#include "game/round/tutorial/TutorialAimIndicator.h"

#include "engine/Canvas.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

COMPONENT(TutorialAimIndicator);

namespace {
constexpr float kResetSeconds = 0.2f, kFadeSeconds = 0.2f;

void MirrorX(Object& object) { object.SetScale({-object.Scale().x, object.Scale().y}); }
Ref<WeaponInputHandler> Input() {
    Ref<Weapon> weapon = WeaponManager::Instance()->ActiveWeapon();
    return weapon ? weapon->InputHandler() : Ref<WeaponInputHandler>();
}
}  // namespace

Ref<TutorialAimIndicator> TutorialAimIndicator::Initialize(TutorialManager::TutorialState forState, float seconds,
                                                           bool destroyItself) {
    if (forState == TutorialManager::TutorialState::AimRight) Mirror();
    selfDestroy = destroyItself;
    minAimTime = seconds;
    initialPosition = object->AnchoredPosition();
    aimIndicator->fill = 0;
    fingerNumber->SetText("1");
    OnFrame();  // a finger may still aim from the step before
    return this;
}

/// To the other half of the screen. What is to be read stays readable, and the light comes from where it always does.
void TutorialAimIndicator::Mirror() {
    object->SetAnchoredPosition({-object->AnchoredPosition().x, object->AnchoredPosition().y});
    for (Object* each : {object, fingerNumber->object, mouseRSybol->object}) MirrorX(*each);
    if (Ref<Shadow> shadow = fingerSymbol->object->Find<Shadow>()) shadow->distance.x *= -1;
}

void TutorialAimIndicator::SetInputMode(TutorialManager::TutorialInputMode mode) {
    bool mouse = mode == TutorialManager::TutorialInputMode::Mouse;
    mouseRSybol->object->SetActive(mouse);
    fingerSymbol->object->SetActive(!mouse);
    fingerNumber->object->SetActive(!mouse);
}

// --- filling

void TutorialAimIndicator::OnFrame() {
    Ref<WeaponInputHandler> input = Input();
    if (!input || destroying) return;
    if (completed) {
        input->Dragging() ? FollowAim(input->AimPosition()) : ResetAimTouchIndicator();
    } else if (aimIndicator->fill < 1 && input->IsAiming()) {
        if (reset) StartIndicator();
        FollowAim(input->AimPosition());
        aimIndicator->fill = std::min(1.0f, aimIndicator->fill + Clock::Delta() / minAimTime);
        if (aimIndicator->fill >= 1) AimCompleted();
    } else if (!reset && aimIndicator->fill > 0 && !input->IsAiming()) {
        ResetAimTouchIndicator();
    }
}

void TutorialAimIndicator::StartIndicator() {
    reset = false;
    emptying.Kill();
    returning.Kill();
    animator->SetBool("idle", false);
}

void TutorialAimIndicator::FollowAim(Vec2 world) {
    Ref<Canvas> canvas = Canvas::Of(*object);
    object->SetAnchoredPosition(canvas->PixelToLocal(Camera::Main()->WorldToScreen(world), *object->Parent()));
}

void TutorialAimIndicator::ResetAimTouchIndicator() {
    completed = false;
    reset = true;
    animator->SetBool("idle", true);
    emptying =
        ChangeValue(this, aimIndicator->fill, 0.0f, kResetSeconds, [this](float fill) { aimIndicator->fill = fill; });
    returning = MoveAnchoredTo(object, initialPosition, kResetSeconds);
}

void TutorialAimIndicator::AimCompleted() {
    if (destroying) return;
    completed = true;
    particleEffect->Play();
    onCompleted.Raise();
    if (!selfDestroy) return;
    Sounds()->PlayAudioClip(completedSoundEffect);
    DestroyAfterParticleCompleted();
}

// --- going

void TutorialAimIndicator::DestroyAfterParticleCompleted() {
    if (std::exchange(destroying, true)) return;
    animator->SetEnabled(false);
    particleEffect->StopEmitting();
    Change(this, kFadeSeconds, [this](float share) {
        for (Ref<Image> each : {object->Find<Image>(), aimIndicator, fingerSymbol, mouseRSybol})
            each->colour.a = 1 - share;
        fingerNumber->SetColour(fingerNumber->colour.WithAlpha(1 - share));
    });
    After(this, particleEffect->LongestLife(), [this] { Destroy(Ref<Object>(object)); });
}

}  // namespace Zandrel

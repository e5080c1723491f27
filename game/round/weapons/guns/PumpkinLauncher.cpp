#include "engine/Sprites.h"
#include "game/foundation/effects/ParticleEffect.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/PingPongMovement.h"
#include "game/round/weapons/WeaponAbilityHandler.h"
#include "game/round/weapons/WeaponDefault.h"
#include "game/round/weapons/abilities/ProtectedAbility.h"

namespace Zandrel {

/// Spits seeds. While its ability runs its head flies about by itself, and bites.
class PumpkinLauncher : public WeaponDefault {
protected:
    void OnStarted() override;
    void OnLateFrame() override;
    void OnDisposed() override;

private:
    void OnAbilityToggled(bool active) { active ? LetHeadFly() : TakeHeadBack(); }
    void OnHitScreenEdge();
    void LetHeadFly();
    void TakeHeadBack();
    void Chew();
    void FaceFlight();

    Ref<Object> pumpkinHeadSpriteObject;  // the head on the weapon
    float abilityForce = 0;
    int maxAbilityBounces = 0;
    Ref<ParticleEffect> batExplosion;
    Ref<Sound> batSound;
    Ref<Picture> openMouthPumpkin, closeMouthPumpkin;
    float mouthToggleInterval = 0;
    Ref<Sprite> pumpkinHeadProjectileSpriteRenderer;  // the flying one
    Ref<Body> rb2d;
    Ref<ScreenEdgeClamper> edgeDetector;
    EDITOR_FIELDS(PumpkinLauncher, WeaponDefault, pumpkinHeadSpriteObject, abilityForce, maxAbilityBounces,
                  batExplosion, batSound, openMouthPumpkin, closeMouthPumpkin, mouthToggleInterval,
                  pumpkinHeadProjectileSpriteRenderer, rb2d, edgeDetector)

    bool isAbilityActive = false;
    PingPongMovement pingPongMovement;
    bool isMouthOpen = false;
    float mouthToggleTimer = 0;
    Ref<Object> flyingHead, flyingHeadParent;
};
COMPONENT(PumpkinLauncher);

namespace {
constexpr float kBatVolume = 0.25f;
}  // namespace

void PumpkinLauncher::OnStarted() {
    WeaponDefault::OnStarted();
    flyingHead = rb2d->object;
    flyingHeadParent = flyingHead->Parent();
    flyingHead->SetActive(false);
    pingPongMovement = PingPongMovement(rb2d, edgeDetector, abilityForce, maxAbilityBounces);
    edgeDetector->OnHitScreenEdge.Add(this, &PumpkinLauncher::OnHitScreenEdge);
    if (!AbilityHandler()) return;
    Ref<PingPongAbility> ability = AbilityHandler()->Ability().As<PingPongAbility>();
    ability->OnToggled.Add(this, &PumpkinLauncher::OnAbilityToggled);
    if (ability->IsActive()) LetHeadFly();
}

// --- the flying head

void PumpkinLauncher::LetHeadFly() {
    if (std::exchange(isAbilityActive, true)) return;
    mouthToggleTimer = 0;
    isMouthOpen = true;
    pumpkinHeadProjectileSpriteRenderer->picture = openMouthPumpkin;
    batExplosion->RestartParticles();
    Sounds()->PlayAudioClip(batSound, kBatVolume);
    pumpkinHeadSpriteObject->SetActive(false);
    flyingHead->SetParent({});
    flyingHead->SetPosition(ShotPoint()->Position());
    flyingHead->SetActive(true);
    pingPongMovement.StartBounce(ShotPoint()->Right());
}

void PumpkinLauncher::TakeHeadBack() {
    if (!std::exchange(isAbilityActive, false)) return;
    pingPongMovement.StopBounce();
    flyingHead->SetActive(false);
    flyingHead->SetParent(flyingHeadParent);
    pumpkinHeadSpriteObject->SetActive(true);
}

void PumpkinLauncher::OnHitScreenEdge() {
    if (isAbilityActive) pingPongMovement.BounceFromWall();
}

void PumpkinLauncher::OnLateFrame() {
    if (!isAbilityActive) return;
    Chew();
    FaceFlight();
}

void PumpkinLauncher::Chew() {
    mouthToggleTimer += Clock::Delta();
    if (mouthToggleTimer < mouthToggleInterval) return;
    mouthToggleTimer = 0;
    isMouthOpen = !isMouthOpen;
    pumpkinHeadProjectileSpriteRenderer->picture = isMouthOpen ? openMouthPumpkin : closeMouthPumpkin;
}

/// Never upside down.
void PumpkinLauncher::FaceFlight() {
    Vec2 velocity = rb2d->Velocity();
    if (velocity == Vec2()) return;
    bool left = velocity.x < 0;
    flyingHead->SetScale({left ? -1.0f : 1.0f, 1});
    flyingHead->SetLocalAngle(Vec2{std::abs(velocity.x), left ? -velocity.y : velocity.y}.Angle());
}

void PumpkinLauncher::OnDisposed() {
    TakeHeadBack();
    WeaponDefault::OnDisposed();
}

}  // namespace Zandrel

#pragma once

#include "engine/Sprites.h"
#include "game/round/weapons/PingPongMovement.h"
#include "game/round/weapons/WeaponDefault.h"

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

}  // namespace Zandrel

#include "game/foundation/effects/ParticleEffect.h"
#include "game/round/weapons/ContinuousWeapon.h"

namespace Zandrel {

/// A straight ray while the player aims. Evolved, it is a fan of them.
class SciFiRifle : public RayWeapon {
protected:
    void OnCreated() override;
    void ShowRunning(bool on) override;
    void ShootRaycast() override;
    void OnFormChanged() override;

private:
    std::vector<float> SideAngles() const;
    Ref<ParticleEffect> AddFlash(float angle);

    Ref<ParticleEffect> laser, muzzleFlashTemplate;
    Ref<Object> muzzlePoint;
    Ref<Particles> laserShadow;
    float originalLaserLength = 0, sandboxLaserLength = 0;
    float originalShadowLifetime = 0.385f, sandboxShadowLifetime = 0;
    int evolvedLaserCount = 1;
    float evolvedAngleOffset = 0;  // degrees between two rays
    EDITOR_FIELDS(SciFiRifle, RayWeapon, laser, muzzleFlashTemplate, muzzlePoint, laserShadow, originalLaserLength,
                  sandboxLaserLength, originalShadowLifetime, sandboxShadowLifetime, evolvedLaserCount,
                  evolvedAngleOffset)

    float laserLength = 0;
    std::vector<Ref<ParticleEffect>> effects;       // of the ray in the middle
    std::vector<Ref<ParticleEffect>> extraEffects;  // of the others
};
COMPONENT(SciFiRifle);

void SciFiRifle::OnCreated() {
    RayWeapon::OnCreated();
    bool sandbox = GameManager::IsInSandbox();
    laserLength = sandbox ? sandboxLaserLength : originalLaserLength;
    laser->StretchToBeam(laserLength);
    float shadowLifetime = sandbox ? sandboxShadowLifetime : originalShadowLifetime;
    laserShadow->lifetime = {shadowLifetime, shadowLifetime};
    effects = {laser, AddFlash(0)};
}

Ref<ParticleEffect> SciFiRifle::AddFlash(float angle) {
    Ref<ParticleEffect> flash = Instantiate(muzzleFlashTemplate, muzzlePoint);
    flash->object->SetLocalAngle(angle);
    return flash;
}

void SciFiRifle::ShowRunning(bool on) {
    GetAnimator()->SetBool("active", on);
    for (const auto* all : {&effects, &extraEffects}) {
        for (Ref<ParticleEffect> effect : *all) on ? effect->PlayParticles() : effect->StopParticles();
    }
}

// --- the fan

/// Of all rays but the one in the middle, in degrees from there.
std::vector<float> SciFiRifle::SideAngles() const {
    std::vector<float> angles;
    for (int i = 0; i < evolvedLaserCount; i++) {
        if (i == (evolvedLaserCount - 1) / 2) continue;
        angles.push_back(evolvedAngleOffset * (static_cast<float>(i) - static_cast<float>(evolvedLaserCount - 1) / 2));
    }
    return angles;
}

void SciFiRifle::ShootRaycast() {
    Vec2 from = ShotPoint()->Position();
    float aim = ShotPoint()->Angle();
    HitBoxes(Physics::Ray(from, Vec2::FromAngle(aim)));
    if (!HasEvolved()) return;
    for (float angle : SideAngles()) HitBoxes(Physics::Ray(from, Vec2::FromAngle(aim + angle)));
}

void SciFiRifle::OnFormChanged() {
    RayWeapon::OnFormChanged();
    for (Ref<ParticleEffect> effect : std::exchange(extraEffects, {})) Destroy(effect->object);
    if (!HasEvolved()) return;
    for (float angle : SideAngles()) {
        Ref<ParticleEffect> ray = Instantiate(laser, muzzlePoint);
        ray->object->SetLocalAngle(angle);
        ray->StretchToBeam(laserLength);
        extraEffects.push_back(ray);
        extraEffects.push_back(AddFlash(angle));
    }
}

}  // namespace Zandrel

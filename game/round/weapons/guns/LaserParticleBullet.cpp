#include "game/round/weapons/guns/LaserParticleBullet.h"

#include "engine/Canvas.h"
#include "engine/Physics.h"
#include "game/round/boxes/Box.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/abilities/BulletAbilities.h"

namespace Zandrel {

COMPONENT(LaserParticleBullet);

namespace {
constexpr float kStepSeconds = 0.05f, kRicochetLifetime = 0.35f;
constexpr float kOffWall = 0.01f;  // so that it doesn't meet the same one again
}  // namespace

void LaserParticleBullet::SetBigParticlesSettings(float duration, float lifetime, int cycles) {
    bigParticlesDuration = duration;
    bigParticles->lifetime = {lifetime, lifetime};
    bigParticlesCycles = cycles;
}

void LaserParticleBullet::Initialize(Ref<Object> origin, float secondRaycastDelay) {
    raycastHitBox = false;
    if (RicochetAbility::RicochetEnabled) remainingRicochets = weaponAbilityRicochets;
    Shoot(origin, secondRaycastDelay);
}

/// It stays until its hits are done and its light has gone, whatever takes longer.
Routine LaserParticleBullet::Shoot(Ref<Object> origin, float secondRaycastDelay) {
    Routine shown = ShowWay(ShootRaycast(origin));
    ShowBigParticles();
    if (secondRaycastDelay > 0) {
        co_await Seconds(secondRaycastDelay);
        if (origin) ShootRaycast(origin);
    }
    if (!raycastHitBox) BulletManager::Instance()->OnProjectileMissed(true);
    onLaserShotCompleted.Raise();
    if (shown.IsRunning()) co_await shown;
    co_await Seconds(particleEffect->GetLifetime());
    ResetLaserBullet();
    object->SetActive(false);
    if (std::function<void()> giveBack = std::exchange(returnToPoolAction, {})) giveBack();
}

// --- hits

std::vector<LaserParticleBullet::Segment> LaserParticleBullet::ShootRaycast(Ref<Object> origin) {
    std::vector<Segment> way = ReflectedWay({origin->Position(), origin->Right()});
    for (const Segment& each : way) HitBoxes(each);
    return way;
}

void LaserParticleBullet::HitBoxes(const Segment& way) {
    bool hitsAll = destroyMultipleBoxes || remainingRicochets > 0;
    if (!hitsAll && raycastHitBox) return;
    for (const Physics::Hit& hit : Physics::Ray(way.from, way.direction)) {
        Ref<Box> box = hit.collider ? hit.collider->object->Find<Box>() : Ref<Box>();
        if (!box) continue;
        raycastHitBox = true;
        box->OnProjectileCollided(Ref<IBullet>(this));
        if (!hitsAll) return;
    }
}

/// The first segment, and one for each time it comes back.
std::vector<LaserParticleBullet::Segment> LaserParticleBullet::ReflectedWay(Segment first) {
    std::vector<Segment> way{first};
    Vec2 corner = Camera::Main()->View().Size() / 2;
    auto distanceTo = [](float edge, float from, float speed) {
        float distance = speed == 0 ? -1 : ((speed > 0 ? edge : -edge) - from) / speed;
        return distance > 0 ? distance : std::numeric_limits<float>::infinity();
    };
    for (int i = 0; i < remainingRicochets; i++) {
        auto [from, direction] = way.back();
        Vec2 distance{distanceTo(corner.x, from.x, direction.x), distanceTo(corner.y, from.y, direction.y)};
        float nearest = std::min(distance.x, distance.y);
        if (std::isinf(nearest)) break;
        Vec2 wall = from + direction * nearest;
        (distance.y < distance.x ? direction.y : direction.x) *= -1;
        way.push_back({wall + direction * kOffWall, direction});
        onRicochet.Raise(wall, direction);
    }
    return way;
}

// --- what is seen of it

/// One segment after the other; the earlier ones are still seen.
Routine LaserParticleBullet::ShowWay(std::vector<Segment> way) {
    if (way.size() > 1) LeaveParticlesBehind();
    particleEffect->RestartParticles();
    for (size_t i = 1; i < way.size(); i++) {
        co_await Seconds(kStepSeconds);
        object->SetPosition(way[i].from);
        object->SetAngle(way[i].direction.Angle());
        particleEffect->PlayParticles();
    }
}

void LaserParticleBullet::LeaveParticlesBehind() {
    for (Ref<Particles> system : particleEffect->ParticleSystems()) {
        defaultParticleLifetimes.push_back(system->lifetime);
        system->world = true;
        system->lifetime.min = std::max(system->lifetime.min, kRicochetLifetime);
        system->lifetime.max = std::max(system->lifetime.max, kRicochetLifetime);
    }
}

Routine LaserParticleBullet::ShowBigParticles() {
    for (int i = 1; i < bigParticlesCycles; i++) {
        co_await Seconds(bigParticlesDuration / static_cast<float>(bigParticlesCycles));
        bigParticles->Play();
    }
}

void LaserParticleBullet::ResetLaserBullet() {
    onLaserShotCompleted.Clear();
    onRicochet.Clear();
    remainingRicochets = 0;
    for (size_t i = 0; i < defaultParticleLifetimes.size(); i++) {
        particleEffect->ParticleSystems()[i]->world = false;
        particleEffect->ParticleSystems()[i]->lifetime = defaultParticleLifetimes[i];
    }
    defaultParticleLifetimes.clear();
    particleEffect->ResetEffect();
}

}  // namespace Zandrel

#include "game/round/weapons/abilities/ThrowingAbilities.h"

#include "engine/Canvas.h"
#include "game/foundation/CLogger.h"
#include "game/round/MomentSounds.h"
#include "game/round/boxes/Box.h"
#include "game/round/weapons/Thrown.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

COMPONENT(StreamAbility);
COMPONENT(BulletRainAbility);

namespace {
constexpr int kCapacity = 4, kMaxIdle = 64;
constexpr double kThrowDelay = 0.15;
constexpr float kSpeed = 25;
constexpr float kPixelsAbove = 25, kUnitsBeside = 2;  // where they begin, outside the picture
}  // namespace

// --- streams

void StreamAbility::OnActivate() {
    ProtectedAbility::OnActivate();
    if (!Template()) {
        return CLogger::LogWarning("[" + std::string(GetClass().name) + "] Weapon '" + weapon->object->Name() +
                                   "' has no " + TemplateHint());
    }
    pool = std::make_shared<ThrownPool>(Template(), kCapacity, kMaxIdle);
    timeNextThrow = Clock::SinceSceneLoad();
}

void StreamAbility::OnDeactivate() {
    ProtectedAbility::OnDeactivate();
    pool.reset();
}

void StreamAbility::OnFrameWhenActive() {
    if (!pool || Clock::SinceSceneLoad() < timeNextThrow) return;
    timeNextThrow = Clock::SinceSceneLoad() + kThrowDelay;
    Throw(*pool);
}

// --- rain

class BulletRainProvider : public Component {
public:
    Ref<Thrown> template_;

private:
    EDITOR_FIELDS(BulletRainProvider, Component, template_)
};
COMPONENT(BulletRainProvider);

void BulletRainAbility::OnActivate() {
    StreamAbility::OnActivate();
    if (Template()) OnBulletRainActivated.Raise(weapon);
}
void BulletRainAbility::OnDeactivate() {
    StreamAbility::OnDeactivate();
    OnBulletRainDeactivated.Raise(weapon);
}

Ref<Thrown> BulletRainAbility::Template() const {
    Ref<BulletRainProvider> provider = weapon->object->Find<BulletRainProvider>();
    return provider ? provider->template_ : Ref<Thrown>();
}

void BulletRainAbility::Throw(ThrownPool& pool) {
    const std::vector<Ref<BoxSpawner>>& spawners = BoxSpawnManager::Instance()->Spawner();
    Bounds view = Camera::Main()->View();
    float x = spawners.empty() ? Random::Float(view.min.x, view.max.x) : Random::Of(spawners)->object->Position().x;
    float y = Camera::Main()->ScreenToWorld({0, static_cast<float>(Renderer::Height()) + kPixelsAbove}).y;
    pool.Throw({x, y}, {0, -kSpeed});
}

// --- stampede

class StampedeProvider : public Component {
public:
    Ref<Thrown> template_;
    float minY = -4, maxY = 4;  ///< the heights between which they cross the picture

private:
    EDITOR_FIELDS(StampedeProvider, Component, template_, minY, maxY)
};
COMPONENT(StampedeProvider);

/// They run from the left to the right.
class StampedeAbility : public StreamAbility {
public:
    void Initialize() override {
        if (Provider()) return;
        CLogger::LogWarning("[StampedeAbility] Weapon '" + weapon->object->Name() + "' (" +
                            std::string(weapon->GetClass().name) +
                            ") has no StampedeProvider assigned. Add one to the weapon and assign the effect template "
                            "that should stampede across the screen.");
    }

protected:
    void OnActivate() override {
        StreamAbility::OnActivate();
        MomentSounds::Play(*weapon->object, &MomentSounds::summons);
    }
    Ref<Thrown> Template() const override { return Provider() ? Provider()->template_ : Ref<Thrown>(); }
    std::string TemplateHint() const override {
        return "stampede template assigned (assign one on its StampedeProvider).";
    }
    void Throw(ThrownPool& pool) override {
        float left = Camera::Main()->View().min.x - kUnitsBeside;
        pool.Throw({left, Random::Float(Provider()->minY, Provider()->maxY)}, {kSpeed, 0});
    }

private:
    Ref<StampedeProvider> Provider() const { return weapon->object->Find<StampedeProvider>(); }
    EDITOR_FIELDS(StampedeAbility, StreamAbility)
};
COMPONENT(StampedeAbility);

// --- split shots

class SplitShotProvider : public Component {
public:
    Ref<Thrown> projectileTemplate;
    int projectileCount = 8;
    float projectileSpeed = 10;

private:
    EDITOR_FIELDS(SplitShotProvider, Component, projectileTemplate, projectileCount, projectileSpeed)
};
COMPONENT(SplitShotProvider);

/// Every projectile bursts into a ring of pieces at the first box that it hits.
class SplitShotAbility : public WeaponAbility {
protected:
    void OnActivate() override {
        provider = weapon->object->Find<SplitShotProvider>();
        if (!provider || !provider->projectileTemplate) return;
        pool = std::make_shared<ThrownPool>(provider->projectileTemplate, provider->projectileCount,
                                            provider->projectileCount * 4);
        weapon.As<WeaponDefault>()->onBulletCreated.Add(this, &SplitShotAbility::OnBulletCreated);
    }
    void OnDeactivate() override {
        weapon.As<WeaponDefault>()->onBulletCreated.Remove(this, &SplitShotAbility::OnBulletCreated);
        pool.reset();
    }

private:
    void OnBulletCreated(Ref<Bullet> bullet) {
        bullet->onBoxCollision.Add(For(this, [this, bullet](Ref<Box> box) {
            if (!pool || bullet->BoxCollisionCount() > 1) return;
            MomentSounds::Play(*weapon->object, &MomentSounds::splits);
            pool->ThrowRing(box->object->Position(), provider->projectileCount, provider->projectileSpeed);
        }));
    }
    EDITOR_FIELDS(SplitShotAbility, WeaponAbility)

    Ref<SplitShotProvider> provider;
    std::shared_ptr<ThrownPool> pool;
};
COMPONENT(SplitShotAbility);

}  // namespace Zandrel

#pragma once

#include "game/round/weapons/abilities/ProtectedAbility.h"

namespace Zandrel {

class Bullet;
class Thrown;
class ThrownPool;

/// One thing after the other crosses the picture.
class StreamAbility : public ProtectedAbility {
public:
    void OnFrameWhenActive() override;

protected:
    void OnActivate() override;
    void OnDeactivate() override;
    virtual Ref<Thrown> Template() const = 0;  ///< from the weapon's provider; may be empty
    virtual std::string TemplateHint() const = 0;
    virtual void Throw(ThrownPool& pool) = 0;

private:
    EDITOR_FIELDS(StreamAbility, ProtectedAbility)
    std::shared_ptr<ThrownPool> pool;
    double timeNextThrow = 0;
};

/// They fall where boxes rise.
class BulletRainAbility : public StreamAbility {
public:
    static inline StaticEvent<Ref<Weapon>> OnBulletRainActivated, OnBulletRainDeactivated;

protected:
    void OnActivate() override;
    void OnDeactivate() override;
    Ref<Thrown> Template() const override;
    std::string TemplateHint() const override {
        return "rain template assigned (assign one on its BulletRainProvider).";
    }
    void Throw(ThrownPool& pool) override;

private:
    EDITOR_FIELDS(BulletRainAbility, StreamAbility)
};

/// They run from the left to the right.
class StampedeAbility : public StreamAbility {
public:
    void Initialize() override;

protected:
    void OnActivate() override;
    Ref<Thrown> Template() const override;
    std::string TemplateHint() const override {
        return "stampede template assigned (assign one on its StampedeProvider).";
    }
    void Throw(ThrownPool& pool) override;

private:
    EDITOR_FIELDS(StampedeAbility, StreamAbility)
};

/// Every projectile bursts into a ring of pieces at the first box that it hits.
class SplitShotAbility : public WeaponAbility {
protected:
    void OnActivate() override;
    void OnDeactivate() override;

private:
    void OnBulletCreated(Ref<Bullet> bullet);
    EDITOR_FIELDS(SplitShotAbility, WeaponAbility)

    std::shared_ptr<ThrownPool> pool;
};

}  // namespace Zandrel

#pragma once

#include "game/round/weapons/abilities/ProtectedAbility.h"

namespace Zandrel {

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

}  // namespace Zandrel

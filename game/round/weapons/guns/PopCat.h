#pragma once

#include "engine/Sprites.h"
#include "game/round/weapons/ExpireInterface.h"
#include "game/round/weapons/IEvolvable.h"
#include "game/round/weapons/SpawnerBoost.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

class MiniBubble;
class ThrownPool;

/// Blows bubbles all the time. Evolved, each bursts into small ones that drift through the air.
class PopCat : public WeaponAutofiring, public IEvolvable, public IWeaponExpireable {
public:
    bool CanExpire() const override { return true; }
    using WeaponAutofiring::CreateBullet;
    Ref<Bullet> CreateBullet() override;
    void Evolve() override;
    void Revert() override;
    void RemoveWeapon() override;

protected:
    void OnStarted() override;
    void AutoFireShot() override;

private:
    void SpawnMiniBubbles(Vec2 position);

    Ref<Sprite> spriteRenderer;
    Ref<Picture> normalSprite, popSprite;
    std::vector<Ref<Sound>> popSounds;
    int boxSpawnersToAdd = 0;
    Ref<MiniBubble> miniBubbleTemplate;
    int miniBubbleCount = 0;
    float miniBubbleSpeed = 5;
    EDITOR_FIELDS(PopCat, WeaponAutofiring, spriteRenderer, normalSprite, popSprite, popSounds, boxSpawnersToAdd,
                  miniBubbleTemplate, miniBubbleCount, miniBubbleSpeed)

    bool hasEvolved = false;
    SpawnerBoost spawnerBoost{*this};
    std::shared_ptr<ThrownPool> miniBubblePool;
};

}  // namespace Zandrel

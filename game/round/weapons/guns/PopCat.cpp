#include "engine/Sprites.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/GravityManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/weapons/ExpireInterface.h"
#include "game/round/weapons/SpawnerBoost.h"
#include "game/round/weapons/Thrown.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Blows bubbles all the time. Evolved, each bursts into small ones that drift through the air.
class PopCat : public WeaponAutofiring, public SpawnerBoost, public IWeaponExpireable {
public:
    bool CanExpire() const override { return true; }
    using WeaponAutofiring::CreateBullet;
    Ref<Bullet> CreateBullet() override;
    void RemoveWeapon() override;

protected:
    void OnStarted() override;
    void AutoFireShot() override;

private:
    void SpawnMiniBubbles(Vec2 position);

    Ref<Sprite> spriteRenderer;
    Ref<Picture> normalSprite, popSprite;
    std::vector<Ref<Sound>> popSounds;
    Ref<MiniBubble> miniBubbleTemplate;
    int miniBubbleCount = 0;
    float miniBubbleSpeed = 5;
    EDITOR_FIELDS(PopCat, WeaponAutofiring, spriteRenderer, normalSprite, popSprite, popSounds, boxSpawnersToAdd,
                  miniBubbleTemplate, miniBubbleCount, miniBubbleSpeed)

    std::shared_ptr<ThrownPool> miniBubblePool;
};
COMPONENT(PopCat);

namespace {
constexpr int kBubbles = 8, kMaxIdleBubbles = 32;
constexpr float kBurstDamping = 5, kDriftDamping = 1, kBurstSeconds = 0.6f;

/// Small bubbles sink at much the same pace however strong the gravity has become.
float GravityScale() {
    float gravity = GravityManagerBase::Instance()->Gravity();
    return std::abs(0.8f / gravity + 0.005f * gravity);
}
}  // namespace

void PopCat::OnStarted() {
    WeaponAutofiring::OnStarted();
    spriteRenderer->picture = normalSprite;
    if (miniBubbleTemplate)
        miniBubblePool = std::make_shared<ThrownPool>(miniBubbleTemplate, kBubbles, kMaxIdleBubbles);
}

void PopCat::AutoFireShot() {
    WeaponAutofiring::AutoFireShot();
    spriteRenderer->picture = popSprite;
    ExtensionMethods::CallAfterDelay(this, [this] { spriteRenderer->picture = normalSprite; }, fireRate / 2);
    Sounds()->PlayAudioClip(ExtensionMethods::GetRandomElement(popSounds), 1, Random::Float(0.9f, 1.1f));
}

Ref<Bullet> PopCat::CreateBullet() {
    Ref<Bullet> bullet = WeaponAutofiring::CreateBullet();
    bullet->object->Find<Collider>()->SetTrigger(true);  // boxes don't feel it
    if (!HasEvolved()) return bullet;
    bullet->onBoxCollision.Add(For(this, [this, bullet](Ref<Box> box) {
        if (bullet->BoxCollisionCount() == 1) SpawnMiniBubbles(box->object->Position());
    }));
    return bullet;
}

void PopCat::SpawnMiniBubbles(Vec2 position) {
    for (int i = 0; i < miniBubbleCount && miniBubblePool; i++) {
        Vec2 direction{Random::Float(-1, 1), Random::Float(0.5f, 1.5f)};
        Ref<Thrown> bubble = miniBubblePool->Throw(position, direction.Normalized() * miniBubbleSpeed);
        Ref<Body> body = bubble->object->Find<Body>();
        body->SetGravityScale(GravityScale());
        body->SetDamping(kBurstDamping);
        ExtensionMethods::CallAfterDelay(bubble.Get(), [body] { body->SetDamping(kDriftDamping); }, kBurstSeconds);
    }
}

void PopCat::RemoveWeapon() {
    miniBubblePool.reset();
    WeaponAutofiring::RemoveWeapon();
}

}  // namespace Zandrel

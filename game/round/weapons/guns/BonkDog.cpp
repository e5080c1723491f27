#include "game/foundation/sound/AudioManager.h"
#include "game/round/GameManager.h"
#include "game/round/weapons/ClonePearlBullet.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Lifts its hammer and strikes.
class MiniBonker : public BoxRider {
protected:
    void OnStarted() override { Bonk(); }

private:
    Routine Bonk() {
        const float side = GameManager::Side();  // for which its picture stands, also if the player changes his
        co_await TurnTo(object, side * buildupRotation, buildupDuration);
        co_await TurnTo(object, side * endRotation, endDuration);
        Sounds()->PlayAudioClip(bonkSound, bonkSoundVolume);
        DestroyBox();
    }

    float buildupRotation = 20, buildupDuration = 1;
    float endRotation = -6, endDuration = 0.3f;
    Ref<Sound> bonkSound;
    float bonkSoundVolume = 0.55f;
    EDITOR_FIELDS(MiniBonker, BoxRider, buildupRotation, buildupDuration, endRotation, endDuration, bonkSound,
                  bonkSoundVolume)
};
COMPONENT(MiniBonker);

/// Its pearls leave a small hammer on the box that they hit.
class BonkDog : public WeaponDefault {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet(Vec2 direction) override {
        Ref<Bullet> bullet = WeaponDefault::CreateBullet(direction);
        bullet.As<ClonePearlBullet>()->SetCloneTemplate(miniBonker, miniBonkerOffset, true);
        return bullet;
    }

private:
    Ref<Object> miniBonker;
    Vec2 miniBonkerOffset;
    EDITOR_FIELDS(BonkDog, WeaponDefault, miniBonker, miniBonkerOffset)
};
COMPONENT(BonkDog);

}  // namespace Zandrel

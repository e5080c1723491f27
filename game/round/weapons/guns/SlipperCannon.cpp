#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/weapons/ClonePearlBullet.h"
#include "game/round/weapons/WeaponDefault.h"

namespace Zandrel {

/// Slaps the box a few times.
class SlipperSlapper : public BoxRider {
protected:
    void OnStarted() override {
        Every(this, slapSoundRepeatRate, slapSoundRepeatRate,
              [this] { Sounds()->PlayAudioClip(ExtensionMethods::GetRandomElement(slapSounds), slapSoundVolume); });
        ExtensionMethods::CallAfterDelay(this, [this] { DestroyBox(); }, destroyBoxAfterSeconds);
    }

private:
    float destroyBoxAfterSeconds = 1.2f;
    std::vector<Ref<Sound>> slapSounds;
    float slapSoundVolume = 0.55f, slapSoundRepeatRate = 0.3f;
    EDITOR_FIELDS(SlipperSlapper, BoxRider, destroyBoxAfterSeconds, slapSounds, slapSoundVolume, slapSoundRepeatRate)
};
COMPONENT(SlipperSlapper);

/// Its slippers stay on the box that they hit, and slap it.
class SlipperCannon : public WeaponDefault {
public:
    using WeaponDefault::CreateBullet;
    Ref<Bullet> CreateBullet(Vec2 direction) override {
        Ref<Bullet> bullet = WeaponDefault::CreateBullet(direction);
        bullet.As<ClonePearlBullet>()->SetCloneTemplate(slipperSlapperTemplate->object, slipperSlapperOffset, true);
        return bullet;
    }

private:
    Ref<SlipperSlapper> slipperSlapperTemplate;
    Vec2 slipperSlapperOffset;
    EDITOR_FIELDS(SlipperCannon, WeaponDefault, slipperSlapperTemplate, slipperSlapperOffset)
};
COMPONENT(SlipperCannon);

}  // namespace Zandrel

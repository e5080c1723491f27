#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/sound/SoundsManager.h"
#include "game/round/BoxManager.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxGameOver.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/abilities/ProtectedAbility.h"

namespace Zandrel {

/// How a strike looks and sounds.
class IStrikeBehaviour {
public:
    virtual ~IStrikeBehaviour() = default;
    /// An attack that still runs is dropped.
    virtual void ExecuteAttack(Ref<Box> target, std::function<void()> onComplete) = 0;
};

/// Jumps from box to box and strikes each of them, as long as it exists.
class TeleportingStrike : public Component {
public:
    /// This one, or the next that comes.
    void StrikeOrWait(Ref<Box> target);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void OnAttackCompleted();
    void OnBoxDestroyed(Ref<Box> box);
    Routine WaitForBox();
    Ref<Box> NextTarget() const;

    Vec2 positionOffset;
    EDITOR_FIELDS(TeleportingStrike, Component, positionOffset)
    const float side = GameManager::Side();  // for which its picture stands, also if the player changes his
    Ref<Box> currentTarget;                  // while it is in the air
};
COMPONENT(TeleportingStrike);

/// Slaps a few times.
class SlapStrike : public Component, public IStrikeBehaviour {
public:
    void ExecuteAttack(Ref<Box> target, std::function<void()> onComplete) override;

protected:
    void OnDeactivated() override { slaps.Kill(); }

private:
    float destroyDelay = 0;
    std::vector<Ref<Sound>> slapSounds;
    float slapSoundVolume = 0, slapSoundRepeatRate = 0;
    EDITOR_FIELDS(SlapStrike, Component, destroyDelay, slapSounds, slapSoundVolume, slapSoundRepeatRate)
    Tween slaps;
    Routine attackRoutine;
};
COMPONENT(SlapStrike);

/// Swings back and strikes once.
class SwingStrike : public Component, public IStrikeBehaviour {
public:
    void ExecuteAttack(Ref<Box> target, std::function<void()> onComplete) override;

private:
    float buildupRotation = 0, buildupDuration = 0, endRotation = 0, endDuration = 0;
    Ref<Sound> strikeSound;
    float strikeSoundVolume = 0;
    EDITOR_FIELDS(SwingStrike, Component, buildupRotation, buildupDuration, endRotation, endDuration, strikeSound,
                  strikeSoundVolume)
    const float side = GameManager::Side();
};
COMPONENT(SwingStrike);

namespace {
constexpr float kLookInterval = 0.5f;
}  // namespace

void TeleportingStrike::OnCreated() { BoxSpawnManager::onBoxDestroyed.Add(this, &TeleportingStrike::OnBoxDestroyed); }

void TeleportingStrike::OnBoxDestroyed(Ref<Box> box) {
    if (box == currentTarget) currentTarget = {};
}

void TeleportingStrike::StrikeOrWait(Ref<Box> target) {
    currentTarget = target;
    if (!target) return (void)WaitForBox();
    OnFrame();
    if (Ref<IStrikeBehaviour> behaviour = object->Find<IStrikeBehaviour>()) {
        behaviour->ExecuteAttack(target, [this] { OnAttackCompleted(); });
    }
}

/// It stays beside the box, wherever that flies meanwhile.
void TeleportingStrike::OnFrame() {
    if (!currentTarget) return;
    object->SetPosition(currentTarget->object->Position() + positionOffset * Vec2{side, 1});
}

void TeleportingStrike::OnAttackCompleted() {
    Ref<Box> next = NextTarget();
    if (Ref<Box> struck = currentTarget) {  // it may leave the air at once
        if (Ref<BoxGameOver> black = struck.As<BoxGameOver>()) black->SetKillable(true);
        struck->DelayedHandleProjectileCollision(BoxManager::Instance()->BoxKillDelay());
        struck->SetDestroyReason(BoxDestroyReason::Default);
    }
    StrikeOrWait(next);
}

Ref<Box> TeleportingStrike::NextTarget() const {
    for (Ref<Box> box : BoxSpawnManager::Instance()->BoxesInAir()) {
        if (box != currentTarget) return box;
    }
    return {};
}

Routine TeleportingStrike::WaitForBox() {
    Ref<Box> next;
    while (!next) {
        co_await Seconds(kLookInterval);
        next = NextTarget();
    }
    StrikeOrWait(next);
}

// --- how it strikes

void SlapStrike::ExecuteAttack(Ref<Box>, std::function<void()> onComplete) {
    attackRoutine.Stop();
    slaps.Kill();
    slaps = Every(this, slapSoundRepeatRate, slapSoundRepeatRate,
                  [this] { Sounds()->PlayAudioClip(ExtensionMethods::GetRandomElement(slapSounds), slapSoundVolume); });
    auto complete = [this, onComplete] {
        slaps.Kill();
        onComplete();
    };
    attackRoutine = ExtensionMethods::CallAfterDelay(this, complete, destroyDelay);
}

void SwingStrike::ExecuteAttack(Ref<Box>, std::function<void()> onComplete) {
    KillTweens(object);
    auto strike = [this, onComplete] {
        Sounds()->PlayAudioClip(strikeSound, strikeSoundVolume);
        onComplete();
    };
    TurnTo(object, side * buildupRotation, buildupDuration).Then(For(this, [this, strike] {
        TurnTo(object, side * endRotation, endDuration).Then(For(this, strike));
    }));
}

// --- the ability

class TeleportingStrikeProvider : public Component {
public:
    Ref<Object> strikeTemplate;

private:
    EDITOR_FIELDS(TeleportingStrikeProvider, Component, strikeTemplate)
};
COMPONENT(TeleportingStrikeProvider);

/// The weapon vanishes, and something of it jumps from box to box instead.
class TeleportingStrikeAbility : public ProtectedAbility {
protected:
    void OnActivate() override {
        Ref<TeleportingStrikeProvider> provider = weapon->object->Find<TeleportingStrikeProvider>();
        if (!provider || !provider->strikeTemplate) return;
        ProtectedAbility::OnActivate();
        const std::vector<Ref<Box>>& boxes = BoxSpawnManager::Instance()->BoxesInAir();
        spawnedStrike = Instantiate(provider->strikeTemplate);
        spawnedStrike->Find<TeleportingStrike>()->StrikeOrWait(boxes.empty() ? Ref<Box>() : boxes.front());
        weapon->object->SetTint(Colour().WithAlpha(0));
        weapon->InputHandler()->ResetAim();
        weapon->InputHandler()->SetEnabled(false);
    }
    void OnDeactivate() override {
        if (!spawnedStrike) return;
        ProtectedAbility::OnDeactivate();
        Destroy(std::exchange(spawnedStrike, {}));
        weapon->object->SetTint({});
        weapon->InputHandler()->SetEnabled(true);
    }

private:
    EDITOR_FIELDS(TeleportingStrikeAbility, ProtectedAbility)

    Ref<Object> spawnedStrike;
};
COMPONENT(TeleportingStrikeAbility);

}  // namespace Zandrel

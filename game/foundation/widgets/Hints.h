#pragma once

#include "engine/Particles.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// A stopwatch whose animation runs out, or goes round and round.
class Stopwatch : public Component {
public:
    Event<> onExpire;
    void StartExpire() { SetBool("expire"); }
    void StartLoop() { SetBool("loop"); }
    void Boost() { object->Find<Animator>()->SetTrigger("boost"); }
    /// The animation has run out.
    void OnExpire() { onExpire.Raise(); }

private:
    void SetBool(const std::string& name) { object->Find<Animator>()->SetBool(name, true); }
    EDITOR_FIELDS(Stopwatch, Component)
    OPERATIONS(OnExpire)
};

/// A finger that shows where to tap or hold.
class TapTutorial : public Component {
public:
    enum class Mode { Tap, Hold };
    Ref<TapTutorial> SetMode(Mode mode);
    void OnTap() { tapParticle->Play(); }
    void OnHold() { holdParticle->Play(); }

private:
    Ref<Animator> animator;
    Ref<Particles> tapParticle, holdParticle;
    EDITOR_FIELDS(TapTutorial, Component, animator, tapParticle, holdParticle)
    OPERATIONS(OnTap, OnHold)
};
ENUM_NAMES(TapTutorial::Mode, Tap, Hold)

}  // namespace Zandrel

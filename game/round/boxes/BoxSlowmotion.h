#pragma once

#include "engine/Body.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Slows one box as if its time ran slower: it stays on its path, and hits move it less. The game's clock goes on.
class BoxSlowmotion : public Component {
public:
    void StartSlowmotion(float timeScale);  ///< again: with another one
    void StopSlowmotion();
    /// Changes the speed of a box by so much, as its own time counts it.
    static void Push(Ref<Object> box, Vec2 speed);
    /// For a box that may be slow already.
    static void SetGravityScale(Ref<Object> box, float scale);

protected:
    void OnCreated() override;
    void OnPhysicsStep() override;

private:
    void ChangeSpeed(float factor);
    EDITOR_FIELDS(BoxSlowmotion, Component)

    float slowmotionTimeScale = 1;
    Ref<Body> rb;
    float startMass = 1, startGravityScale = 1;
};

}  // namespace Zandrel

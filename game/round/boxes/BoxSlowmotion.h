#pragma once

#include "engine/Body.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Slows one box as if its time ran slower: it stays on its path, and hits move it less. The game's clock goes on.
class BoxSlowmotion : public Component {
public:
    void StartSlowmotion(float timeScale);  ///< again: with another one
    void StopSlowmotion();

    // --- for a box that may be slow, as its own time counts
    static Vec2 Velocity(Ref<Object> box);
    static void Push(Ref<Object> box, Vec2 speed);  ///< changes its velocity by so much
    static void SetGravityScale(Ref<Object> box, float scale);
    static void SetDamping(Ref<Object> box, float damping);
    static float Delta(Ref<Object> box);  ///< how much of its time this frame has taken

protected:
    void OnCreated() override;
    void OnPhysicsStep() override;

private:
    static float TimeScaleOf(Ref<Object> box);
    void ChangeSpeed(float factor);
    EDITOR_FIELDS(BoxSlowmotion, Component)

    float slowmotionTimeScale = 1;
    Ref<Body> rb;
    float startMass = 1, startGravityScale = 1, startDamping = 0;
};

}  // namespace Zandrel

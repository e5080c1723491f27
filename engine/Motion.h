#pragma once

#include "engine/Clips.h"

namespace engine {

/// How an object on a screen comes when it appears, and what it does from then on, in real time.
class Motion : public Component {
public:
    /// One of motions.json.
    struct Moves : Referable, Clip::Target {
        bool loop = false, step = false;
        RECORD_FIELDS(Moves, at, scale, angle, alpha, loop, step)

        static Ref<Moves> Named(const std::string& name);
        static constexpr std::string_view kKind = "a motion of motions.json";
    };

protected:
    void OnActivated() override;
    void OnLateFrame() override;
    void OnDeactivated() override;

private:
    void Show(Ref<Moves> moves, float time);

    Ref<Moves> enters, then;
    float after = 0;
    EDITOR_FIELDS(Motion, Component, enters, after, then)
    double began = 0;
};

}  // namespace engine

#pragma once

#include "engine/Animator.h"
#include "engine/Renderer.h"

namespace engine {

/// A figure of movable parts, cut out of one drawing, that plays clips on numbered tracks, several at once.
class Skeleton : public Visual {
public:
    Ref<Picture> picture;
    Colour colour;
    float speed = 1;

    /// What plays on a track; it is forgotten when its clip has ended.
    struct Entry {
        std::string clip;
        float speed = 1;
    };
    Entry* Play(int track, const std::string& clip, bool loop = false);
    /// After what is on the track now. A delay below 0 counts back from the end of it.
    Entry* Queue(int track, const std::string& clip, bool loop = false, float delay = 0);
    /// Back to rest within so many seconds.
    void Clear(int track, float seconds = 0);
    const Entry* Current(int track) const;

    Event<int> onStart, onComplete;              ///< with the track
    Event<int, const std::string&> onEvent;      ///< names that a clip reports

    void Draw(Painter& painter) override;

private:
    Ref<Clips> clips;
    std::string first;
    EDITOR_FIELDS(Skeleton, Visual, picture, colour, clips, first)
};

}  // namespace engine

#pragma once

#include <deque>
#include <map>

#include "engine/Clips.h"
#include "engine/Event.h"
#include "engine/Sprites.h"

namespace engine {

/// A figure of movable parts, cut out of one drawing, that plays clips on numbered tracks, several at once: what they
/// do to a part adds up.
class Skeleton : public Sprite {
public:
    float speed = 1;

    /// What plays on a track; it is forgotten when its clip has ended.
    struct Entry {
        std::string clip;
        bool loop = false;
        float speed = 1;
        float time = 0;  ///< below 0: it waits
        float cut = 0;   ///< what the next one takes off its end
        bool ended = false;
    };
    Entry* Play(int track, const std::string& clip, bool loop = false);
    /// After what is on the track now. A delay below 0 counts back from the end of it.
    Entry* Queue(int track, const std::string& clip, bool loop = false, float delay = 0);
    /// Back to rest.
    void Clear(int track);
    const Entry* Current(int track) const;

    Event<int> onStart, onComplete;          ///< with the track
    Event<int, const std::string&> onEvent;  ///< names that a clip reports

protected:
    void OnActivated() override;
    void OnLateFrame() override;

private:
    bool Advance(int track, float seconds);
    void Report(int track, const Clip& clip, float from, float to);
    void Pose();

    Ref<Clips> clips;
    std::string first;
    EDITOR_FIELDS(Skeleton, Sprite, clips, first)

    std::map<int, std::deque<Entry>> tracks;  // the first of each plays; entries stay where they are
    Ref<Picture> figure;                      // unless a clip shows another one
};

}  // namespace engine

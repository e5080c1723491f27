#pragma once

#include <map>
#include <string>

#include "engine/Calls.h"
#include "engine/Component.h"
#include "engine/Object.h"
#include "engine/Picture.h"
#include "engine/Track.h"

namespace engine {

/// How objects and parts of pictures move over time, by authored keys.
struct Clip {
    struct Target {
        Track<Vec2> at, scale;
        Track<float> angle, alpha;
        Track<bool> active;
        Track<Colour> colour;
        Track<Ref<Picture>> picture;
        RECORD_FIELDS(Target, at, scale, angle, alpha, active, colour, picture)

        float Length() const;
        /// What has no track stays as it is in `rest`.
        Pose At(float time, bool jumps, Pose rest = {}) const;
    };
    struct Call {
        Calls calls;
        std::string name;  ///< as it is written, for those who listen themselves
        void Read(const Value& value, FieldReader& reader);
    };
    std::map<std::string, Target>
        keys;  ///< "." is the object itself, another name one below it or a part of its picture
    Track<Call> events;
    bool loop = false;
    bool step = false;  ///< values jump
    std::string then;
    RECORD_FIELDS(Clip, keys, events, loop, step, then)

    float length = 0;
    /// Whether what stands at this time comes between two others. The very end comes with the last step.
    bool IsDue(float at, float from, float to) const {
        return at >= from && (at < to || (at == length && to >= length));
    }
    void Read(const Value& value, FieldReader& reader);
};

/// Authored clips by their names; one file of animations/ or a record of one.
class Clips : public Asset {
public:
    const Clip* Find(const std::string& name) const;
    bool RealTime() const { return realTime; }
    const std::map<std::string, Clip>& All() const { return clips; }

private:
    std::map<std::string, Clip> clips;
    bool realTime = false;
    EDITOR_FIELDS(Clips, Asset, clips, realTime)
};

}  // namespace engine

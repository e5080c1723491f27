#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Calls.h"
#include "engine/Component.h"
#include "engine/Picture.h"

namespace engine {

/// How objects and parts of pictures move over time, by authored keys.
struct Clip {
    /// Values between [seconds, value] keys: straight lines between them, or jumps.
    template <class T>
    struct Track {
        std::vector<std::pair<float, T>> keys;
        bool steps = false;
        bool IsEmpty() const { return keys.empty(); }
        T At(float time) const;
    };
    /// One target: "." is the object itself, another name an object below it or a part of its picture.
    struct Target {
        std::string name;
        Track<Vec2> at, scale;
        Track<float> angle, alpha, active;
        Track<Colour> colour;
        Track<Ref<Picture>> picture;
    };
    struct Call {
        float time;
        Calls calls;
        std::string name;  ///< as it is written, for those who listen themselves
    };
    std::vector<Target> targets;
    std::vector<Call> events;
    float length = 0;
    bool loop = false;
    std::string then;

    void Read(const Value& value, FieldReader& reader);

private:
    void ReadTarget(const std::string& name, const Value& value, bool steps, FieldReader& reader);
};

template <class T>
T Clip::Track<T>::At(float time) const {
    size_t next = 0;
    while (next < keys.size() && keys[next].first <= time) next++;
    if (next == 0) return keys.front().second;
    const auto& [from, value] = keys[next - 1];
    if constexpr (std::is_same_v<T, Ref<Picture>>) {
        return value;
    } else {
        if (next == keys.size() || steps) return value;
        return Lerp(value, keys[next].second, (time - from) / (keys[next].first - from));
    }
}

/// Authored clips by their names; one file of animations/ or a record of one.
class Clips : public Asset {
public:
    const Clip* Find(const std::string& name) const;
    bool RealTime() const { return realTime; }
    const std::map<std::string, Clip>& All() const { return clips.byName; }

private:
    struct Named {
        std::map<std::string, Clip> byName;
        void Read(const Value& value, FieldReader& reader);
    };
    Named clips;
    bool realTime = false;
    EDITOR_FIELDS(Clips, Asset, clips, realTime)
};

}  // namespace engine

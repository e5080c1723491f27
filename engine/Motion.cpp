#include "engine/Motion.h"

#include <map>

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/Object.h"

namespace engine {

COMPONENT(Motion);

namespace {

using Key = std::pair<float, Vec2>;
struct Moves {
    std::map<std::string, std::vector<Key>> tracks;
    float length = 0;
    bool loop = false, step = false;

    Vec2 At(const std::string& track, float time, Vec2 none) const {
        auto found = tracks.find(track);
        if (found == tracks.end()) return none;
        const std::vector<Key>& keys = found->second;
        size_t next = 0;
        while (next < keys.size() && keys[next].first <= time) next++;
        if (next == 0) return keys.front().second;
        if (next == keys.size() || step) return keys[next - 1].second;
        float share = (time - keys[next - 1].first) / (keys[next].first - keys[next - 1].first);
        return Lerp(keys[next - 1].second, keys[next].second, share);
    }
};

const Moves* Find(const std::string& name) {
    static const std::map<std::string, Moves> all = [] {
        std::map<std::string, Moves> read;
        Value file = ParseJson(Content::ReadFile("motions.json"), "motions.json");
        for (auto& [motion, entry] : file.Entries()) {
            Moves& moves = read[motion];
            for (auto& [track, keys] : entry.Entries()) {
                if (track == "loop") moves.loop = keys.Bool();
                if (track == "step") moves.step = keys.Bool();
                for (const Value& key : keys.Items()) {
                    const Value& at = key.Items()[1];
                    auto number = [](const Value& value) { return static_cast<float>(value.Number()); };
                    Vec2 value =
                        at.IsList() ? Vec2{number(at.Items()[0]), number(at.Items()[1])} : Vec2{number(at), number(at)};
                    moves.tracks[track].emplace_back(number(key.Items()[0]), value);
                    moves.length = std::max(moves.length, number(key.Items()[0]));
                }
            }
        }
        return read;
    }();
    auto found = all.find(name);
    return found == all.end() ? nullptr : &found->second;
}

}  // namespace

void Motion::OnActivated() {
    began = Clock::RealNow() + static_cast<double>(after);
    Show(enters, 0);
}

void Motion::OnDeactivated() { object->SetPose(PosedBy::Motion, {}); }

void Motion::OnLateFrame() {
    float time = static_cast<float>(Clock::RealNow() - began);
    const Moves* coming = Find(enters);
    float length = coming ? coming->length : 0;
    if (time <= length) return Show(enters, std::max(0.0f, time));
    const Moves* staying = Find(then);
    if (!staying) return Show(enters, length);
    time -= length;
    Show(then,
         staying->loop && staying->length > 0 ? std::fmod(time, staying->length) : std::min(time, staying->length));
}

void Motion::Show(const std::string& name, float time) {
    const Moves* moves = Find(name);
    if (!moves) return;
    Pose pose;
    pose.place = moves->At("at", time, {}) * Vec2{1, -1};
    pose.scale = moves->At("scale", time, {1, 1});
    pose.angle = moves->At("angle", time, {}).x;
    pose.colour.a = moves->At("alpha", time, {1, 1}).x;
    object->SetPose(PosedBy::Motion, pose);
}

}  // namespace engine

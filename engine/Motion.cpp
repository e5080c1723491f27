#include "engine/Motion.h"

#include <algorithm>
#include <cmath>

#include "engine/Clock.h"
#include "engine/ContentFile.h"
#include "engine/Object.h"

namespace engine {

COMPONENT(Motion);

static ContentFile<std::map<std::string, Motion::Moves>> motions("motions");

Ref<Motion::Moves> Motion::Moves::Named(const std::string& name) {
    auto found = motions->find(name);
    return found == motions->end() ? nullptr : &found->second;
}

void Motion::Moves::Keys::Read(const Value& value, FieldReader& reader) {
    if (!value.IsList()) return reader.Fail(value, "a list of [seconds, value]");
    for (const Value& key : value.Items()) {
        if (key.Items().size() != 2 || !key.Items()[0].IsNumber()) return reader.Fail(key, "[seconds, value]");
        keys.emplace_back(static_cast<float>(key.Items()[0].Number()), Vec2());
        ReadField(keys.back().second, key.Items()[1], reader);
    }
}

void Motion::Moves::Read(const Value& value, FieldReader& reader) {
    ReadRecord(*this, value, reader);
    for (Keys* each : {&at, &scale, &angle, &alpha}) {
        each->steps = step;
        if (!each->IsEmpty()) length = std::max(length, each->keys.back().first);
    }
}

void Motion::OnActivated() {
    began = Clock::RealNow() + static_cast<double>(after);
    Show(enters, 0);
}

void Motion::OnDeactivated() { object->SetPose(PosedBy::Motion, {}); }

void Motion::OnLateFrame() {
    float time = static_cast<float>(Clock::RealNow() - began), length = enters ? enters->length : 0;
    if (time <= length || !then) return Show(enters, std::clamp(time, 0.0f, length));
    float round = then->length;
    time -= length;
    Show(then, then->loop && round > 0 ? std::fmod(time, round) : std::min(time, round));
}

void Motion::Show(Ref<Moves> moves, float time) {
    if (!moves) return;
    auto at = [time](const Moves::Keys& keys, Vec2 none) { return keys.IsEmpty() ? none : keys.At(time); };
    Pose pose;
    pose.place = at(moves->at, {}) * Vec2{1, -1};
    pose.scale = at(moves->scale, {1, 1});
    pose.angle = at(moves->angle, {}).x;
    pose.colour.a = at(moves->alpha, {1, 1}).x;
    object->SetPose(PosedBy::Motion, pose);
}

}  // namespace engine

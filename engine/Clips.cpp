#include "engine/Clips.h"

#include <algorithm>

namespace engine {

ASSET(Clips);

float Clip::Target::Length() const {
    return std::max({at.Length(), scale.Length(), angle.Length(), alpha.Length(), active.Length(), colour.Length(),
                     picture.Length()});
}

Pose Clip::Target::At(float time, bool jumps, Pose pose) const {
    if (!at.IsEmpty()) pose.place = at.At(time, jumps);
    if (!angle.IsEmpty()) pose.angle = angle.At(time, jumps);
    if (!scale.IsEmpty()) pose.scale = scale.At(time, jumps);
    if (!colour.IsEmpty()) pose.colour = colour.At(time, jumps);
    if (!alpha.IsEmpty()) pose.colour.a = alpha.At(time, jumps);
    if (!active.IsEmpty()) pose.visible = active.At(time);
    return pose;
}

void Clip::Call::Read(const Value& value, FieldReader& reader) {
    ReadField(name, value, reader);
    if (name.find('.') != std::string::npos) calls.Read(value, reader);
}

void Clip::Read(const Value& value, FieldReader& reader) {
    ReadRecord(*this, value, reader);
    length = events.Length();
    for (auto& [name, target] : keys) length = std::max(length, target.Length());
}

const Clip* Clips::Find(const std::string& name) const {
    auto found = clips.find(name);
    return found == clips.end() ? nullptr : &found->second;
}

}  // namespace engine

#include "engine/Clips.h"

#include <set>

namespace engine {

ASSET(Clips);

namespace {

float Number(const Value& value) {
    return value.GetKind() == Value::Kind::Bool ? value.Bool() : static_cast<float>(value.Number());
}

void ReadKey(float& key, const Value& value, FieldReader&) { key = Number(value); }
void ReadKey(Vec2& key, const Value& value, FieldReader&) {
    key = value.IsList() && value.Items().size() == 2 ? Vec2{Number(value.Items()[0]), Number(value.Items()[1])}
                                                      : Vec2{Number(value), Number(value)};
}
void ReadKey(Colour& key, const Value& value, FieldReader& reader) { ReadField(key, value, reader); }
void ReadKey(Ref<Picture>& key, const Value& value, FieldReader& reader) { ReadField(key, value, reader); }

template <class T>
void ReadTrack(Clip::Track<T>& track, const char* name, const Value& from, bool steps, float& length,
               FieldReader& reader) {
    const Value* keys = from.Find(name);
    if (!keys) return;
    track.steps = steps;
    for (const Value& key : keys->Items()) {
        if (!key.IsList() || key.Items().size() != 2) return reader.Fail(key, "[seconds, value]");
        T value{};
        ReadKey(value, key.Items()[1], reader);
        track.keys.emplace_back(Number(key.Items()[0]), value);
        length = std::max(length, track.keys.back().first);
    }
}

}  // namespace

void Clip::ReadTarget(const std::string& name, const Value& value, bool steps, FieldReader& reader) {
    Target target;
    target.name = name;
    ReadTrack(target.at, "at", value, steps, length, reader);
    ReadTrack(target.scale, "scale", value, steps, length, reader);
    ReadTrack(target.angle, "angle", value, steps, length, reader);
    ReadTrack(target.alpha, "alpha", value, steps, length, reader);
    ReadTrack(target.active, "active", value, true, length, reader);
    ReadTrack(target.colour, "colour", value, steps, length, reader);
    ReadTrack(target.picture, "picture", value, true, length, reader);
    targets.push_back(std::move(target));
    for (auto& [track, keys] : value.Entries()) {
        static const std::set<std::string> known{"at", "scale", "angle", "alpha", "active", "colour", "picture"};
        if (!known.contains(track)) reader.Missing(keys, "track " + track);
    }
}

void Clip::Read(const Value& value, FieldReader& reader) {
    if (const Value* given = value.Find("loop")) loop = given->Bool();
    if (const Value* given = value.Find("then")) then = given->String();
    bool steps = value.Find("step") && value.Find("step")->Bool();
    if (const Value* keys = value.Find("keys")) {
        for (const Value::Entry& target : keys->Entries()) ReadTarget(target.first, target.second, steps, reader);
    }
    const Value* calls = value.Find("events");
    for (const Value& event : calls ? calls->Items() : std::vector<Value>()) {
        if (event.Items().size() != 2) return reader.Fail(event, "[seconds, \"Class.Operation\"]");
        Call call{Number(event.Items()[0]), {}, event.Items()[1].String()};
        if (call.name.find('.') != std::string::npos) call.calls.Read(event.Items()[1], reader);
        length = std::max(length, call.time);
        events.push_back(std::move(call));
    }
}

void Clips::Named::Read(const Value& value, FieldReader& reader) {
    for (const Value::Entry& clip : value.Entries()) byName[clip.first].Read(reader.Record(clip.second), reader);
}

const Clip* Clips::Find(const std::string& name) const {
    auto found = clips.byName.find(name);
    return found == clips.byName.end() ? nullptr : &found->second;
}

}  // namespace engine

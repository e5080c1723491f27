#pragma once

#include "engine/Fields.h"

namespace engine {

/// Values between authored [seconds, value] keys: straight lines between them, or jumps.
template <class T>
struct Track {
    std::vector<std::pair<float, T>> keys;

    bool IsEmpty() const { return keys.empty(); }
    float Length() const { return keys.empty() ? 0 : keys.back().first; }
    T At(float time, bool jumps = false) const;
    void Read(const Value& value, FieldReader& reader);
};

/// A course of values from data: [share of the time, value].
using Curve = Track<float>;

template <class T>
T Track<T>::At(float time, bool jumps) const {
    size_t next = 0;
    while (next < keys.size() && keys[next].first <= time) next++;
    if (next == 0) return IsEmpty() ? T() : keys.front().second;
    const auto& [from, value] = keys[next - 1];
    if constexpr (!std::is_same_v<T, bool> && !isA<T, Ref>) {
        if (next < keys.size() && !jumps)
            return Lerp(value, keys[next].second, (time - from) / (keys[next].first - from));
    }
    return value;
}

template <class T>
void Track<T>::Read(const Value& value, FieldReader& reader) {
    keys.clear();
    if (!value.IsList()) return reader.Fail(value, "a list of [seconds, value]");
    for (const Value& key : value.Items()) {
        if (key.Items().size() != 2) return reader.Fail(key, "[seconds, value]");
        float time = 0;
        ReadField(time, key.Items()[0], reader);
        if (time < Length()) return reader.Fail(key, "no earlier than the one before it");
        ReadField(keys.emplace_back(time, T()).second, key.Items()[1], reader);
    }
}

}  // namespace engine

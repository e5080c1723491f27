#pragma once

#include <cstdint>
#include <vector>

#include "engine/Math.h"

namespace engine {

/// Ranges as they are authored: both ends belong to them.
struct MinMaxFloat {
    float min = 0, max = 0;
    float GetValue(float share) const { return Lerp(min, max, Clamp01(share)); }
    /// `min` while the value is at the first point, `max` from the second on.
    float GetValue(float value, float reachMinAt, float reachMaxAt) const {
        return reachMinAt == reachMaxAt ? min : GetValue((value - reachMinAt) / (reachMaxAt - reachMinAt));
    }
    bool operator==(const MinMaxFloat&) const = default;
};
struct MinMaxInt {
    int min = 0, max = 0;
    bool operator==(const MinMaxInt&) const = default;
};

/// A sequence of draws that is the same on every machine for the same seed.
class RandomSequence {
public:
    explicit RandomSequence(uint64_t seed = 0) : state(seed) {}
    uint32_t Next();
    float Float(float min, float max);  ///< both ends included
    int Int(int min, int max);          ///< both ends included

private:
    uint64_t state;
};

/// The game's chance: all draws come from here, so that a seeded run repeats.
namespace Random {
void Seed(uint64_t seed);
float Float(float min, float max);  ///< both ends included
float Float(MinMaxFloat range);
int Int(int min, int max);  ///< both ends included
int Int(MinMaxInt range);
/// Whether something with this chance of 0 to 100 happens now.
bool Percent(float chance);
Vec2 InUnitCircle();

template <class T>
const T& Of(const std::vector<T>& list) {
    return list.at(Int(0, static_cast<int>(list.size()) - 1));
}
template <class T>
void Shuffle(std::vector<T>& list) {
    for (int i = static_cast<int>(list.size()) - 1; i > 0; i--) std::swap(list[i], list[Int(0, i)]);
}
}  // namespace Random

}  // namespace engine

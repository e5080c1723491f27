#include "engine/Random.h"

namespace engine {

// SplitMix64: small, fast and the same everywhere.
uint32_t RandomSequence::Next() {
    uint64_t z = (state += 0x9e3779b97f4a7c15ull);
    z = (z ^ (z >> 30)) * 0xbf58476d1ce4e5b9ull;
    z = (z ^ (z >> 27)) * 0x94d049bb133111ebull;
    return static_cast<uint32_t>((z ^ (z >> 31)) >> 32);
}

float RandomSequence::Float(float min, float max) {
    return min + (max - min) * static_cast<float>(Next() / 4294967295.0);
}

int RandomSequence::Int(int min, int max) {
    if (max <= min) return min;
    uint64_t count = static_cast<uint64_t>(static_cast<int64_t>(max) - min) + 1;
    return static_cast<int>(min + static_cast<int64_t>((Next() * count) >> 32));
}

namespace Random {
namespace {
RandomSequence sequence;
}

void Seed(uint64_t seed) { sequence = RandomSequence(seed); }
float Float(float min, float max) { return sequence.Float(min, max); }
float Float(MinMaxFloat range) { return Float(range.min, range.max); }
int Int(int min, int max) { return sequence.Int(min, max); }
int Int(MinMaxInt range) { return Int(range.min, range.max); }
bool Percent(float chance) { return chance >= Float(0, 100); }

Vec2 InUnitCircle() {
    float angle = Float(0, 360);
    return Vec2::FromAngle(angle) * std::sqrt(Float(0, 1));
}
}  // namespace Random

}  // namespace engine

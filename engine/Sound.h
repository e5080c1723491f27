#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/Json.h"
#include "engine/Ref.h"
#include "engine/SoundBuffer.h"

namespace engine {

/// A rendered sound or piece of music, and what its recipe says of its playing. docs/sounds.md explains the rules.
class Sound final : public Referable {
public:
    /// Empty if the build has made none of this name.
    static Ref<Sound> Named(const std::string& name);
    static constexpr std::string_view kKind = "a sound that tools/build has made from content/sounds";
    const std::string& Name() const { return name; }
    float Seconds() const { return seconds; }  ///< of its longest variant, at pitch 1

private:
    friend class SoundDevice;
    friend class Voice;
    Sound(const std::string& name, const Value& entry);

    /// The one that is to be heard now; its samples may still be on their way.
    SoundBuffer& NextVariant();
    void Unload();
    static void UnloadAll();
    static const std::map<std::string, Sound*>& All();

    std::string name;
    float seconds, gain;
    int mostVoices;
    bool isMusic, steps;  // steps: its variants are a scale
    float hush;           // by how many dB it lowers the music
    std::vector<SoundBuffer> variants;
    size_t lastVariant = 0;
    double lastPlayed = -1e9;
};

}  // namespace engine

#include "engine/Sound.h"

#include <cmath>

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/PerRun.h"
#include "engine/Random.h"

namespace engine {
namespace {

constexpr double kNextStep = 1;  // seconds within which a scale goes on upwards

PerRun<RandomSequence> chance;  // of its own: what is heard must not decide over the game

}  // namespace

Sound::Sound(const std::string& name, const Value& entry)
    : name(name),
      seconds(static_cast<float>(entry.Find("seconds")->Number())),
      gain(std::pow(10.0f, static_cast<float>(entry.Find("gain")->Number()) / 20)),
      mostVoices(static_cast<int>(entry.Find("voices")->Int())),
      isMusic(entry.Find("music")->Bool()),
      steps(entry.Find("steps")->Bool()),
      hush(static_cast<float>(entry.Find("hush")->Number())),
      variants(static_cast<size_t>(entry.Find("files")->Int())) {}

const std::map<std::string, Sound*>& Sound::All() {
    static const auto& all = *[] {  // for the whole run of the program
        auto* sounds = new std::map<std::string, Sound*>;
        const Value index = Content::ReadMade("sounds");
        for (const Value::Entry& entry : index.Entries()) {
            (*sounds)[entry.first] = new Sound(entry.first, entry.second);
        }
        return sounds;
    }();
    return all;
}

Ref<Sound> Sound::Named(const std::string& name) {
    auto found = All().find(name);
    return found == All().end() ? nullptr : found->second;
}

SoundBuffer& Sound::NextVariant() {
    double now = Clock::RealNow();
    size_t last = variants.size() - 1, next = 0;
    if (steps) {
        if (std::abs(now - lastPlayed) < kNextStep) next = std::min(lastVariant + 1, last);
    } else if (last > 0) {  // any but the one that was just heard
        next = static_cast<size_t>(chance->Int(0, static_cast<int>(last) - 1));
        if (next >= lastVariant) next++;
    }
    lastPlayed = now;
    lastVariant = next;
    std::string number = last > 0 ? "_" + std::to_string(next + 1) : "";
    variants[next].Load(Content::MadeFolder() + "/sounds/" + name + number + ".ogg", seconds);
    return variants[next];
}

void Sound::Unload() {
    for (SoundBuffer& variant : variants) variant.Unload();
}

void Sound::UnloadAll() {
    for (auto& [name, sound] : All()) sound->Unload();
}

}  // namespace engine

// Makes the sounds: "render-sounds RECIPES OUT" turns the recipes of one folder into Ogg files and an index that says
// how each of them is played. Only what has changed since the last time is made anew.

#include <algorithm>
#include <set>

#include "Rendering.h"
#include "tools/Making.h"

using engine::Value;
namespace fs = std::filesystem;

namespace {

Value ReadJson(const fs::path& path) { return engine::ParseJson(ReadFile(path), path.filename()); }

/// A sound with what the index says of it.
struct Sound {
    Recipe recipe;
    std::string key;  ///< of everything that decides how it sounds
    Value entry;
    std::vector<double> loudness, seconds;  ///< of each file

    bool IsMade(const Value& index, const fs::path& out) {
        const Value* made = index.Find(recipe.name);
        if (!made || !made->Find("key") || made->Find("key")->String() != key) return false;
        for (int i = 1; i <= recipe.FileCount(); i++) {
            if (!fs::exists(out / recipe.FileName(i))) return false;
        }
        entry = *made;
        return true;
    }
    void Describe() {
        constexpr double kMostGain = 3, kMono = 4.5;  // dB; OpenAL plays one channel more quietly than two
        double loudest = *std::max_element(loudness.begin(), loudness.end());
        entry.Set("key", key);
        entry.Set("files", recipe.FileCount());
        entry.Set("seconds", *std::max_element(seconds.begin(), seconds.end()));
        entry.Set("gain", std::min(kMostGain, recipe.loudness - loudest) + (recipe.Channels() == 1 ? kMono : 0));
        entry.Set("voices", recipe.voices);
        entry.Set("steps", !recipe.scale.empty());
        entry.Set("music", recipe.song.has_value());
        entry.Set("hush", recipe.hush);
    }
};

std::vector<Sound> ReadSounds(const fs::path& folder, const Palette& palette, const std::string& commonKey) {
    std::set<fs::path> files;
    for (const fs::directory_entry& file : fs::directory_iterator(folder)) {
        if (file.path().extension() == ".json" && file.path().stem() != "parts") files.insert(file.path());
    }
    std::vector<Sound> sounds;
    for (const fs::path& file : files) {
        Value group = ReadJson(file);
        for (const Value::Entry& sound : group.Find("sounds")->Entries()) {
            Recipe recipe = ReadRecipe(sound.first, sound.second, group, palette);
            std::string text =
                fmt::format("{}{}{}{}", commonKey, engine::WriteJson(sound.second), recipe.loudness, recipe.voices);
            sounds.push_back({std::move(recipe), fmt::format("{:x}", HashOf(text)), {}, {}, {}});
        }
    }
    return sounds;
}

/// All files of all these sounds, on all processors.
bool Make(const std::vector<Sound*>& sounds, const Palette& palette, const fs::path& out) {
    struct Job {
        Sound* sound;
        int variant;
    };
    std::vector<Job> jobs;
    for (Sound* sound : sounds) {
        sound->loudness.resize(static_cast<size_t>(sound->recipe.FileCount()));
        sound->seconds = sound->loudness;
        for (int i = 1; i <= sound->recipe.FileCount(); i++) jobs.push_back({sound, i});
    }
    auto work = [&](size_t i) {
        auto [sound, variant] = jobs[i];
        Rendering made = Render(sound->recipe, variant, palette);
        made.Write(out / sound->recipe.FileName(variant));
        sound->loudness[static_cast<size_t>(variant - 1)] = made.Loudness();
        sound->seconds[static_cast<size_t>(variant - 1)] = made.Seconds();
    };
    return ForAll(jobs.size(), work, [&](size_t i) { return jobs[i].sound->recipe.name; });
}

void RemoveOthers(const fs::path& out, const std::vector<Sound>& sounds) {
    std::set<fs::path> wanted;
    for (const Sound& sound : sounds) {
        for (int i = 1; i <= sound.recipe.FileCount(); i++) wanted.insert(out / sound.recipe.FileName(i));
    }
    std::vector<fs::path> others;
    for (const fs::directory_entry& file : fs::directory_iterator(out)) {
        if (file.path().extension() == ".ogg" && !wanted.contains(file.path())) others.push_back(file.path());
    }
    for (const fs::path& other : others) fs::remove(other);
}

bool Run(const fs::path& recipes, const fs::path& out) {
    std::string shared = ReadFile(recipes / "parts.json"), tool = ReadFile("/proc/self/exe");
    Palette palette = ReadPalette(ReadJson(recipes / "parts.json"));
    std::vector<Sound> sounds = ReadSounds(recipes, palette, fmt::format("{}{}", HashOf(tool), HashOf(shared)));

    Value old = fs::exists(out / "index.json") ? ReadJson(out / "index.json") : Value();
    std::vector<Sound*> changed;
    for (Sound& sound : sounds) {
        if (!sound.IsMade(old, out)) changed.push_back(&sound);
    }
    if (!Make(changed, palette, out)) return false;
    for (Sound* sound : changed) sound->Describe();
    RemoveOthers(out, sounds);

    Value index = Value::Map();
    for (const Sound& sound : sounds) index.Set(sound.recipe.name, sound.entry);
    std::ofstream(out / "index.json") << engine::WriteJson(index, true) << "\n";
    fmt::print("{} of {} sounds made\n", changed.size(), sounds.size());
    return true;
}

}  // namespace

int main(int count, char** arguments) { return RunTool(count, arguments, Run); }

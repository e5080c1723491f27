#include <cstdio>
#include <cstdlib>
#include <map>

#include "engine/App.h"
#include "game/foundation/Languages.h"
#include "morvique/LocalizationSystem.h"
#include "services/Answers.h"

namespace {

constexpr const char* kUse = R"(zandrel                      plays the game
  --scene NAME               starts in this scene
  --show popups/pause        shows one template and follows the changes of its file
  --run SCRIPT               plays without hands, see docs/scripts.md
  --save FOLDER  --size 1280x720  --seed N  --language ja
  https://ADDRESS            opens what a link of the game leads to
)";

bool ReadSize(const char* text, engine::Options& options) {
    char more = 0;
    return std::sscanf(text, "%dx%d%c", &options.width, &options.height, &more) == 2 && options.width > 0 &&
           options.height > 0;
}

bool ReadSeed(const char* text, engine::Options& options) {
    char* end = nullptr;
    options.seed = std::strtoull(text, &end, 10);
    return end != text && *end == 0;
}

bool ReadOptions(int count, char** arguments, engine::Options& options) {
    const std::map<std::string, std::string*> texts{{"--scene", &options.scene},
                                                    {"--show", &options.show},
                                                    {"--run", &options.script},
                                                    {"--save", &options.saveFolder},
                                                    {"--language", &options.language}};
    for (int i = 1; i < count; i++) {
        std::string name = arguments[i];
        if (name.starts_with("https://")) {
            services::Answers::Set("opened-link", name);
            continue;
        }
        if (++i == count) return false;
        const char* value = arguments[i];
        if (auto text = texts.find(name); text != texts.end()) {
            *text->second = value;
        } else if (!(name == "--size" && ReadSize(value, options)) && !(name == "--seed" && ReadSeed(value, options))) {
            return false;
        }
    }
    return true;
}

}  // namespace

/// The host opens the window, loads the first scene that content/scenes/index.json names, and runs its components.
int main(int count, char** arguments) {
    engine::Options options;
    options.beforeShow = [] {
        Morvique::LocalizationSystem::Init(Zandrel::Languages::ConvertSystemLanguageToLanguage());
    };
    if (!ReadOptions(count, arguments, options)) {
        std::fputs(kUse, stderr);
        return 2;
    }
    try {
        return engine::App::Run(options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

#include <SDL.h>

#include <cstdio>
#include <map>

#include "engine/App.h"
#include "engine/Log.h"
#include "engine/Preview.h"
#include "engine/Window.h"
#include "game/foundation/Languages.h"
#include "game/foundation/RecentLogBuffer.h"
#include "game/start/Benchmarks.h"
#include "morvique/LocalizationSystem.h"
#include "script/Script.h"
#include "services/Answers.h"
#include "services/Notifications.h"
#include "services/SingleInstance.h"

namespace {

constexpr const char* kUse = R"(zandrel                      plays the game
  --scene NAME               goes straight into this scene
  --show popups/pause        shows one template and follows the changes of its file
  --run SCRIPT               plays without hands, see docs/scripts.md
  --benchmark launch         says how long it takes to the first picture and to the first scene
  --benchmark storm --boxes 200
  --save FOLDER  --size 1280x720  --seed N  --language ja
  https://ADDRESS            opens what a link of the game leads to
)";

/// What follows each of the --names.
using Arguments = std::map<std::string, std::string>;

Arguments ReadArguments(int count, char** texts) {
    Arguments arguments{{"--scene", ""},    {"--show", ""},  {"--run", ""},  {"--benchmark", ""}, {"--save", ""},
                        {"--language", ""}, {"--seed", "0"}, {"--size", ""}, {"--boxes", "200"}};
    for (int i = 1; i < count; i += 2) {
        if (std::string(texts[i]).starts_with("https://")) {
            arguments["https://"] = texts[i];
            services::Answers::Set("opened-link", texts[i--]);
            continue;
        }
        auto known = arguments.find(texts[i]);
        if (known == arguments.end() || i + 1 == count) throw std::invalid_argument(texts[i]);
        known->second = texts[i + 1];
    }
    return arguments;
}

void ShowTemplate(const std::string& path) {
    engine::Log::Guard("the texts", [] {  // they may be half written at this moment
        Morvique::LocalizationSystem::Init(Zandrel::Languages::ConvertSystemLanguageToLanguage());
    });
    engine::ShowAlone(path);
}

engine::Options ToOptions(const Arguments& given) {
    engine::Options options;
    options.title = "Zandrel";
    options.icon = "box/gold";
    options.scene = given.at("--scene");
    if (const std::string& file = given.at("--run"); !file.empty()) options.play = [file] { return script::Run(file); };
    options.saveFolder = given.at("--save");
    options.language = given.at("--language");
    options.seed = std::stoull(given.at("--seed"));
    const std::string& size = given.at("--size");
    if (!size.empty() && (std::sscanf(size.c_str(), "%dx%d", &options.width, &options.height) != 2 ||
                          options.width < 1 || options.height < 1)) {
        throw std::invalid_argument("--size");
    }
    if (const std::string& path = given.at("--show"); !path.empty()) options.start = [path] { ShowTemplate(path); };
    if (const std::string& benchmark = given.at("--benchmark"); !benchmark.empty()) {
        if (size.empty()) options.width = 1280, options.height = 720;  // the same for everybody
        if (benchmark == "launch") {
            options.start = Zandrel::TimeLaunch;
        } else if (benchmark == "storm") {
            options.start = [boxes = std::stoi(given.at("--boxes"))] { Zandrel::StartStorm(boxes); };
            options.frameSeconds = 1 / 120.0;
        } else {
            throw std::invalid_argument(benchmark);
        }
    }
    return options;
}

}  // namespace

/// The host opens the window, loads the first scene that content/scenes/index.json names, and runs its components.
int main(int count, char** arguments) {
    engine::Options options;
    try {
        Arguments given = ReadArguments(count, arguments);
        std::string& save = given["--save"];
        if (!given["--run"].empty()) {
            services::SingleInstance::Listen(save);
        } else {
            if (save.empty()) save = engine::App::PlayersFolder("zandrel");
            bool plays = given["--show"].empty() && given["--benchmark"].empty();
            if (plays && services::SingleInstance::HandOver(given["https://"], save)) return 0;
        }
        options = ToOptions(given);
    } catch (const std::logic_error&) {
        std::fputs(kUse, stderr);
        return 2;
    }
    try {
        Zandrel::RecentLogBuffer::Initialize();
        engine::Window::whileWaiting = [] {
            services::SingleInstance::ComeIfCalled();
            services::Notifications::ShowDue();
        };
        int status = engine::App::Run(options);
        return options.play && script::FaultCount() > 0 ? 1 : status;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        // Who started it by its icon sees no terminal.
        if (!options.play) SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Zandrel", error.what(), nullptr);
        return 1;
    }
}

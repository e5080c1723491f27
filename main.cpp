#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "engine/App.h"
#include "services/Answers.h"

namespace {

constexpr const char* kUse = R"(zandrel [--run SCRIPT] [--scene NAME] [--save FOLDER] [--size 1280x720] [--seed N] [--language ja]
        [https://ADDRESS]
)";

}  // namespace

int main(int count, char** arguments) {
    engine::Options options;
    for (int i = 1; i < count; i++) {
        std::string name = arguments[i];
        if (name.starts_with("https://")) {
            services::Answers::Set("opened-link", name);
            continue;
        }
        const char* value = i + 1 < count ? arguments[++i] : nullptr;
        if (value && name == "--run") {
            options.script = value;
        } else if (value && name == "--scene") {
            options.scene = value;
        } else if (value && name == "--save") {
            options.saveFolder = value;
        } else if (value && name == "--size" && std::sscanf(value, "%dx%d", &options.width, &options.height) == 2) {
        } else if (value && name == "--seed") {
            options.seed = std::strtoull(value, nullptr, 10);
        } else if (value && name == "--language") {
            options.language = value;
        } else {
            std::fputs(kUse, stderr);
            return 2;
        }
    }
    try {
        return engine::App::Run(options);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}

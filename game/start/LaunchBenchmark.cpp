#include "game/start/Benchmarks.h"

#include <unistd.h>

#include <cstdio>
#include <ctime>
#include <fstream>

#include "engine/App.h"
#include "engine/Scenes.h"
#include "game/Zandrel.h"

namespace Zandrel {
namespace {

/// The system counts it from its own start, in hundredths of a second.
double ProcessStart() {
    constexpr int kFieldsBefore = 19;  // after the program's name in brackets
    std::ifstream file("/proc/self/stat");
    std::string text;
    std::getline(file, text, ')');
    for (int i = 0; i < kFieldsBefore; i++) file >> text;
    double ticks = 0;
    file >> ticks;
    return ticks / static_cast<double>(sysconf(_SC_CLK_TCK));
}
double SinceProcessStart() {
    timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9 - ProcessStart();
}

/// A picture is on the screen when the next frame begins.
class LaunchWatch : public Component {
protected:
    void OnFrame() override {
        frames++;
        if (frames == 2) firstPicture = SinceProcessStart();
        if (Scenes::ActiveIndex() <= 0 || framesThere++ == 0) return;
        std::printf("first picture %.2f s, %s %.2f s\n", firstPicture, Scenes::ActiveName().c_str(),
                    SinceProcessStart());
        App::Quit();
    }

private:
    EDITOR_FIELDS(LaunchWatch, Component)
    int frames = 0, framesThere = 0;
    double firstPicture = 0;
};
COMPONENT(LaunchWatch);

}  // namespace

void TimeLaunch() {
    Ref<Object> watch = World::Create("watch");
    watch->MakePersistent();
    watch->Add<LaunchWatch>();
    Scenes::Load(0);
}

}  // namespace Zandrel

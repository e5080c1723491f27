#include "engine/Preview.h"

#include <filesystem>

#include "engine/App.h"
#include "engine/Canvas.h"
#include "engine/Content.h"
#include "engine/Tween.h"
#include "engine/World.h"

namespace engine {

/// The time of the latest change to anything but pictures and sounds, which the build turns into others.
static std::filesystem::file_time_type LastWritten() {
    namespace fs = std::filesystem;
    fs::file_time_type last = fs::file_time_type::min();
    std::error_code gone;  // an editor may replace a file at any moment
    for (auto entry = fs::recursive_directory_iterator(Content::Folder(), gone); entry != fs::end(entry);
         entry.increment(gone)) {
        std::string name = entry->path().filename();
        if (entry.depth() == 0 && (name == "pictures" || name == "sounds")) entry.disable_recursion_pending();
        fs::file_time_type written = entry->last_write_time(gone);
        if (!gone) last = std::max(last, written);
    }
    return last;
}

void ShowAlone(const std::string& path) {
    Ref<Camera> camera = World::Create("camera")->Add<Camera>();
    Ref<Object> original = Content::Template("templates/" + path);
    Ref<Object> parent;
    if (original->HasRectangle() && !original->Find<Canvas>()) {
        parent = World::Create("screen");
        parent->Add<Canvas>();
    }
    World::Instantiate(original, parent);
    Every(camera.Get(), 0.5f, 0.5f, [known = LastWritten()] {
        if (LastWritten() != known) App::Restart();
    });
}

}  // namespace engine

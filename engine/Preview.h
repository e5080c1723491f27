#pragma once

#include <filesystem>

#include "engine/Component.h"

namespace engine {

/// Shows one template by itself, for those who write it, and everything anew when a file of the content changes.
class Preview : public Component {
public:
    /// A template by its path below templates/, such as popups/pause. Things of the world stand in the middle of the
    /// picture, screens fill it.
    static void Show(const std::string& path);

protected:
    void OnStarted() override;

private:
    void LookForChanges();

    std::filesystem::file_time_type lastWritten;
    EDITOR_FIELDS(Preview, Component)
};

}  // namespace engine

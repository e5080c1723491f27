#pragma once

#include <string>

namespace Zandrel {

/// Something that must finish before the first scene, such as loading a manager's part of the save.
class IPreloadable {
public:
    virtual ~IPreloadable() = default;
    /// Starts the work and returns at once.
    virtual void InvokeLoadable() = 0;
    virtual bool HasTaskFinished() const = 0;
    /// For the report of a player whose game doesn't start.
    virtual std::string PreloadableName() const = 0;
};

}  // namespace Zandrel

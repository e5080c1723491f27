#pragma once

#include <string>

#include "engine/Routine.h"

namespace Zandrel {

/// Something that must finish before the first scene, such as loading a manager's part of the save.
class IPreloadable {
public:
    virtual ~IPreloadable() = default;
    /// Starts the work and returns at once. Work that ends unfinished has failed: the game starts without it.
    virtual engine::Routine InvokeLoadable() = 0;
    virtual bool HasTaskFinished() const = 0;
    /// Told to a task that has failed: what others wait for has to come in any case.
    virtual void OnTaskFailed() {}
    /// For the report of a player whose game doesn't start.
    virtual std::string PreloadableName() const = 0;
};

}  // namespace Zandrel

#pragma once

#include "game/foundation/Preloader.h"

namespace Zandrel {

/// Loads the scene with what is too heavy for the first picture, beside it.
class HeavyObjectLoader : public Component, public IPreloadable {
public:
    static inline PerRun<bool> Loaded = false;

    Routine InvokeLoadable() override { return Load(); }
    bool HasTaskFinished() const override { return taskFinished; }
    void OnTaskFailed() override { Load(); }  // without it there is no game
    std::string PreloadableName() const override { return "Zandrel.PreloadScene.HeavyObjectLoader"; }

protected:
    void OnCreated() override { Preloader::AddLoadable(this); }

private:
    Routine Load();
    EDITOR_FIELDS(HeavyObjectLoader, Component)
    bool taskFinished = false;
};

}  // namespace Zandrel

#pragma once

#include "engine/Canvas.h"
#include "engine/Group.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// One tab of the menu. While it isn't shown its canvas is off and nothing on it can be touched.
class MenuScreen : public Component {
public:
    Event<> OnMenuEnabled, OnMenuDisabled;
    Ref<Object> MainCanvasRT() const { return mainCanvasRT; }
    Ref<Canvas> MainCanvas() const { return mainCanvas; }

    virtual void SetupMenuElement() {}
    virtual void OnMenuScreenEnabled();
    virtual void OnMenuScreenDisabled();

private:
    Ref<Object> mainCanvasRT;
    Ref<Canvas> mainCanvas;
    Ref<Group> mainCanvasGraphicRaycaster;
    EDITOR_FIELDS(MenuScreen, Component, mainCanvasRT, mainCanvas, mainCanvasGraphicRaycaster)
};

}  // namespace Zandrel

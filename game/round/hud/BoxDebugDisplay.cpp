#include "engine/Label.h"
#include "game/round/GameManager.h"
#include "game/round/boxes/Box.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

/// Counts the boxes that were shot in this round, for who tunes the waves.
class BoxDebugDisplay : public Component {
protected:
    void OnStarted() override {
        Box::onBoxDestroyed.Add(this, &BoxDebugDisplay::OnBoxDestroyed);
        Show();
    }

private:
    void OnBoxDestroyed(BoxDestroyReason reason, BoxType) {
        if (reason == BoxDestroyReason::OutOfBounds || !GameManager::GameRunning) return;
        destroyedBoxes++;
        Show();
    }
    void Show() { Write(destroyedBoxesText, "Boxes: " + std::to_string(destroyedBoxes)); }

    Ref<Label> destroyedBoxesText;
    EDITOR_FIELDS(BoxDebugDisplay, Component, destroyedBoxesText)
    int destroyedBoxes = 0;
};
COMPONENT(BoxDebugDisplay);

}  // namespace Zandrel

#include "game/collection/Background.h"
#include "game/collection/BackgroundCustomization.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/menu/gameover/PauseScreen.h"
#include "game/round/FaultyGameLabel.h"
#include "game/round/GameManager.h"
#include "game/round/hud/ButtonPause.h"
#include "game/round/sandbox/SandboxManager.h"

namespace Zandrel {

/// Pauses the playground while it runs.
class ButtonPauseSandbox : public ButtonPause {
    void ButtonClicked() override {
        if (SandboxManager::SandboxModePaused) SandboxManager::Instance()->GamePauseWithPauseScreen();
    }
    EDITOR_FIELDS(ButtonPauseSandbox, ButtonPause)
};
COMPONENT(ButtonPauseSandbox);

/// Buttons that leave the side of the weapons: they fill it from top to bottom.
class AwayFromWeapons : public Component {
    void OnFrame() override {
        bool weaponsAreRight = GameManager::orientation == GameManager::Orientation::Right;
        if (std::exchange(isMirrored, weaponsAreRight) != weaponsAreRight)
            object->SetRectangle(ExtensionMethods::Mirrored(object->GetRectangle()));
    }
    EDITOR_FIELDS(AwayFromWeapons, Component)
    bool isMirrored = false;
};
COMPONENT(AwayFromWeapons);

/// The paused playground: go on after a countdown, or leave. Nothing is earned here, so no balance is shown.
class PauseScreenSandbox : public PauseScreen {
public:
    void ClosePlayground() {
        if (std::exchange(blockInput, true)) return;
        Close();
        SandboxManager::Instance()->CloseSandboxScene();
    }

private:
    bool ShowGoldDisplay() const override { return false; }
    bool ShowAbilityTokens() const override { return false; }
    bool ShowEvolutionTokens() const override { return false; }
    bool ShowLevelDisplay() const override { return false; }
    bool ShowSpecialLevelDisplay() const override { return false; }
    EDITOR_FIELDS(PauseScreenSandbox, PauseScreen)
    OPERATIONS(ClosePlayground)
};
COMPONENT(PauseScreenSandbox);

/// Dresses a layer in the scenery that was chosen for the playground.
class BackgroundChangerSandbox : public BackgroundChangerBase {
    void OnCreated() override {
        BackgroundChangerBase::OnCreated();
        SandboxManager::OnNewBackgroundCustomizationSelected.Add(this, &BackgroundChangerSandbox::ApplyBackground);
    }
    Colour RestingColor(const BackgroundCustomization& scenery) const override { return scenery.SandboxColor(); }
    EDITOR_FIELDS(BackgroundChangerSandbox, BackgroundChangerBase)
};
COMPONENT(BackgroundChangerSandbox);

/// Writes no mail: that would name the weapon of the menu.
class FaultyGameLabelPlayground : public FaultyGameLabel {
    void OpenEmailDialog() override {}
    EDITOR_FIELDS(FaultyGameLabelPlayground, FaultyGameLabel)
};
COMPONENT(FaultyGameLabelPlayground);

}  // namespace Zandrel

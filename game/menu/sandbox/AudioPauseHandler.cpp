#include "game/foundation/sound/AudioManager.h"
#include "game/menu/sandbox/SandboxSettingsPopup.h"
#include "game/round/GameManager.h"

namespace Zandrel {

/// Pauses all sounds with the game, and while the sandbox is set up.
class AudioPauseHandler : public Component {
protected:
    void OnCreated() override;

private:
    EDITOR_FIELDS(AudioPauseHandler, Component)
};
COMPONENT(AudioPauseHandler);

void AudioPauseHandler::OnCreated() {
    using Silence = SoundsManager::Silence;
    Ref<SoundsManager> sounds = object->Find<AudioManager>()->Sounds();
    GameManager::onGamePause.Add(For(this, [sounds] { sounds->PauseAllSounds(Silence::Round); }));
    GameManager::onGameResume.Add(For(this, [sounds] { sounds->ContinueAllSounds(Silence::Round); }));
    SandboxSettingsPopup::OnSandboxSettingsPopupOpened.Add(
        For(this, [sounds] { sounds->PauseAllSounds(Silence::Playground); }));
    SandboxSettingsPopup::OnSandboxSettingsPopupClosed.Add(
        For(this, [sounds] { sounds->ContinueAllSounds(Silence::Playground); }));
}

}  // namespace Zandrel

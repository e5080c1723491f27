#include "game/foundation/sound/AudioManager.h"
#include "game/menu/sandbox/SandboxSettingsPopup.h"
#include "game/round/GameManager.h"

namespace Zandrel {

/// Pauses all sounds with the game, and while the sandbox is set up.
class AudioPauseHandler : public Component {
protected:
    void OnCreated() override;

private:
    void Pause();
    void Continue();
    EDITOR_FIELDS(AudioPauseHandler, Component)
};
COMPONENT(AudioPauseHandler);

void AudioPauseHandler::OnCreated() {
    GameManager::onGamePause.Add(this, &AudioPauseHandler::Pause);
    GameManager::onGameResume.Add(this, &AudioPauseHandler::Continue);
    SandboxSettingsPopup::OnSandboxSettingsPopupOpened.Add(this, &AudioPauseHandler::Pause);
    SandboxSettingsPopup::OnSandboxSettingsPopupClosed.Add(this, &AudioPauseHandler::Continue);
}
void AudioPauseHandler::Pause() { object->Find<AudioManager>()->Sounds()->PauseAllSounds(); }
void AudioPauseHandler::Continue() { object->Find<AudioManager>()->Sounds()->ContinueAllSounds(); }

}  // namespace Zandrel

#include "game/foundation/sound/AudioManager.h"

#include "game/menu/sandbox/AudioPauseHandler.h"
#include "game/menu/sandbox/SandboxSettingsPopup.h"
#include "game/round/GameManager.h"
#include "game/round/MusicManager.h"

namespace Zandrel {

COMPONENT(AudioManager);
COMPONENT(AudioPauseHandler);

Ref<SoundsManager> Sounds() {
    Ref<AudioManager> manager = AudioManager::Instance();
    return manager ? manager->Sounds() : Ref<SoundsManager>();
}

void AudioPauseHandler::OnCreated() {
    GameManager::onGamePause.Add(this, &AudioPauseHandler::Pause);
    GameManager::onGameResume.Add(this, &AudioPauseHandler::Continue);
    SandboxSettingsPopup::OnSandboxSettingsPopupOpened.Add(this, &AudioPauseHandler::Pause);
    SandboxSettingsPopup::OnSandboxSettingsPopupClosed.Add(this, &AudioPauseHandler::Continue);
}
void AudioPauseHandler::Pause() {
    object->Find<AudioManager>()->Sounds()->PauseAllSounds();
}
void AudioPauseHandler::Continue() {
    object->Find<AudioManager>()->Sounds()->ContinueAllSounds();
}

}  // namespace Zandrel

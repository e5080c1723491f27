#include "game/foundation/popups/TimerPopup.h"

#include "game/foundation/sound/AudioManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(TimerPopup);
COMPONENT(PopupTickSound);

void TimerPopup::OnStarted() {
    timer->onTimerUpdated.Add(this, &TimerPopup::ShowTime);
    timer->onTimerExpired.Add(this, &TimerPopup::OnExpired);
    timer->StartTimer();
}
void TimerPopup::ShowTime(const std::string& time) { Write(timerLabel, time); }
void TimerPopup::StopTimer() {
    timer->ResetTimer();
    timer->onTimerUpdated.Remove(this, &TimerPopup::ShowTime);
    timer->onTimerExpired.Remove(this, &TimerPopup::OnExpired);
    Destroy(timerTag);
}

Routine PopupTickSound::Tick() {
    while (true) {
        co_await Seconds(tickSoundInterval);
        Sounds()->PlayAudioClip(tickSound, 0.5f);
    }
}

}  // namespace Zandrel

#include "game/foundation/TimerDateTime.h"

#include "game/foundation/Timer.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(TimerDateTime);

void TimerDateTime::ShowOn(Ref<Label> label) {
    if (std::find(labels.begin(), labels.end(), label) == labels.end()) labels.push_back(label);
    if (running) WriteLabels();
}

void TimerDateTime::WriteLabels() {
    std::erase_if(labels, [](const Ref<Label>& label) { return !label; });
    for (Ref<Label> label : labels) Write(label, FormatTimeLeft(timeLeft));
}

void TimerDateTime::CountTo(std::optional<DateTime> end) {
    std::optional<DateTime> now = CurrentTime();
    StartTimer(end && now ? end->SecondsSince(*now) : 0);
}

void TimerDateTime::StartTimer(double seconds) {
    duration = seconds;
    StartTimer();
}

void TimerDateTime::StartTimer() {
    std::optional<DateTime> now = CurrentTime();
    if (!now) return;
    endTime = now->AddSeconds(duration);
    timeLeft = duration;
    running = true;
    WriteLabels();
}

void TimerDateTime::UpdateEndTime(DateTime end) {
    std::optional<DateTime> now = CurrentTime();
    if (!now) return ResetTimer();
    endTime = end;
    timeLeft = end.SecondsSince(*now);
    if (timeLeft <= 0) TimerExpired();
    onTimerUpdated.Raise(timeLeft);
}

void TimerDateTime::ResetTimer() {
    updateTimer = 0;
    running = false;
    duration = initialDuration;
}

void TimerDateTime::TimerExpired() {
    ResetTimer();
    onTimerExpired.Raise();
}

void TimerDateTime::OnFrame() {
    if (!running) return;
    updateTimer += Clock::Delta();
    if (updateTimer <= updateDelay) return;
    std::optional<DateTime> now = CurrentTime();
    if (!now) return ResetTimer();
    double left = endTime.SecondsSince(*now);
    if (left == timeLeft && left > 0) return;  // the trusted date moves in whole seconds
    timeLeft = left;
    double delay = static_cast<double>(updateDelay);
    updateTimer = static_cast<float>((std::floor(timeLeft / delay) + 1) * delay - timeLeft);  // leaves no second out
    WriteLabels();
    onTimerUpdated.Raise(timeLeft);
    if (timeLeft <= 0) TimerExpired();
}

}  // namespace Zandrel

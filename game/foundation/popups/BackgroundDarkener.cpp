#include "game/foundation/popups/BackgroundDarkener.h"

#include "game/foundation/ExtensionMethods.h"

namespace Zandrel {

COMPONENT(BackgroundDarkener);

namespace {
constexpr float kDark = 0.75f, kFadeSeconds = 0.1f;
}  // namespace

void BackgroundDarkener::OnCreated() {
    OnDarkenRequested.Add(this, &BackgroundDarkener::DarkenBackground);
    OnStopDarkenRequested.Add(this, &BackgroundDarkener::StopBackgroundDarken);
}

Tween BackgroundDarkener::FadeTo(float alpha) {
    activeDarkenTween.Kill();
    Ref<Image> veil = backgroundDarkener;
    return activeDarkenTween =
               ChangeValue(veil, veil->colour.a, alpha, kFadeSeconds, [veil](float a) { veil->colour.a = a; });
}

void BackgroundDarkener::DarkenBackground(float duration) {
    bool isDark = backgroundDarkener->object->IsActive();
    if (isDark && !stoppingDarkener) return;
    stoppingDarkener = false;
    backgroundDarkener->object->SetActive(true);
    backgroundDarkener->colour.a = 0;
    FadeTo(kDark);
    delayedStop.Stop();
    if (duration > 0)
        delayedStop = ExtensionMethods::CallAfterDelay(this, [this] { StopBackgroundDarken(); }, duration);
}

void BackgroundDarkener::StopBackgroundDarken() {
    if (!backgroundDarkener->object->IsActive()) return;
    stoppingDarkener = true;
    FadeTo(0).Then(For(this, [this] {
        stoppingDarkener = false;
        backgroundDarkener->object->SetActive(false);
    }));
}

}  // namespace Zandrel

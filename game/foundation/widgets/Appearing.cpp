#include "game/foundation/widgets/Appearing.h"

#include "engine/Image.h"
#include "engine/Layout.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/DisplayManager.h"

namespace Zandrel {

COMPONENT(AppearTimer);
COMPONENT(AppearTimerMenu);
COMPONENT(ImageAlphaFader);
COMPONENT(TriggerAppearAnimator);
COMPONENT(OverlayValueDisplay);
COMPONENT(CloseHandler);

namespace {

void ShowLater(Component* owner, Ref<Object> element, float delay) {
    element->SetActive(false);
    auto show = [element] {
        if (element) element->SetActive(true);
    };
    ExtensionMethods::CallAfterDelayUnscaledTime(owner, show, delay);
}

}  // namespace

void AppearTimer::OnCreated() {
    for (const UIElementData& each : elements) ShowLater(this, each.element, each.appearDelay);
}

void AppearTimerMenu::OnStarted() {
    for (const UIElementDataMenu& each : elements) {
        if (!each.forceActive && !each.element->IsActive()) continue;
        if (each.forceLayoutRebuild) Layout::UpdateAll();
        ShowLater(this, each.element, each.appearDelay);
    }
}

void ImageAlphaFader::OnCreated() {
    Ref<Image> image = object->Find<Image>();
    initialAlpha = std::exchange(image->colour.a, 0.0f);
}

void ImageAlphaFader::OnActivated() {
    Ref<Image> image = object->Find<Image>();
    ExtensionMethods::CallAfterDelay(
        this,
        [this, image] {
            currentTween = ChangeValue(image, image->colour.a, initialAlpha, duration, [image](float a) {
                               image->colour.a = a;
                           }).With(ease);
        },
        delay);
}

void OverlayValueDisplay::OnActivated() {
    DisplayManager::onShowAdditionalOverlay.Add(this, &OverlayValueDisplay::OnShowAdditionalOverlay);
}
void OverlayValueDisplay::OnDeactivated() {
    DisplayManager::onShowAdditionalOverlay.Remove(this, &OverlayValueDisplay::OnShowAdditionalOverlay);
}
void OverlayValueDisplay::OnShowAdditionalOverlay(bool isFirstPopupInStack) {
    if (isFirstPopupInStack) animator->Play("appear");  // at once, as a pause comes at the end of a frame
}

void CloseHandler::Dismiss() {
    for (Ref<Animator> each : elements) {
        if (each && each->object->IsActiveInHierarchy()) each->SetTrigger("dismiss");
    }
}

}  // namespace Zandrel

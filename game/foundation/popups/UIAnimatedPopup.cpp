#include "game/foundation/popups/UIAnimatedPopup.h"

#include "game/foundation/CLogger.h"
#include "game/foundation/ExtensionMethods.h"

namespace Zandrel {

COMPONENT(AnimatedPopupManager);
COMPONENT(UIAnimatedPopup);
COMPONENT(UIAnimatedPopupScrollviewFix);
COMPONENT(ScrollViewScaleAnimationFix);

Tween& AnimatedPopupManager::Ease(Tween& tween) {
    bool own = Instance() && !Instance()->customShowAnimation.IsEmpty();
    return own ? tween.With(Instance()->customShowAnimation) : tween.With(engine::Ease::Smoothstep);
}

// --- growing

float UIAnimatedPopup::Duration() {
    if (animationDuration == 0) animationDuration = AnimatedPopupManager::AnimatedPopupDuration();
    return animationDuration;
}

float UIAnimatedPopup::GetEntireAnimationDuration() {
    float lastDelay = elementsToAnimate.empty() ? 0 : elementsToAnimate.back().appearDelay;
    return std::max(Duration(), lastDelay) + OffsetAnimationDelay;
}

void UIAnimatedPopup::StartAnimation() {
    Grow(object, object->Scale(), elementsToAnimate.empty());
    for (size_t i = 0; i < elementsToAnimate.size(); i++) {
        Ref<Object> element = elementsToAnimate[i].element;
        bool isLast = i + 1 == elementsToAnimate.size();
        Vec2 scale = element ? element->Scale() : Vec2{1, 1};
        if (element) {
            if (Ref<Animator> animator = element->Find<Animator>()) animator->SetEnabled(false);
            element->SetScale(0.0f);
        }
        ExtensionMethods::CallAfterDelayUnscaledTime(
            this, [this, element, scale, isLast] { Grow(element, scale, isLast); },
            elementsToAnimate[i].appearDelay + OffsetAnimationDelay);
    }
}

void UIAnimatedPopup::Grow(Ref<Object> element, Vec2 scale, bool isLast) {
    if (!element) {
        CLogger::Log("RectTransform you are trying to animate is null");
        return Complete({}, isLast);  // the others wait for it
    }
    element->SetScale(0.0f);
    Tween growing = ScaleTo(element, scale, Duration()).After(OffsetAnimationDelay).InRealTime().OwnedBy(this);
    useCustomCurve ? growing.With(customAnimationCurve) : AnimatedPopupManager::Ease(growing);
    Ref<Animator> animator = element->Find<Animator>();
    growing.Then(For(this, [this, animator, isLast] { Complete(animator, isLast); }));
}

void UIAnimatedPopup::Complete(Ref<Animator> animator, bool isLast) {
    if (animator) animator->SetEnabled(true);
    if (isLast) onAnimationCompleted.Raise();
}

// --- views that stand still meanwhile

void UIAnimatedPopupScrollviewFix::OnCreated() {
    scrollRect->SetEnabled(false);
    ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            scrollRect->SetEnabled(true);
            scrollRect->SetPlace(0);
        },
        AnimatedPopupManager::AnimatedPopupDuration());
}

void ScrollViewScaleAnimationFix::OnCreated() {
    scrollRect->SetEnabled(false);
    popupAnimation->onAnimationCompleted.Add(For(this, [this] { scrollRect->SetEnabled(true); }));
}

}  // namespace Zandrel

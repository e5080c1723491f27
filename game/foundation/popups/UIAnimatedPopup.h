#pragma once

#include "engine/Scrolling.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Something that appears a while after the others.
struct UIElementData {
    Ref<Object> element;
    float appearDelay = 0;  ///< seconds
    RECORD_FIELDS(UIElementData, element, appearDelay)
};

/// How popups grow, unless they say otherwise.
class AnimatedPopupManager : public PrivateSingleton<AnimatedPopupManager> {
public:
    static float AnimatedPopupDuration() { return Instance() ? Instance()->animatedPopupShowDuration : 0.25f; }
    static Tween& Ease(Tween& tween);

private:
    float animatedPopupShowDuration = 0.25f;  // seconds
    Curve customShowAnimation;                // none: slow at both ends
    EDITOR_FIELDS(AnimatedPopupManager, PrivateSingleton<AnimatedPopupManager>, animatedPopupShowDuration,
                  customShowAnimation)
};

/// Lets the popup beside it grow from nothing, then its parts one after the other. In real time.
class UIAnimatedPopup : public Component {
public:
    Event<> onAnimationCompleted;    ///< the last of the listed parts stands
    float OffsetAnimationDelay = 0;  ///< seconds before every step
    void StartAnimation();
    float GetEntireAnimationDuration();

protected:
    void OnStarted() override {
        if (autoPlay) StartAnimation();
    }

private:
    float Duration();
    void Grow(Ref<Object> element, Vec2 scale, bool isLast);
    void Complete(Ref<Animator> animator, bool isLast);

    bool autoPlay = true;
    float animationDuration = 0;  // 0: that of all popups
    bool useCustomCurve = false;
    Curve customAnimationCurve;
    std::vector<UIElementData> elementsToAnimate;
    EDITOR_FIELDS(UIAnimatedPopup, Component, autoPlay, animationDuration, useCustomCurve, customAnimationCurve,
                  elementsToAnimate)
};

/// Keeps a view still while the popup around it grows.
class UIAnimatedPopupScrollviewFix : public Component {
protected:
    void OnCreated() override;

private:
    Ref<ScrollView> scrollRect;
    EDITOR_FIELDS(UIAnimatedPopupScrollviewFix, Component, scrollRect)
};

/// The same until the animation says that it is complete.
class ScrollViewScaleAnimationFix : public Component {
protected:
    void OnCreated() override;

private:
    Ref<UIAnimatedPopup> popupAnimation;
    Ref<ScrollView> scrollRect;
    EDITOR_FIELDS(ScrollViewScaleAnimationFix, Component, popupAnimation, scrollRect)
};

}  // namespace Zandrel

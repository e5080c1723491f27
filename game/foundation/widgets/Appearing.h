#pragma once

#include "game/foundation/popups/UIAnimatedPopup.h"

namespace Zandrel {

/// Hides its elements and shows them again one after the other. In real time.
class AppearTimer : public Component {
protected:
    void OnCreated() override;

private:
    std::vector<UIElementData> elements;
    EDITOR_FIELDS(AppearTimer, Component, elements)
};

/// The same for elements that may be hidden on purpose: those stay so, unless they are forced.
class AppearTimerMenu : public Component {
public:
    struct UIElementDataMenu {
        Ref<Object> element;
        float appearDelay = 0;  ///< seconds
        bool forceActive = false, forceLayoutRebuild = false;
        Ref<Object> rebuildElement;
        RECORD_FIELDS(UIElementDataMenu, element, appearDelay, forceActive, forceLayoutRebuild, rebuildElement)
    };

protected:
    void OnStarted() override;

private:
    std::vector<UIElementDataMenu> elements;
    EDITOR_FIELDS(AppearTimerMenu, Component, elements)
};

/// Fades the image beside it in when it first appears.
class ImageAlphaFader : public Component {
protected:
    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override { currentTween.Kill(); }

private:
    float delay = 0.2f, duration = 0.4f;
    Ease ease = Ease::Linear;
    EDITOR_FIELDS(ImageAlphaFader, Component, delay, duration, ease)
    float initialAlpha = 1;
    Tween currentTween;
};

/// Triggers "appear" on the animator beside it.
class TriggerAppearAnimator : public Component {
protected:
    void OnCreated() override {
        if (triggerAppearOnAwake) Trigger();
    }
    void OnActivated() override {
        if (triggerAppearOnEnable) Trigger();
    }

private:
    void Trigger() { object->Find<Animator>()->SetTrigger("appear"); }

    bool triggerAppearOnAwake = false, triggerAppearOnEnable = true;
    EDITOR_FIELDS(TriggerAppearAnimator, Component, triggerAppearOnAwake, triggerAppearOnEnable)
};

/// Triggers "appear" on a balance each time the row of balances comes.
class OverlayValueDisplay : public Component {
protected:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    void OnShowAdditionalOverlay(bool isFirstPopupInStack);
    Ref<Animator> animator;
    EDITOR_FIELDS(OverlayValueDisplay, Component, animator)
};

/// Lets what is still on a screen leave it.
class CloseHandler : public Component {
public:
    void Dismiss();

private:
    std::vector<Ref<Animator>> elements;
    float duration = 0;
    EDITOR_FIELDS(CloseHandler, Component, elements, duration)
};

}  // namespace Zandrel

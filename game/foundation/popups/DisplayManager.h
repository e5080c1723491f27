#pragma once

#include "engine/Canvas.h"
#include "game/foundation/popups/BalanceDisplay.h"
#include "game/foundation/popups/PopupsUI.h"
#include "morvique/LocalizationSystem.h"

namespace Zandrel {

class TextPopupUI;

/// Owns everything that lies over the present screen: the open popups, of which only the top one is sharp, the blur
/// behind it, and the veil with which a tutorial lifts one thing out.
class DisplayManager : public SingletonDDOL<DisplayManager> {
public:
    /// The top popup wants the balances above it, or doesn't. True when it is the first or has other wishes now, and
    /// when none is left.
    static inline StaticEvent<bool> onShowAdditionalOverlay, onHideAdditionalOverlay;
    static inline StaticEvent<> OnAllPopupsRemoved;  ///< also the blur has gone

    /// Opens a copy of the template over all others. Fill it at once: it starts later. Empty if there is no template.
    template <class T>
    Ref<T> CreatePopup(Ref<T> popup) {
        return Open(popup).template As<T>();
    }
    Ref<UIPopup> CreatePopup(PopupsUI::Type type) { return Open(PopupsUI::GetPopupUI(type)); }
    template <class T>
    Ref<T> CreatePopup(PopupsUI::Type type) {
        return CreatePopup(type).template As<T>();
    }
    Ref<TextPopupUI> CreateTextPopup(const std::string& text, bool removeable);
    Ref<TextPopupUI> CreateTextPopup(LocalizedString text, bool removeable) {
        return CreateTextPopup(text.Value(), removeable);
    }
    void ShowConnectionErrorPopup();

    /// The row of balances above the blur: each popup says which of them it wants. Again, when a popup's wishes change.
    void UpdateAdditionalOverlay(Ref<UIPopup> popup, bool retriggerOnShowAdditionalOverlayEvent);
    Ref<BalanceDisplay> levelDisplay, specialLevelDisplay, goldDisplay, abilityTokenDisplay, evolutionTokenDisplay,
        respawnKeysDisplay;

    /// Silently, for a change of the screen below.
    void RemoveAllPopups();
    bool IsPopupShowing() const { return !uiPopups.empty(); }
    int NumberOfPopupsShowing() const { return static_cast<int>(uiPopups.size()); }
    /// For a routine that has just opened it: until it has gone, and with it what has opened over it.
    Wait UntilGone(Ref<UIPopup> popup) const;
    /// Of exactly this class.
    template <class T>
    bool IsPopupOfTypeShowing() const {
        return IsPopupOfClassShowing(T::StaticClass());
    }
    bool IsPopupOfClassShowing(const Class& type) const {
        return std::any_of(uiPopups.begin(), uiPopups.end(), [&](auto& popup) { return &popup->GetClass() == &type; });
    }

    /// Lifts an element over a veil until the highlight is disabled; it goes on following its place.
    Ref<Object> HighlightElement(Ref<Object> element, float alpha, float fadeDuration, Callback<> onComplete = {});
    void DisableHighlight(float fadeDuration, Callback<> onComplete = {});
    /// False stops all touches with a veil that isn't seen.
    void SetInput(bool canInput);

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    Ref<UIPopup> Open(Ref<UIPopup> popup);
    void OnPopupDestroyed();
    void SetBlur(bool active);
    Ref<Object> LayerOf(const UIPopup& popup, bool isTop) const;
    void OnSavingFailed();
    void DecideOverlay(bool isFirstPopupInStack);
    void UpdateDisplayPositions();
    Tween FadeVeil(float alpha, float duration);
    void RemoveHighlightedElements();
    void OnSceneUnloaded(int);
    void OnDeleteGamestate() { Destroy(Ref<Object>(object)); }

    float maxBlur = 1;
    float fadeInDuration = 0, fadeOutDuration = 0;
    Ease fadeInEase = Ease::OutQuad, fadeOutEase = Ease::OutQuad;
    Ref<Canvas> screenSpaceOverlay, screenSpaceCamera;
    Ref<Object> screenSpaceOverlaySaveAreaContainer, screenSpaceCameraSaveAreaContainer;
    Ref<Image> screenDark;
    LocalizedString connectionErrorL, savingFailedL;
    Ref<Canvas> additionalOverlay;
    Ref<BalanceDisplay> multiplierLevelDisplay;
    std::vector<Ref<Object>> leftSideDisplays, rightSideDisplays;
    std::vector<float> leftSideYPositions, rightSideYPositions;
    EDITOR_FIELDS(DisplayManager, SingletonDDOL<DisplayManager>, maxBlur, fadeInDuration, fadeOutDuration, fadeInEase,
                  fadeOutEase, screenSpaceOverlay, screenSpaceCamera, screenSpaceOverlaySaveAreaContainer,
                  screenSpaceCameraSaveAreaContainer, screenDark, connectionErrorL, savingFailedL, additionalOverlay,
                  levelDisplay, specialLevelDisplay, goldDisplay, abilityTokenDisplay, evolutionTokenDisplay,
                  respawnKeysDisplay, multiplierLevelDisplay, leftSideDisplays, rightSideDisplays, leftSideYPositions,
                  rightSideYPositions)

    struct HighlightedElement {
        Ref<Object> element, place;  // an empty one stands where it was
    };
    std::vector<Ref<UIPopup>> uiPopups;  // the last one is the top
    bool blurActiveDesired = false, hasToldOfSaving = false;
    Tween activeBlurFadingTween;
    std::vector<HighlightedElement> highlightedElements;
    Tween leavingHighlight;
};

}  // namespace Zandrel

#include "game/foundation/popups/DisplayManager.h"

#include "engine/Layout.h"
#include "engine/Scenes.h"
#include "game/foundation/AnalyticsBackendManager.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/Scenes.h"
#include "game/foundation/popups/TextPopupUI.h"
#include "services/KeyValueStore.h"

namespace Zandrel {

COMPONENT(DisplayManager);

void DisplayManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    DataManager::onDeleteGamestate.Add(this, &DisplayManager::OnDeleteGamestate);
    services::KeyValueStore::onSavingFailed.Add(this, &DisplayManager::OnSavingFailed);
    engine::Scenes::onUnloaded.Add(this, &DisplayManager::OnSceneUnloaded);
    Renderer::SetBlur(0);
    DecideOverlay(true);
}

// --- popups

Ref<UIPopup> DisplayManager::Open(Ref<UIPopup> popup) {
    if (!popup) {
        CLogger::LogError("Trying to instantiate null popup...");
        AnalyticsBackendManager::LogCrashReportException("DisplayManager: Can't create null popup");
        return {};
    }
    SetBlur(popup->BlursWhatIsBelow());
    if (!uiPopups.empty()) {
        Ref<UIPopup> below = uiPopups.back();
        below->object->SetParent(LayerOf(*below, false), Keep::Local);
    }
    Ref<UIPopup> opened = Instantiate(popup, LayerOf(*popup, true));
    uiPopups.push_back(opened);
    opened->onPopupDestroyed.Add(this, &DisplayManager::OnPopupDestroyed);
    DecideOverlay(uiPopups.size() == 1);
    return opened;
}

/// Also one below the top may close by itself.
void DisplayManager::OnPopupDestroyed() {
    Ref<UIPopup> top = uiPopups.empty() ? Ref<UIPopup>() : uiPopups.back();
    std::erase_if(uiPopups, [](const Ref<UIPopup>& popup) { return !popup || popup->object->IsBeingDestroyed(); });
    if (!uiPopups.empty() && uiPopups.back() == top) return;
    if (!uiPopups.empty()) uiPopups.back()->object->SetParent(LayerOf(*uiPopups.back(), true), Keep::Local);
    SetBlur(!uiPopups.empty() && uiPopups.back()->BlursWhatIsBelow());
    DecideOverlay(uiPopups.empty());
}

/// The top one lies over the blur, all others under it.
Ref<Object> DisplayManager::LayerOf(const UIPopup& popup, bool isTop) const {
    if (popup.PlaceInsideSafearea())
        return isTop ? screenSpaceOverlaySaveAreaContainer : screenSpaceCameraSaveAreaContainer;
    return (isTop ? screenSpaceOverlay : screenSpaceCamera)->object;
}

void DisplayManager::RemoveAllPopups() {
    if (uiPopups.empty()) return;
    for (Ref<UIPopup> popup : std::exchange(uiPopups, {})) {
        if (popup) Destroy(Ref<Object>(popup->object));
    }
    SetBlur(false);
    DecideOverlay(true);
}

Wait DisplayManager::UntilGone(Ref<UIPopup> popup) const {
    return Until([this, popup, withIt = uiPopups.size()] {
        return (!popup || popup->object->IsBeingDestroyed()) && uiPopups.size() < withIt;
    });
}

void DisplayManager::DecideOverlay(bool isFirstPopupInStack) {
    bool show = !uiPopups.empty() && uiPopups.back()->ShowAdditionalOverlays();
    if (additionalOverlay) additionalOverlay->SetEnabled(show);
    if (show) UpdateAdditionalOverlay(uiPopups.back(), false);
    (show ? onShowAdditionalOverlay : onHideAdditionalOverlay).Raise(isFirstPopupInStack);
}

/// Once a run: the player can make room on the disk, and may go on playing until then. Not while the program ends.
/// He is told at home, where every way leads and saves again.
void DisplayManager::OnSavingFailed() {
    bool isAtHome = engine::Scenes::ActiveIndex() == static_cast<int>(Scenes::Menu);
    if (!isAtHome || std::exchange(hasToldOfSaving, true)) return;
    MainThread::Post([self = Ref<DisplayManager>(this)] {
        if (self) self->CreateTextPopup(self->savingFailedL, true)->SetErrorPanel();
    });
}

// --- the row of balances

void DisplayManager::UpdateAdditionalOverlay(Ref<UIPopup> popup, bool retriggerOnShowAdditionalOverlayEvent) {
    if (!goldDisplay) return;
    goldDisplay->object->SetActive(popup->ShowGoldDisplay());
    levelDisplay->object->SetActive(popup->ShowLevelDisplay());
    specialLevelDisplay->object->SetActive(popup->ShowSpecialLevelDisplay());
    abilityTokenDisplay->object->SetActive(popup->ShowAbilityTokens());
    evolutionTokenDisplay->object->SetActive(popup->ShowEvolutionTokens());
    multiplierLevelDisplay->object->SetActive(popup->ShowMultiplierDisplay());
    multiplierLevelDisplay->EnableMoreButton(popup->ShowMultiplierMoreButton());
    respawnKeysDisplay->object->SetActive(popup->ShowRespawnKeysDisplay());

    bool shop = popup->ShowShopButton() && engine::Scenes::ActiveIndex() == static_cast<int>(Scenes::Menu);
    goldDisplay->EnableShopButton(shop);
    abilityTokenDisplay->EnableShopButton(shop);
    evolutionTokenDisplay->EnableShopButton(shop);
    levelDisplay->EnableShopButton(shop);
    specialLevelDisplay->EnableShopButton(shop);
    UpdateDisplayPositions();
    if (retriggerOnShowAdditionalOverlayEvent) onShowAdditionalOverlay.Raise(true);
}

/// Each at the next height of its side, without gaps where one is hidden; those that share the last height stand side
/// by side, from the edge inwards.
void DisplayManager::UpdateDisplayPositions() {
    constexpr float kEdge = 20, kGap = 10;
    Layout::UpdateAll();  // one may just have lost its way to the shop, and with it some of its width
    auto arrange = [](const std::vector<Ref<Object>>& displays, const std::vector<float>& heights, float side) {
        float x = kEdge;
        size_t next = 0;
        for (Ref<Object> each : displays) {
            if (!each || !each->IsActive()) continue;
            float y = heights.empty() ? -each->AnchoredPosition().y : heights[std::min(next, heights.size() - 1)];
            each->SetAnchoredPosition({x * side, -y});
            if (++next >= heights.size()) x += each->Size().x + kGap;
        }
    };
    arrange(leftSideDisplays, leftSideYPositions, 1);
    arrange(rightSideDisplays, rightSideYPositions, -1);
}

// --- blur

void DisplayManager::SetBlur(bool active) {
    if (std::exchange(blurActiveDesired, active) && active) return;
    activeBlurFadingTween.Kill();
    activeBlurFadingTween =
        ChangeValue(this, Renderer::Blur(), active ? maxBlur : 0, active ? fadeInDuration : fadeOutDuration,
                    [](float amount) { Renderer::SetBlur(amount); })
            .With(active ? fadeInEase : fadeOutEase)
            .InRealTime();
    if (active) return;
    activeBlurFadingTween.Then(For(this, [this] {
        if (uiPopups.empty()) OnAllPopupsRemoved.Raise();
    }));
}

// --- highlight

void DisplayManager::SetInput(bool canInput) {
    screenDark->colour.a = 0;
    screenDark->object->SetActive(!canInput);
}

Ref<Object> DisplayManager::HighlightElement(Ref<Object> element, float alpha, float fadeDuration,
                                             Callback<> onComplete) {
    leavingHighlight.Complete();
    bool isFirst = highlightedElements.empty();
    Ref<Object> place = World::Create("place", element->Parent());
    place->SetRectangle(element->GetRectangle());
    place->SetSiblingIndex(element->SiblingIndex());
    highlightedElements.push_back({element, place});
    element->SetParent(screenSpaceOverlay->object);
    Layout::UpdateAll();
    screenDark->object->SetActive(true);
    if (!isFirst) return element;
    screenDark->colour.a = 0;
    FadeVeil(alpha, fadeDuration).Then(onComplete);
    return element;
}

void DisplayManager::DisableHighlight(float fadeDuration, Callback<> onComplete) {
    leavingHighlight.Complete();
    if (highlightedElements.empty()) return;
    leavingHighlight = FadeVeil(0, fadeDuration).Then(For(this, [this, onComplete] {
        RemoveHighlightedElements();
        onComplete();
    }));
}

Tween DisplayManager::FadeVeil(float alpha, float duration) {
    Ref<Image> veil = screenDark;
    KillTweens(veil);
    return ChangeValue(veil, veil->colour.a, alpha, duration, [veil](float a) { veil->colour.a = a; });
}

/// They stay where they would be without a veil, also in a list that is scrolled or a window that grows.
void DisplayManager::OnLateFrame() {
    for (const HighlightedElement& each : highlightedElements) {
        if (each.element && each.place) each.element->SetPosition(each.place->Position());
    }
}

void DisplayManager::RemoveHighlightedElements() {
    screenDark->object->SetActive(false);
    for (const HighlightedElement& each : std::exchange(highlightedElements, {})) {
        if (each.element && each.place) {
            each.element->SetParent(each.place->Parent());
            each.element->SetRectangle(each.place->GetRectangle());
            each.element->SetSiblingIndex(each.place->SiblingIndex());
        } else if (each.element) {
            Destroy(each.element);  // its screen has gone
        }
        if (each.place) World::DestroyNow(each.place);
    }
}

/// What lies over a scene goes with it, also what has come up while the screen faded.
void DisplayManager::OnSceneUnloaded(int) {
    RemoveAllPopups();
    if (highlightedElements.empty()) return;
    KillTweens(screenDark);
    RemoveHighlightedElements();
}

}  // namespace Zandrel

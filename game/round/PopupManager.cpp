#include "game/round/PopupManager.h"

#include "game/round/GameSceneSettingsManager.h"

namespace Zandrel {

COMPONENT(PopupManager);

namespace {
constexpr int kCapacity = 4, kMaxIdle = 64;
constexpr float kIdleSeconds = 30, kPruneInterval = 20;
constexpr float kSpaceBelow = 0.25f;
}  // namespace

PopupData& PopupData::SetTextPopup(const std::string& text) {
    InitFunction = [text](Ref<Popup> popup) {
        if (Ref<TextPopup> label = popup.As<TextPopup>()) label->Setup(text);
    };
    return *this;
}

void PopupManager::OnStarted() {
    ApplyGameSceneSettings(GameSceneSettingsManager::Instance()->MainGameSceneSettings());
    GameSceneSettingsManager::onNewGameSceneSettings.Add(this, &PopupManager::ApplyGameSceneSettings);
}

void PopupManager::ApplyGameSceneSettings(Ref<GameSceneSettings> settings) {
    popupLowerBoundary = settings->PopupLowerBoundary();
}

// --- choice

const PopupManager::PopupTypeData* PopupManager::GetPopupData(PopupType type) const {
    auto found = std::find_if(popupData.rbegin(), popupData.rend(), [&](auto& data) { return data.type == type; });
    return found == popupData.rend() ? nullptr : &*found;
}

int PopupManager::Importance(PopupType type) const {
    auto found = std::find(popupOrder.rbegin(), popupOrder.rend(), type);
    return static_cast<int>(popupOrder.rend() - found) - 1;  // -1: not listed
}

PopupData* PopupManager::GetMostImportantPopup(std::vector<PopupData>& all) const {
    PopupData* chosen = all.empty() ? nullptr : &all.front();
    for (PopupData& each : all) {
        int best = Importance(chosen->type);
        if (best >= 0 && Importance(each.type) > best) chosen = &each;
    }
    return chosen;
}

// --- showing

Ref<Popup> PopupManager::CreatePopup(Ref<Popup> popup, Vec2 position) {
    if (!popup) return {};
    if (position.y < popupLowerBoundary) position.y = popupLowerBoundary + kSpaceBelow + 0.5f * popup->GetHeight();
    Ref<Popup> instance;
    if (popup->Poolable()) {
        instance = GetOrCreatePool(popup)->Get();
        instance->SetPoolReturnAction([this, popup](Ref<Popup> returned) { ReleasePopup(popup, returned); });
        instance->object->SetPosition(position);
        instance->object->SetActive(true);
    } else {
        instance = Instantiate(popup, position, 0, Ref<Object>(object));
        instance->SetPoolReturnAction({});
    }
    activePopups.push_back(instance);
    SetPopupVisibility(instance, ingamePopupsEnabled);
    return instance;
}

Ref<Popup> PopupManager::CreatePopup(const PopupData& data) {
    const PopupTypeData* type = GetPopupData(data.type);
    if (!type) {
        Log::Error("No popup for " + std::string(NameOf(data.type)));
        return {};
    }
    Ref<Popup> popup = CreatePopup(type->template_, data.position);
    if (!popup) return {};
    if (data.InitFunction) data.InitFunction(popup);
    if (Ref<SoundPopup> sound = popup->object->Find<SoundPopup>(); sound && type->sound) sound->SetSound(type->sound);
    if (Ref<TextPopup> text = popup.As<TextPopup>(); text && type->overrideFontSize > 0) {
        text->SetFontSize(type->overrideFontSize);
    }
    return popup;
}

void PopupManager::SetIngamePopupsEnabled(bool on) {
    ingamePopupsEnabled = on;
    std::erase_if(activePopups, [](const Ref<Popup>& popup) { return !popup; });
    for (Ref<Popup> popup : activePopups) SetPopupVisibility(popup, on);
}

void PopupManager::SetPopupVisibility(Ref<Popup> popup, bool visible) {
    for (Ref<Visual> visual : popup->object->FindAllInChildren<Visual>(true)) visual->visible = visible;
}

// --- reuse

std::shared_ptr<PopupManager::Pool> PopupManager::GetOrCreatePool(Ref<Popup> popup) {
    std::shared_ptr<Pool>& pool = pools[popup];
    if (pool) return pool;
    pool = std::make_shared<Pool>(
        [this, popup] {
            Ref<Popup> instance = Instantiate(popup, Ref<Object>(object));
            instance->object->SetActive(false);
            return instance;
        },
        nullptr, nullptr,
        [](Ref<Popup> instance) {
            if (instance) Destroy(instance->object);
        },
        kCapacity, kMaxIdle, kIdleSeconds);
    pool->StartPruning(this, kPruneInterval);
    return pool;
}

void PopupManager::ReleasePopup(Ref<Popup> popup, Ref<Popup> instance) {
    std::erase(activePopups, instance);
    pools.at(popup)->Release(instance);
}

}  // namespace Zandrel

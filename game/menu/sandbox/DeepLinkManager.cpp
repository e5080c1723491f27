#include "game/menu/sandbox/DeepLinkManager.h"

#include "engine/Scenes.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/sandbox/SandboxLoadoutDeepLinkPopup.h"
#include "game/menu/sandbox/SandboxSettingsPopup.h"
#include "game/round/MusicManager.h"
#include "game/round/sandbox/SandboxLoadoutLinkUtility.h"
#include "game/round/sandbox/SandboxManager.h"
#include "services/Links.h"

namespace Zandrel {

COMPONENT(DeepLinkManager);
COMPONENT(SandboxLoadoutDeepLinkManager);

// --- any link

void DeepLinkManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (IsInstance()) Preloader::AddLoadable(this);
}

void DeepLinkManager::OnFrame() {
    if (SceneFadeManager::currentlyFading) return;  // another change of scene would be refused
    if (std::string address = services::Links::TakeOpened(); !address.empty()) HandleDeepLink(address);
}

void DeepLinkManager::HandleDeepLink(const std::string& address) {
    std::optional<DeepLink> link = DeepLink::Parse(address);
    if (!link) return;
    if (canDispatchDeepLinks) {
        OnDeepLinkClicked.Raise(*link);
    } else {
        pendingStartupUri = link;
    }
}

Routine DeepLinkManager::InvokeLoadable() {
    canDispatchDeepLinks = true;
    if (auto link = std::exchange(pendingStartupUri, {})) OnDeepLinkClicked.Raise(*link);
    return {};
}

// --- a shared loadout

void SandboxLoadoutDeepLinkManager::OnCreated() {
    object->Find<DeepLinkManager>()->OnDeepLinkClicked.Add(this, &SandboxLoadoutDeepLinkManager::OnDeepLinkClicked);
    SandboxSettingsPopup::OnSandboxSettingsPopupReady.Add(For(this, [this] { SetSettingsReady(true); }));
    SandboxSettingsPopup::OnSandboxSettingsPopupClosed.Add(For(this, [this] { SetSettingsReady(false); }));
    SandboxManager::OnSandboxClosed.Add(For(this, [this] { SetSettingsReady(false); }));
}

void SandboxLoadoutDeepLinkManager::SetSettingsReady(bool ready) {
    sandboxSettingsPopupReady = ready;
    TryShowPendingLoadout();
}

void SandboxLoadoutDeepLinkManager::OnDeepLinkClicked(const DeepLink& link) {
    if (link.path != SandboxLoadoutLinkUtility::path) return;
    pendingLoadoutUri = link;
    TryRoutePendingLoadout();
}

void SandboxLoadoutDeepLinkManager::TryRoutePendingLoadout() {
    auto scene = static_cast<Scenes>(engine::Scenes::ActiveIndex());
    if (scene == Scenes::Preload) {
        Preloader::SceneAfterLoadingFinished = Scenes::SandboxScene;
        return;
    }
    bool mayPlay = DataManager::LoadBool(DataManagerKeys::TUTORIAL_COMPLETED);
    if (mayPlay && MusicManager::IsValidMenuMusicScenes(scene)) {
        SandboxManager::StartSandboxScene(scene, true);
    } else if (mayPlay && scene == Scenes::SandboxScene && SandboxManager::SandboxModeActive) {
        if (sandboxSettingsPopupReady) return TryShowPendingLoadout();
        Ref<SandboxManager> sandbox = SandboxManager::Instance();
        if (sandbox->ActiveSettingsScreen()) return;
        DisplayManager::Instance()->RemoveAllPopups();  // a pause, and what the player has opened from it
        sandbox->GamePauseWithSettingScreen();
    } else {
        HandleSandboxInvalidScene();
    }
}

void SandboxLoadoutDeepLinkManager::HandleSandboxInvalidScene() {
    pendingLoadoutUri = {};
    DisplayManager::Instance()->CreatePopup(deepLinkSceneNotValidErrorPopup);
}

void SandboxLoadoutDeepLinkManager::TryShowPendingLoadout() {
    if (!pendingLoadoutUri || !sandboxSettingsPopupReady) return;
    using Status = SandboxLoadoutLinkUtility::SandboxLoadoutLinkStatus;
    Status status;
    auto loadout = SandboxLoadoutLinkUtility::TryGetLoadout(*std::exchange(pendingLoadoutUri, {}), status);
    if (loadout) return Show(*loadout);
    bool otherVersion = status == Status::VersionMismatch;
    DisplayManager::Instance()->CreatePopup(otherVersion ? versionIncompatiblePopupTemplate
                                                         : parsingFailedPopupTemplate);
}

void SandboxLoadoutDeepLinkManager::Show(const SandboxLoadoutModel& loadout) {
    if (!activeDeepLinkLoadoutPopup) {
        activeDeepLinkLoadoutPopup = DisplayManager::Instance()->CreatePopup(loadoutDeepLinkPopupTemplate);
    }
    if (activeDeepLinkLoadoutPopup) activeDeepLinkLoadoutPopup->Initialize(loadout);
    CLogger::Log("Received Sandbox loadout: " + loadout.loadoutName);
}

}  // namespace Zandrel

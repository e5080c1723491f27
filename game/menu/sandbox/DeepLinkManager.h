#pragma once

#include "game/foundation/IPreloadable.h"
#include "game/round/sandbox/DeepLink.h"
#include "game/round/sandbox/SandboxSettingsModel.h"

namespace Zandrel {

class SandboxLoadoutDeepLinkPopup;
class UIPopup;

/// Hears of the addresses by which other programs open the game, and tells those of its own host. One that comes while
/// the game starts waits until it can be answered.
class DeepLinkManager : public SingletonDDOL<DeepLinkManager>, public IPreloadable {
public:
    Event<const DeepLink&> OnDeepLinkClicked;
    void HandleDeepLink(const std::string& address);

    Routine InvokeLoadable() override;
    bool HasTaskFinished() const override { return canDispatchDeepLinks; }
    std::string PreloadableName() const override { return "Zandrel.DeepLinkManager"; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    EDITOR_FIELDS(DeepLinkManager, SingletonDDOL<DeepLinkManager>)
    std::optional<DeepLink> pendingStartupUri;
    bool canDispatchDeepLinks = false;
};

/// Brings a shared loadout to the playground's settings, from wherever the player is, and asks whether he wants it.
/// During a round he is told to come back later.
class SandboxLoadoutDeepLinkManager : public Component {
protected:
    void OnCreated() override;

private:
    void OnDeepLinkClicked(const DeepLink& link);
    void TryRoutePendingLoadout();
    void TryShowPendingLoadout();
    void Show(const SandboxLoadoutModel& loadout);
    void HandleSandboxInvalidScene();
    void SetSettingsReady(bool ready);

    Ref<SandboxLoadoutDeepLinkPopup> loadoutDeepLinkPopupTemplate;
    Ref<UIPopup> versionIncompatiblePopupTemplate, parsingFailedPopupTemplate, deepLinkSceneNotValidErrorPopup;
    EDITOR_FIELDS(SandboxLoadoutDeepLinkManager, Component, loadoutDeepLinkPopupTemplate,
                  versionIncompatiblePopupTemplate, parsingFailedPopupTemplate, deepLinkSceneNotValidErrorPopup)

    Ref<SandboxLoadoutDeepLinkPopup> activeDeepLinkLoadoutPopup;
    std::optional<DeepLink> pendingLoadoutUri;
    bool sandboxSettingsPopupReady = false;
};

}  // namespace Zandrel

#include "engine/Controls.h"
#include "game/collection/NoAdsPass.h"
#include "game/foundation/online/NetworkManager.h"
#include "game/foundation/sound/AudioManager.h"

namespace Zandrel {

/// Clicks only once there is a connection. Who owns the pass needs none.
class ConnectionCheckButton : public Button {
protected:
    void OnReleased(Vec2 place, bool clicks) override {
        Button::OnReleased(place, false);  // not yet
        if (!clicks) return;
        if (playClickSound) Sounds()->PlayAudioClip(SoundsUI::Sound::Click);
        if (NoAdsPass::RemovedAdsActive) return Click();
        NetworkManager::Instance()->ForceConnectionWithLoadingPopup(false, For(this, [this] { Click(); }));
    }

private:
    bool playClickSound = true;
    EDITOR_FIELDS(ConnectionCheckButton, Button, playClickSound)
};
COMPONENT(ConnectionCheckButton);

}  // namespace Zandrel

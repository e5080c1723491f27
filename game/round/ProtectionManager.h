#pragma once

#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

class Box;
class BoxSpawnManager;
class Popup;

/// The shield: raised by a miss, it forgives the others until the air is empty. Abilities may hold it up.
class ProtectionManager : public Component {
public:
    static inline StaticEvent<> onStartProtection, onStopProtection;

    bool ProtectionActive() const { return protectionActive || infiniteProtectionActive; }
    void StartProtection();
    void StopProtection();
    void StartInfiniteProtection();
    void StopInfiniteProtection();
    void ProtectedBoxMissed(Ref<Box> box);
    /// Whether there is still something to protect, once the missed box is gone.
    bool CanStartProtection(Ref<Box> missed) const;
    /// The same while the missed box still counts.
    bool CanStartProtection() const;

protected:
    void OnCreated() override;
    void OnDisposed() override;

private:
    bool AnyCostsALife(Ref<Box> except) const;
    void OnBoxDestroyed(Ref<Box>);
    void PauseSound();
    void ResumeSound();

    Ref<BoxSpawnManager> boxSpawnManager;
    Ref<Popup> shieldPopup;
    Ref<Sound> protectionSound;
    EDITOR_FIELDS(ProtectionManager, Component, boxSpawnManager, shieldPopup, protectionSound)

    bool protectionActive = false, infiniteProtectionActive = false, pausedAudio = false;
    AudioPlaybackHandle activeSoundHandle;
};

}  // namespace Zandrel

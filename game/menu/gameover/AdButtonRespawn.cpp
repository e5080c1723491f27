#include "game/menu/gameover/AdButtonRespawn.h"

#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPreview.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/widgets/Hints.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/gameover/GameOverScreen.h"
#include "game/round/RespawnManager.h"

namespace Zandrel {

COMPONENT(AdButtonRespawn);

// --- the offer

void AdButtonRespawn::OnCreated() {
    isFree = RespawnKeyManager::Instance()->Value() > 0;
    ShowExtraReward();
    normalText->SetActive(!isFree);
    stopwatch->object->SetActive(!isFree);
    freeRespawnIcon->SetActive(isFree);
    if (!isFree) {
        stopwatch->StartExpire();
        stopwatch->onExpire.Add(For(this, [this] { NextState(); }));
    }
    ExtensionMethods::CallAfterDelay(this, [this] { skipButton->SetActive(true); }, skipButtonAppearDelay);
    Sounds()->PlayAudioClip(appearSound);
}

void AdButtonRespawn::ShowExtraReward() {
    if (preventExtraReward || !RespawnManager::Instance()->ExtraReward()) return;
    Ref<WeaponData> weapon = RespawnManager::Instance()->GetRespawnWeapon();
    if (!weapon) return;
    hasExtraReward = true;
    // In the look in which it comes, whatever the player's own wears.
    WeaponPreview::Show(*weapon->GetDefaultWeaponCustomization(), extraRewardGunIcon, extraRewardRewardGunIconAnimator);
}

void AdButtonRespawn::OnPopupCompleted() {
    constexpr float kDelay = 0.1f, kVolume = 0.3f;
    if (!isFree) tickSoundRoutine = Tick();
    if (!hasExtraReward) return;
    ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            extraReward->SetActive(true);
            Sounds()->PlayAudioClip(extraRewardSound, kVolume);
        },
        kDelay);
}

Routine AdButtonRespawn::Tick() {
    constexpr float kVolume = 0.5f;
    while (true) {
        Sounds()->PlayAudioClip(tickSound, kVolume);
        co_await Seconds(tickSoundInterval);
    }
}

// --- taken

void AdButtonRespawn::ButtonPressed() {
    if (used) return;
    if (RespawnKeyManager::Instance()->TrySpendValue(1)) return AdReward();
    StopTimer();
    Ref<RewardedAdHandler> ads = AdManager::Instance()->RewardedAds();
    ads->onAdClosed.Remove(this, &AdButtonRespawn::NextState);
    ads->onAdClosed.Add(this, &AdButtonRespawn::NextState);
    ads->TryShowAd(RewardedAdTypes::Respawn, [offer = Ref(this)] {
        if (offer) offer->AdReward();  // a round that has been left is over
    });
}

void AdButtonRespawn::StopTimer() {
    tickSoundRoutine.Stop();
    if (!stopwatch) return;
    stopwatch->onExpire.Clear();  // it may still run out in this frame
    Destroy(Ref<Object>(stopwatch->object));
}

void AdButtonRespawn::AdReward() {
    if (std::exchange(used, true)) return;
    OnDeactivated();
    gameOverScreen->Respawn();
}

void AdButtonRespawn::NextState() {
    OnDeactivated();
    if (!used) gameOverScreen->NextState();
}

void AdButtonRespawn::OnDeactivated() {
    if (extraReward) extraReward->SetActive(false);
    if (AdManager::Instance())
        AdManager::Instance()->RewardedAds()->onAdClosed.Remove(this, &AdButtonRespawn::NextState);
}

}  // namespace Zandrel

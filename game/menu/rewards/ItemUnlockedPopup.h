#pragma once

#include "engine/Controls.h"
#include "engine/Particles.h"
#include "game/collection/RewardPopup.h"
#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

class TierData;

/// One thing won, such as a level ticket: it turns over some times, then it can be collected, or doubled for an
/// advertisement. The player has it already.
class ItemUnlockedPopup : public RewardPopup {
public:
    Event<> OnPopupCompletedEvent, OnDoubled;
    Ref<ItemUnlockedPopup> Initialize(RewardType type, int amount, bool duplicatable);
    /// Whether it has a picture of this.
    bool CanShow(RewardType type) const { return DataOf(type); }
    void ShowReward(RewardType type, int amount) override { Initialize(type, amount, false); }
    void CloseButtonClicked();
    void DuplicateButtonClicked();

    // --- called by its animation
    void PlayFlipSound();
    void OnPopupCompleted();

protected:
    void OnCreated() override;
    void OnDisposed() override;

private:
    struct RewardTypeData {
        RewardType type{};
        Ref<Picture> badgeSprite, sprite;
        float sizeMultiplier = 1;
        Ref<TierData> tierData;
        LocalizedString amountSuffix;
        RECORD_FIELDS(RewardTypeData, type, badgeSprite, sprite, sizeMultiplier, tierData, amountSuffix)
    };
    const RewardTypeData* DataOf(RewardType type) const;
    void ShowDoubled();

    Ref<Object> collectButton;
    Ref<Image> item, amountBadge;
    Ref<Label> amountLabel, nameLabel;
    Ref<Particles> energySpread;
    Ref<Object> glow;
    Ref<Particles> stars, highlight;
    std::vector<RewardTypeData> rewardTypeSprites;
    float collectButtonDelay = 0;
    std::vector<Ref<Sound>> rewardSoundEffects;
    Ref<Sound> flipSound, sparklingSound;
    Ref<Button> duplicateButton, closeButton;
    EDITOR_FIELDS(ItemUnlockedPopup, UIPopup, collectButton, item, amountBadge, amountLabel, nameLabel, energySpread,
                  glow, stars, highlight, rewardTypeSprites, collectButtonDelay, rewardSoundEffects, flipSound,
                  sparklingSound, duplicateButton, closeButton)
    OPERATIONS(CloseButtonClicked, DuplicateButtonClicked, PlayFlipSound, OnPopupCompleted)
    float soundVolume = 0.1f;
    AudioPlaybackHandle sparklingLoopHandle;
    int rewardAmount = 0;
    bool isDuplicatable = false, isClosing = false;
    RewardType rewardTypeClaimed{};
};

}  // namespace Zandrel

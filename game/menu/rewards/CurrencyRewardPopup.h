#pragma once

#include "engine/Controls.h"
#include "engine/Particles.h"
#include "game/collection/RewardType.h"
#include "game/foundation/sound/SoundsManager.h"
#include "game/menu/MenuPopupQueue.h"
#include "game/menu/rewards/CurrencyDisplay.h"
#include "game/menu/rewards/LevelDisplay.h"
#include "game/menu/rewards/Rewards.h"

namespace Zandrel {

class LevelUpPopup;

/// Gold, experience or sparks that the player has just got: they count up, fly to their balance, and may be doubled for
/// an advertisement. The balance above shows what was there before until they arrive.
class CurrencyRewardPopup : public UIPopup {
public:
    Event<> OnPopupCompleted, OnDoubled, OnLevelUpPopupDestroyedEvent;
    Ref<CurrencyRewardPopup> Initialize(bool duplicatable);
    Ref<CurrencyRewardPopup> SetGold(int amount, int startCount);
    Ref<CurrencyRewardPopup> SetAbilityToken(int amount, int startCount);
    /// From the level and its experience before the player got it.
    Ref<CurrencyRewardPopup> SetXP(int amount, int initialLevel, int initialXP, int startCount);
    Ref<CurrencyRewardPopup> SetSpecialXP(int amount, int initialLevel, int initialXP, int startCount);
    void CloseButtonClicked();
    void DuplicateButtonClicked();

    /// Shows what has been paid, from a count that was shown before.
    void Add(const Rewards::Paid& paid, int startCount = 0);

    bool CountsUp() const override { return true; }
    bool ShowGoldDisplay() const override { return gold.amount > 0; }
    bool ShowAbilityTokens() const override { return token.amount > 0; }
    bool ShowLevelDisplay() const override { return xp.amount > 0; }
    bool ShowSpecialLevelDisplay() const override { return specialXp.amount > 0; }
    bool ShowShopButton() const override { return false; }

protected:
    void OnDisposed() override;

private:
    /// One currency in this popup.
    struct Row {
        Ref<Object> badge;
        Ref<Label> label;
        Ref<Particles> particles;
        int amount = 0;
    };
    void SetRows();
    void ShowBalance(Row& row, Ref<CurrencyDisplay> display, int before, int amount, int startCount);
    void ShowLevel(Row& row, Ref<LevelDisplay> display, int amount, int initialLevel, int initialXP, int startCount);
    void CountRewardLabel(Ref<Label> label, int from, int to, bool withSounds);
    void UpdateLayout();
    void UpdateParticleColor();
    void OnAnimationLevelUp(Ref<LevelDisplay> display, const LevelTrack& track);
    void OnLevelUpPopupDestroyed(Ref<LevelDisplay> display);
    void TryShowDuplicateButton();
    void PopupCompleted();
    void ShowDoubled(const std::vector<Rewards::Paid>& more);
    std::string GetDoubledCurrencies() const;

    Ref<Button> closeButton, duplicateButton;
    Ref<Particles> energySpread;
    Ref<Object> glow;
    Ref<Particles> stars;
    Ref<Particles> goldParticles, xpParticles, specialXpParticles, tokenParticles;
    Ref<Object> goldRewardBadge, xpRewardBatch, specialXpRewardBatch, tokenRewardBatch;
    Ref<Label> goldLabel, xpLabel, specialXpLabel, tokenLabel;
    Colour goldParticleColor, xpParticleColor, specialXpParticleColor, tokenParticleColor;
    Ref<LevelUpPopup> levelUpPopupTemplate;
    Ref<Object> particleAttractorTemplate;
    std::vector<Ref<Sound>> rewardSounds;
    Ref<Sound> countSoundEffect, countCompletedSoundEffect, sparklingSound;
    float delayAfterCompletion = 1, countDuration = 1, countSoundInterval = 0.08f;
    float singleElementYPos = 0, twoElementsYOffset = 80, twoCurrenciesDuplicateBtnYPos = -250;
    EDITOR_FIELDS(CurrencyRewardPopup, UIPopup, closeButton, duplicateButton, energySpread, glow, stars, goldParticles,
                  xpParticles, specialXpParticles, tokenParticles, goldRewardBadge, xpRewardBatch, specialXpRewardBatch,
                  tokenRewardBatch, goldLabel, xpLabel, specialXpLabel, tokenLabel, goldParticleColor, xpParticleColor,
                  specialXpParticleColor, tokenParticleColor, levelUpPopupTemplate, particleAttractorTemplate,
                  rewardSounds, countSoundEffect, countCompletedSoundEffect, sparklingSound, delayAfterCompletion,
                  countDuration, countSoundInterval, singleElementYPos, twoElementsYOffset,
                  twoCurrenciesDuplicateBtnYPos)
    OPERATIONS(CloseButtonClicked, DuplicateButtonClicked)

    Row gold, xp, specialXp, token;
    AudioPlaybackHandle sparklingLoopHandle;
    bool duplicatable = false, tryShowDuplicateButtonTriggered = false, popupCompleted = false, weaponUnlocked = false;
};

}  // namespace Zandrel

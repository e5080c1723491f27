#pragma once

#include "engine/Picture.h"
#include "game/collection/RewardType.h"
#include "game/menu/treats/SpinTimer.h"
#include "morvique/LocalizationSystem.h"

namespace Zandrel {

class UIPopup;
class WeaponData;

struct PieceFeatures {
    RewardType rewardCategory{};
    Ref<Picture> backgroundSprite;
    int rewardAmount = 0, rewardChance = 0;  ///< percent
    bool enableShine = false;
    RECORD_FIELDS(PieceFeatures, rewardCategory, backgroundSprite, rewardAmount, rewardChance, enableShine)
};
struct CategoryIcons {
    RewardType category{};
    Ref<Picture> rewardIcon, confetiIcon;
    float iconScale = 1;
    RECORD_FIELDS(CategoryIcons, category, rewardIcon, confetiIcon, iconScale)
};

/// Eight pieces, of which a spin wins one: a free one a day, some for advertisements. What it wins is decided
/// when the spin begins; the wheel only shows it.
class LuckyWheelManager : public Singleton<LuckyWheelManager> {
public:
    static inline StaticEvent<> onInitialized, onSpinsChanged, onWheelRecreated;
    bool IsInitialized() const { return isInitialized; }
    bool IsSpinning = false;  ///< set by the screen that turns it

    const std::vector<PieceFeatures>& CurrentPieces() const;
    CategoryIcons IconsOf(RewardType type) const;
    const StackableSpinTimer& FreeSpinTimer() const { return freeSpinTimer; }
    const StackableSpinTimer& AdSpinTimer() const { return adSpinTimer; }

    /// Takes a spin and draws a piece. Nothing without a spin.
    std::optional<size_t> StartSpin(bool free);
    /// Pays it and shows it.
    Ref<UIPopup> ClaimReward(size_t piece);

protected:
    void OnCreated() override;
    void OnStarted() override { Initialize(); }
    void OnFrame() override;

private:
    struct LuckyWheelModel {
        std::map<std::string, StackableSpinTimer::TimerState> TimerStates;
        bool HasClaimedWeapon = false;
        RECORD_FIELDS(LuckyWheelModel, TimerStates, HasClaimedWeapon)
    };
    void Initialize();
    void SaveImmediately();
    void ScheduleNotification();
    void OnEventChanged() { onWheelRecreated.Raise(); }

    Ref<WeaponData> luckyWheelWeapon;
    StackableSpinTimer freeSpinTimer, adSpinTimer;
    std::vector<CategoryIcons> categoryIcons;
    std::vector<PieceFeatures> PiecesOfWheel, ActiveEventPiecesOfWheel, PiecesOfWheelWithoutWeapon,
        ActiveEventPiecesOfWheelWithoutWeapon;
    LocalizedString notificationTitle, notificationSubtitle;
    EDITOR_FIELDS(LuckyWheelManager, Singleton<LuckyWheelManager>, luckyWheelWeapon, freeSpinTimer, adSpinTimer,
                  categoryIcons, PiecesOfWheel, ActiveEventPiecesOfWheel, PiecesOfWheelWithoutWeapon,
                  ActiveEventPiecesOfWheelWithoutWeapon, notificationTitle, notificationSubtitle)
    LuckyWheelModel model;
    bool isInitialized = false;
};

}  // namespace Zandrel

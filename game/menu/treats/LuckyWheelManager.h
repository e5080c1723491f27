#pragma once

#include "engine/Picture.h"
#include "game/collection/RewardType.h"
#include "game/menu/rewards/Rewards.h"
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
    Ref<Clips> rewardIconAnimation = {};  ///< on the wheel, in place of the icon
    float iconScale = 1;
    Vec2 iconPositionOffset = {};  ///< on its piece
    RECORD_FIELDS(CategoryIcons, category, rewardIcon, confetiIcon, rewardIconAnimation, iconScale, iconPositionOffset)
};

/// Eight pieces, of which a spin wins one: a free one a day, some for advertisements. A spin is drawn, paid and saved
/// at once; the wheel only shows it. It outlives the menu, for advertisements that pay late.
class LuckyWheelManager : public SingletonDDOL<LuckyWheelManager> {
public:
    bool IsInitialized() const { return isInitialized; }

    const std::vector<PieceFeatures>& CurrentPieces() const;
    CategoryIcons IconsOf(RewardType type) const;
    const StackableSpinTimer& FreeSpinTimer() const { return freeSpinTimer; }
    const StackableSpinTimer& AdSpinTimer() const { return adSpinTimer; }

    /// One that has been won, and paid.
    struct Prize {
        size_t piece = 0;  ///< of those that were there
        Rewards::Paid paid;
    };
    /// Empty if there is none left.
    std::optional<Prize> Spin(bool free);
    Ref<UIPopup> Show(const Prize& prize) const;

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
    void ScheduleFreeSpinFullNotification();
    size_t GetRewardIndex() const;
    Rewards::Paid Pay(const PieceFeatures& piece);

    Ref<WeaponData> luckyWheelWeapon;
    StackableSpinTimer freeSpinTimer, adSpinTimer;
    std::vector<CategoryIcons> categoryIcons;
    std::vector<PieceFeatures> PiecesOfWheel, ActiveEventPiecesOfWheel, PiecesOfWheelWithoutWeapon,
        ActiveEventPiecesOfWheelWithoutWeapon;
    LocalizedString notificationTitle, notificationSubtitle;
    EDITOR_FIELDS(LuckyWheelManager, SingletonDDOL<LuckyWheelManager>, luckyWheelWeapon, freeSpinTimer, adSpinTimer,
                  categoryIcons, PiecesOfWheel, ActiveEventPiecesOfWheel, PiecesOfWheelWithoutWeapon,
                  ActiveEventPiecesOfWheelWithoutWeapon, notificationTitle, notificationSubtitle)
    LuckyWheelModel model;
    bool isInitialized = false;
};

}  // namespace Zandrel

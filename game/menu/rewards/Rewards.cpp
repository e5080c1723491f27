#include "game/menu/rewards/Rewards.h"

#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/CurrencyManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/collection/goals/LimitedEventManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/rewards/CurrencyRewardPopup.h"
#include "game/menu/rewards/EventCurrencyRewardPopup.h"
#include "game/menu/rewards/ItemUnlockedPopup.h"

namespace Zandrel {

int Rewards::Scaled(RewardType type, int amount) {
    if (type != RewardType::Gold && type != RewardType::XP) return amount;
    Ref<WeaponData> weapon = PlayerLevelManager::Instance()->GetLastContinuouslyUnlockedDefaultWeapon();
    float factor = weapon ? weapon->GetWeaponLevelable()->GetCurrentLevelData().stats.CurrencyMultiplier() : 1;
    return static_cast<int>(std::ceil(factor * static_cast<float>(amount)));
}

Rewards::Paid Rewards::Pay(RewardType type, int amount) {
    Paid paid{type, amount};
    if (type == RewardType::XP || type == RewardType::SpecialXP) {
        LevelTrack& track = type == RewardType::XP ? static_cast<LevelTrack&>(*PlayerLevelManager::Instance())
                                                   : *SpecialLevelManager::Instance();
        paid.level = track.CurrentLevel();
        paid.xp = static_cast<int>(track.CollectedXPForNextLevel());
        track.AddXP(static_cast<float>(amount));
    } else if (type == RewardType::AllBoosters) {
        for (RewardType each :
             {RewardType::LuckyOneBooster, RewardType::BlackBusterBooster, RewardType::ComboLordBooster})
            Pay(each, amount);
    } else if (Ref<CurrencyBalance> balance = CurrencyBalance::Of(type)) {
        balance->AddValue(amount, true);
    }
    return paid;
}

Ref<UIPopup> Rewards::Show(const Paid& paid, bool mayBeDoubled) {
    if (!MenuPopupQueue::CanShowHere()) return {};
    Ref<DisplayManager> displays = DisplayManager::Instance();
    switch (paid.type) {
        case RewardType::Gold:
        case RewardType::XP:
        case RewardType::SpecialXP:
        case RewardType::AbilityToken: {
            auto popup = displays->CreatePopup<CurrencyRewardPopup>(PopupsUI::Type::CurrencyReward);
            popup->Initialize(mayBeDoubled)->Add(paid);
            return popup;
        }
        case RewardType::EventCurrency: {
            auto popup =
                displays->CreatePopup(LimitedEventManager::Instance()->RewardPopup()).As<EventCurrencyRewardPopup>();
            return popup ? popup->Initialize()->SetEventCurrency(paid.amount, 0) : popup;
        }
        default: {
            bool isBooster = paid.type >= RewardType::LuckyOneBooster && paid.type <= RewardType::AllBoosters;
            return displays->CreatePopup<ItemUnlockedPopup>(PopupsUI::Type::ItemUnlocked)
                ->Initialize(paid.type, paid.amount, isBooster && mayBeDoubled);
        }
    }
}

Ref<Picture> Rewards::IconOf(RewardType type) {
    static const std::map<RewardType, const char*> icons{{RewardType::Gold, "icon/gold"},
                                                         {RewardType::XP, "icon/xp"},
                                                         {RewardType::SpecialXP, "icon/special-xp"},
                                                         {RewardType::LevelTicket, "icon/level-ticket"},
                                                         {RewardType::RespawnKey, "icon/respawn-key"},
                                                         {RewardType::AbilityToken, "icon/ability-token"},
                                                         {RewardType::EventCurrency, "icon/event-currency"},
                                                         {RewardType::LuckyOneBooster, "icon/booster-clover"},
                                                         {RewardType::BlackBusterBooster, "icon/booster-shield"},
                                                         {RewardType::ComboLordBooster, "icon/booster-glue"},
                                                         {RewardType::AllBoosters, "icon/gift"}};
    auto found = icons.find(type);
    return found == icons.end() ? nullptr : Picture::Named(found->second);
}

}  // namespace Zandrel

#include "game/menu/rewards/Rewards.h"

#include "game/collection/WeaponData.h"
#include "game/collection/balances/Currencies.h"
#include "game/collection/balances/PlayerLevelManager.h"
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

Ref<UIPopup> Rewards::PayAndShow(RewardType type, int amount) {
    switch (type) {
        case RewardType::Gold:
        case RewardType::XP:
        case RewardType::SpecialXP:
        case RewardType::AbilityToken: return CurrencyRewardPopup::Pay(type, amount, true);
        case RewardType::EventCurrency: {
            EventCurrencyManager::Instance()->AddValue(amount, true);
            auto popup = DisplayManager::Instance()
                             ->CreatePopup(LimitedEventManager::Instance()->RewardPopup())
                             .As<EventCurrencyRewardPopup>();
            return popup ? popup->Initialize()->SetEventCurrency(amount, 0) : popup;
        }
        default:
            return ItemUnlockedPopup::Pay(type, amount,
                                          type >= RewardType::LuckyOneBooster && type <= RewardType::AllBoosters);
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

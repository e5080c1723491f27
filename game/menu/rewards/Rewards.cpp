#include "game/menu/rewards/Rewards.h"

#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/CurrencyManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/collection/goals/LimitedEventManager.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/TextPopupUI.h"
#include "game/menu/rewards/CurrencyRewardPopup.h"
#include "game/menu/rewards/EventCurrencyRewardPopup.h"
#include "game/menu/rewards/ItemUnlockedPopup.h"

namespace Zandrel {

namespace {

/// Experience fills the bar from where it stood. That can't be told any more once other levels have been reached.
std::function<bool()> AreLevelsTheSame(const std::vector<Rewards::Paid>& paid) {
    auto levels = [] {
        return std::pair(PlayerLevelManager::Instance()->CurrentLevel(),
                         SpecialLevelManager::Instance()->CurrentLevel());
    };
    bool hasExperience = std::ranges::any_of(
        paid, [](auto& each) { return each.type == RewardType::XP || each.type == RewardType::SpecialXP; });
    if (!hasExperience) return {};
    return [levels, then = levels()] { return levels() == then; };
}

/// Content may name a reward that nothing can pay or show. Who waits for the popup goes on all the same.
PopupQueueItem InWords(const Rewards::Paid& paid) {
    std::string text = "Received: " + std::string(NameOf(paid.type)) + " x" + std::to_string(paid.amount);
    return {PopupsUI::GetPopupUI(PopupsUI::Type::TextPopup),
            [text](Ref<UIPopup> popup) { popup.As<TextPopupUI>()->Initialize(text, true); }};
}

}  // namespace

int Rewards::Scaled(RewardType type, int amount) {
    if (type != RewardType::Gold && type != RewardType::XP) return amount;
    Ref<WeaponData> weapon = PlayerLevelManager::Instance()->GetLastContinuouslyUnlockedDefaultWeapon();
    float factor = weapon ? weapon->GetWeaponLevelable()->GetCurrentLevelData().stats.CurrencyMultiplier() : 1;
    return RoundUp(factor * static_cast<float>(amount));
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
    } else {
        CLogger::LogWarning("Reward type " + std::string(NameOf(type)) + " not implemented yet.");
    }
    return paid;
}

PopupQueueItem Rewards::InTurn(const std::vector<Paid>& paid, bool mayBeDoubled) {
    auto [type, amount, level, xp] = paid.front();
    switch (type) {
        case RewardType::Gold:
        case RewardType::XP:
        case RewardType::SpecialXP:
        case RewardType::AbilityToken:
            return {PopupsUI::GetPopupUI(PopupsUI::Type::CurrencyReward),
                    [=](Ref<UIPopup> popup) {
                        Ref<CurrencyRewardPopup> counting = popup.As<CurrencyRewardPopup>()->Initialize(mayBeDoubled);
                        for (const Paid& each : paid) counting->Add(each);
                    },
                    "", AreLevelsTheSame(paid)};
        case RewardType::EventCurrency:
            return {LimitedEventManager::Instance()->RewardPopup(), [=](Ref<UIPopup> popup) {
                        popup.As<EventCurrencyRewardPopup>()->Initialize()->SetEventCurrency(amount, 0);
                    }};
        default:
            Ref<UIPopup> thing = PopupsUI::GetPopupUI(PopupsUI::Type::ItemUnlocked);
            if (!thing.As<ItemUnlockedPopup>()->CanShow(type)) return InWords(paid.front());
            bool isBooster = type >= RewardType::LuckyOneBooster && type <= RewardType::AllBoosters;
            return {thing, [=, others = std::vector(paid.begin() + 1, paid.end())](Ref<UIPopup> popup) {
                        popup.As<ItemUnlockedPopup>()->Initialize(type, amount, isBooster && mayBeDoubled);
                        if (!others.empty()) Show(others, mayBeDoubled);
                    }};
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

// What scripts can do with what the player owns.

#include "game/collection/Database.h"
#include "game/collection/Levelable.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/CurrencyManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/menu/rewards/Rewards.h"
#include "script/Script.h"

namespace Zandrel {
namespace {

void Expect(bool holds, const std::string& otherwise) {
    if (!holds) throw std::runtime_error(otherwise);
}

std::optional<RewardType> TypeOf(const std::string& name) {
    for (auto& [each, type] : NamesOf(RewardType{})) {
        if (each == name) return type;
    }
    return {};
}

/// A weapon, or one of its looks.
Ref<Unlockable> Item(const std::string& name) {
    for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
        if (weapon->TrackingName() == name) return weapon;
    }
    for (Ref<WeaponCustomization> look : Database::GetAllWeaponCustomizations()) {
        if (look->TrackingName() == name) return look;
    }
    throw std::runtime_error("there is no " + name);
}

void ExpectState(const Unlockable& item, const std::string& state, script::Words& words) {
    if (state == "level") {
        int level = dynamic_cast<const AdvancedUnlockable&>(item).GetLevelable()->GetCurrentLevel();
        Expect(level == words.Number(), "its level is " + std::to_string(level));
    } else if (state == "worn") {
        Expect(dynamic_cast<const Customization&>(item).IsCustomizationSelected(), "its weapon wears another look");
    } else {
        Expect(state == "selected", "this is no state: " + state);
        Expect(item.IsSelected(), "another one is selected");
    }
}

void Has(script::Words& words) {
    std::string name = words.Next();
    if (std::optional<RewardType> type = TypeOf(name)) {
        int value = *type == RewardType::XP ? static_cast<int>(PlayerLevelManager::Instance()->TotalCollectedXP())
                                            : CurrencyBalance::Of(*type)->Value();
        return Expect(value == words.Number(), "there is " + std::to_string(value));
    }
    Ref<Unlockable> item = Item(name);
    Expect(item->IsUnlocked(), "it is locked");
    while (words.AreLeft()) ExpectState(*item, words.Next(), words);
}

[[maybe_unused]] const bool added = [] {
    script::AddCommand("pay", [](script::Words& words) {
        std::optional<RewardType> type = TypeOf(words.Next());
        Expect(type.has_value(), "this is nothing that can be paid");
        Rewards::PayAndShow(*type, static_cast<int>(words.Number()));
    });
    script::AddCommand("unlock", [](script::Words& words) {
        do Item(words.Next())->SaveAsUnlocked();
        while (words.AreLeft());
    });
    script::AddCommand("has", Has);
    return true;
}();

}  // namespace
}  // namespace Zandrel

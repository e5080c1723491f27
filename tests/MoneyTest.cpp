#include <gtest/gtest.h>

#include "game/collection/Database.h"
#include "game/collection/SpawnPowerupAfterPurchaseManager.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/Records.h"
#include "game/foundation/popups/LoadingPopup.h"
#include "game/foundation/popups/TextPopupUI.h"
#include "game/menu/inventory/ShowcasePopup.h"
#include "game/menu/rewards/CurrencyRewardPopup.h"
#include "game/menu/rewards/ItemUnlockedPopup.h"
#include "game/menu/shop/IAPManager.h"
#include "game/menu/shop/NoAdsBundleManager.h"
#include "services/Purchases.h"
#include "tests/Menu.h"

namespace Zandrel {
namespace {

using Keys = DataManagerKeys;
using services::Purchases;

/// The real shop with its stand-in store.
struct Money : Menu {
    static int Gold() { return GoldManager::Instance()->Value(); }
    static int Tickets() { return LevelTicketManager::Instance()->Value(); }
    void Buy(const std::string& product) {
        IAPManager::Instance()->BuyProduct(product);
        host.Run(0.2);
    }
    static std::vector<std::string> Waiting() {
        return Records::Load<std::vector<std::string>>(Keys::DEFERRED_SHOW_POPUP_FOR_PRODUCTS);
    }
    template <class T>
    static bool IsShown() {
        return static_cast<bool>(World::Find<T>());
    }
};

TEST_F(Money, WhatIsPaidForIsGivenOnce) {
    Start();
    Answer("purchase", "yes");
    int before = Gold();
    Buy("gold_1");
    EXPECT_EQ(Gold() - before, 1500) << "the first time with its bonus";
    EXPECT_TRUE(IsShown<CurrencyRewardPopup>());
    CloseAll();
    Buy("gold_1");
    EXPECT_EQ(Gold() - before, 2500);
    CloseAll();
    Answer("purchase", "twice yes");
    Buy("gold_1");
    EXPECT_EQ(Gold() - before, 3500) << "the store tells it twice";
    EXPECT_TRUE(Waiting().empty());
    CloseAll();
    Answer("confirm", "late 1 ok");
    Buy("gold_1");
    CloseAll();
    Answer("purchase", "late 3 yes");
    Buy("gold_1");
    host.Run(1);
    Buy("gold_1");  // the player can't get there
    host.Run(5);
    EXPECT_EQ(Gold() - before, 5500) << "one purchase is confirmed while the next one goes on";
}

TEST_F(Money, WhatIsNotPaidForIsNotGiven) {
    Start();
    int before = Gold();
    Answer("purchase", "the card was refused");
    Buy("gold_1");
    EXPECT_EQ(Gold(), before);
    EXPECT_TRUE(IsShown<TextPopupUI>());
    EXPECT_FALSE(IsShown<LoadingPopup>());
    EXPECT_TRUE(Waiting().empty());
    CloseAll();

    Answer("purchase", "late 2 yes");
    Buy("gold_1");
    EXPECT_TRUE(IsShown<LoadingPopup>());
    Buy("gold_2");  // a second finger
    host.Run(2);
    EXPECT_EQ(Gold() - before, 1500);
    CloseAll();
    Buy("no_such_thing");
    EXPECT_TRUE(IsShown<TextPopupUI>());
    CloseAll();

    Answer("purchase", "never");
    Buy("gold_1");
    EXPECT_TRUE(IsShown<LoadingPopup>());
    host.Run(31);
    EXPECT_FALSE(IsShown<LoadingPopup>()) << "the player is free again";
    EXPECT_TRUE(IsShown<TextPopupUI>());
}

TEST_F(Money, SomebodyElseMayHaveToAgree) {
    Start();
    int before = Tickets();
    Answer("purchase", "deferred");
    Buy("tickets_2");
    EXPECT_EQ(Tickets(), before);
    EXPECT_EQ(Waiting(), std::vector<std::string>{"tickets_2"});

    Purchases::Fetch({});  // the next connection
    host.Run(0.2);
    EXPECT_EQ(Tickets() - before, 3);
    EXPECT_TRUE(Waiting().empty());
    EXPECT_TRUE(IsShown<ItemUnlockedPopup>()) << "at home it is shown at once";
}

TEST_F(Money, AnOrderThatCouldNotBeConfirmedIsOnlyConfirmedAgain) {
    Start();
    Answer("purchase", "yes");
    Answer("confirm", "broken");
    int before = Gold();
    Buy("gold_2");
    CloseAll();
    Answer("confirm", "ok");
    int reports = 0, confirmations = 0;
    Purchases::onPending.Add(Always([&](const Purchases::Order&) { reports++; }));
    Purchases::onConfirmed.Add(
        Always([&](const Purchases::Order&, const std::string& error) { confirmations += error.empty(); }));
    for (int i = 0; i < 2; i++) {
        Purchases::Fetch({});
        host.Run(0.2);
    }
    EXPECT_EQ(Gold() - before, 6500);
    EXPECT_EQ(reports, 1);
    EXPECT_EQ(confirmations, 1);
}

TEST_F(Money, AnOrderWaitsUntilItsGoodsAreSaved) {
    Start();
    Answer("purchase", "yes");
    DataManager::IsSavingAllowed = false;
    Buy("gold_1");
    CloseAll();
    int reports = 0;
    Purchases::onPending.Add(Always([&](const Purchases::Order&) { reports++; }));
    int before = Gold();
    Purchases::Fetch({});
    host.Run(0.2);
    DataManager::IsSavingAllowed = true;
    for (int i = 0; i < 2; i++) {
        Purchases::Fetch({});
        host.Run(0.2);
    }
    EXPECT_EQ(reports, 2) << "once while it couldn't be saved, once more to be confirmed";
    EXPECT_EQ(Gold(), before);
}

TEST_F(Money, AStoreThatComesLaterIsThereWhenItIsNeeded) {
    Answer("store", "closed");
    Start();
    Buy("gold_1");
    EXPECT_TRUE(IsShown<TextPopupUI>());
    CloseAll();
    EXPECT_EQ(IAPManager::Instance()->GetStorePriceLocalized("gold_1"), "");
    Answer("store", "ok");
    Buy("gold_1");  // fails once more, and tries the store again
    EXPECT_EQ(IAPManager::Instance()->GetStorePriceLocalized("gold_1"), "0.99 €");
    LocalizationSystem::Init("de");
    EXPECT_EQ(IAPManager::Instance()->GetStorePriceLocalized("gold_1"), "0,99 €");
}

TEST_F(Money, ABundleGivesWhatIsMissing) {
    Start();
    Answer("purchase", "yes");
    const ProductData* pass = IAPManager::Instance()->GetProductData(ProductsIAP::NoAdsBundle);
    Ref<WeaponCustomization> skin = pass->upgradesToUnlock.front();
    int removed = 0;
    NoAdsBundleManager::OnAdsRemoved.Add(Always([&] { removed += NoAdsBundleManager::RemovedAdsActive; }));
    Buy(pass->offerProductIdentifier);
    EXPECT_TRUE(skin->IsUnlocked());
    EXPECT_EQ(skin->GetWeaponData()->HasWeaponAbility(), skin->GetWeaponData()->IsAbilityUnlocked());
    EXPECT_TRUE(NoAdsBundleManager::RemovedAdsActive && DataManager::LoadBool(Keys::SANDBOX_SLOT_4_UNLOCKED));
    EXPECT_EQ(removed, 1);
    EXPECT_TRUE(IsShown<WeaponUnlockedPopup>());
    CloseAll();
    host.Run(0.2);
    EXPECT_TRUE(IsShown<ItemUnlockedPopup>()) << "the rest of it is shown, too, when the first popup was taken away";
}

TEST_F(Money, ANewPowerUpComesSoonerUntilOneIsCollected) {
    auto armed = [] { return SpawnPowerupAfterPurchaseManager::Instance()->RecentlyPurchasedPowerupWeapon(); };
    Start();
    EXPECT_FALSE(armed());
    const auto& weapons = Database::GetAllWeaponData();
    auto powerUp = std::find_if(weapons.begin(), weapons.end(),
                                [](auto& each) { return each->IsPowerup() && !each->IsUnlocked(); });
    ASSERT_NE(powerUp, weapons.end());
    std::string id = (*powerUp)->Id();
    (*powerUp)->SaveAsUnlocked();
    ASSERT_TRUE(armed());
    std::string saved = DataManager::LoadString(Keys::SPAWN_POWERUP_AFTER_PURCHASE_WEAPON_ID);
    Start(1, [&] { DataManager::Save(saved, Keys::SPAWN_POWERUP_AFTER_PURCHASE_WEAPON_ID); });
    ASSERT_TRUE(armed()) << "also in the next run";
    EXPECT_EQ(armed()->GetWeaponData()->Id(), id);
    Content::Find<IntEvent>("catalogue/channels#powerups")->Invoke(1);
    EXPECT_FALSE(armed());
    EXPECT_EQ(DataManager::LoadString(Keys::SPAWN_POWERUP_AFTER_PURCHASE_WEAPON_ID), "");
}

}  // namespace
}  // namespace Zandrel

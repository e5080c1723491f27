#include <gtest/gtest.h>

#include "game/collection/WeaponCustomization.h"
#include "game/collection/balances/BoosterManagers.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/start/GameInitializer.h"
#include "tests/Host.h"

namespace Zandrel {
namespace {

constexpr int kMost = std::numeric_limits<int>::max();
using Doubled = DoubleCurrencyManager::Currency;

struct Currency {
    RewardType type;
    const DataManagerKeys::Key& key;
    StaticEvent<>& announced;
    bool isBooster = false;  // announces only that one was used
    bool doubles = false;
};
const Currency kCurrencies[] = {
    {RewardType::Gold, DataManagerKeys::COINS, GoldManager::onValueChanged, false, true},
    {RewardType::AbilityToken, DataManagerKeys::ABILITY_TOKEN_AMOUNT, AbilityTokenManager::onValueChanged},
    {RewardType::EventCurrency, DataManagerKeys::EVENT_COINS, EventCurrencyManager::onValueChanged},
    {RewardType::EvolutionToken, DataManagerKeys::EVOLUTION_TOKEN_AMOUNT, EvolutionTokenManager::onValueChanged},
    {RewardType::LevelTicket, DataManagerKeys::LEVEL_TICKET_AMOUNT, LevelTicketManager::onValueChanged},
    {RewardType::RespawnKey, DataManagerKeys::KEY_RESPAWN_AMOUNT, RespawnKeyManager::onValueChanged},
    {RewardType::BlackBusterBooster, DataManagerKeys::BLACK_BUSTER_AMOUNT, BlackBusterManager::onBoosterUse, true},
    {RewardType::ComboLordBooster, DataManagerKeys::COMBO_LORD_AMOUNT, ComboLordManager::onBoosterUse, true},
    {RewardType::LuckyOneBooster, DataManagerKeys::LUCKY_ONE_AMOUNT, LuckyOneManager::onBoosterUse, true},
};

/// A player with seven of everything.
struct Currencies : testing::Test {
    Host host;
    int told = 0;

    void SetUp() override {
        engine::Scenes::Load(0);
        host.Frame();
        for (const Currency& each : kCurrencies) {
            DataManager::Save(7, each.key);
            each.announced.Add(Always([this] { told++; }));
        }
    }
    /// How often the currency was announced since the last question.
    int Told() { return std::exchange(told, 0); }
};

TEST_F(Currencies, AreEarnedDoubledSpentRefusedAndSaved) {
    GameInitializer::OnAppStateLoaded.Raise();
    EXPECT_EQ(Told(), 6);
    for (const Currency& each : kCurrencies) {
        SCOPED_TRACE(NameOf(each.type));
        Ref<CurrencyBalance> balance = CurrencyBalance::Of(each.type);
        auto expect = [&](int value, int announced) {
            EXPECT_EQ(balance->Value(), value);
            EXPECT_EQ(DataManager::LoadInt(each.key), value);
            EXPECT_EQ(Told(), announced);
        };
        int change = each.isBooster ? 0 : 1;
        balance->AddValue(3, true);
        expect(10, change);
        balance->AddValue(10, false);
        expect(20, 0);

        for (Doubled doubled : {Doubled::None, Doubled::XP, Doubled::Gold}) {
            DoubleCurrencyManager::Instance()->TryChangeDoubleCurrency(doubled, false);
            int before = balance->Value(), gain = doubled == Doubled::Gold && each.doubles ? 10 : 5;
            EXPECT_EQ(balance->AddValueIngame(5), gain);
            expect(before + gain, change);
        }
        EXPECT_EQ(balance->ValueIngame(), balance->Value() - 20);
        balance->ResetIngameValue();
        EXPECT_EQ(balance->ValueIngame(), 0);

        int value = balance->Value();
        EXPECT_FALSE(balance->TrySpendValue(value + 1));
        EXPECT_FALSE(balance->TrySpendValue(-1));
        balance->RemoveValue(-1);
        expect(value, 0);
        EXPECT_TRUE(balance->TrySpendValue(value - 4));
        expect(4, 1);
        balance->RemoveValue(9);
        expect(0, 1);
        balance->AddValue(kMost, true);
        balance->AddValueIngame(kMost);
        expect(kMost, 2 * change);
    }
}

TEST_F(Currencies, KeepWhatWasSavedWhenSomebodyPaysEarly) {
    for (const Currency& each : kCurrencies) {
        Ref<CurrencyBalance> balance = CurrencyBalance::Of(each.type);
        balance->AddValue(1, true);
        EXPECT_TRUE(balance->TrySpendValue(2)) << NameOf(each.type);
    }
    Told();
    GameInitializer::OnAppStateLoaded.Raise();
    EXPECT_EQ(Told(), 6);  // a load uses no booster
    for (const Currency& each : kCurrencies) EXPECT_EQ(CurrencyBalance::Of(each.type)->Value(), 6);
}

TEST_F(Currencies, ABoosterStaysChosenForTheNextRound) {
    DataManager::Save(true, DataManagerKeys::COMBO_LORD_SELECTED);
    GameInitializer::OnAppStateLoaded.Raise();
    EXPECT_TRUE(ComboLordManager::Instance()->IsBoosterSelected());
    EXPECT_FALSE(LuckyOneManager::Instance()->IsBoosterSelected());
    LuckyOneManager::Instance()->SetShouldUseBooster(true);
    EXPECT_TRUE(DataManager::LoadBool(DataManagerKeys::LUCKY_ONE_SELECTED));
}

}  // namespace
}  // namespace Zandrel

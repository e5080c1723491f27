#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/collection/BackgroundData.h"
#include "game/collection/BoxCustomization.h"
#include "game/collection/CustomizationTheme.h"
#include "game/collection/Database.h"
#include "game/collection/DynamicTierManager.h"
#include "game/collection/LimitedEventData.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/start/GameInitializer.h"
#include "tests/Host.h"

namespace Zandrel {
namespace {

using testing::ElementsAre;
using Type = DataManagerKeys::Type;

/// The real catalogue, as the first scene loads it, and a player who owns nothing.
struct Economy : testing::Test {
    Host host;
    Ref<WeaponData> pistol, revolver;

    void SetUp() override {
        LocalizationSystem::Init("en");
        engine::Scenes::Load(0);
        host.Frame();
        pistol = Database::DefaultWeapon();
        revolver = Database::GetAllWeaponData()[1];
    }
};

class Notes : public Component {
public:
    void OnWeapon(Ref<WeaponData> weapon) { text += weapon->TrackingName() + " "; }
    void OnSkin(Ref<WeaponCustomization> skin) { text += skin->TrackingName() + " "; }
    void OnItem(Ref<Unlockable> item) { text += item->TrackingName() + "! "; }
    void OnLevel(int from, int to) { text += std::to_string(from) + ">" + std::to_string(to) + " "; }
    void OnAmount(int amount) { text += "+" + std::to_string(amount) + " "; }
    std::string Take() { return std::exchange(text, ""); }
    std::string text;
    EDITOR_FIELDS(Notes, Component)
};
COMPONENT(Notes);

TEST_F(Economy, ASkinUnlocksItsWeaponButIsntPutOn) {
    Ref<Notes> notes = World::Create("notes")->Add<Notes>();
    WeaponData::OnNewUnlocked.Add(notes, &Notes::OnWeapon);
    WeaponCustomization::OnNewUnlocked.Add(notes, &Notes::OnSkin);
    revolver->OnUnlocked.Add(notes, &Notes::OnItem);
    Ref<WeaponCustomization> plain = revolver->WeaponCustomizations()[0], second = revolver->WeaponCustomizations()[1];

    second->SaveAsUnlocked();
    EXPECT_EQ(notes->Take(), plain->TrackingName() + " revolver! revolver " + second->TrackingName() + " ");
    EXPECT_TRUE(revolver->IsUnlocked() && plain->IsUnlocked() && second->IsUnlocked());
    EXPECT_EQ(revolver->GetSelectedWeaponCustomization(), plain);
    EXPECT_FALSE(revolver->IsSelected() || second->IsUpgradeSelected());

    second->SaveAsSelected();
    EXPECT_EQ(revolver->GetSelectedOrDefaultWeaponCustomization(), second);
    EXPECT_TRUE(second->IsUpgradeSelected());
    EXPECT_FALSE(second->IsSelected());  // the weapon itself isn't the one in use
    revolver->SaveAsSelected();
    EXPECT_TRUE(second->IsSelected());
}

TEST_F(Economy, SkinsOfWeaponsAreBoughtInTheirOrder) {
    const auto& skins = pistol->WeaponCustomizations();
    ASSERT_GE(skins.size(), 3u);
    pistol->SaveAsUnlocked();
    EXPECT_FALSE(skins[0]->CanBuyUnlockable());
    EXPECT_TRUE(skins[1]->CanBuyUnlockable());
    EXPECT_FALSE(skins[2]->CanBuyUnlockable());
    EXPECT_EQ(pistol->GetCustomizable()->GetCustomizationPosition(skins[2]), 2);
    EXPECT_FALSE(pistol->GetCustomizable()->GetCustomizationAfter(skins.back()));
}

TEST_F(Economy, ALockedSelectionDoesntCount) {
    DataManager::Save(pistol->WeaponCustomizations()[1]->Id(), {Type::String, pistol->Id() + "_selected"});
    EXPECT_EQ(pistol->GetSelectedOrDefaultWeaponCustomization(), pistol->WeaponCustomizations()[0]);
    EXPECT_FALSE(pistol->GetSelectedWeaponCustomization());
}

TEST_F(Economy, LevelsStayInTheirBoundsAndTellWhoCares) {
    Ref<Notes> notes = World::Create("notes")->Add<Notes>();
    Ref<WeaponLevelable> levels = pistol->GetWeaponLevelable();
    levels->OnLeveledUp.Add(notes, &Notes::OnLevel);
    levels->SetCurrentLevel(3);
    levels->SetCurrentLevel(3);
    levels->SetCurrentLevel(99);
    levels->SetCurrentLevel(0);
    EXPECT_EQ(notes->Take(),
              "1>3 3>" + std::to_string(levels->MaxLevel()) + " " + std::to_string(levels->MaxLevel()) + ">1 ");
    EXPECT_EQ(levels->GetLevelData(0).upgradeCost, levels->Levels().front().upgradeCost);
    EXPECT_EQ(levels->GetLevelData(99).upgradeCost, levels->Levels().back().upgradeCost);
}

TEST_F(Economy, MissionsHearOfEachUpgrade) {
    Ref<Notes> level = World::Create("level")->Add<Notes>(), last = World::Create("last")->Add<Notes>(),
               ability = World::Create("ability")->Add<Notes>();
    for (auto& [channel, notes] :
         {std::pair{"axe-level", level}, {"axe-max-level", last}, {"axe-ability-level", ability}}) {
        Content::Find<IntEvent>(std::string("catalogue/channels#") + channel)
            ->RegisterListener(notes.Get(), &Notes::OnAmount);
    }
    Ref<WeaponData> axe = Content::Find<WeaponData>("catalogue/weapons/axe#axe");
    axe->GetWeaponLevelable()->SetCurrentLevel(2);
    EXPECT_EQ(level->Take() + "|" + last->Take(), "+1 |");
    axe->GetWeaponLevelable()->SetCurrentLevel(99);
    EXPECT_EQ(level->Take() + "|" + last->Take(), "+1 |+1 ");
    axe->SaveAbilityAsUnlocked();
    axe->GetWeaponAbilityLevelable()->SetCurrentLevel(3);
    EXPECT_EQ(ability->Take(), "+1 +3 ");
}

TEST_F(Economy, KeysTravelInAFixedOrder) {
    std::vector<std::string> keys;
    for (const DataManagerKeys::Key& key : revolver->GetKeys()) keys.push_back(key.Value);
    const auto& skins = revolver->WeaponCustomizations();
    std::string id = revolver->Id();
    EXPECT_EQ((std::vector(keys.begin(), keys.begin() + 6)),
              (std::vector{id, "ability_" + id, id + "_selected", "ads_count_" + skins[0]->Id(), skins[1]->Id(),
                           id + "_selected"}));
    EXPECT_EQ(keys.back(), id + (revolver->GetWeaponAbilityLevelable() ? "_ability_level" : "_level"));
}

TEST_F(Economy, RowsOfTheUpgradeScreenReadWell) {
    const WeaponStats& stats = pistol->GetWeaponLevelable()->GetLevelData(2).stats;
    std::vector<std::string> values;
    for (const StatsData& row : stats.GetData()) values.push_back(row.FormattedStatsValue(row.StatsValue));
    EXPECT_THAT(values, ElementsAre("11", "1.02", "+4%", "25", "2.6/s", "9"));
    EXPECT_EQ(WeaponStats::FormatMultiplierToPercentage(0.05f, true), "5");
    EXPECT_EQ(Stats::FormatToPercentage(0.125f), "12");
    EXPECT_EQ(Stats::FormatToPercentage(0.375f), "38");

    Ref<WeaponLevelable> axe = Content::Find<WeaponLevelable>("catalogue/weapons/axe#levels");
    auto fireRate = [&](int level) { return axe->GetLevelData(level).stats.GetData()[4].StatsValue; };
    EXPECT_EQ(fireRate(3), fireRate(4)) << "both read 2.0/s: between them no gain is promised";
}

TEST_F(Economy, TheMirrorWeaponIsTheBestOfThePath) {
    pistol->SaveAsUnlocked();
    DynamicTierManager::Instance()->InvokeLoadable();
    GameInitializer::SavefileSynchronizedAndInitialized = true;
    host.Frame();
    EXPECT_EQ(DynamicTierManager::Instance()->MirrorWeapon(), pistol);
    revolver->SaveAsUnlocked();
    EXPECT_EQ(DynamicTierManager::Instance()->MirrorWeapon(), revolver);

    Ref<WeaponData> copycat = Content::Find<WeaponData>("catalogue/weapons/pelican#pelican");
    ASSERT_EQ(copycat->Tier()->TierType(), TierData::Type::Dynamic);
    revolver->GetWeaponLevelable()->SetCurrentLevel(2);
    const WeaponStats& own = revolver->GetWeaponLevelable()->GetCurrentLevelData().stats;
    for (int level : {1, copycat->GetWeaponLevelable()->MaxLevel()}) {
        EXPECT_EQ(copycat->GetWeaponLevelable()->GetLevelData(level).stats.CurrencyMultiplier(),
                  own.CurrencyMultiplier());
    }
}

TEST_F(Economy, AThemePutsOnWhatThePlayerOwns) {
    for (Ref<Asset> asset : Content::FindAll(CustomizationTheme::StaticClass())) {
        Ref<CustomizationTheme> theme = asset.As<CustomizationTheme>();
        EXPECT_TRUE(theme->AreUnlockedCustomizationsSelected());  // owns nothing of it
        Ref<BoxCustomization> skin = theme->BoxCustomizations().front();
        if (skin->IsDefaultItem()) continue;
        skin->SaveAsUnlocked();
        EXPECT_FALSE(theme->AreUnlockedCustomizationsSelected());
        theme->EquipUnlockedCustomizations();
        EXPECT_TRUE(theme->AreUnlockedCustomizationsSelected());
        EXPECT_EQ(skin->GetBoxData()->GetSelectedOrDefaultBoxCustomization(), skin);
    }
}

TEST_F(Economy, EventWindowsMayRunOverTheNewYear) {
    Ref<LimitedEventData> winter;
    for (Ref<Asset> asset : Content::FindAll(LimitedEventData::StaticClass())) {
        if (asset.As<LimitedEventData>()->Type() == LimitedEventData::Types::Christmas)
            winter = asset.As<LimitedEventData>();
    }
    ASSERT_TRUE(winter);
    for (auto [month, day, active] :
         {std::tuple{12, 15, false}, {12, 16, true}, {1, 5, true}, {1, 6, false}, {7, 1, false}}) {
        EXPECT_EQ(winter->IsActiveAtDate(DateTime::Of(2026, month, day)), active) << month << "/" << day;
    }
}

}  // namespace
}  // namespace Zandrel

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <memory>

#include "engine/ContentFiles.h"
#include "game/collection/BackgroundData.h"
#include "game/collection/BoxData.h"
#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "tests/Round.h"

namespace Zandrel {
namespace {

template <class T>
std::vector<std::string> Paths(const std::vector<Ref<T>>& records) {
    std::vector<std::string> paths;
    for (const Ref<T>& record : records) paths.push_back(record->Path());
    return paths;
}

TEST_F(FirstStart, TheDatabaseKnowsTheWholeCatalogue) {
    EXPECT_THAT(Paths(Database::GetAllWeaponData()),
                testing::UnorderedElementsAreArray(Paths(Content::FindAll(WeaponData::StaticClass()))));
    EXPECT_THAT(Paths(Database::GetAllWeaponCustomizations()),
                testing::UnorderedElementsAreArray(Paths(Content::FindAll(WeaponCustomization::StaticClass()))));
    EXPECT_THAT(Paths(Database::GetAllBoxData()),
                testing::UnorderedElementsAreArray(Paths(Content::FindAll(BoxData::StaticClass()))));
}

TEST_F(FirstStart, EverybodyHasWhatCantBeBought) {
    EXPECT_TRUE(Database::DefaultWeapon()->IsUnlocked() && Database::DefaultWeapon()->IsSelected());
    EXPECT_TRUE(Database::GetBackgroundData()->IsUnlocked());
    for (Ref<BoxData> box : Database::GetAllBoxData()) EXPECT_TRUE(box->IsUnlocked()) << box->TrackingName();
}

/// Switches that help while something is being built, and how a release must have them.
struct Switch {
    const char *component, *fields, *value;
};
const Switch kSwitches[] = {
    {"ValidatedDateProvider", "preventInitialFetch preventAllFetches forceFakeDate", "false"},
    {"PowerupEvolution", "forceEvolved", "false"},
    {"MultiplierLevelManager", "debugLevelActive", "false"},
    {"GameInitializer", "debugWeaponUnlock", "false"},
    {"GameInitializer", "overwriteLanguage", ""},
    {"PrivacyConsent", "enableDebugMode blockConsentFlowOnAppStart", "false"},
    {"DailyChallengesOverview", "debugRefreshing", "false"},
    {"FreePathManager", "debugMode", "false"},
    {"AdSkipLevelManager", "debugMode", "false"},
    {"ChallengeManager", "allowChallengeCompletion", "true"},
    {"DeepLinkManager", "debugDeepLink", ""},
    {"GameServicesManager", "preventInitialConnection loadDummyLeaderboardScores", "false"},
    {"LevelTrack", "debugLevelActive debugIngameXpMultiplier", "false"},
    {"NetworkManager", "preventConnectionCheck", "false"},
    {"NoAdsBundleManager", "preventNoAds testNoAds testOffer", "false"},
    {"PremiumPathOfferManager", "debugOffer", "false"},
    {"SandboxManager", "pauseOnFocus", "true"},
    {"AdWeaponSpecialOfferManager", "makeOffersExpireQuickly", "false"},
    {"AdBuyButton", "debugTimeout", "false"},
    {"DailyRewardManager", "preventPopup", "true"},
    {"DailyRewardManager", "testMode", "false"},
    {"LevelTicketOfferManager", "makeOffersExpireQuickly", "false"},
    {"IAPBundleManager", "debugBoosterBundles showAllBundles", "false"},
    {"IAPManager", "testUnavailableService preventInitialization", "false"},
    {"BoxManager", "preventLosing", "false"},
    {"BoxSpawnManager", "spawningActive", "true"},
    {"BoxSpawnManager", "throwBoxesInOrder customBoxAmount", "false"},
    {"ComboCountManager", "preventCombo", "false"},
    {"DefaultGravityManager", "isTest", "false"},
    {"GameManager", "infiniteRespawn", "false"},
    {"GameManager", "pauseOnFocus", "true"},
    {"PowerupBoxManager", "testPowerup", "false"},
    {"TutorialManager", "testTutorial preventTutorial", "false"},
    {"CurrencyBalance", "debugCurrency debugIngameCurrencyMultiplier", "false"},
    {"AdManager", "skipInitOnAppStart skipInitOnAppStartAndMenuRetry", "false"},
    {"InterstitialAdHandler", "preventFirstAdLoad preventAllAdLoads onlyManualAdLoads expireAdsAfterOneMinute",
     "false"},
    {"RewardedAdHandler", "forceAdLoadErrorPopup onlyManualAdLoads expireAdsAfterOneMinute", "false"},
    {"WeaponManager", "testWeapon", "none"},
};

std::string ValueOf(Component& component, std::string_view name) {
    for (const Field& field : component.GetClass().Fields()) {
        if (field.name == name)
            return field.type->print(reinterpret_cast<const char*>(static_cast<Authored*>(&component)) + field.offset);
    }
    return "";  // the program does without this switch
}

void ExpectReleased(Component& component, const std::string& file) {
    for (const Switch& each : kSwitches) {
        const Class* type = Class::Find(each.component);
        ASSERT_TRUE(type) << each.component;
        if (!component.GetClass().DerivesFrom(*type)) continue;
        std::istringstream fields(each.fields);
        for (std::string field; fields >> field;) {
            std::string value = ValueOf(component, field);
            EXPECT_TRUE(value.empty() || value == each.value)
                << file << ": " << each.component << "." << field << " = " << value;
        }
    }
}

void ExpectReleased(std::unique_ptr<Object> top, const std::string& file) {
    ForTree(*top, [&](Object& object) {
        for (Ref<Component> component : object.FindAll<Component>()) ExpectReleased(*component, file);
        return true;
    });
}

TEST(ReleaseTest, SwitchesForTestsAreOff) {
    Host host;
    for (const std::string& scene : ContentFiles::Below("scenes")) {
        if (scene == "scenes/index") continue;
        ExpectReleased(std::unique_ptr<Object>(Content::BuildScene(scene.substr(scene.find('/') + 1)).top), scene);
    }
    for (const char* folder : {"templates", "weapons"}) {
        for (const std::string& file : ContentFiles::Below(folder))
            ExpectReleased(std::unique_ptr<Object>(Content::MakeTemplate(file)), file);
    }
}

}  // namespace
}  // namespace Zandrel

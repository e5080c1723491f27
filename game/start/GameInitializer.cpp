#include "game/start/GameInitializer.h"

#include "engine/App.h"
#include "game/collection/BackgroundData.h"
#include "game/collection/BoxData.h"
#include "game/collection/CodeHolder.h"
#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/Languages.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/online/GameServicesManager.h"
#include "game/round/GameManager.h"
#include "game/round/ScoreManager.h"
#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/WeaponManager.h"
#include "game/round/weapons/guns/MaxwellWeapon.h"
#include "morvique/FontAtlasPrewarmer.h"
#include "services/Cloud.h"

namespace Zandrel {

COMPONENT(GameInitializer);

namespace {
using Keys = DataManagerKeys;
constexpr int kFramesPerSecond = 120;
constexpr double kDay = 24 * 3600;
constexpr float kCloudTimeout = 10;
constexpr int kLettersPerFrame = 50;
}  // namespace

void GameInitializer::OnCreated() {
    CLogger::logEnabled = showLogs;
    SavefileSynchronizedAndInitialized = false;
    services::Cloud::onSynchronised.Add(this, &GameInitializer::OnSynchronizeComplete);
    GameServicesManager::onInitialAuthSucceeded.Add(this, &GameInitializer::OnGameServiceAuthSucceeded);
    GameServicesManager::onInitialAuthFailed.Add(this, &GameInitializer::ForceSavefileLoad);
    Preloader::AddLoadable(this);
}

// --- whose save counts

void GameInitializer::OnGameServiceAuthSucceeded() {
    if (savefileSynchronized) return;
    services::Cloud::Synchronise();
    AfterReal(this, kCloudTimeout, [this] {
        if (!synchronizing) ForceSavefileLoad();
    });
}

void GameInitializer::ForceSavefileLoad() {
    if (savefileSynchronized) return;
    DataManager::BlockCloudCommunication = true;
    savefileSynchronized = true;
}

void GameInitializer::OnSynchronizeComplete(bool success) {
    if (savefileSynchronized || synchronizing) return;
    if (!success) return ForceSavefileLoad();
    synchronizing = true;
    SynchronizeSaveData();
}

/// Nothing of it reaches the disk before it is whole: until then nobody may save.
Routine GameInitializer::SynchronizeSaveData() {
    DataManager::Playtimes playtimes = DataManager::GetPlaytimes();
    auto move =
        playtimes.local > playtimes.cloud ? &DataManager::MoveLocalToCloudState : &DataManager::MoveCloudToLocalState;
    co_await move(*this, GetDynamicKeys());
    savefileSynchronized = true;
}

std::vector<Keys::Key> GameInitializer::GetDynamicKeys() const {
    std::vector<Keys::Key> keys;
    auto add = [&keys](const std::vector<Keys::Key>& more) { keys.insert(keys.end(), more.begin(), more.end()); };
    for (const CodeHolder::Code& code :
         codesToSynchronize ? codesToSynchronize->Codes() : std::vector<CodeHolder::Code>()) {
        if (!code.resetSaveData) keys.push_back(code.KEY_CODE_USED());
    }
    for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) add(weapon->GetKeys());
    for (Ref<BoxData> box : Database::GetAllBoxData()) add(box->GetKeys());
    add(Database::GetBackgroundData()->GetKeys());
    return keys;
}

// --- the state of the game

Routine GameInitializer::LoadGameState() {
    App::SetFrameRate(kFramesPerSecond);
    Try(&GameInitializer::ChooseLanguage);
    co_await PrewarmFontAtlas();
    co_await Until([this] { return savefileSynchronized; });
    Try(&GameInitializer::UnlockDefaultUpgradables);
    co_await NextFrame();
    if (!DataManager::LoadBool(Keys::APP_INITIALIZED)) Try(&GameInitializer::InitializeApp);
    co_await NextFrame();
    Try(&GameInitializer::AppLaunched);
    DataManager::IsSavingAllowed = true;
    OnAppStateLoaded.Raise();
    taskFinished = true;
    SavefileSynchronizedAndInitialized = true;
}

/// A step that fails is left out; the player gets into his game all the same.
void GameInitializer::Try(void (GameInitializer::*step)()) {
    Callback<>(For(this, [this, step] { (this->*step)(); }))();
}

/// Without it there is no game: once more, with what this device has saved.
void GameInitializer::OnTaskFailed() {
    ForceSavefileLoad();
    LoadGameState();
}

void GameInitializer::ChooseLanguage() {
    LocalizationSystem::Init(overwriteLanguage.empty() ? Languages::ConvertSystemLanguageToLanguage()
                                                       : overwriteLanguage);
}

Routine GameInitializer::PrewarmFontAtlas() {
    std::string language = LocalizationSystem::CurrentLanguage();
    static const std::map<std::string, Font::Script> fonts{
        {"ja", Font::Script::Japanese}, {"ko", Font::Script::Korean}, {"ar", Font::Script::Arabic}};
    auto font = fonts.find(language);
    if (font == fonts.end()) co_return;
    std::vector<std::string> texts;
    for (const auto& [key, text] : LocalizationSystem::Languages().at(language)) texts.push_back(text);
    std::u32string letters =
        language == "ar" ? FontAtlasPrewarmer::ArabicLetterForms() : FontAtlasPrewarmer::CollectCharacters(texts);
    double start = Clock::SinceStart();
    co_await FontAtlasPrewarmer::Prewarm(*this, font->second, letters, kLettersPerFrame);
    Log::Message("Font atlas prewarm (" + language +
                 "): " + std::to_string(std::lround((Clock::SinceStart() - start) * 1000)) + " ms");
}

void GameInitializer::UnlockDefaultUpgradables() {
    for (Ref<Unlockable> item : defaultUnlockedItems) {
        if (!item->IsUnlocked()) item->SaveAsUnlocked();
    }
    DataManager::Save(true, Keys::DEFAULT_WEAPONS_UNLOCKED);
}

void GameInitializer::InitializeApp() {
    AppInstallDate = DateTime::Now();
    DataManager::Save(AppInstallDate.Get(), Keys::APP_INSTALL_DATE);
    DataManager::Save(0, Keys::PLAYER_DAY);
    DataManager::Save(AppInstallDate.Get(), Keys::PLAYER_DAY_LAST_APP_OPEN);
    defaultSelectedWeapon->SaveAsSelected();
    defaultSelectedWeaponUpgrade->SaveAsSelected();
    OnInitializeApp.Raise();
    DataManager::Save(true, Keys::APP_INITIALIZED);
}

void GameInitializer::AppLaunched() {
    AppInstallDate = DataManager::LoadDateTime(Keys::APP_INSTALL_DATE, DateTime::Now());
    AppStartCount = DataManager::LoadInt(Keys::APP_START_COUNT) + 1;
    DataManager::Save(AppStartCount.Get(), Keys::APP_START_COUNT);
    CountPlayerDay();
    LoadSettings();
    GameManager::PushLeaderboardScores();
    for (Ref<WeaponData> weapon : debugWeaponUnlock ? unlockedDebugWeapons : std::vector<Ref<WeaponData>>()) {
        if (!weapon->IsUnlocked()) weapon->SaveAsUnlocked();
    }
}

void GameInitializer::CountPlayerDay() {
    PlayerDay = DataManager::LoadInt(Keys::PLAYER_DAY, -1);
    DateTime now = DateTime::Now();
    if (PlayerDay == -1 || now.SecondsSince(DataManager::LoadDateTime(Keys::PLAYER_DAY_LAST_APP_OPEN, now)) < kDay)
        return;
    PlayerDay += 1;
    DataManager::Save(PlayerDay.Get(), Keys::PLAYER_DAY);
    DataManager::Save(now, Keys::PLAYER_DAY_LAST_APP_OPEN);
}

void GameInitializer::LoadSettings() {
    ScoreManager::InitializeClassicHighscore(DataManager::LoadInt(Keys::GAMEMODE_CLASSIC_HIGHSCORE));
    ScoreManager::InitializeHardcoreHighscore(DataManager::LoadInt(Keys::GAMEMODE_HARDCORE_HIGHSCORE));
    bool left = DataManager::LoadBool(Keys::ORIENTATION_LEFT, true);
    GameManager::orientation = left ? GameManager::Orientation::Left : GameManager::Orientation::Right;
    WeaponManager::sensitivity = DataManager::LoadFloat(Keys::WEAPON_SENSITIVITY, WeaponManager::defaultSensitivity);
    WeaponManager::invertedControls = DataManager::LoadBool(Keys::INVERTED_CONTROLS);
    MaxwellWeapon::maxBallerinasCount =
        DataManager::LoadInt(Keys::MAXWELL_MAX_BALLERINAS, MaxwellWeapon::defaultMaxBallerinas);
    using Mode = WeaponInputHandler::WeaponControlMode;
    WeaponInputHandler::ControlMode = static_cast<Mode>(
        std::clamp(DataManager::LoadInt(Keys::WEAPON_CONTROL_MODE, static_cast<int>(Mode::AimAndClick)), 0, 1));
}

}  // namespace Zandrel

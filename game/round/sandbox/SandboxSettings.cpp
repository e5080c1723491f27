#include "game/collection/Database.h"
#include "game/foundation/CLogger.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/GravityManager.h"
#include "game/round/PopupManager.h"
#include "game/round/sandbox/BoxSpawnManagerSandbox.h"
#include "game/round/sandbox/SandboxManager.h"
#include "game/round/sandbox/SandboxWeaponManager.h"

namespace Zandrel {

namespace {
using Weapons = SandboxWeaponManager;

template <class T>
std::string IdOf(Ref<T> item) {
    return item ? item->Id() : "";
}

/// The item of the list with this id, or else the default one.
template <class T>
Ref<T> FindSkin(const std::vector<Ref<T>>& skins, const std::string& id) {
    auto byId = std::find_if(skins.begin(), skins.end(), [&](auto& each) { return each->Id() == id; });
    if (byId != skins.end()) return *byId;
    auto usual = std::find_if(skins.begin(), skins.end(), [](auto& each) { return each->IsDefaultItem(); });
    return usual != skins.end() ? *usual : Ref<T>();
}

/// What was loaded may be a friend's, or from another version.
SandboxSettingsModel InRange(SandboxSettingsModel settings) {
    using namespace SandboxRanges;
    SandboxRange throwers = SandboxManager::ThrowerRange();
    settings.GameScale = static_cast<int>(throwers.Bring(static_cast<float>(settings.GameScale)));
    settings.Gravity = -kGravity.Bring(std::abs(settings.Gravity));  // boxes have to come down again
    settings.IronCladChance = kIronCladChance.Bring(settings.IronCladChance);
    settings.TimeScale = kTimeScale.Bring(settings.TimeScale);
    settings.CrazyBoxSpawnInterval = kCrazyBoxSpawnInterval.Bring(settings.CrazyBoxSpawnInterval);
    settings.BoxScale = kBoxScale.Bring(settings.BoxScale);
    // Below 1 each weapon keeps its own.
    settings.AbilityRequiredCharge = std::min(settings.AbilityRequiredCharge, static_cast<int>(kAbilityCharge.most));
    settings.AbilityDuration = std::min(settings.AbilityDuration, kAbilityDuration.most);
    return settings;
}

std::string SkinOf(const SandboxSettingsModel& settings, Ref<BoxData> box) {
    for (const auto& [boxId, skinId] : settings.BoxCustomizationIDs) {
        if (boxId == box->Id()) return skinId;
    }
    return "";
}
}  // namespace

// --- reading the live state

SandboxSettingsModel SandboxManager::GetSandboxSettingsModel() {
    Ref<BoxSpawnManagerSandbox> boxes = BoxSpawnManagerSandbox::Instance();
    Ref<Weapons> weapons = Weapons::Instance();
    Ref<SandboxSessionStateManager> session = SandboxSessionStateManager::Instance();
    SandboxSettingsModel settings;
    for (int slot = 0; slot < Weapons::MAX_WEAPON_SLOTS; slot++) {
        auto i = static_cast<size_t>(slot);
        Ref<WeaponCustomization> skin = weapons->WeaponCustomizations[i];
        settings.WeaponCustomizationIDs.push_back(skin ? std::optional(skin->Id()) : std::nullopt);
        settings.WeaponLevels[i] = weapons->GetSandboxWeaponLevel(slot);
        settings.WeaponAbilityEnabled[i] = Weapons::WeaponAbilityEnabledPerSlot.Get()[i];
    }
    for (const auto& [box, skin] : session->SelectedSandboxBoxCustomizations) {
        settings.BoxCustomizationIDs.emplace_back(box, skin->Id());
    }
    settings.BackgroundCustomizationID = IdOf(session->SelectedSandboxBackgroundCustomization);
    settings.GameScale = boxes->CurrentGameScale();
    settings.ActiveBoxSpawnerIndices = boxes->ActiveBoxSpawnerIndices;
    settings.SelectedBoxTypes = boxes->SelectedBoxTypes;
    settings.IsCrazyBoxSpawnEnabled = boxes->IsCrazyBoxSpawnEnabled();
    settings.CrazyBoxSpawnInterval = boxes->CrazyBoxSpawnInterval();
    settings.IronCladChance = boxes->ArmoredBoxChance();
    settings.BoxScale = boxes->BoxSizeMultiplier;
    settings.Gravity = GravityManagerBase::Instance()->Gravity();
    settings.AbilityRequiredCharge = Weapons::SandboxAbilityRequiredCharge;
    settings.AbilityDuration = Weapons::SandboxAbilityDuration;
    settings.TimeScale = session->SandboxTimeScale;
    settings.IngamePopupsEnabled = PopupManager::Instance()->IngamePopupsEnabled();
    return settings;
}

void SandboxManager::SaveSandboxSettings() {
    if (!Instance()->isTrial) Records::Save(GetSandboxSettingsModel(), DataManagerKeys::SANDBOX_MODE_SETTINGS);
}

// --- at the start of a visit

void SandboxManager::LoadSandboxSettings() {
    Ref<WeaponData> weapon = std::exchange(Weapons::PreSceneSelectedWeapon.Get(), {});
    SandboxSettingsModel settings = DefaultSettings();
    if (weapon) {
        settings.WeaponCustomizationIDs = {weapon->GetDefaultWeaponCustomization()->Id()};
    } else {
        if (DataManager::LoadString(DataManagerKeys::SANDBOX_MODE_SETTINGS).empty())
            CLogger::Log("No saved sandbox settings found. Using defaults.");
        settings = Records::Load(DataManagerKeys::SANDBOX_MODE_SETTINGS, std::move(settings));
    }
    LoadSettings(settings);
    isTrial = static_cast<bool>(weapon);
    PopupManager::Instance()->SetIngamePopupsEnabled(CurrentSandboxSettingsModel.IngamePopupsEnabled);
}

/// Before anything was saved: three throwers of which the middle one throws. Switches of the weapons stay as they are.
SandboxSettingsModel SandboxManager::DefaultSettings() const {
    SandboxSettingsModel settings;
    settings.WeaponCustomizationIDs = {IdOf(Weapons::Instance()->DefaultSandboxWeaponCustomization())};
    const auto& abilities = Weapons::WeaponAbilityEnabledPerSlot.Get();
    settings.WeaponAbilityEnabled.assign(abilities.begin(), abilities.end());
    settings.AbilityRequiredCharge = Weapons::SandboxAbilityRequiredCharge;
    settings.AbilityDuration = Weapons::SandboxAbilityDuration;
    settings.GameScale = 3;
    settings.ActiveBoxSpawnerIndices = {1};
    settings.Gravity = defaultGravity;
    settings.IronCladChance = defaultIronCladChance / 100;
    return settings;
}

// --- bringing settings to life

void SandboxManager::LoadSettings(const SandboxSettingsModel& settings) {
    isTrial = false;
    CurrentSandboxSettingsModel = settings;
    LoadGeneralSandboxSettings();
    LoadWeaponSandboxSettings();
    LoadBackgroundSandboxSettings();
    LoadBoxSandboxSettings();
    OnSettingsLoaded.Raise();
}

SandboxRange SandboxManager::ThrowerRange() {
    const auto& rows = GameSceneSettingsManager::Instance()->BoxAmountSettings();
    if (rows.empty()) return {1, 1};
    auto [least, most] =
        std::minmax_element(rows.begin(), rows.end(), [](auto& a, auto& b) { return a.boxAmount < b.boxAmount; });
    return {static_cast<float>(least->boxAmount), static_cast<float>(most->boxAmount)};
}

void SandboxManager::LoadGeneralSandboxSettings() {
    const SandboxSettingsModel settings = InRange(CurrentSandboxSettingsModel);
    Ref<BoxSpawnManagerSandbox> boxes = BoxSpawnManagerSandbox::Instance();
    PopupManager::Instance()->SetIngamePopupsEnabled(true);
    TeleportBoxCount = settings.TeleportBoxCount;
    MiniSlimeCount = settings.MiniSlimeCount;
    SetSandboxBoxScale(settings.BoxScale);
    boxes->SetCrazyBoxSpawnInterval(settings.CrazyBoxSpawnInterval);
    boxes->SetCrazyBoxSpawnEnabled(settings.IsCrazyBoxSpawnEnabled);
    boxes->ActiveBoxSpawnerIndices = settings.ActiveBoxSpawnerIndices;
    boxes->SelectedBoxTypes = settings.SelectedBoxTypes;
    GravityManagerBase::Instance()->SetGravity(settings.Gravity);
    boxes->SetArmoredBoxChance(settings.IronCladChance);
    boxes->OnBoxAmountSliderValueChanged(settings.GameScale);
    boxes->OnActiveBoxSpawnersChanged();
    boxes->RefreshGameSceneSettings();
    Weapons::SandboxAbilityRequiredCharge = settings.AbilityRequiredCharge;
    Weapons::SandboxAbilityDuration = settings.AbilityDuration;
    SetSandboxTimeScale(settings.TimeScale);
}

void SandboxManager::LoadWeaponSandboxSettings() {
    Weapons::Instance()->LoadWeaponLoadout(CurrentSandboxSettingsModel);
}

void SandboxManager::LoadBackgroundSandboxSettings() {
    std::string id = CurrentSandboxSettingsModel.BackgroundCustomizationID.value_or("");
    NotifyBackgroundCustomizationSelected(FindSkin(Database::GetBackgroundData()->BackgroundCustomizations(), id));
}

void SandboxManager::LoadBoxSandboxSettings() {
    for (Ref<BoxData> box : Database::GetAllBoxData()) {
        Ref<BoxCustomization> skin = FindSkin(box->BoxCustomizations(), SkinOf(CurrentSandboxSettingsModel, box));
        if (skin) NotifyBoxCustomizationSelected(skin);
    }
}

}  // namespace Zandrel

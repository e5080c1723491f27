#include "game/menu/sandbox/SandboxSettingsPopup.h"

#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/Records.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/shop/IAPManager.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/GravityManager.h"
#include "game/round/PopupManager.h"
#include "game/round/SandboxSessionStateManager.h"
#include "game/round/sandbox/BoxSpawnManagerSandbox.h"
#include "game/round/sandbox/SandboxManager.h"
#include "game/round/sandbox/SandboxSettingsModel.h"
#include "game/round/sandbox/SandboxWeaponManager.h"
#include "game/round/sandbox/ToggleWeaponAbilityButton.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(SandboxSettingsPopup);

namespace {

using Weapons = SandboxWeaponManager;
using namespace SandboxRanges;
Ref<SandboxManager> Sandbox() { return SandboxManager::Instance(); }
Ref<SandboxSessionStateManager> Session() { return SandboxSessionStateManager::Instance(); }
Ref<BoxSpawnManagerSandbox> Waves() { return BoxSpawnManagerSandbox::Instance(); }

std::string Whole(float value) { return std::to_string(static_cast<int>(value)); }
std::string OneDecimal(float value) { return ExtensionMethods::FormatDecimal(value); }
std::string Percent(float value) { return OneDecimal(value) + "%"; }
std::string UpToTwoDecimals(float value) { return ExtensionMethods::FormatDecimal(value, 0, 2); }

}  // namespace

// --- what its sliders do

void SandboxSettingsPopup::ListNumbers() {
    auto waves = BoxSpawnManager::Instance();
    numbers = {
        {gameScaleSlider, gameScaleLabel, [] { return static_cast<float>(Waves()->CurrentGameScale()); },
         [this](float value) { OnGameScaleChanged(static_cast<int>(value)); }, Whole, SandboxManager::ThrowerRange()},
        {boxScaleSlider, boxScaleLabel, [waves] { return waves->BoxSizeMultiplier; },
         [](float value) { Sandbox()->SetSandboxBoxScale(value); }, OneDecimal, kBoxScale},
        {teleportBoxCountSlider, teleportBoxCountLabel, [] { return static_cast<float>(Sandbox()->TeleportBoxCount); },
         [](float value) { Sandbox()->TeleportBoxCount = static_cast<int>(value); }, Whole},
        {miniSlimeCountSlider, miniSlimeCountLabel, [] { return static_cast<float>(Sandbox()->MiniSlimeCount); },
         [](float value) { Sandbox()->MiniSlimeCount = static_cast<int>(value); }, Whole},
        {gravitySlider, gravityLabel, [] { return std::abs(GravityManagerBase::Instance()->Gravity()); },
         [](float value) { GravityManagerBase::Instance()->SetGravity(-value); }, OneDecimal, kGravity},
        {ironCladChanceSlider, ironCladChanceLabel, [waves] { return waves->ArmoredBoxChance() * 100; },
         [waves](float value) { waves->SetArmoredBoxChance(value / 100); }, Percent},
    };
    ListMoreNumbers();
}

void SandboxSettingsPopup::ListMoreNumbers() {
    constexpr float kUsualCharge = 50, kUsualDuration = 10;
    auto charge = [] {
        return Weapons::SandboxAbilityRequiredCharge > 0 ? static_cast<float>(Weapons::SandboxAbilityRequiredCharge)
                                                         : kUsualCharge;
    };
    auto duration = [] {
        return Weapons::SandboxAbilityDuration > 0 ? static_cast<float>(Weapons::SandboxAbilityDuration)
                                                   : kUsualDuration;
    };
    numbers.push_back({abilityChargeSlider, abilityChargeAmountLabel, charge,
                       [](float value) { Weapons::SandboxAbilityRequiredCharge = static_cast<int>(value); }, Whole,
                       kAbilityCharge});
    numbers.push_back({abilityDurationSlider, abilityDurationAmountLabel, duration,
                       [](float value) { Weapons::SandboxAbilityDuration = value; }, OneDecimal, kAbilityDuration});
    numbers.push_back({timeScaleSlider, timeScaleValue, [] { return Session()->SandboxTimeScale; },
                       [](float value) { Sandbox()->SetSandboxTimeScale(value); }, UpToTwoDecimals, kTimeScale});
    numbers.push_back({crazyBoxSpawnSlider, crazyBoxSpawnIntervalLabel, [] { return Waves()->CrazyBoxSpawnInterval(); },
                       [](float value) { Waves()->SetCrazyBoxSpawnInterval(value); }, OneDecimal,
                       kCrazyBoxSpawnInterval});
}

void SandboxSettingsPopup::Show(const Number& number) {
    if (number.range) number.slider->SetRange(number.range->least, number.range->most);
    number.slider->SetValueSilently(number.get());
    Write(number.label, number.text(number.slider->Value()));
}

// --- opening

void SandboxSettingsPopup::OnCreated() {
    UIPopup::OnCreated();
    OnSandboxSettingsPopupOpened.Raise();
    ToggleWeaponAbilityButton::OnWeaponAbilityToggled.Add(this, &SandboxSettingsPopup::OnWeaponAbilityToggled);
    SandboxManager::OnWeaponSlotChanged.Add(this, &SandboxSettingsPopup::OnWeaponSlotChangedRefreshButton);
    SandboxManager::OnSettingsLoaded.Add(For(this, [this] {
        RefreshGeneralSettings();
        RefreshWeaponSettings();
    }));
    // What is bought shows itself in the game's time, which does no harm while nothing is thrown.
    IAPManager::onWillPurchase.Add(For(this, [](const ProductData&) { Clock::SetTimeScale(1); }));
    Weapons::Instance()->RestoreWeaponSlotSelection();
    ChooseFirstTab();
    tabBar->Initialize({}, Session()->ActiveTabIndex);
    tabBar->OnTabChanged.Add(this, &SandboxSettingsPopup::OnSettingsTabChanged);
    closeButton->onClick.Add(For(this, [] { Sandbox()->GameResume(); }));

    ListNumbers();
    for (Ref<ActiveBoxSpawnerSandboxSelection> each : activeBoxSpawners) each->Setup();
    for (Ref<ActiveSandboxBoxType> each : sandboxBoxTypes) each->Setup();
    RefreshGeneralSettings();
    for (const Number& each : numbers) {
        each.slider->onChanged.Add(For(this, [number = each](float value) {
            Write(number.label, number.text(value));
            number.set(value);
        }));
    }
    crazyBoxSpawnToggle->onChanged.Add(For(this, [this](bool on) {
        Waves()->SetCrazyBoxSpawnEnabled(on);
        ShowCrazyBoxSpawn();
    }));
    ingamePopupToggle->onChanged.Add(For(this, [](bool on) { PopupManager::Instance()->SetIngamePopupsEnabled(on); }));
    RefreshWeaponSettings();
}

void SandboxSettingsPopup::OnStarted() { OnSandboxSettingsPopupReady.Raise(); }

void SandboxSettingsPopup::ChooseFirstTab() {
    if (std::exchange(Session()->InitialSettingsTabSelected, true)) return;
    Session()->ActiveTabIndex = HasSavedLoadout() ? loadoutsTabIndex : 1;
}

bool SandboxSettingsPopup::HasSavedLoadout() {
    const auto& keys = DataManagerKeys::SANDBOX_LOADOUTS;
    return std::any_of(keys.begin(), keys.end(), [](const auto& key) {
        return Records::Load<SandboxLoadoutModel>(key).sandboxSettingsModel.has_value();
    });
}

void SandboxSettingsPopup::OnSettingsTabChanged(int tab) { Session()->ActiveTabIndex = tab; }

// --- what needs more than a slider

/// Throwers that come to it are on if all the others were.
void SandboxSettingsPopup::OnGameScaleChanged(int scale) {
    auto before = std::min(static_cast<size_t>(Waves()->CurrentGameScale()), activeBoxSpawners.size()),
         now = std::min(static_cast<size_t>(scale), activeBoxSpawners.size());
    bool allOn = std::all_of(activeBoxSpawners.begin(), activeBoxSpawners.begin() + static_cast<std::ptrdiff_t>(before),
                             [](auto& each) { return each->IsSelected(); });
    Waves()->OnBoxAmountSliderValueChanged(scale);
    UpdateActiveBoxSpawnerButtons(scale);
    for (size_t i = before; allOn && i < now; i++) activeBoxSpawners[i]->SetSelected(true);
    GameSceneSettingsManager::Instance()->ChangeGameSceneSettingsRuntime(scale);
}

void SandboxSettingsPopup::UpdateActiveBoxSpawnerButtons(int count) {
    for (size_t i = 0; i < activeBoxSpawners.size(); i++) {
        bool usable = static_cast<int>(i) < count;
        if (!usable && activeBoxSpawners[i]->IsSelected()) activeBoxSpawners[i]->SetSelected(false);
        activeBoxSpawners[i]->SetInteractable(usable);
    }
}

void SandboxSettingsPopup::ShowCrazyBoxSpawn() {
    constexpr float DISABLED_SLIDER_ALPHA = 0.5f;
    bool on = Waves()->IsCrazyBoxSpawnEnabled();
    crazyBoxSpawnToggle->SetOnSilently(on);
    crazyBoxSpawnSlider->SetEnabled(on);
    crazyBoxSpawnSliderCanvasGroup->SetAlpha(on ? 1 : DISABLED_SLIDER_ALPHA);
}

// --- another set-up

void SandboxSettingsPopup::RefreshGeneralSettings() {
    for (const Number& each : numbers) Show(each);
    for (Ref<ActiveBoxSpawnerSandboxSelection> each : activeBoxSpawners) each->RefreshVisuals();
    for (Ref<ActiveSandboxBoxType> each : sandboxBoxTypes) each->RefreshVisuals();
    UpdateActiveBoxSpawnerButtons(Waves()->CurrentGameScale());
    ShowCrazyBoxSpawn();
    ingamePopupToggle->SetOnSilently(PopupManager::Instance()->IngamePopupsEnabled());
}
void SandboxSettingsPopup::RefreshWeaponSettings() { toggleWeaponAbilityButton->RefreshVisuals(); }
void SandboxSettingsPopup::OnWeaponAbilityToggled() { SandboxManager::SaveSandboxSettings(); }

// --- ways out

void SandboxSettingsPopup::Close() {
    SandboxManager::SaveSandboxSettings();
    UIPopup::Close();
    OnSandboxSettingsPopupClosed.Raise();
    BoxSpawnManager::Instance()->RemoveAllBoxes(BoxSpawnManager::Source::Other,
                                                BoxDestroyReason::SandboxSettingsChanges);
}

void SandboxSettingsPopup::GoToMainMenu() {
    if (std::exchange(blockInput, true)) return;
    Sandbox()->CloseSandboxScene();
}

void SandboxSettingsPopup::OpenGlobalSettings() { DisplayManager::Instance()->CreatePopup(globalSettingsPopup); }

}  // namespace Zandrel

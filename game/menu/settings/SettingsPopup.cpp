// What the gear opens.
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/collection/balances/SpecialLevelManager.h"
#include "game/foundation/Assistant.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/Timer.h"
#include "game/foundation/Version.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/popups/LoadingPopup.h"
#include "game/foundation/popups/TextPopupUI.h"
#include "game/menu/ads/AdErrorPopup.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/ads/PrivacyConsent.h"
#include "game/round/Statistics.h"
#include "game/round/weapons/WeaponManager.h"
#include "game/round/weapons/guns/MaxwellWeapon.h"
#include "morvique/LanguageTextFixer.h"
#include "services/Clipboard.h"
#include "services/Links.h"
#include "services/Settings.h"

namespace Zandrel {

namespace {
void OpenPage(const char* page) { services::Links::Open(services::Settings::Get().makerHost + page); }
}  // namespace

class SettingsPopup : public UIPopup {
public:
    void OnSensibilityChanged() {
        WeaponManager::sensitivity = sensibilitySlider->Value();
        DataManager::Save(sensibilitySlider->Value(), DataManagerKeys::WEAPON_SENSITIVITY);
        ShowSensitivity();
    }
    void ResetSensibility() { sensibilitySlider->SetValue(WeaponManager::defaultSensitivity); }
    void OnMaxwellClonesChanged() {
        MaxwellWeapon::maxBallerinasCount = static_cast<int>(maxwellClonesSlider->Value());
        DataManager::Save(MaxwellWeapon::maxBallerinasCount.Get(), DataManagerKeys::MAXWELL_MAX_BALLERINAS);
        ShowClones();
    }
    void ResetMaxwellClones() { maxwellClonesSlider->SetValue(MaxwellWeapon::defaultMaxBallerinas); }
    void OpenPrivacyPolicy() { OpenPage("/appPrivacyPolicy.html"); }
    void OpenTermsOfService() { OpenPage("/appTermsOfService.html"); }
    void OpenPrivacyOptions() {
        Ref<LoadingPopup> waiting = DisplayManager::Instance()->CreatePopup<LoadingPopup>(PopupsUI::Type::Loading);
        if (!waiting) return;
        waiting->UpdateText({});
        PrivacyConsent::ShowPrivacyOptionsForm(Always([waiting] {
            LoadingPopup::Finish(waiting);
            AdManager::Instance()->OnPrivacyOptionsClosed();
        }));
    }
    void CopyDebugInfo() {
        services::Clipboard::Copy(Assistant::GetBugEmailInfo() + "\n\n" + AdDiagnostics::GetReport());
        DisplayManager::Instance()->CreateTextPopup(LocalizedString("settings.copied"), true)->SetSuccessPanel();
    }

protected:
    void OnCreated() override {
        UIPopup::OnCreated();
        sensibilitySlider->SetValueSilently(WeaponManager::sensitivity);
        maxwellClonesSlider->SetValueSilently(static_cast<float>(MaxwellWeapon::maxBallerinasCount.Get()));
        ShowSensitivity();
        ShowClones();
        Write(versionLabel, LocalizedString("loading.version").Value() + " " + kVersion);
        privacyOptionsButton->SetActive(PrivacyConsent::IsPrivacyOptionsRequired());
    }

private:
    void ShowSensitivity() {
        Write(sensibilityLabel, ExtensionMethods::FormatDecimal(sensibilitySlider->Value(), 0, 2));
    }
    void ShowClones() { Write(maxwellClonesLabel, std::to_string(static_cast<int>(maxwellClonesSlider->Value()))); }

    Ref<Label> sensibilityLabel;
    Ref<Slider> sensibilitySlider;
    Ref<Label> maxwellClonesLabel;
    Ref<Slider> maxwellClonesSlider;
    Ref<Object> privacyOptionsButton;
    Ref<Label> versionLabel;
    EDITOR_FIELDS(SettingsPopup, UIPopup, versionLabel, sensibilityLabel, sensibilitySlider, maxwellClonesLabel,
                  maxwellClonesSlider, privacyOptionsButton)
    OPERATIONS(OnSensibilityChanged, ResetSensibility, OnMaxwellClonesChanged, ResetMaxwellClones, OpenPrivacyPolicy,
               OpenTermsOfService, OpenPrivacyOptions, CopyDebugInfo)
};
COMPONENT(SettingsPopup);

/// The player's numbers.
class StatsPanel : public UIPopup {
protected:
    void OnCreated() override {
        using ExtensionMethods::FormatWithSeparators;
        UIPopup::OnCreated();
        Write(playTimeValue, FormatTimeLeft(static_cast<double>(Statistics::TotalPlayTime())));
        Write(gamePlayedValue, FormatWithSeparators(Statistics::TotalClassicGamesPlayed()));
        Write(wonChallengesValue, FormatWithSeparators(Statistics::TotalWonChallenges()));
        Write(highestComboValue, FormatWithSeparators(Statistics::HighestCombo()));
        Write(boxesDestroyedValue, FormatWithSeparators(Statistics::BoxesDestroyed()));
        Write(goldCollectedValue, FormatWithSeparators(Statistics::CollectedGold()));
        Write(xpCollectedValue,
              FormatWithSeparators(static_cast<int>(PlayerLevelManager::Instance()->TotalCollectedXP())));
        Write(specialXpCollectedValue,
              FormatWithSeparators(static_cast<int>(SpecialLevelManager::Instance()->TotalCollectedXP())));
    }

private:
    Ref<Label> playTimeValue, gamePlayedValue, wonChallengesValue, highestComboValue, boxesDestroyedValue,
        goldCollectedValue, xpCollectedValue, specialXpCollectedValue;
    EDITOR_FIELDS(StatsPanel, UIPopup, playTimeValue, gamePlayedValue, wonChallengesValue, highestComboValue,
                  boxesDestroyedValue, goldCollectedValue, xpCollectedValue, specialXpCollectedValue)
};
COMPONENT(StatsPanel);

/// The way to each of them.
class SettingsNavigationPopup : public UIPopup {
public:
    void OpenSettings() { Open(settingsPopup); }
    void OpenCodefield() { Open(codefieldPopup); }
    void OpenStatistics() { Open(statsPopup); }

private:
    void Open(Ref<UIPopup> popup) {
        Close();
        DisplayManager::Instance()->CreatePopup(popup);
    }
    Ref<UIPopup> settingsPopup, codefieldPopup, statsPopup;
    EDITOR_FIELDS(SettingsNavigationPopup, UIPopup, settingsPopup, codefieldPopup, statsPopup)
    OPERATIONS(OpenSettings, OpenCodefield, OpenStatistics)
};
COMPONENT(SettingsNavigationPopup);

}  // namespace Zandrel

// Popups that explain something or lead somewhere.
#include "game/collection/DynamicTierManager.h"
#include "game/collection/WeaponData.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/DataManager.h"
#include "game/menu/inventory/LevelableDisplay.h"
#include "morvique/LanguageTextFixer.h"
#include "services/Links.h"
#include "services/Settings.h"

namespace Zandrel {

namespace {
void OpenPage(const char* page) { services::Links::Open(services::Settings::Text("gameHost") + page); }
}  // namespace

class CourseInfoPopup : public UIPopup {
public:
    void GoToCourse() {
        std::string language = LocalizationSystem::CurrentLanguage(),
                    address = services::Settings::Text("courseAddresses." + language);
        services::Links::Open(address.empty() ? services::Settings::Text("courseAddresses.en") : address);
        Analytics::LogCustomEvent("course_info_clicked", {{"language", language}});
    }
    EDITOR_FIELDS(CourseInfoPopup, UIPopup)
    OPERATIONS(GoToCourse)
};
COMPONENT(CourseInfoPopup);

class PrivacyPolicyPopup : public UIPopup {
public:
    bool HasConsented = false;
    bool ShowAdditionalOverlays() const override { return false; }
    void OpenPrivacyPolicy() { OpenPage("/appPrivacyPolicy.html"); }
    void OpenTermsOfService() { OpenPage("/appTermsOfService.html"); }
    void Agree() {
        Close();
        DataManager::Save(true, DataManagerKeys::PRIVACY_POLICY_CONSENT);
        HasConsented = true;
    }

private:
    EDITOR_FIELDS(PrivacyPolicyPopup, UIPopup)
    OPERATIONS(OpenPrivacyPolicy, OpenTermsOfService, Agree)
};
COMPONENT(PrivacyPolicyPopup);

/// The age is shown, never kept.
class PrivacyPolicyPopupWithAgeConfirmation : public PrivacyPolicyPopup {
public:
    void OnSliderValueChanged() {
        LanguageTextFixer::SetTextLanguageAware(ageLabel, std::to_string(static_cast<int>(slider->Value())));
    }

protected:
    void OnCreated() override {
        PrivacyPolicyPopup::OnCreated();
        OnSliderValueChanged();
    }

private:
    Ref<Label> ageLabel;
    Ref<Slider> slider;
    EDITOR_FIELDS(PrivacyPolicyPopupWithAgeConfirmation, PrivacyPolicyPopup, ageLabel, slider)
    OPERATIONS(OnSliderValueChanged)
};
COMPONENT(PrivacyPolicyPopupWithAgeConfirmation);

/// Which weapon the copycats copy now.
class DynamicTierExplanationPopup : public UIPopup {
protected:
    void OnStarted() override {
        Ref<WeaponData> weapon = DynamicTierManager::Instance()->MirrorWeapon();
        if (!weapon) return;
        dynamicMirrowWeaponImage->picture = weapon->PreviewImage();
        for (const MirrorIconStyle& style : mirrorIconStyles) {
            if (style.tierType == weapon->Tier()->TierType()) dynamicMirrorIconImage->picture = style.mirrorIcon;
        }
        Ref<WeaponLevelable> levels = weapon->GetWeaponLevelable();
        std::vector<StatsData> first = levels->GetStats(1).GetData(),
                               now = levels->GetStats(levels->GetCurrentLevel()).GetData();
        if (!first.empty()) previewStatsDisplay->Initialize(first.front(), now.front(), nullptr, statsStyle);
    }

private:
    struct MirrorIconStyle {
        TierData::Type tierType{};
        Ref<Picture> mirrorIcon;
        RECORD_FIELDS(MirrorIconStyle, tierType, mirrorIcon)
    };
    Ref<Image> dynamicMirrorIconImage, dynamicMirrowWeaponImage;
    Ref<StatsDisplay> previewStatsDisplay;
    StatsDisplay::StatsDisplayStyle statsStyle;
    std::vector<MirrorIconStyle> mirrorIconStyles;
    EDITOR_FIELDS(DynamicTierExplanationPopup, UIPopup, dynamicMirrorIconImage, dynamicMirrowWeaponImage,
                  previewStatsDisplay, statsStyle, mirrorIconStyles)
};
COMPONENT(DynamicTierExplanationPopup);

}  // namespace Zandrel

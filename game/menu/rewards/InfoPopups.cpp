// Popups that explain something or lead somewhere.
#include "game/foundation/Analytics.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/popups/UIPopup.h"
#include "morvique/LanguageTextFixer.h"
#include "services/Links.h"
#include "services/Settings.h"

namespace Zandrel {

namespace {
void OpenPage(const char* page) { services::Links::Open(services::Settings::Get().gameHost + page); }
}  // namespace

class CourseInfoPopup : public UIPopup {
public:
    void GoToCourse() {
        std::string language = LocalizationSystem::CurrentLanguage();
        const std::map<std::string, std::string>& addresses = services::Settings::Get().courseAddresses;
        services::Links::Open(addresses.at(addresses.contains(language) ? language : "en"));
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
    void OnSliderValueChanged() { Write(ageLabel, std::to_string(static_cast<int>(slider->Value()))); }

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

}  // namespace Zandrel

#pragma once

#include "game/foundation/IPreloadable.h"
#include "game/foundation/popups/UIPopup.h"
#include "services/Consent.h"

namespace Zandrel {

/// Gets the player's say on advertisements and statistics, at the start and whenever somebody asks again.
class PrivacyConsent : public Component, public IPreloadable {
public:
    /// After every flow, whatever came of it.
    static inline StaticEvent<> OnConsentInfoUpdated;
    static inline PerRun<bool> ConsentFlowOnAppStartFinished = false;

    /// On the component of who asks.
    static Routine GatherConsent(Component& caller, bool showConsentFormIfRequired);
    static void ShowPrivacyOptionsForm(Callback<> closed);
    static bool CanRequestAds();
    static bool IsConsentChoiceMissing();  ///< or it was a No
    static bool IsPrivacyOptionsRequired();
    /// For the report on advertisements.
    static std::string DescribeState();

    Routine InvokeLoadable() override { return GetPlayerConsent(); }
    bool HasTaskFinished() const override { return taskFinished; }
    std::string PreloadableName() const override { return "Zandrel.PreloadScene.PrivacyConsent"; }
    void OnTaskFailed() override { ConsentFlowOnAppStartFinished = true; }

protected:
    void OnCreated() override;

private:
    Routine GetPlayerConsent();

    bool enableDebugMode = false, blockConsentFlowOnAppStart = false;
    services::Consent::Geography debugGeography{};
    EDITOR_FIELDS(PrivacyConsent, Component, enableDebugMode, debugGeography, blockConsentFlowOnAppStart)
    bool taskFinished = false;
};

/// Stands for the system's own permission to track the player, which this one doesn't have.
class IDFAConsent : public Component, public IPreloadable {
public:
    static inline PerRun<bool> ConsentFlowOnAppStartFinished = false;

    Routine InvokeLoadable() override { return WaitForConsent(); }
    bool HasTaskFinished() const override { return ConsentFlowOnAppStartFinished; }
    std::string PreloadableName() const override { return "Zandrel.PreloadScene.IDFAConsent"; }
    void OnTaskFailed() override { ConsentFlowOnAppStartFinished = true; }

protected:
    void OnCreated() override;

private:
    Routine WaitForConsent();
    Ref<UIPopup> idfaPopup;
    EDITOR_FIELDS(IDFAConsent, Component, idfaPopup)
};

/// Explains that permission.
class IDFAPopup : public UIPopup {
public:
    bool ShowAdditionalOverlays() const override { return false; }
    void RequestAuthorizationTracking() { Close(); }

private:
    EDITOR_FIELDS(IDFAPopup, UIPopup)
    OPERATIONS(RequestAuthorizationTracking)
};

}  // namespace Zandrel

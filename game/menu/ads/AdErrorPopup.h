#pragma once

#include <mutex>

#include "engine/Controls.h"
#include "engine/DateTime.h"
#include "game/foundation/popups/UIPopup.h"

namespace Zandrel {

/// Remembers what went wrong with advertisements in this run, for letters to the support. Any thread may write.
class AdDiagnostics {
public:
    static void Log(const std::string& source, const std::string& message);
    /// Does what an advertisement leads to. What goes wrong in the game meanwhile is remembered, too.
    static void Guard(std::string_view place, const std::function<void()>& step);
    /// For(), for what the network tells.
    template <class Owner, class F>
    static auto Answer(Owner* owner, F function) {
        return For(owner, [function](const auto&... told) {
            Guard("in an answer about an advertisement", [&] { function(told...); });
        });
    }
    static std::string GetReport();
    /// What the player can do about it; empty if nothing points to his connection.
    static std::string GetPlayerHint();

private:
    static std::string Network();
    struct Entry {
        std::string Source, Message;
        DateTime FirstTime, LastTime;
        std::string Network;
        int Count = 1;
    };
    static inline std::mutex entriesLock;
    static inline std::vector<Entry> entries;
};

/// Says why no advertisement came. Its text holds links: to the choice about privacy, and to write a letter.
class AdErrorPopup : public UIPopup {
public:
    Event<bool> onConsentLinkFlowFinished;  ///< whether advertisements have started meanwhile
    bool ClosedBecauseAdsInitialized = false;
    Ref<AdErrorPopup> ShowAdditionalDoubleCurrencyInfoText();

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    void OnLink(const std::string& id);
    void OnStartTried(bool started);
    void ShowWhatToDo();

    Ref<Label> errorResolutionText, missingConsentText, doubleCurrencyInfoText;
    Ref<Object> panelImageRT;
    int panelHeightNormal = 0, panelHeightDoubleCurrency = 0;
    EDITOR_FIELDS(AdErrorPopup, UIPopup, errorResolutionText, missingConsentText, doubleCurrencyInfoText, panelImageRT,
                  panelHeightNormal, panelHeightDoubleCurrency)
    bool isConsentLinkFlowRunning = false;
};

}  // namespace Zandrel

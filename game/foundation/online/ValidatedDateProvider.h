#pragma once

#include "game/Zandrel.h"
#include "game/foundation/IPreloadable.h"
#include "game/foundation/Timer.h"
#include "game/foundation/popups/LoadingPopup.h"
#include "morvique/LocalizationSystem.h"

namespace Zandrel {

/// The one date that a player can't move with the device's clock, in UTC. Everything that happens once a day reads it.
/// It is fetched at the start, on return from the background and on request, and ticks with real time in between.
class ValidatedDateProvider : public SingletonDDOL<ValidatedDateProvider>, public IPreloadable {
public:
    static bool HasDate() { return validatedDate->has_value(); }
    /// Empty while there is none.
    static std::optional<DateTime> Date() { return validatedDate; }
    /// The last good one if there is none now; empty if there never was any.
    static std::optional<DateTime> DateOrFallbackDate() { return HasDate() ? Date() : fallbackDate.Get(); }
    /// The fetch at the start has ended, with a date or without.
    static inline PerRun<bool> Initialized = false;
    /// Raised after every fetch, with a date or without.
    static inline StaticEvent<> onValidated;

    /// One attempt; without force only if there is no date.
    void FetchValidDate(bool showLoadingPopup, bool showErrorPopup, bool forceFetch);

    Routine InvokeLoadable() override { return GetValidatedDate(); }
    bool HasTaskFinished() const override { return taskFinished; }
    void OnTaskFailed() override { Initialized = true; }
    std::string PreloadableName() const override { return "Zandrel.ValidatedDateProvider"; }

protected:
    void OnCreated() override;
    void OnAppPaused(bool pause) override;

private:
    Routine GetValidatedDate();
    Routine RefetchValidDateRoutine(bool showLoadingPopup, bool showErrorPopup, bool forceFetch, int timeout);
    Routine FetchDateFromServer(int timeout, int attempt);
    Routine ValidatedDateUpdater();
    void SetDate(std::optional<DateTime> date);

    Ref<Timer> timer;
    float timeoutInitializeAfter = 5;
    LocalizedString loadingText;
    bool preventInitialFetch = false, preventAllFetches = false, forceFakeDate = false;
    std::string fakeDateString;
    EDITOR_FIELDS(ValidatedDateProvider, SingletonDDOL<ValidatedDateProvider>, timer, timeoutInitializeAfter,
                  loadingText, preventInitialFetch, preventAllFetches, forceFakeDate, fakeDateString)

    static inline PerRun<std::optional<DateTime>> validatedDate, fallbackDate;
    Routine runningRefetch, runningUpdater;
    Ref<LoadingPopup> refetchLoadingPopup;
    int lastAttempt = 0;  // an answer to an earlier one comes too late
    bool taskFinished = false;
};

}  // namespace Zandrel

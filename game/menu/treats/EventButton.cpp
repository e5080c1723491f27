#include "engine/Controls.h"
#include "game/collection/WeaponData.h"
#include "game/collection/goals/LimitedEventManager.h"
#include "game/foundation/PluralFormatter.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

/// The way to the event, on the menu's first tab, while there is one or one is near.
class EventButtonManager : public Component {
protected:
    void OnCreated() override { KeepUpToDate(this, &EventButtonManager::Refresh); }

private:
    void Refresh() {
        Ref<LimitedEventManager> manager = LimitedEventManager::Instance();
        Ref<LimitedEventData> event = manager->EventToShow();
        if (!event) event = manager->GetOfflineActiveEvent();
        eventButtonContainer->SetActive(static_cast<bool>(event));
        if (!event) return;
        eventPreviewWeaponIcon->picture = event->LimitedEventWeapon()->PreviewImage();
        int completed = manager->NumberOfClaimableMissions();
        numberOfCompletedMissionsBadge->SetActive(completed > 0);
        Write(numberOfCompletedMissionsText, std::to_string(completed));
    }
    Ref<Object> eventButtonContainer;
    Ref<Image> eventPreviewWeaponIcon;
    Ref<Object> numberOfCompletedMissionsBadge;
    Ref<Label> numberOfCompletedMissionsText;
    EDITOR_FIELDS(EventButtonManager, Component, eventButtonContainer, eventPreviewWeaponIcon,
                  numberOfCompletedMissionsBadge, numberOfCompletedMissionsText)
};
COMPONENT(EventButtonManager);

/// How long the event still runs, or when it begins: short on its button, in words on its screen.
class EventTimerManager : public Component {
protected:
    void OnCreated() override { KeepUpToDate(this, &EventTimerManager::Show); }

private:
    void Show() {
        Ref<LimitedEventManager> manager = LimitedEventManager::Instance();
        DateTime now = ValidatedDateProvider::DateOrFallbackDate().value_or(DateTime::Now());
        Ref<LimitedEventData> event = manager->ActiveEvent() ? manager->ActiveEvent() : manager->EventToShow();
        bool isPreview = event && event != manager->ActiveEvent();
        if (!event) event = manager->GetOfflineActiveEvent();
        object->SetActive(static_cast<bool>(event));
        if (!event) return;
        event->IsActiveAtDate(now.Date());  // finds out when it ends
        double left = (isPreview ? event->NextStart(now) : event->EndDateTime).SecondsSince(now);
        int seconds = std::max(0, static_cast<int>(left));
        double days = seconds / 86400, hours = seconds / 3600 % 24, minutes = seconds / 60 % 60;
        std::string shortText = seconds == 0 ? "0:0:0"
                                : days > 0   ? PluralFormatter::Format(timeFormatDaysHoursL, {days, hours})
                                : hours > 0  ? PluralFormatter::Format(timeFormatHoursMinutesL, {hours, minutes})
                                             : PluralFormatter::Format(timeFormatMinutesSecondsL,
                                                                       {minutes, static_cast<double>(seconds % 60)});
        std::string full =
            PluralFormatter::Format(timeFormatFullL, {days, hours, minutes, static_cast<double>(seconds % 60)});
        const LocalizedString& words = isPreview ? eventStartsInL : eventEndsInL;
        if (badgeTimerText) Write(badgeTimerText, shortText);
        if (eventMenuTimerText)
            Write(eventMenuTimerText, LocalizedStringExtensions::FillPlaceholder1(words.Value(), full));
    }

    Ref<Label> badgeTimerText, eventMenuTimerText;
    LocalizedString eventEndsInL, eventStartsInL, timeFormatDaysHoursL, timeFormatHoursMinutesL,
        timeFormatMinutesSecondsL, timeFormatFullL;
    EDITOR_FIELDS(EventTimerManager, Component, badgeTimerText, eventMenuTimerText, eventEndsInL, eventStartsInL,
                  timeFormatDaysHoursL, timeFormatHoursMinutesL, timeFormatMinutesSecondsL, timeFormatFullL)
};
COMPONENT(EventTimerManager);

}  // namespace Zandrel

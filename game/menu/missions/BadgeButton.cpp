#include "game/menu/missions/BadgeButton.h"

#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/popups/DisplayManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(BadgeButton);

void BadgeButton::OnStarted() { KeepUpToDate(this, &BadgeButton::UpdateBadge); }

void BadgeButton::UpdateBadge() {
    if (!badge) return;
    int amount = GetNotificationAmount();
    badge->SetActive(amount > 0);
    if (amount > 0) Write(notificationLabel, std::to_string(amount));
}

void BadgeButton::ButtonClicked() {
    if (DisplayManager::Instance()->CreatePopup(popup) && badge) badge->SetActive(false);
}

}  // namespace Zandrel

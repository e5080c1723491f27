#include "game/menu/missions/BadgeButton.h"

#include "game/foundation/popups/DisplayManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(BadgeButton);

void BadgeButton::OnStarted() {
    DisplayManager::OnAllPopupsRemoved.Add(this, &BadgeButton::UpdateBadge);  // not each one is closed by itself
    UpdateBadge();
}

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

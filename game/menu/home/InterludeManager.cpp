#include "game/menu/home/InterludeManager.h"

#include "game/foundation/PluralFormatter.h"
#include "game/foundation/SceneFadeManager.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(InterludeManager);

void InterludeManager::ReturnToMenu() { SceneFadeManager::Instance()->FadeToScene(Scenes::Menu); }
void InterludeManager::OnReconnectClicked() { ValidatedDateProvider::Instance()->FetchValidDate(true, true, false); }

void InterludeManager::ShowTimeLeftToday(Ref<Label> label, LocalizedString format) {
    std::optional<DateTime> now = ValidatedDateProvider::Date();
    if (!now) return;
    int minutes = static_cast<int>(now->Date().AddDays(1).SecondsSince(*now)) / 60 + 1;
    Write(label,
          PluralFormatter::Format(format, {static_cast<double>(minutes / 60), static_cast<double>(minutes % 60)}));
}

}  // namespace Zandrel

#include "game/economy/BackgroundData.h"

#include "game/economy/CustomizationTheme.h"
#include "game/events/LimitedEventData.h"

namespace Zandrel {

ASSET(BackgroundCustomizable);
ASSET(BackgroundData);
ASSET(BackgroundCustomization);

Ref<AdvancedUnlockable> BackgroundCustomizable::BelongsTo() const {
    return backgroundData;
}
std::vector<Ref<Customization>> BackgroundCustomizable::Customizations() const {
    return {backgroundCustomizations.begin(), backgroundCustomizations.end()};
}

Ref<BackgroundCustomization> BackgroundData::GetSelectedOrDefaultBackgroundCustomization() const {
    return GetSelectedOrDefaultCustomization().As<BackgroundCustomization>();
}

void BackgroundData::SaveAsUnlocked() {
    AdvancedUnlockable::SaveAsUnlocked();
    OnUnlocked.Raise(this);
}

}  // namespace Zandrel

#include "game/collection/BackgroundData.h"

#include "game/collection/BackgroundCustomization.h"
#include "game/collection/LimitedEventData.h"

namespace Zandrel {

ASSET(BackgroundCustomizable);
ASSET(BackgroundData);

Ref<AdvancedUnlockable> BackgroundCustomizable::BelongsTo() const { return backgroundData; }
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

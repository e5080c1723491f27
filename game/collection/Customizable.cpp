#include "game/collection/Customizable.h"

#include "game/collection/LimitedEventData.h"

namespace Zandrel {

using Type = DataManagerKeys::Type;

ASSET(Customization);
ASSET(Customizable);
ASSET(AdvancedUnlockable);

// --- one look

Ref<AdvancedUnlockable> Customization::BelongsTo() const { return GetCustomizable()->BelongsTo(); }
LocalizedString Customization::UnlockableName() const { return BelongsTo()->UnlockableName(); }

Unlockable::Key Customization::UnlockedKey() const { return {Type::Bool, Id()}; }
Unlockable::Key Customization::SelectedKey() const { return {Type::String, BelongsTo()->Id() + "_selected"}; }
Unlockable::Key Customization::AdsCountKey() const { return {Type::Int, "ads_count_" + Id()}; }

bool Customization::IsUnlocked() const {
    return (defaultItem && BelongsTo()->IsUnlocked()) || DataManager::LoadBool(UnlockedKey());
}

void Customization::SaveAsUnlocked() {
    if (!defaultItem) DataManager::Save(true, UnlockedKey());
    if (!BelongsTo()->IsUnlocked()) BelongsTo()->SaveAsUnlocked();
    OnUnlocked.Raise(this);
    RaiseNewUnlocked();
}

bool Customization::IsCustomizationSelected() const {
    return IsUnlocked() && DataManager::LoadString(SelectedKey()) == Id();
}

void Customization::SaveAsSelected() {
    DataManager::Save(Id(), SelectedKey());
    OnSelected.Raise(this);
    RaiseNewSelected();
}

std::vector<Unlockable::Key> Customization::GetKeys() const {
    std::vector<Key> keys{SelectedKey(), AdsCountKey()};
    if (!defaultItem) keys.insert(keys.begin(), UnlockedKey());
    return keys;
}

bool Customization::CanBuyUnlockable() const {
    return !onlyAvailableDuringEventData || onlyAvailableDuringEventData->IsActiveNow();
}

int Customization::CurrentWatchedAds() const { return DataManager::LoadInt(AdsCountKey()); }

void Customization::SaveCurrentWatchedAds(int watched) {
    DataManager::Save(watched, AdsCountKey());
    OnAdWatched.Raise(this);
}

// --- the list

Ref<Customization> Customizable::GetSelectedCustomization() const { return BelongsTo()->GetSelectedCustomization(); }
Ref<Customization> Customizable::GetSelectedOrDefaultCustomization() const {
    return BelongsTo()->GetSelectedOrDefaultCustomization();
}

Ref<Customization> Customizable::Neighbour(Ref<Customization> customization, int step) const {
    std::vector<Ref<Customization>> all = Customizations();
    auto place = std::find(all.begin(), all.end(), customization) - all.begin() + step;
    return place >= 0 && place < static_cast<std::ptrdiff_t>(all.size()) ? all[static_cast<size_t>(place)]
                                                                         : Ref<Customization>();
}
Ref<Customization> Customizable::GetCustomizationBefore(Ref<Customization> c) const { return Neighbour(c, -1); }
Ref<Customization> Customizable::GetCustomizationAfter(Ref<Customization> c) const { return Neighbour(c, 1); }

int Customizable::GetCustomizationPosition(Ref<Customization> customization) const {
    std::vector<Ref<Customization>> all = Customizations();
    auto same = [&](const Ref<Customization>& each) { return each->Id() == customization->Id(); };
    auto found = std::find_if(all.begin(), all.end(), same);
    return found == all.end() ? -1 : static_cast<int>(found - all.begin());
}

// --- the main item

Ref<Customization> AdvancedUnlockable::GetDefaultCustomization() const {
    if (cachedDefault) return cachedDefault;
    for (Ref<Customization> customization : GetCustomizable()->Customizations()) {
        if (customization->IsDefaultItem()) cachedDefault = customization;
    }
    return cachedDefault;
}

Ref<Customization> AdvancedUnlockable::GetSelectedCustomization() const {
    if (cachedSelected || !IsUnlocked()) return cachedSelected;
    auto* self = const_cast<AdvancedUnlockable*>(this);
    for (Ref<Customization> customization : GetCustomizable()->Customizations()) {
        customization->OnSelected.Remove(self, &AdvancedUnlockable::OnCustomizationSelected);
        customization->OnSelected.Add(self, &AdvancedUnlockable::OnCustomizationSelected);
        if (customization->IsCustomizationSelected()) cachedSelected = customization;
    }
    return cachedSelected;
}

Ref<Customization> AdvancedUnlockable::GetSelectedOrDefaultCustomization() const {
    Ref<Customization> selected = GetSelectedCustomization();
    return selected ? selected : GetDefaultCustomization();
}

void AdvancedUnlockable::OnCustomizationSelected(Ref<Unlockable> selected) {
    cachedSelected = selected.As<Customization>();
}

bool AdvancedUnlockable::IsUnlocked() const { return DataManager::LoadBool({Type::Bool, Id()}); }

void AdvancedUnlockable::SaveAsUnlocked() {
    DataManager::Save(true, {Type::Bool, Id()});
    GetDefaultCustomization()->SaveAsUnlocked();
    GetDefaultCustomization()->SaveAsSelected();
}

void AdvancedUnlockable::SaveAsSelected() {
    OnSelected.Raise(this);
    RaiseNewSelected();
}

std::vector<Unlockable::Key> AdvancedUnlockable::GetKeys() const {
    std::vector<Key> keys{{Type::Bool, Id()}};
    for (Ref<Customization> customization : GetCustomizable()->Customizations()) {
        for (const Key& key : customization->GetKeys()) keys.push_back(key);
    }
    return keys;
}

}  // namespace Zandrel

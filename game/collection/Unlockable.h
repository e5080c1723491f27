#pragma once

#include "engine/Animator.h"
#include "engine/Picture.h"
#include "game/foundation/DataManager.h"
#include "morvique/LocalizationSystem.h"

namespace Zandrel {

class LimitedEventData;
enum class ProductsIAP;

/// A catalogue record with an id that never changes once it is published: save keys are made of it.
class Identifiable : public Asset {
public:
    const std::string& Id() const { return itemId; }

private:
    std::string itemId;
    EDITOR_FIELDS(Identifiable, Asset, itemId)
};

/// Something that a player can own. What he owns and uses stands in the save; the record itself never changes.
/// The answers here are those of a thing that is never sold or hidden.
class Unlockable : public Identifiable {
public:
    using Key = DataManagerKeys::Key;

    virtual LocalizedString UnlockableName() const = 0;
    virtual bool IsUnlocked() const = 0;
    virtual void SaveAsUnlocked() = 0;
    virtual bool IsSelected() const = 0;
    virtual void SaveAsSelected() = 0;
    Event<Ref<Unlockable>> OnUnlocked, OnSelected, OnAdWatched;

    /// Listed only once it is unlocked, or unless the language forbids it.
    virtual bool IsHiddenUnlockable() const { return false; }
    virtual bool IsHalfHiddenUnlockable() const { return false; }
    bool IsVisibleForPlayer() const;

    /// Every save key that holds its state.
    virtual std::vector<Key> GetKeys() const = 0;

    virtual bool CanBuyUnlockable() const { return false; }
    virtual int RequiredPlayerLevel() const { return 1; }
    virtual int ItemPrice() const { return 0; }
    virtual Ref<LimitedEventData> OnlyAvailableDuringEventData() const { return {}; }
    bool IsOnlyAvailableDuringEvent() const;
    virtual bool HasSpecialUnlockCondition() const { return false; }
    virtual Ref<Object> SpecialUnlockConditionPopup() const { return {}; }
    virtual LocalizedString SpecialUnlockConditionInfo() const { return {}; }
    virtual bool IsCodeItem() const { return false; }
    virtual bool IsUnlockableThroughBundle() const { return false; }
    virtual ProductsIAP BundleProduct() const { return {}; }

    /// Rewarded ads that unlock it; 0 = none do. A daily limit of 0 is none.
    virtual int AdsToWatch() const { return 0; }
    virtual int DailyAdAmountLimit() const { return 0; }
    virtual bool IsSpecialAdOffer() const { return false; }
    /// At any time, not only while it is a special offer.
    bool IsForAds() const { return AdsToWatch() > 0 && !IsSpecialAdOffer(); }
    /// For neither gold nor money.
    bool IsFree() const { return IsForAds() || (HasSpecialUnlockCondition() && !IsCodeItem()); }
    virtual int CurrentWatchedAds() const { return 0; }
    virtual void SetAdsToWatch(int) {}  ///< for this run
    virtual void SaveCurrentWatchedAds(int) {}

    /// Its name in statistics.
    std::string TrackingName() const { return Name(); }

    virtual Ref<Picture> PreviewImage() const = 0;
    virtual float PreviewImageRotation() const { return 0; }
    virtual Vec2 DropshadowEffectDistance() const { return {}; }
    virtual Ref<Clips> PreviewAnimation() const { return {}; }

private:
    EDITOR_FIELDS(Unlockable, Identifiable)
};

}  // namespace Zandrel

#pragma once

#include "game/foundation/TimerDateTime.h"
#include "game/menu/inventory/AdWeaponOfferPopup.h"

namespace Zandrel {

class AdWeaponSpecialOfferPopup;

/// For half a day, one look of a weapon for advertisements. Each look is offered once in a life, and only to who has
/// played a round since the program started.
class AdWeaponSpecialOfferManager : public Singleton<AdWeaponSpecialOfferManager> {
public:
    static inline StaticEvent<> OnNewActiveOffer, OnActiveOfferExpired, OnActiveOfferTimeIncrease;
    Ref<WeaponCustomization> ActiveOfferWeaponCustomization();
    std::optional<DateTime> ActiveOfferExpiresAt() const { return data.ActiveOfferExpiresAt; }
    void IncreaseActiveOfferTime();
    void CheckForExpiredOffer();

protected:
    void OnCreated() override;

private:
    struct SpecialAdOffer {
        Ref<WeaponCustomization> specialOfferWeapon;
        int startOfferAtLevel = 0;
        RECORD_FIELDS(SpecialAdOffer, specialOfferWeapon, startOfferAtLevel)
    };
    struct Data {
        std::optional<std::string> ActiveOfferWeaponCustomizationId;
        std::optional<DateTime> ActiveOfferExpiresAt;
        std::vector<std::string> AlreadyShownAdOfferIds;
        RECORD_FIELDS(Data, ActiveOfferWeaponCustomizationId, ActiveOfferExpiresAt, AlreadyShownAdOfferIds)
    };
    void Activate(Ref<WeaponCustomization> skin);
    void CheckForNewOffer();
    void OnUnlocked(Ref<Unlockable>) { CheckForExpiredOffer(); }
    void OnBeforeSavingSavefile();

    std::vector<SpecialAdOffer> _specialAdOffers;
    Ref<AdWeaponSpecialOfferPopup> _adWeaponSpecialOfferPopup;
    bool makeOffersExpireQuickly = false;
    EDITOR_FIELDS(AdWeaponSpecialOfferManager, Singleton<AdWeaponSpecialOfferManager>, _specialAdOffers,
                  _adWeaponSpecialOfferPopup, makeOffersExpireQuickly)
    static inline PerRun<int> menuVisists = 0;
    Data data;
    Ref<WeaponCustomization> active;
};

class AdWeaponSpecialOfferManagerNotifications : public Component {
protected:
    void OnStarted() override;

private:
    void ScheduleNotification(bool hasPermission);
    LocalizedString notiTitle, notiSubtitle;
    EDITOR_FIELDS(AdWeaponSpecialOfferManagerNotifications, Component, notiTitle, notiSubtitle)
};

class AdWeaponSpecialOfferPopup : public AdWeaponOfferPopup {
public:
    Ref<AdWeaponOfferPopup> Initialize(Ref<WeaponCustomization> skin, CustomizationAdBuyButton::Source source) override;

protected:
    void OnAdButtonClicked() override;

private:
    void StartTimer();
    LocalizedString specialOfferStringL;
    Ref<TimerDateTime> timerDateTime;
    Ref<Label> timerLabel;
    EDITOR_FIELDS(AdWeaponSpecialOfferPopup, AdWeaponOfferPopup, specialOfferStringL, timerDateTime, timerLabel)
};

}  // namespace Zandrel

#include "game/collection/NoAdsPass.h"
#include "game/collection/RemoteConfigManager.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/Languages.h"
#include "game/foundation/TimerDateTime.h"
#include "game/foundation/online/NotificationManager.h"
#include "game/menu/DynamicSidebar.h"
#include "game/menu/shop/AdWeaponSpecialOffer.h"
#include "game/menu/shop/AskingPopups.h"
#include "game/menu/shop/LevelTicketOffer.h"
#include "game/menu/shop/PremiumPathOffer.h"
#include "game/menu/shop/ShopBundlePopup.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

using ItemType = DynamicSidebar::ItemType;

// --- the shortcuts

class NoAdsSidebarItem : public DynamicSidebarItem {
public:
    ItemType Type() const override { return ItemType::Default; }

protected:
    void OnStarted() override {
        DynamicSidebarItem::OnStarted();
        NoAdsPass::OnAdsRemoved.Add(this, &NoAdsSidebarItem::RemoveItem);
        IAPBundleManager::Instance()->FollowOffer(*this, ProductsIAP::NoAdsBundle, offerTimerText, [this](bool runs) {
            ShowBadge(runs);
            Write(labelTextLocalizer, runs ? offerTextL : noOfferTextL);
            offerTimerText->object->SetActive(runs);
        });
    }
    void Fill(Ref<UIPopup> popup) override {
        popup.As<ShopBundlePopup>()->Initialize(ProductsIAP::NoAdsBundle, {}, false);
    }

private:
    LocalizedString offerTextL{"menu.no_ads_offer"}, noOfferTextL{"menu.no_ads"};
    Ref<Label> labelTextLocalizer, offerTimerText;
    EDITOR_FIELDS(NoAdsSidebarItem, DynamicSidebarItem, offerTextL, noOfferTextL, labelTextLocalizer, offerTimerText)
};
COMPONENT(NoAdsSidebarItem);

class LeaderboardSidebarItem : public DynamicSidebarItem {
public:
    ItemType Type() const override { return ItemType::Leaderboard; }
    EDITOR_FIELDS(LeaderboardSidebarItem, DynamicSidebarItem)
};
COMPONENT(LeaderboardSidebarItem);

class CourseSidebarItem : public DynamicSidebarItem {
public:
    ItemType Type() const override { return ItemType::Course; }
    EDITOR_FIELDS(CourseSidebarItem, DynamicSidebarItem)
};
COMPONENT(CourseSidebarItem);

class DiscordSidebarItem : public DynamicSidebarItem {
public:
    ItemType Type() const override { return ItemType::Discord; }

protected:
    void OnStarted() override {
        DynamicSidebarItem::OnStarted();
        JoinDiscordPopup::OnDiscordJoined.Add(For(this, [this] { ShowBadge(false); }));
        ShowBadge(!DataManager::LoadBool(DataManagerKeys::DISCORD_JOINED));
    }
    void Fill(Ref<UIPopup> popup) override {
        popup.As<JoinDiscordPopup>()->SetPopupSource(JoinDiscordPopup::PopupSource::MenuSidebar);
    }
    EDITOR_FIELDS(DiscordSidebarItem, DynamicSidebarItem)
};
COMPONENT(DiscordSidebarItem);

class NotificationsSidebarItem : public DynamicSidebarItem {
public:
    ItemType Type() const override { return ItemType::Notifications; }

protected:
    void OnStarted() override {
        DynamicSidebarItem::OnStarted();
        NotificationManager::OnPermissionChange.Add(this, &NotificationsSidebarItem::OnPermissionChange);
        ShowBadge(!DataManager::LoadBool(DataManagerKeys::REWARDED_FOR_NOTIFICATIONS));
    }
    void Fill(Ref<UIPopup> popup) override {
        popup.As<NotificationPopup>()->SetPopupSource(NotificationPopup::PopupSource::MenuButton);
    }

private:
    void OnPermissionChange(bool granted) {
        if (granted) RemoveItem();
    }
    EDITOR_FIELDS(NotificationsSidebarItem, DynamicSidebarItem)
};
COMPONENT(NotificationsSidebarItem);

class RateAppSidebarItem : public DynamicSidebarItem {
public:
    ItemType Type() const override { return ItemType::RateApp; }

protected:
    void OnStarted() override {
        DynamicSidebarItem::OnStarted();
        RateAppManager::onAppRated.Add(this, &RateAppSidebarItem::RemoveItem);
    }
    void Fill(Ref<UIPopup> popup) override {
        popup.As<RatingPopup>()->SetPopupSource(RatingPopup::PopupSource::MenuButton);
    }
    EDITOR_FIELDS(RateAppSidebarItem, DynamicSidebarItem)
};
COMPONENT(RateAppSidebarItem);

class PremiumPathOfferSidebarItem : public TimedDynamicSidebarItem {
public:
    ItemType Type() const override { return ItemType::PremiumPathOffer; }

protected:
    void OnStarted() override {
        TimedDynamicSidebarItem::OnStarted();
        Ref<PremiumPathOfferManager> manager = PremiumPathOfferManager::Instance();
        CountTo(DateTime::Now().AddSeconds(manager->GetTimer()->TimeLeft()));
        WeaponPreview::Show(*manager->CurrentOfferWeapon(), weaponPreviewImage, weaponPreviewAnimator);
        PremiumPathOfferManager::OnOfferWeaponUnlocked.Add(For(this, [this] {
            CLogger::Log("Removing sidebar item");
            RemoveItem();
        }));
    }

private:
    Ref<Image> weaponPreviewImage;
    Ref<Animator> weaponPreviewAnimator;
    EDITOR_FIELDS(PremiumPathOfferSidebarItem, TimedDynamicSidebarItem, weaponPreviewImage, weaponPreviewAnimator)
};
COMPONENT(PremiumPathOfferSidebarItem);

class SpecialAdOfferSidebarItem : public TimedDynamicSidebarItem {
public:
    ItemType Type() const override { return ItemType::SpecialAdOffer; }

protected:
    void OnStarted() override {
        TimedDynamicSidebarItem::OnStarted();
        AdWeaponSpecialOfferManager::OnActiveOfferExpired.Add(this, &SpecialAdOfferSidebarItem::RemoveItem);
        AdWeaponSpecialOfferManager::OnActiveOfferTimeIncrease.Add(this, &SpecialAdOfferSidebarItem::Count);
        Ref<WeaponCustomization> skin = AdWeaponSpecialOfferManager::Instance()->ActiveOfferWeaponCustomization();
        if (skin) WeaponPreview::Show(*skin, weaponPreviewImage, weaponPreviewAnimator);
        Count();
    }
    void Fill(Ref<UIPopup> popup) override {
        Ref<WeaponCustomization> skin = AdWeaponSpecialOfferManager::Instance()->ActiveOfferWeaponCustomization();
        if (!skin) return popup->Close();  // the offer has ended this moment
        popup.As<AdWeaponOfferPopup>()->Initialize(skin, CustomizationAdBuyButton::Source::SpecialAdOfferMenuSidebar);
    }

private:
    void Count() { CountTo(AdWeaponSpecialOfferManager::Instance()->ActiveOfferExpiresAt()); }
    Ref<Image> weaponPreviewImage;
    Ref<Animator> weaponPreviewAnimator;
    EDITOR_FIELDS(SpecialAdOfferSidebarItem, TimedDynamicSidebarItem, weaponPreviewImage, weaponPreviewAnimator)
};
COMPONENT(SpecialAdOfferSidebarItem);

class LevelTicketOfferSidebarItem : public TimedDynamicSidebarItem {
public:
    ItemType Type() const override { return ItemType::LevelTicketOffer; }

protected:
    void OnStarted() override {
        TimedDynamicSidebarItem::OnStarted();
        LevelTicketOfferManager::OnActiveOfferBought.Add(this, &LevelTicketOfferSidebarItem::RemoveItem);
        LevelTicketOfferManager::OnActiveOfferTimeIncrease.Add(this, &LevelTicketOfferSidebarItem::Count);
        Count();
    }
    void Fill(Ref<UIPopup> popup) override {
        popup.As<LevelTicketOfferPopup>()->Initialize(LevelTicketOfferPopup::Source::MenuSidebar);
    }

private:
    void Count() { CountTo(LevelTicketOfferManager::Instance()->OfferExpiresAt()); }
    EDITOR_FIELDS(LevelTicketOfferSidebarItem, TimedDynamicSidebarItem)
};
COMPONENT(LevelTicketOfferSidebarItem);

// --- who adds them: each once, when the menu opens and there is a reason

namespace {
bool HasLevel(int needed) { return PlayerLevelManager::Instance()->CurrentLevel() >= needed; }
}  // namespace

#define SIDEBAR_ADDER(Name, field, condition)                                      \
    class Name : public Component {                                                \
        void OnCreated() override {                                                \
            if (condition) object->Find<DynamicSidebar>()->InstantiateItem(field); \
        }                                                                          \
        Ref<DynamicSidebarItem> field;                                             \
        EDITOR_FIELDS(Name, Component, field)                                      \
    };                                                                             \
    COMPONENT(Name)

SIDEBAR_ADDER(NoAdsSidebarAdder, noAdsSidebarItemTemplate, !NoAdsPass::RemovedAdsActive);
SIDEBAR_ADDER(NotificationsSidebarAdder, notificationsSidebarItemTemplate,
              !NotificationManager::HasPermission() &&
                  HasLevel(NotificationManager::Instance()->ShowNotificationButtonAtLevel()));
SIDEBAR_ADDER(PremiumPathOfferSidebarAdder, premiumPathOfferSidebarItemTemplate, PremiumPathOfferManager::OfferActive);
SIDEBAR_ADDER(RateAppSidebarAdder, rateAppSidebarItemTemplate,
              !RateAppManager::AppRated() && HasLevel(RateAppManager::Instance()->NeededLevelForAppRating()));
SIDEBAR_ADDER(SpecialAdOfferSidebarAdder, specialAdOfferSidebarItemTemplate,
              AdWeaponSpecialOfferManager::Instance()->ActiveOfferWeaponCustomization());
SIDEBAR_ADDER(LevelTicketOfferSidebarAdder, levelTicketOfferSidebarItemTemplate,
              LevelTicketOfferManager::Instance()->OfferExpiresAt());
SIDEBAR_ADDER(CourseSidebarAdder, courseSidebarItemTemplate,
              Languages::CanCurrentLangSeeCourse() &&
                  RemoteConfigManager::GetRemoteConfigBool("course_show_info_button", false));

}  // namespace Zandrel

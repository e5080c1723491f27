#include "game/menu/shop/IAPBundleManager.h"

#include <ranges>

#include "game/collection/NoAdsPass.h"
#include "game/collection/balances/PlayerLevelManager.h"
#include "game/foundation/AppState.h"
#include "game/foundation/Assistant.h"
#include "game/foundation/Preloader.h"
#include "game/foundation/Records.h"
#include "game/foundation/TimerDateTime.h"
#include "game/menu/MenuPopupQueue.h"
#include "game/menu/MenuScreenTabManager.h"
#include "game/menu/shop/OfferReminder.h"
#include "game/menu/shop/ShopBundlePopup.h"

namespace Zandrel {

COMPONENT(IAPBundleManager);
COMPONENT(IAPBundleNotifications);

namespace {

constexpr double kSecondsPerDay = 86'400, kSecondsPerMinute = 60;

template <class T>
void RemoveProduct(std::vector<T>& list, const std::string& product) {
    if (auto found = std::ranges::find(list, product, &T::Product); found != list.end()) list.erase(found);
}
template <class T>
bool HasProduct(const std::vector<T>& list, const std::string& product) {
    return std::any_of(list.begin(), list.end(), [&](const T& each) { return each.Product == product; });
}

/// Known also when the record of the bundles has been lost.
bool IsOwnedPass(const std::string& product) {
    return NoAdsPass::RemovedAdsActive && product == NameOf(ProductsIAP::NoAdsBundle);
}

}  // namespace

// --- start and end

void IAPBundleManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    engine::Scenes::onLoaded.Add(this, &IAPBundleManager::OnSceneLoaded);
    IAPManager::onWillPurchase.Add(this, &IAPBundleManager::OnWillPurchase);
    DataManager::onBeforeSavingSavefile.Add(this, &IAPBundleManager::OnBeforeSavingSavefile);
    PlayerLevelManager::OnLevelUp.Add(this, &IAPBundleManager::OnLevelUp);
    MenuScreenTabManager::onTabOpened.Add(this, &IAPBundleManager::OnTabOpened);
    Preloader::AddLoadable(this);
}

Routine IAPBundleManager::Initialize() {
    co_await Until([] { return AppState::SavefileSynchronizedAndInitialized.Get(); });
    if (!showAllBundles) iapBundleModel = Records::Load<IAPBundleModel>(DataManagerKeys::BUNDLE_MANAGER_DATA);
    std::erase_if(iapBundleModel.ActiveBundles, [this](const ActiveBundle& each) {
        return !GetBundleData(each.Product) || IsOwnedPass(each.Product);  // no longer sold, or not to him
    });
    for (const BundleData& each : bundleData) {
        std::string product(NameOf(each.product));
        if ((showAllBundles || each.addBundleAtLevel <= 1) && MayBecomeActive(product))
            iapBundleModel.ActiveBundles.push_back({product, {}});
    }
    UpdateActiveBundles();
    OnInitialized.Raise();
    taskFinished = true;
}

void IAPBundleManager::OnBeforeSavingSavefile() {
    if (taskFinished) Records::Save(iapBundleModel, DataManagerKeys::BUNDLE_MANAGER_DATA);
}

const IAPBundleManager::BundleData* IAPBundleManager::GetBundleData(const std::string& product) const {
    auto found = std::find_if(bundleData.begin(), bundleData.end(),
                              [&](const BundleData& each) { return NameOf(each.product) == product; });
    return found == bundleData.end() ? nullptr : &*found;
}

bool IAPBundleManager::MayBecomeActive(const std::string& product) const {
    return GetBundleData(product) && !IsOwnedPass(product) && !IsActive(product) &&
           !HasProduct(iapBundleModel.PurchasedBundles, product);
}
bool IAPBundleManager::IsActive(const std::string& product) const {
    return HasProduct(iapBundleModel.ActiveBundles, product);
}

void IAPBundleManager::UpdateActiveBundles() {
    std::erase_if(iapBundleModel.ActiveBundles, [now = DateTime::Now()](const ActiveBundle& each) {
        return each.ExpiresAt && *each.ExpiresAt <= now;
    });
    std::erase_if(iapBundleModel.QueuedBundlePopups,
                  [this](const NamedBundle& each) { return !IsActive(each.Product); });
}

// --- new ones, and reminders of old ones

void IAPBundleManager::OnLevelUp() {
    int level = PlayerLevelManager::Instance()->CurrentLevel();
    IAPBundleModel& model = iapBundleModel;
    for (const BundleData& each : bundleData) {
        std::string product(NameOf(each.product));
        if (each.addBundleAtLevel == level && MayBecomeActive(product) &&
            !HasProduct(model.AboutToBeActiveBundles, product))
            model.AboutToBeActiveBundles.push_back({product});
        const std::vector<int>& levels = each.showBundlePopupAtLevels;
        if (std::find(levels.begin(), levels.end(), level) != levels.end() && IsActive(product))
            model.QueuedBundlePopups.push_back({product});
    }
}

void IAPBundleManager::OnSceneLoaded(int scene) {
    blockBundleAdding = false;
    if (scene != static_cast<int>(Scenes::Menu) || Assistant::LastScene == static_cast<int>(Scenes::HeavyObjects))
        return;
    UpdateActiveBundles();
    PushPopups();
}
void IAPBundleManager::OnTabOpened(Tab tab) {
    if (tab == Tab::Menu && !blockBundleAdding) PushPopups();
    blockBundleAdding = tab == Tab::Shop;
}

void IAPBundleManager::PushPopups() {
    const IAPBundleModel& model = iapBundleModel;
    for (const NamedBundle& each : std::views::reverse(model.AboutToBeActiveBundles)) PushPopup(each.Product, true);
    for (const NamedBundle& each : std::views::reverse(model.QueuedBundlePopups)) PushPopup(each.Product, false);
}

void IAPBundleManager::PushPopup(const std::string& product, bool isNew) {
    MenuPopupQueue::Add(
        {shopBundlePopupTemplate, [this, product, isNew](Ref<UIPopup> popup) { ShowBundle(product, isNew, popup); },
         product, [this, product, isNew] { return isNew ? MayBecomeActive(product) : IsActive(product); }},
        {product});
}

/// The day of a new one begins now.
void IAPBundleManager::ShowBundle(const std::string& product, bool isNew, Ref<UIPopup> popup) {
    RemoveProduct(isNew ? iapBundleModel.AboutToBeActiveBundles : iapBundleModel.QueuedBundlePopups, product);
    std::optional<DateTime> end;
    if (isNew) {
        end = DateTime::Now().AddSeconds(debugBoosterBundles ? kSecondsPerMinute : kSecondsPerDay);
        iapBundleModel.ActiveBundles.push_back({product, end});
        OnNewBundleAdded.Raise({product, end});
    }
    popup.As<ShopBundlePopup>()->Initialize(GetBundleData(product)->product, end, true);
}

// --- bought

/// Also one whose time ran out while the player paid.
void IAPBundleManager::OnWillPurchase(const ProductData& bought) {
    if (!taskFinished) return;
    for (const BundleData& each : bundleData) {
        const ProductData* usual = IAPManager::Instance()->GetProductData(each.product);
        bool isBought =
            usual && (usual->product == bought.product || usual->offerProductIdentifier == bought.productIdentifier);
        std::string product(NameOf(each.product));
        if (!isBought || HasProduct(iapBundleModel.PurchasedBundles, product)) continue;
        RemoveProduct(iapBundleModel.ActiveBundles, product);
        iapBundleModel.PurchasedBundles.push_back({product});
        OnBundlePurchased.Raise(usual->productIdentifier);
    }
}

// --- offers

void IAPBundleManager::AddOffer(ProductsIAP product, DateTime end) {
    std::string name(NameOf(product));
    RemoveProduct(iapBundleModel.ActiveOffers, name);
    iapBundleModel.ActiveOffers.push_back({name, end});
    OnNewOffer.Raise({name, end});
}

std::optional<DateTime> IAPBundleManager::OfferEnd(ProductsIAP product) const {
    for (const ActiveOffer& each : iapBundleModel.ActiveOffers) {
        if (each.Product == NameOf(product))
            return DateTime::Now() < each.OfferEndDate ? std::optional(each.OfferEndDate) : std::nullopt;
    }
    return {};
}

void IAPBundleManager::FollowOffer(Component& owner, ProductsIAP product, Ref<Label> timeLeft,
                                   std::function<void(bool)> show) const {
    Ref<TimerDateTime> timer = owner.object->Add<TimerDateTime>();
    timer->ShowOn(timeLeft);
    auto check = [this, product, timer, show = std::move(show)] {
        std::optional<DateTime> end = OfferEnd(product);
        if (end) timer->CountTo(end);
        show(end.has_value());
    };
    timer->onTimerExpired.Add(For(&owner, check));
    OnNewOffer.Add(For(&owner, [product, check](const ActiveOffer& offer) {
        if (offer.Product == NameOf(product)) check();
    }));
    check();
}

// --- reminders

namespace {

/// When it isn't sold any more, or not at this price; empty if nothing ends.
std::optional<DateTime> EndOf(ProductsIAP product) {
    for (const IAPBundleManager::ActiveBundle& each : IAPBundleManager::Instance()->ActiveBundles()) {
        if (each.Product == NameOf(product))
            return each.ExpiresAt ? each.ExpiresAt : IAPBundleManager::Instance()->OfferEnd(product);
    }
    return {};
}

}  // namespace

void IAPBundleNotifications::OnStarted() {
    auto remind = For(this, [this](const auto&...) { Remind(false); });
    NotificationManager::OnPermissionChange.Add(For(this, [this](bool isAllowed) { Remind(isAllowed); }));
    IAPBundleManager::OnInitialized.Add(remind);
    IAPBundleManager::OnNewBundleAdded.Add(remind);
    IAPBundleManager::OnNewOffer.Add(remind);
    IAPBundleManager::OnBundlePurchased.Add(remind);
}

/// Also takes back the reminders of what has been bought, here or on another device.
void IAPBundleNotifications::Remind(bool isAllowedNow) {
    for (const IAPBundleManager::BundleData& each : IAPBundleManager::Instance()->Bundles()) {
        std::string id = "bundle_" + std::string(NameOf(each.product)) + "_noti";
        std::optional<DateTime> end = EndOf(each.product);
        if (!end) {
            NotificationManager::Instance()->CancelNotification(id);
        } else if (isAllowedNow || !IsNearlyOver(*end)) {
            RemindOfOffer(id, *end, notiTitle, notiSubtitle, each.bundleName.Value());
        }
    }
}

}  // namespace Zandrel

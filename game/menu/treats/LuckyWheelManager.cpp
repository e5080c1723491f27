#include "game/menu/treats/LuckyWheelManager.h"

#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/goals/LimitedEventManager.h"
#include "game/foundation/Records.h"
#include "game/foundation/online/NotificationManager.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/inventory/ShowcasePopup.h"
#include "game/menu/rewards/Rewards.h"

namespace Zandrel {

COMPONENT(LuckyWheelManager);

namespace {
double Now() { return ValidatedDateProvider::DateOrFallbackDate()->ToUnix(); }
/// Its coins are gone with it, and an event that is over stays until the next start.
bool HasActiveEvent() {
    Ref<LimitedEventManager> events = LimitedEventManager::Instance();
    return events && events->ActiveEvent() && events->ActiveEvent()->IsActiveNow();
}
}  // namespace

void LuckyWheelManager::OnCreated() {
    SingletonDDOL::OnCreated();
    if (!IsInstance()) return;
    DataManager::onBeforeSavingSavefile.Add(this, &LuckyWheelManager::SaveImmediately);
    ValidatedDateProvider::onValidated.Add(this, &LuckyWheelManager::Initialize);
}

void LuckyWheelManager::Initialize() {
    if (isInitialized || !ValidatedDateProvider::HasDate()) return;
    model = Records::Load<LuckyWheelModel>(DataManagerKeys::LUCKY_WHEEL_SYSTEM);
    for (StackableSpinTimer* timer : {&freeSpinTimer, &adSpinTimer}) {
        auto stored = model.TimerStates.find(timer->Id());
        timer->Load(stored == model.TimerStates.end() ? nullptr : &stored->second);
        timer->UpdateTimer(Now());
    }
    isInitialized = true;
}

void LuckyWheelManager::SaveImmediately() {
    if (!isInitialized) return;
    for (const StackableSpinTimer* timer : {&freeSpinTimer, &adSpinTimer})
        model.TimerStates[timer->Id()] = timer->State();
    Records::Save(model, DataManagerKeys::LUCKY_WHEEL_SYSTEM);
}

void LuckyWheelManager::OnFrame() {
    if (!isInitialized || !ValidatedDateProvider::HasDate()) return;
    freeSpinTimer.UpdateTimer(Now());
    adSpinTimer.UpdateTimer(Now());
}

const std::vector<PieceFeatures>& LuckyWheelManager::CurrentPieces() const {
    if (model.HasClaimedWeapon)
        return HasActiveEvent() ? ActiveEventPiecesOfWheelWithoutWeapon : PiecesOfWheelWithoutWeapon;
    return HasActiveEvent() ? ActiveEventPiecesOfWheel : PiecesOfWheel;
}

CategoryIcons LuckyWheelManager::IconsOf(RewardType type) const {
    for (const CategoryIcons& each : categoryIcons) {
        if (each.category == type) return each;
    }
    Ref<LimitedEventData> event = LimitedEventManager::Instance()->ActiveEvent();  // it may end while the wheel turns
    Ref<Picture> coin = event ? event->CurrencySprite() : nullptr;
    return {type, coin, coin};
}

// --- a spin

std::optional<LuckyWheelManager::Prize> LuckyWheelManager::Spin(bool free) {
    StackableSpinTimer& timer = free ? freeSpinTimer : adSpinTimer;
    if (!isInitialized || !timer.HasStacks()) return {};
    timer.UseStack(Now());
    CLogger::Log(
        fmt::format("Used {} spin. Remaining: {}/{}", free ? "free" : "ad", timer.CurrentStacks(), timer.MaxStacks()));
    if (free) ScheduleFreeSpinFullNotification();
    size_t piece = GetRewardIndex();
    Prize prize{piece, Pay(CurrentPieces().at(piece))};
    DataManager::SaveSavefile();
    return prize;
}

size_t LuckyWheelManager::GetRewardIndex() const {
    float drawn = Random::Float(0, 100), sum = 0;
    const std::vector<PieceFeatures>& pieces = CurrentPieces();
    for (size_t i = 0; i < pieces.size(); i++) {
        sum += static_cast<float>(pieces[i].rewardChance);
        if (sum > drawn) return i;
    }
    return pieces.size() - 1;
}

Rewards::Paid LuckyWheelManager::Pay(const PieceFeatures& piece) {
    RewardType type = piece.rewardCategory;
    if (type != RewardType::LuckyWheelWeapon) return Rewards::Pay(type, Rewards::Scaled(type, piece.rewardAmount));
    luckyWheelWeapon->SaveAsUnlocked();
    model.HasClaimedWeapon = true;  // there is only one
    CLogger::Log("Lucky Wheel weapon claimed! Wheel updated with new pieces.");
    return {type, 1};
}

Ref<UIPopup> LuckyWheelManager::Show(const Prize& prize) const {
    return prize.paid.type == RewardType::LuckyWheelWeapon
               ? ShowcasePopup::Open(luckyWheelWeapon->GetDefaultWeaponCustomization())
               : Rewards::Show({prize.paid});
}

void LuckyWheelManager::ScheduleFreeSpinFullNotification() {
    constexpr const char* kId = "luckywheel_full_free_spins";
    NotificationManager::Instance()->CancelNotification(kId);
    double left = freeSpinTimer.GetSecondsUntilFull(Now());
    if (left > 0)
        NotificationManager::Instance()->ScheduleNotification(kId, notificationTitle.Value(),
                                                              notificationSubtitle.Value(), left);
}

}  // namespace Zandrel

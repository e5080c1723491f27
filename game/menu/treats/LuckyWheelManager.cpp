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
double Now() { return ValidatedDateProvider::DateOrFallbackDate().ToUnix(); }
bool HasActiveEvent() { return LimitedEventManager::Instance() && LimitedEventManager::Instance()->ActiveEvent(); }
}  // namespace

void LuckyWheelManager::OnCreated() {
    Singleton::OnCreated();
    DataManager::onBeforeSavingSavefile.Add(this, &LuckyWheelManager::SaveImmediately);
    LimitedEventManager::onEventStarted.Add(this, &LuckyWheelManager::OnEventChanged);
    LimitedEventManager::onEventEnded.Add(this, &LuckyWheelManager::OnEventChanged);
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
    onInitialized.Raise();
}

void LuckyWheelManager::SaveImmediately() {
    if (!isInitialized) return;
    for (const StackableSpinTimer* timer : {&freeSpinTimer, &adSpinTimer})
        model.TimerStates[timer->Id()] = timer->State();
    Records::Save(model, DataManagerKeys::LUCKY_WHEEL_SYSTEM);
}

void LuckyWheelManager::OnFrame() {
    if (!isInitialized || IsSpinning || !ValidatedDateProvider::HasDate()) return;
    int before = freeSpinTimer.CurrentStacks() + adSpinTimer.CurrentStacks();
    freeSpinTimer.UpdateTimer(Now());
    adSpinTimer.UpdateTimer(Now());
    if (freeSpinTimer.CurrentStacks() + adSpinTimer.CurrentStacks() != before) onSpinsChanged.Raise();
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
    Ref<Picture> coin = HasActiveEvent() ? LimitedEventManager::Instance()->ActiveEvent()->CurrencySprite() : nullptr;
    return {type, coin, coin, 1};
}

// --- a spin

std::optional<size_t> LuckyWheelManager::StartSpin(bool free) {
    StackableSpinTimer& timer = free ? freeSpinTimer : adSpinTimer;
    if (!isInitialized || IsSpinning || !timer.HasStacks()) return {};
    timer.UseStack(Now());
    if (free) ScheduleNotification();
    SaveImmediately();
    onSpinsChanged.Raise();
    float drawn = Random::Float(0, 100), sum = 0;
    const std::vector<PieceFeatures>& pieces = CurrentPieces();
    for (size_t i = 0; i < pieces.size(); i++) {
        sum += static_cast<float>(pieces[i].rewardChance);
        if (sum > drawn) return i;
    }
    return pieces.size() - 1;
}

Ref<UIPopup> LuckyWheelManager::ClaimReward(size_t index) {
    const PieceFeatures piece = CurrentPieces()[index];
    if (piece.rewardCategory != RewardType::LuckyWheelWeapon) {
        Ref<UIPopup> popup =
            Rewards::PayAndShow(piece.rewardCategory, Rewards::Scaled(piece.rewardCategory, piece.rewardAmount));
        DataManager::SaveSavefile();
        return popup;
    }
    luckyWheelWeapon->SaveAsUnlocked();
    model.HasClaimedWeapon = true;
    DataManager::SaveSavefile();
    onWheelRecreated.Raise();
    Ref<WeaponUnlockedPopup> popup =
        DisplayManager::Instance()->CreatePopup<WeaponUnlockedPopup>(PopupsUI::Type::Unlocked);
    if (popup)
        popup->Initialize(luckyWheelWeapon->GetDefaultWeaponCustomization(), true,
                          WeaponUnlockedPopup::Type::WeaponUnlocked);
    return popup;
}

void LuckyWheelManager::ScheduleNotification() {
    constexpr const char* kId = "luckywheel_full_free_spins";
    NotificationManager::Instance()->CancelNotification(kId);
    double left = freeSpinTimer.SecondsUntilFull(Now());
    if (left > 0)
        NotificationManager::Instance()->ScheduleNotification(kId, notificationTitle.Value(),
                                                              notificationSubtitle.Value(), left);
}

}  // namespace Zandrel

#include "game/menu/rewards/CurrencyRewardPopup.h"

#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/Assistant.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/widgets/FlyTo.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/rewards/BalancesRow.h"
#include "game/menu/rewards/LevelUpPopup.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(CurrencyRewardPopup);

// --- set-up

Ref<CurrencyRewardPopup> CurrencyRewardPopup::Initialize(bool mayBeDoubled) {
    duplicatable = mayBeDoubled;
    closeButton->object->SetActive(mayBeDoubled);  // else it closes by itself
    SetRows();
    UpdateLayout();
    Sounds()->PlayAudioClips(rewardSounds);
    sparklingLoopHandle = Sounds()->LoopAudioClip(sparklingSound);
    return this;
}

void CurrencyRewardPopup::SetRows() {
    gold = {goldRewardBadge, goldLabel, goldParticles};
    xp = {xpRewardBatch, xpLabel, xpParticles};
    specialXp = {specialXpRewardBatch, specialXpLabel, specialXpParticles};
    token = {tokenRewardBatch, tokenLabel, tokenParticles};
}

void CurrencyRewardPopup::OnDisposed() {
    if (Sounds()) sparklingLoopHandle = Sounds()->RemoveAndInvalidate(sparklingLoopHandle);
}

// --- the rewards

Ref<CurrencyRewardPopup> CurrencyRewardPopup::SetGold(int amount, int startCount) {
    ShowBalance(gold, BalancesRow::Gold(), GoldManager::Instance()->Value() - amount, amount, startCount);
    return this;
}
Ref<CurrencyRewardPopup> CurrencyRewardPopup::SetAbilityToken(int amount, int startCount) {
    ShowBalance(token, BalancesRow::AbilityTokens(), AbilityTokenManager::Instance()->Value() - amount, amount,
                startCount);
    return this;
}
Ref<CurrencyRewardPopup> CurrencyRewardPopup::SetXP(int amount, int initialLevel, int initialXP, int startCount) {
    ShowLevel(xp, BalancesRow::Level(), amount, initialLevel, initialXP, startCount);
    return this;
}
Ref<CurrencyRewardPopup> CurrencyRewardPopup::SetSpecialXP(int amount, int initialLevel, int initialXP,
                                                           int startCount) {
    ShowLevel(specialXp, BalancesRow::SpecialLevel(), amount, initialLevel, initialXP, startCount);
    return this;
}

void CurrencyRewardPopup::ShowBalance(Row& row, Ref<CurrencyDisplay> display, int before, int amount, int startCount) {
    row.amount = amount;
    DisplayManager::Instance()->UpdateAdditionalOverlay(this, false);
    display->FreezeDisplay(before, this);
    CountRewardLabel(row.label, startCount, startCount + amount, &row == &token || xp.amount <= 0);
    UpdateLayout();
    UpdateParticleColor();
    display->onCountCompleted.Add(this, &CurrencyRewardPopup::PopupCompleted);
    FlyTo(this, particleAttractorTemplate, row.particles, display->GetAttractionTarget(), [this, display] {
        display->PlayAttractionEffect();
        display->UnfreezeDisplay(this);
        if (xp.amount <= 0) TryShowDuplicateButton();
    });
}

void CurrencyRewardPopup::ShowLevel(Row& row, Ref<LevelDisplay> display, int amount, int initialLevel, int initialXP,
                                    int startCount) {
    row.amount = amount;
    DisplayManager::Instance()->UpdateAdditionalOverlay(this, false);
    display->StartAnimationMode(initialLevel, initialXP, true, this);
    CountRewardLabel(row.label, startCount, startCount + amount, gold.amount <= 0);
    UpdateLayout();
    UpdateParticleColor();
    const LevelTrack* track = &row == &xp ? static_cast<const LevelTrack*>(PlayerLevelManager::Instance().Get())
                                          : SpecialLevelManager::Instance().Get();
    display->onAnimationLevelUp.Add(For(this, [this, display, track] { OnAnimationLevelUp(display, *track); }));
    display->onAnimationCompleted.Add(For(this, [this] {
        if (!weaponUnlocked) TryShowDuplicateButton();
        PopupCompleted();
    }));
    FlyTo(this, particleAttractorTemplate, row.particles, display->GetAttractionTarget(),
          [this, display] { display->AnimateToCurrentLevel(this); });
}

void CurrencyRewardPopup::CountRewardLabel(Ref<Label> label, int from, int to, bool withSounds) {
    constexpr float kPunch = 0.4f, kPunchSeconds = 0.4f;
    if (withSounds) {
        ExtensionMethods::InvokeActionLoop(
            this, countSoundInterval, [this] { Sounds()->PlayAudioClip(countSoundEffect); }, countDuration);
    }
    auto show = [label](int value) { Write(label, "+" + ExtensionMethods::FormatWithSeparators(value)); };
    show(from);
    ChangeValue(label, from, to, countDuration, show).OwnedBy(this).Then(For(this, [this, label, withSounds] {
        PunchScale(label->object, {kPunch, kPunch}, kPunchSeconds);
        if (withSounds) Sounds()->PlayAudioClip(countCompletedSoundEffect);
    }));
}

// --- how they stand

void CurrencyRewardPopup::UpdateLayout() {
    auto place = [](Row& row, bool shown, float y) {
        row.badge->SetActive(shown);
        row.badge->SetLocalPosition({row.badge->LocalPosition().x, y});
    };
    // The first of two stands above the other.
    bool hasGold = gold.amount > 0, two = hasGold && (token.amount > 0 || xp.amount > 0);
    place(token, token.amount > 0, two ? twoElementsYOffset : singleElementYPos);
    place(xp, xp.amount > 0 && token.amount <= 0, two ? twoElementsYOffset : singleElementYPos);
    place(specialXp, specialXp.amount > 0 && !hasGold && xp.amount <= 0, singleElementYPos);
    place(gold, hasGold, two ? -twoElementsYOffset : singleElementYPos);
}

void CurrencyRewardPopup::UpdateParticleColor() {
    Colour one = token.amount > 0  ? tokenParticleColor
                 : xp.amount > 0   ? xpParticleColor
                 : gold.amount > 0 ? goldParticleColor
                                   : specialXpParticleColor;
    bool mixed = token.amount <= 0 && xp.amount > 0 && gold.amount > 0;
    Assistant::SetParticleColor(energySpread, Colour{}, mixed ? goldParticleColor : one);
    Assistant::SetParticleColor(stars, mixed ? xpParticleColor : Colour{}, mixed ? goldParticleColor : one);
    Assistant::SetGlowColor(glow, one);
}

// --- levels on the way

void CurrencyRewardPopup::OnAnimationLevelUp(Ref<LevelDisplay> display, const LevelTrack& track) {
    Ref<WeaponData> weapon = track.GetWeaponUnlockAtLevel(display->AnimationCurrentLevel());
    if (!weapon || !display->IsHeldBy(this)) return;
    weaponUnlocked = true;
    display->PauseAnimation(true);
    Ref<LevelUpPopup> levelUp = DisplayManager::Instance()->CreatePopup(levelUpPopupTemplate)->Initialize(weapon);
    levelUp->onPopupDestroyed.Add(For(this, [this, display] { OnLevelUpPopupDestroyed(display); }));
}

void CurrencyRewardPopup::OnLevelUpPopupDestroyed(Ref<LevelDisplay> display) {
    Close();
    popupCompleted = true;
    display->ForceAnimationComplete(this);
    OnPopupCompleted.Raise();
    OnLevelUpPopupDestroyedEvent.Raise();
}

// --- the end

void CurrencyRewardPopup::PopupCompleted() {
    if (std::exchange(popupCompleted, true) || duplicatable) return;
    // At the beginning of a frame: what waits for it comes up in the same one.
    auto close = [self = Ref(this)] {
        if (self) self->CloseButtonClicked();
    };
    ExtensionMethods::CallAfterDelay(this, [close] { MainThread::Post(close); }, delayAfterCompletion);
}

void CurrencyRewardPopup::CloseButtonClicked() {
    OnPopupCompleted.Raise();
    Close();
}

void CurrencyRewardPopup::TryShowDuplicateButton() {
    constexpr float kMoves = 0.1f;
    if (std::exchange(tryShowDuplicateButtonTriggered, true) || !duplicatable) return;
    duplicateButton->object->SetActive(true);
    closeButton->SetEnabled(true);
    std::vector<Row*> shown;
    for (Row* row : {&gold, &xp, &specialXp, &token}) {
        if (row->amount > 0) shown.push_back(row);
    }
    Vec2 place = duplicateButton->object->LocalPosition();
    duplicateButton->object->SetLocalPosition(
        {place.x, shown.size() == 1 ? -twoElementsYOffset : twoCurrenciesDuplicateBtnYPos});
    if (shown.size() != 1) return;
    Ref<Object> badge = shown.front()->badge;
    MoveLocalTo(badge, {badge->LocalPosition().x, twoElementsYOffset}, kMoves);
}

// --- paid, and once more for an advertisement

void CurrencyRewardPopup::Add(const Rewards::Paid& paid, int startCount) {
    if (paid.amount <= 0) return;
    switch (paid.type) {
        case RewardType::Gold: SetGold(paid.amount, startCount); break;
        case RewardType::AbilityToken: SetAbilityToken(paid.amount, startCount); break;
        case RewardType::SpecialXP: SetSpecialXP(paid.amount, paid.level, paid.xp, startCount); break;
        default: SetXP(paid.amount, paid.level, paid.xp, startCount);
    }
}

void CurrencyRewardPopup::DuplicateButtonClicked() {
    std::vector<std::pair<RewardType, int>> rewards{{RewardType::XP, xp.amount},
                                                    {RewardType::SpecialXP, specialXp.amount},
                                                    {RewardType::Gold, gold.amount},
                                                    {RewardType::AbilityToken, token.amount}};
    std::erase_if(rewards, [](const auto& each) { return each.second <= 0; });
    AdManager::Instance()->RewardedAds()->TryShowAd(
        RewardedAdTypes::DoubleReward, [rewards, currencies = GetDoubledCurrencies(), self = Ref(this)] {
            std::vector<Rewards::Paid> more;
            for (auto [type, amount] : rewards) more.push_back(Rewards::Pay(type, amount));
            Analytics::LogCustomEvent("double_reward", {{"currencies", currencies}});
            self ? self->ShowDoubled(more) : void(Rewards::Show(more, false));
        });
}

std::string CurrencyRewardPopup::GetDoubledCurrencies() const {
    if (gold.amount > 0) return xp.amount > 0 ? "GoldXP" : token.amount > 0 ? "GoldAbility" : "Gold";
    return xp.amount > 0 ? "XP" : token.amount > 0 ? "Ability" : specialXp.amount > 0 ? "SpecialXP" : "UNKOWN";
}

void CurrencyRewardPopup::ShowDoubled(const std::vector<Rewards::Paid>& more) {
    Close();
    OnDoubled.Raise();
    Ref<CurrencyRewardPopup> doubled =
        DisplayManager::Instance()->CreatePopup<CurrencyRewardPopup>(PopupsUI::Type::CurrencyReward)->Initialize(false);
    doubled->onPopupDestroyed.Add(Always([completed = OnPopupCompleted] { completed.Raise(); }));
    for (const Rewards::Paid& each : more) doubled->Add(each, each.amount);
}

}  // namespace Zandrel

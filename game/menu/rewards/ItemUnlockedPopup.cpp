#include "game/menu/rewards/ItemUnlockedPopup.h"

#include "game/collection/TierData.h"
#include "game/collection/balances/Currencies.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/Assistant.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/ads/AdManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ItemUnlockedPopup);

namespace {

constexpr RewardType kBoosters[] = {RewardType::LuckyOneBooster, RewardType::BlackBusterBooster,
                                    RewardType::ComboLordBooster};

void Give(RewardType type, int amount) {
    if (type == RewardType::AllBoosters) {
        for (RewardType each : kBoosters) Give(each, amount);
    } else if (Ref<CurrencyBalance> balance = CurrencyBalance::Of(type)) {
        balance->AddValue(amount, true);
    }
}

std::string NameInStatistics(RewardType type) {
    switch (type) {
        case RewardType::LuckyOneBooster: return "Lucky One Booster";
        case RewardType::BlackBusterBooster: return "Black Buster Booster";
        case RewardType::ComboLordBooster: return "Combo Lord Booster";
        case RewardType::AllBoosters: return "All Boosters";
        default: return "UNKOWN-2";
    }
}

}  // namespace

void ItemUnlockedPopup::OnCreated() {
    UIPopup::OnCreated();
    sparklingLoopHandle = Sounds()->LoopAudioClip(sparklingSound);
    stars->object->SetActive(false);
    collectButton->SetActive(false);
}
void ItemUnlockedPopup::OnDisposed() {
    if (Sounds()) sparklingLoopHandle = Sounds()->RemoveAndInvalidate(sparklingLoopHandle);
}

Ref<ItemUnlockedPopup> ItemUnlockedPopup::Initialize(RewardType type, int amount, bool duplicatable) {
    rewardTypeClaimed = type;
    rewardAmount = amount;
    isDuplicatable = duplicatable;
    auto found = std::find_if(rewardTypeSprites.begin(), rewardTypeSprites.end(),
                              [type](const RewardTypeData& each) { return each.type == type; });
    if (found == rewardTypeSprites.end()) throw ProgramError("no picture for this reward");
    item->picture = found->sprite;
    if (found->badgeSprite) amountBadge->picture = found->badgeSprite;
    item->object->SetSize(item->object->GetRectangle().size * found->sizeMultiplier);
    LanguageTextFixer::SetTextLanguageAware(amountLabel, "+" + std::to_string(amount));
    LanguageTextFixer::SetTextLanguageAware(nameLabel, found->amountSuffix.Value());
    if (Ref<TierData> tier = found->tierData) {
        Assistant::SetParticleColor(energySpread, Colour{}, tier->Color());
        Assistant::SetParticleColor(stars, Colour{}, tier->Color());
        Assistant::SetParticleColor(highlight, tier->HighlightColor());
        glow->colour = tier->Color().WithAlpha(glow->colour.a);
    }
    return this;
}

void ItemUnlockedPopup::PlayFlipSound() {
    constexpr float kLouder = 0.05f;
    Sounds()->PlayAudioClip(flipSound, soundVolume);
    soundVolume += kLouder;
}

void ItemUnlockedPopup::OnPopupCompleted() {
    if (!std::exchange(isClosing, true)) Sounds()->PlayAudioClips(rewardSoundEffects);
    stars->object->SetActive(true);
    ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            collectButton->SetActive(!isDuplicatable);
            duplicateButton->object->SetActive(isDuplicatable);
            closeButton->object->SetActive(isDuplicatable);
        },
        collectButtonDelay);
}

void ItemUnlockedPopup::CloseButtonClicked() {
    isClosing = true;
    OnPopupCompletedEvent.Raise();
    Close();
}

Ref<ItemUnlockedPopup> ItemUnlockedPopup::Pay(RewardType type, int amount, bool duplicatable) {
    Give(type, amount);
    return DisplayManager::Instance()
        ->CreatePopup<ItemUnlockedPopup>(PopupsUI::Type::ItemUnlocked)
        ->Initialize(type, amount, duplicatable);
}

// --- once more for an advertisement

void ItemUnlockedPopup::DuplicateButtonClicked() {
    AdManager::Instance()->RewardedAds()->TryShowAd(RewardedAdTypes::DoubleReward, For(this, [this] { AdReward(); }));
}

void ItemUnlockedPopup::AdReward() {
    Close();
    OnDoubled.Raise();
    Analytics::LogCustomEvent("double_reward", {{"currencies", NameInStatistics(rewardTypeClaimed)}});
    Give(rewardTypeClaimed, rewardAmount);
    Ref<ItemUnlockedPopup> doubled =
        DisplayManager::Instance()->CreatePopup<ItemUnlockedPopup>(PopupsUI::Type::ItemUnlocked);
    doubled->Initialize(rewardTypeClaimed, 2 * rewardAmount, false);
    doubled->onPopupDestroyed.Add(Always([completed = OnPopupCompletedEvent] { completed.Raise(); }));
}

}  // namespace Zandrel

#include "game/menu/rewards/ItemUnlockedPopup.h"

#include "game/collection/TierData.h"
#include "game/foundation/Analytics.h"
#include "game/foundation/Assistant.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/rewards/Rewards.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ItemUnlockedPopup);

namespace {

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

const ItemUnlockedPopup::RewardTypeData* ItemUnlockedPopup::DataOf(RewardType type) const {
    auto found = std::ranges::find(rewardTypeSprites, type, &RewardTypeData::type);
    return found == rewardTypeSprites.end() ? nullptr : &*found;
}

Ref<ItemUnlockedPopup> ItemUnlockedPopup::Initialize(RewardType type, int amount, bool duplicatable) {
    rewardTypeClaimed = type;
    rewardAmount = amount;
    isDuplicatable = duplicatable;
    const RewardTypeData* found = DataOf(type);
    if (!found) throw ProgramError("no picture for this reward");
    item->picture = found->sprite;
    if (found->badgeSprite) amountBadge->picture = found->badgeSprite;
    item->object->SetSize(item->object->GetRectangle().size * found->sizeMultiplier);
    Write(amountLabel, "+" + std::to_string(amount));
    Write(nameLabel, found->amountSuffix);
    if (Ref<TierData> tier = found->tierData) {
        Assistant::SetParticleColor(energySpread, Colour{}, tier->Color());
        Assistant::SetParticleColor(stars, Colour{}, tier->Color());
        Assistant::SetParticleColor(highlight, tier->HighlightColor());
        Assistant::SetGlowColor(glow, tier->Color());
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
    ExtensionMethods::CallAfterDelayUnscaledTime(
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

// --- once more for an advertisement

void ItemUnlockedPopup::DuplicateButtonClicked() {
    AdManager::Instance()->RewardedAds()->TryShowAd(
        RewardedAdTypes::DoubleReward, [type = rewardTypeClaimed, amount = rewardAmount, self = Ref(this)] {
            Rewards::Paid more = Rewards::Pay(type, amount);
            Analytics::LogCustomEvent("double_reward", {{"currencies", NameInStatistics(type)}});
            self ? self->ShowDoubled() : void(Rewards::Show({more}, false));
        });
}

void ItemUnlockedPopup::ShowDoubled() {
    Close();
    OnDoubled.Raise();
    Ref<ItemUnlockedPopup> doubled =
        DisplayManager::Instance()->CreatePopup<ItemUnlockedPopup>(PopupsUI::Type::ItemUnlocked);
    doubled->Initialize(rewardTypeClaimed, 2 * rewardAmount, false);
    doubled->onPopupDestroyed.Add(Always([completed = OnPopupCompletedEvent] { completed.Raise(); }));
}

}  // namespace Zandrel

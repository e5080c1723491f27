#include <fmt/format.h>

#include "engine/Particles.h"
#include "game/collection/WeaponPreview.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/online/KeepUpToDate.h"
#include "game/foundation/online/ValidatedDateProvider.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/widgets/ButtonDisabable.h"
#include "game/menu/DynamicSidebar.h"
#include "game/menu/ads/AdManager.h"
#include "game/menu/rewards/Rewards.h"
#include "game/menu/treats/LuckyWheelManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

namespace {
constexpr float kPiece = 45, kPointer = 90;  // degrees
std::string AmountOf(const PieceFeatures& piece) {
    return ExtensionMethods::FormatWithSeparators(Rewards::Scaled(piece.rewardCategory, piece.rewardAmount));
}
/// "1:02:05", "2:05", "0:59"
std::string FormatTime(double seconds) {
    int left = static_cast<int>(seconds), hours = left / 3600, minutes = left / 60 % 60;
    return hours > 0 ? fmt::format("{}:{:02}:{:02}", hours, minutes, left % 60)
                     : fmt::format("{}:{:02}", minutes, left % 60);
}
}  // namespace

class PieceObject : public Component {
public:
    void SetValues(const PieceFeatures& piece) {
        CategoryIcons icons = LuckyWheelManager::Instance()->IconsOf(piece.rewardCategory);
        backgroundImage->picture = piece.backgroundSprite;
        backgroundShine->SetEnabled(piece.enableShine);
        WeaponPreview::Show(icons.rewardIcon, icons.rewardIconAnimation, rewardIcon, rewardIconAnimator);
        rewardIconScaleContainer->SetScale(icons.iconScale);
        rewardIconScaleContainer->SetAnchoredPosition(iconPlace + icons.iconPositionOffset);
        Write(rewardAmount, piece.rewardAmount > 1 ? AmountOf(piece) : "");
    }

protected:
    void OnCreated() override { iconPlace = rewardIconScaleContainer->AnchoredPosition(); }

private:
    Ref<Image> backgroundImage;
    Ref<Shine> backgroundShine;
    Ref<Image> rewardIcon;
    Ref<Animator> rewardIconAnimator;
    Ref<Object> rewardIconScaleContainer;
    Ref<Label> rewardAmount;
    EDITOR_FIELDS(PieceObject, Component, backgroundImage, backgroundShine, rewardIcon, rewardIconAnimator,
                  rewardIconScaleContainer, rewardAmount)
    Vec2 iconPlace;
};
COMPONENT(PieceObject);

/// The pointer is knocked by every piece that passes it.
class Stopper : public Component {
public:
    void Knock() {
        constexpr float kBack = 25, kAway = 0.03f, kReturn = 0.12f;
        KillTweens(object);
        TurnTo(object, kBack, kAway).Then(For(this, [this] { TurnTo(object, 0, kReturn); }));
    }

private:
    EDITOR_FIELDS(Stopper, Component)
};
COMPONENT(Stopper);

/// The wheel with its two buttons. While it turns, nothing else can be pressed.
class LuckyWheelOverview : public Component {
public:
    void Reconnect() { ValidatedDateProvider::Instance()->FetchValidDate(true, true, true); }

protected:
    void OnStarted() override {
        freeSpinButton->GetButton()->onClick.Add(this, &LuckyWheelOverview::OnFreeSpinButtonClicked);
        adSpinButton->GetButton()->onClick.Add(this, &LuckyWheelOverview::OnAdSpinButtonClicked);
        for (size_t i = 0; i < Manager()->CurrentPieces().size(); i++) {
            pieceObjects.push_back(Instantiate(pieceTemplate, wheelParent));
            pieceObjects.back()->object->SetLocalAngle(kPiece * static_cast<float>(i));
        }
        KeepUpToDate(this, &LuckyWheelOverview::ShowPieces);
    }
    void OnFrame() override {
        bool online = ValidatedDateProvider::HasDate() && Manager()->IsInitialized();
        noConnectionOverlay->SetActive(!online);
        Show(Manager()->FreeSpinTimer(), freeSpinButton, freeStackText, freeTimerText, online);
        Show(Manager()->AdSpinTimer(), adSpinButton, adStackText, adTimerText, online);
    }
    void OnDisposed() override {
        for (const AudioPlaybackHandle& each : playingConfettiAudioHandles) {
            if (Sounds()) Sounds()->TryRemove(each);
        }
    }

private:
    struct SoundData {
        Ref<Sound> clip;
        float volume = 1;
        RECORD_FIELDS(SoundData, clip, volume)
    };
    static Ref<LuckyWheelManager> Manager() { return LuckyWheelManager::Instance(); }

    void Show(const StackableSpinTimer& timer, Ref<ButtonDisabable> button, Ref<Label> stacks, Ref<Label> countdown,
              bool online) {
        double left = online ? timer.SecondsUntilNext(ValidatedDateProvider::Date()->ToUnix()) : 0;
        bool enabled = online && timer.HasStacks() && !isSpinning;
        if (enabled == button->IsDisabled()) enabled ? button->EnableButton() : button->DisableButton();
        Write(stacks, std::to_string(timer.CurrentStacks()) + "/" + std::to_string(timer.MaxStacks()));
        countdown->object->Parent()->SetActive(left > 0);
        Write(countdown, FormatTime(left));
    }

    /// A wheel that turns first stops at the piece that was drawn from it. One with other pieces begins anew.
    void ShowPieces() {
        if (isSpinning || Manager()->CurrentPieces().empty()) return;
        const std::vector<PieceFeatures>* current = &Manager()->CurrentPieces();
        bool isAnother = std::exchange(pieces, current) != current;
        for (size_t i = 0; i < pieces->size(); i++) pieceObjects.at(i)->SetValues((*pieces)[i]);
        Turn(isAnother ? RestingAngle(pieces->size() - 1) : wheelParent->LocalAngle());
    }

    static float RestingAngle(size_t piece) { return kPointer - kPiece * static_cast<float>(piece); }
    /// Also says which piece is under the pointer.
    void Turn(float angle) {
        wheelParent->SetLocalAngle(angle);
        int count = static_cast<int>(pieces->size()),
            number = static_cast<int>(std::lround((kPointer - angle) / kPiece));
        if (std::exchange(underPointer, number) != number) stopper->Knock();
        const PieceFeatures& piece = (*pieces)[static_cast<size_t>((number % count + count) % count)];
        rewardImageHeader->picture = Manager()->IconsOf(piece.rewardCategory).rewardIcon;
        Write(rewardAmountHeader, AmountOf(piece));
    }

    void OnAdSpinButtonClicked() {
        if (!Manager()->AdSpinTimer().HasStacks() || isSpinning) return;
        AdManager::Instance()->RewardedAds()->TryShowAd(RewardedAdTypes::LuckyWheelSpin, [self = Ref(this)] {
            CLogger::Log("Ad watched successfully!");
            if (self) self->ShowPieces();  // those that are drawn from
            std::optional<LuckyWheelManager::Prize> prize = Manager()->Spin(false);
            if (!prize) return;
            if (self && !self->isSpinning) {
                self->TurnWheel(*prize);
            } else {
                Manager()->Show(*prize);
            }
        });
    }
    void OnFreeSpinButtonClicked() {
        if (isSpinning) return;
        ShowPieces();  // those that are drawn from
        if (std::optional<LuckyWheelManager::Prize> prize = Manager()->Spin(true)) TurnWheel(*prize);
    }

    Routine TurnWheel(LuckyWheelManager::Prize prize) {
        constexpr float kSeconds = 4, kTurns = 7 * 360, kSoundComes = 0.4f, kMoment = 0.1f;
        SetBusy(true);
        CLogger::Log("Wheel spin started");
        ExtensionMethods::CallAfterDelay(
            this, [this] { Sounds()->PlayAudioClip(spinSound.clip, spinSound.volume); }, kSoundComes);
        float from = wheelParent->LocalAngle(), to = RestingAngle(prize.piece) - kTurns;
        for (float time = 0; time < kSeconds; time += Clock::Delta()) {
            float share = time / kSeconds;
            Turn(Lerp(from, to, share * share * share * (share * (share * 6 - 15) + 10)));
            co_await NextFrame();
        }
        Turn(RestingAngle(prize.piece));
        CLogger::Log("Wheel spin ended");
        co_await Seconds(kMoment);
        Ref<UIPopup> popup = Manager()->Show(prize);
        SetBusy(false);
        co_await Until([popup] { return !popup; });
        Celebrate(Manager()->IconsOf(prize.paid.type).confetiIcon);
    }
    void Celebrate(Ref<Picture> confetti) {
        if (confetti) confetiEffect->pictures = {confetti};
        confetiEffect->Play();
        playingConfettiAudioHandles.clear();
        for (const SoundData& sound : confettiSounds)
            playingConfettiAudioHandles.push_back(Sounds()->PlayAudioClip(sound.clip, sound.volume));
    }
    void SetBusy(bool busy) {
        isSpinning = busy;
        luckyWheelInfoButton->SetEnabled(!busy);
        for (Ref<Button> button : closeButtons) button->SetEnabled(!busy);
    }

    Ref<ButtonDisabable> freeSpinButton, adSpinButton;
    Ref<Label> freeStackText, adStackText, freeTimerText, adTimerText;
    Ref<Object> wheelParent;
    Ref<PieceObject> pieceTemplate;
    Ref<Particles> confetiEffect;
    std::vector<Ref<Button>> closeButtons;
    Ref<Button> luckyWheelInfoButton;
    Ref<Image> rewardImageHeader;
    Ref<Label> rewardAmountHeader;
    Ref<Object> noConnectionOverlay;
    SoundData spinSound;
    std::vector<SoundData> confettiSounds;
    Ref<Stopper> stopper;
    EDITOR_FIELDS(LuckyWheelOverview, Component, stopper, freeSpinButton, adSpinButton, freeStackText, adStackText,
                  freeTimerText, adTimerText, wheelParent, pieceTemplate, confetiEffect, closeButtons,
                  luckyWheelInfoButton, rewardImageHeader, rewardAmountHeader, noConnectionOverlay, spinSound,
                  confettiSounds)
    OPERATIONS(Reconnect)
    const std::vector<PieceFeatures>* pieces = nullptr;  // those on the wheel
    std::vector<Ref<PieceObject>> pieceObjects;
    std::vector<AudioPlaybackHandle> playingConfettiAudioHandles;
    int underPointer = 0;
    bool isSpinning = false;
};
COMPONENT(LuckyWheelOverview);

// --- the odds

class LuckyWheelRewardsProbabilityItem : public Component {
public:
    void Setup(const PieceFeatures& piece) {
        rewardIcon->picture = LuckyWheelManager::Instance()->IconsOf(piece.rewardCategory).rewardIcon;
        Write(amountText, AmountOf(piece));
        Write(probabilityText, std::to_string(piece.rewardChance) + "%");
    }

private:
    Ref<Image> rewardIcon;
    Ref<Label> amountText, probabilityText;
    EDITOR_FIELDS(LuckyWheelRewardsProbabilityItem, Component, rewardIcon, amountText, probabilityText)
};
COMPONENT(LuckyWheelRewardsProbabilityItem);

class LuckyWheelInfoPopup : public UIPopup {
protected:
    void OnStarted() override {
        for (size_t i = 0; i < LuckyWheelManager::Instance()->CurrentPieces().size(); i++)
            rows.push_back(Instantiate(luckyWheelRewardsProbabilityItemTemplate, luckyWheelInfoContent));
        KeepUpToDate(this, &LuckyWheelInfoPopup::ShowRewards);
    }

private:
    void ShowRewards() {
        const std::vector<PieceFeatures>& pieces = LuckyWheelManager::Instance()->CurrentPieces();
        for (size_t i = 0; i < pieces.size(); i++) rows[i]->Setup(pieces[i]);
    }
    Ref<Object> luckyWheelInfoContent;
    Ref<LuckyWheelRewardsProbabilityItem> luckyWheelRewardsProbabilityItemTemplate;
    EDITOR_FIELDS(LuckyWheelInfoPopup, UIPopup, luckyWheelInfoContent, luckyWheelRewardsProbabilityItemTemplate)
    std::vector<Ref<LuckyWheelRewardsProbabilityItem>> rows;
};
COMPONENT(LuckyWheelInfoPopup);

class LuckyWheelPopup : public UIPopup {
public:
    void ShowLuckyWheelInfo() { DisplayManager::Instance()->CreatePopup(luckyWheelInfoPopup); }

private:
    Ref<UIPopup> luckyWheelInfoPopup;
    EDITOR_FIELDS(LuckyWheelPopup, UIPopup, luckyWheelInfoPopup)
    OPERATIONS(ShowLuckyWheelInfo)
};
COMPONENT(LuckyWheelPopup);

/// Its shortcut says how many spins wait.
class LuckyWheelSidebarItem : public DynamicSidebarItem {
public:
    DynamicSidebar::ItemType Type() const override { return DynamicSidebar::ItemType::LuckyWheel; }

protected:
    void OnStarted() override {
        DynamicSidebarItem::OnStarted();
        KeepUpToDate(this, &LuckyWheelSidebarItem::ShowSpins);
    }

private:
    void ShowSpins() {
        Ref<LuckyWheelManager> wheel = LuckyWheelManager::Instance();
        int spins = wheel && ValidatedDateProvider::HasDate()
                        ? wheel->FreeSpinTimer().CurrentStacks() + wheel->AdSpinTimer().CurrentStacks()
                        : 0;
        ShowBadge(spins > 0);
        Write(amountOfSpinsAvailableText, std::to_string(spins));
    }
    Ref<Label> amountOfSpinsAvailableText;
    EDITOR_FIELDS(LuckyWheelSidebarItem, DynamicSidebarItem, amountOfSpinsAvailableText)
};
COMPONENT(LuckyWheelSidebarItem);

}  // namespace Zandrel

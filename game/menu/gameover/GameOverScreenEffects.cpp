#include "game/menu/gameover/GameOverScreenEffects.h"

#include "game/collection/WeaponData.h"
#include "game/collection/balances/GoldManager.h"
#include "game/collection/balances/TokenManagers.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/menu/rewards/BalancesRow.h"
#include "game/menu/rewards/CurrencyDisplay.h"
#include "game/menu/rewards/LevelDisplay.h"
#include "game/menu/rewards/LevelUpPopup.h"
#include "game/round/ComboCountManager.h"
#include "game/round/IngameStatsManager.h"
#include "game/round/ScoreManager.h"
#include "game/round/ride/ComboModeIngameManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(GameOverScreenEffects);

namespace {
constexpr float kNothingToCount = 0.25f, kLongestFlight = 1, kLockPause = 0.5f;
bool IsComboMode() { return GameManager::ActiveGamemode == Gamemode::ComboMode; }
}  // namespace

// --- the balances wait

void GameOverScreenEffects::OnCreated() {
    FreezeDisplays();
    highscoreLabel->SetActive(false);
    for (Ref<Label> label : {goldLabel, xpLabel, specialXpLabel, scoreLabel}) label->SetText("");
    if (IsComboMode()) xpLabel->SetColour(evolutionTextColor);
    GameOverScreen::OnStateChanged.Add(this, &GameOverScreenEffects::OnStateChanged);
    GameOverScreen::OnGameOverScreenDismiss.Add(this, &GameOverScreenEffects::OnDismiss);
}

void GameOverScreenEffects::FreezeDisplays() {
    Ref<IngameStatsManager> stats = IngameStatsManager::Instance();
    if (stats->TotalCollectedXP > 0)
        BalancesRow::Level()->StartAnimationMode(stats->GameStartLevel, static_cast<int>(stats->GameStartXP), false,
                                                 this);
    if (stats->TotalCollectedSpecialXP > 0) {
        BalancesRow::SpecialLevel()->StartAnimationMode(stats->GameStartSpecialLevel,
                                                        static_cast<int>(stats->GameStartSpecialXP), false, this);
    }
    bool isDare = static_cast<bool>(GameManager::Instance()->ActiveChallenge());  // nothing counts there
    if (GoldManager::Instance()->ValueIngame() > 0 && !isDare)
        BalancesRow::Gold()->FreezeDisplay(stats->GameStartGold, this);
    if (EvolutionTokenManager::Instance()->ValueIngame() > 0)
        BalancesRow::EvolutionTokens()->FreezeDisplay(stats->GameStartEvolutionTokens, this);
}

void GameOverScreenEffects::OnDismiss() {
    if (!DisplayManager::Instance()) return;
    BalancesRow::Level()->ForceAnimationComplete(this);
    BalancesRow::SpecialLevel()->ForceAnimationComplete(this);
}

void GameOverScreenEffects::OnDisposed() {
    if (Sounds()) Sounds()->TryRemove(countHandle);
}

// --- counting

Tween GameOverScreenEffects::Count(Ref<Label> label, const std::string& caption, int value, EffectType type) {
    auto sounds =
        std::find_if(soundData.begin(), soundData.end(), [type](const SoundData& each) { return each.type == type; });
    Ref<Sound> counting, landing;
    if (sounds != soundData.end()) counting = sounds->countSoundEffect, landing = sounds->popupSoundEffect;
    countHandle = Sounds()->LoopAudioClip(counting);
    auto show = [label, caption](int shown) { Write(label, caption + ExtensionMethods::FormatWithSeparators(shown)); };
    return ChangeValue(this, 0, value, effectDuration, show).Then(For(this, [this, label, landing] {
        PunchScale(label->object, {popupEffectScale - 1, popupEffectScale - 1}, popupEffectDuration);
        Sounds()->PlayAudioClip(landing);
        Sounds()->TryRemove(countHandle);
    }));
}

// --- the score

void GameOverScreenEffects::HideScore() {
    scoreLabel->object->SetActive(false);
    allowScoreDisplay = false;
}

void GameOverScreenEffects::OnStatAppeared(EffectType type) {
    if (type == EffectType::Score) ShowScore();
    if (type == EffectType::Gold) ShowRows();
}

Routine GameOverScreenEffects::ShowScore() {
    constexpr float kHiddenScore = 1;
    if (!allowScoreDisplay) {
        co_await Seconds(kHiddenScore);
        gameOverScreen->NextState();
        co_return;
    }
    int value = IsComboMode() ? ComboCountManager::HighestComboThisRound.Get() : ScoreManager::GetIngameScore();
    std::string caption = IsComboMode() ? bestComboL.Value() + " " : scoreL.Value() + ": ";
    if (value > 0) {
        co_await Count(scoreLabel, caption, value, EffectType::Score);
        Ref<ComboModeIngameManager> ride = ComboModeIngameManager::Instance();
        bool isRecord =
            IsComboMode() ? ride && value > ride->HighestComboBeforeRun() : ScoreManager::IsIngameScoreHighscore();
        if (isRecord) co_await ShowRecord();
    } else {
        Write(scoreLabel, caption + std::to_string(value));
    }
    gameOverScreen->NextState();
}

Routine GameOverScreenEffects::ShowRecord() {
    co_await Seconds(popupEffectDuration);
    highscoreLabel->SetActive(true);
    PunchScale(highscoreLabel, {popupEffectScale - 1, popupEffectScale - 1}, popupEffectDuration);
    Sounds()->PlayAudioClip(highscoreSoundEffect);
    animator->SetTrigger("show_record");
    constexpr float kBelowTheBadge = -60, kAboveIt = 25;
    MoveAnchoredTo(scoreLabel->object, {0, kBelowTheBadge}, highscorePopupDuration);
    MoveAnchoredTo(gameOverTransform, {0, kAboveIt}, highscorePopupDuration);
    co_await Seconds(popupEffectDuration);
}

// --- the rows

void GameOverScreenEffects::OnStateChanged(GameOverScreen::State state) {
    if (state == GameOverScreen::State::Animations) ShowRows();
}

GameOverScreenEffects::Row GameOverScreenEffects::RowOf(EffectType type) {
    Ref<IngameStatsManager> stats = IngameStatsManager::Instance();
    int gold = GoldManager::Instance()->ValueIngame(), gems = EvolutionTokenManager::Instance()->ValueIngame(),
        xp = static_cast<int>(stats->TotalCollectedXP), star = static_cast<int>(stats->TotalCollectedSpecialXP);
    if (type == EffectType::Gold) return {"show_gold", goldLabel, goldL, gold, goldAttract, BalancesRow::Gold()};
    if (type == EffectType::XP) return {"show_xp", xpLabel, xpL, xp, xpAttract, {}, BalancesRow::Level()};
    if (type == EffectType::SpecialXP)
        return {"show_special_xp", specialXpLabel, specialXpL, star, specialXpAttract, {}, BalancesRow::SpecialLevel()};
    return {"show_gems", xpLabel, evolutionTokenL, gems, evolutionTokenAttract, BalancesRow::EvolutionTokens()};
}

Routine GameOverScreenEffects::ShowRows() {
    FindLevelUps();
    co_await ShowRow(EffectType::Gold);
    co_await ShowRow(IsComboMode() ? EffectType::EvolutionToken : EffectType::XP);
    Ref<IngameStatsManager> stats = IngameStatsManager::Instance();
    bool special = stats->SpecialXpSpawningActive || stats->TotalCollectedSpecialXP > 0;
    if (special && !IsComboMode()) co_await ShowRow(EffectType::SpecialXP);
    co_await ShowLevelUps();
    if (gameOverScreen->CurrentState() <= GameOverScreen::State::Animations) gameOverScreen->NextState();
}

Routine GameOverScreenEffects::ShowRow(EffectType type) {
    Row row = RowOf(type);
    animator->SetTrigger(row.trigger);
    std::string caption = row.caption.Value() + ": ";
    if (row.value <= 0) {
        Write(row.label, caption + "0");
        co_await Seconds(kNothingToCount);
        co_return;
    }
    co_await Count(row.label, caption, row.value, type);
    // It flies to its balance, which moves when the first piece arrives.
    Ref<Object> place = World::Instantiate(
        particleAttractorTemplate, row.level ? row.level->GetAttractionTarget() : row.balance->GetAttractionTarget());
    Ref<ParticleAttractor> attractor = place->Find<ParticleAttractor>();
    attractor->particles = row.particles;
    auto isThere = std::make_shared<bool>(false);
    attractor->onAttracted.Add(Always([isThere] { *isThere = true; }));
    row.particles->Play();
    co_await UntilOr([isThere] { return *isThere; }, kLongestFlight);
    if (row.level) {
        co_await FillLevel(row.level);
    } else {
        row.balance->PlayAttractionEffect();
        row.balance->UnfreezeDisplay(this);
    }
    Destroy(place);
}

Routine GameOverScreenEffects::FillLevel(Ref<LevelDisplay> display) {
    if (display->IsLockActive()) {
        display->PlayLevelLockEffect();
        Sounds()->PlayAudioClip(levelLockedEffect);
        co_await Seconds(kLockPause);
        co_return;
    }
    auto isFull = std::make_shared<bool>(false);
    display->onAnimationCompleted.Add(For(this, [isFull] { *isFull = true; }));
    display->AnimateToCurrentLevel(this);
    co_await Until([isFull] { return *isFull; });
}

// --- new levels

/// One popup for each track, however many levels it has gained.
void GameOverScreenEffects::FindLevelUps() {
    Ref<IngameStatsManager> stats = IngameStatsManager::Instance();
    auto add = [this](LevelTrack& track, int before, Ref<LevelDisplay> display) {
        Ref<WeaponData> weapon = track.GetWeaponUnlockAtLevel(track.CurrentLevel());
        if (track.CurrentLevel() > before && weapon) levelUps.push_back({display, weapon});
    };
    add(*PlayerLevelManager::Instance(), stats->GameStartLevel, BalancesRow::Level());
    add(*SpecialLevelManager::Instance(), stats->GameStartSpecialLevel, BalancesRow::SpecialLevel());
}

Routine GameOverScreenEffects::ShowLevelUps() {
    for (size_t i = 0; i < levelUps.size(); i++) {
        LevelUp next = levelUps[i];
        Ref<LevelUpPopup> popup =
            DisplayManager::Instance()->CreatePopup(levelUpPopupTemplate)->Initialize(next.weapon);
        co_await Until([popup] { return !popup || popup->object->IsBeingDestroyed(); });
        openWeaponPath = next.weapon;
        next.display->ForceAnimationComplete(this);
    }
}

}  // namespace Zandrel

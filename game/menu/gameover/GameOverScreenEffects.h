#pragma once

#include "engine/Controls.h"
#include "engine/Particles.h"
#include "game/foundation/sound/SoundsManager.h"
#include "game/menu/gameover/GameOverScreen.h"

namespace Zandrel {

class CurrencyDisplay;
class LevelDisplay;
class LevelUpPopup;

/// Counts up what the round has earned, row by row; from each row it flies to its balance. Everything has been paid
/// already: the balances only show it late.
class GameOverScreenEffects : public Component {
public:
    enum class EffectType { Score, Gold, XP, SpecialXP, EvolutionToken };
    void OnStatAppeared(EffectType type);
    void HideScore();
    bool LevelUpPopupShown() const { return static_cast<bool>(openWeaponPath); }
    /// The weapon of the last level-up that the player has seen; empty if there was none.
    Ref<WeaponData> OpenWeaponPath() const { return openWeaponPath; }

protected:
    void OnCreated() override;
    void OnDisposed() override;

private:
    struct SoundData {
        EffectType type{};
        Ref<Sound> countSoundEffect, popupSoundEffect;
        RECORD_FIELDS(SoundData, type, countSoundEffect, popupSoundEffect)
    };
    /// One row: what it shows and where it flies.
    struct Row {
        std::string trigger;
        Ref<Label> label;
        LocalizedString caption;
        int value;
        Ref<Particles> particles;
        Ref<CurrencyDisplay> balance{};
        Ref<LevelDisplay> level{};  ///< in place of a balance
    };
    struct LevelUp {
        Ref<LevelDisplay> display;
        Ref<WeaponData> weapon;
    };

    void OnStateChanged(GameOverScreen::State state);
    void OnDismiss();
    void FreezeDisplays();
    Routine ShowRows();
    Row RowOf(EffectType type);
    Routine ShowRow(EffectType type);
    Routine ShowScore();
    Routine ShowRecord();
    Tween Count(Ref<Label> label, const std::string& caption, int value, EffectType type);
    void FindLevelUps();
    Routine ShowLevelUps();
    Routine FillLevel(Ref<LevelDisplay> display);

    Ref<Animator> animator;
    Ref<Particles> goldAttract, xpAttract, specialXpAttract, evolutionTokenAttract;
    Ref<Object> highscoreLabel, gameOverTransform;
    Ref<Label> goldLabel, scoreLabel, xpLabel, specialXpLabel;
    Ref<GameOverScreen> gameOverScreen;
    Ref<LevelUpPopup> levelUpPopupTemplate;
    Ref<Object> particleAttractorTemplate;
    float effectDuration = 1, popupEffectScale = 1.1f, popupEffectDuration = 0.3f,
          highscorePopupDuration = 0.1f;  // seconds
    std::vector<SoundData> soundData;
    Ref<Sound> levelLockedEffect, highscoreSoundEffect;
    LocalizedString goldL, xpL, specialXpL, bestComboL, scoreL, evolutionTokenL;
    Colour evolutionTextColor{188 / 255.0f, 110 / 255.0f, 254 / 255.0f, 1};
    EDITOR_FIELDS(GameOverScreenEffects, Component, animator, goldAttract, xpAttract, specialXpAttract,
                  evolutionTokenAttract, highscoreLabel, gameOverTransform, goldLabel, scoreLabel, xpLabel,
                  specialXpLabel, gameOverScreen, levelUpPopupTemplate, particleAttractorTemplate, effectDuration,
                  popupEffectScale, popupEffectDuration, highscorePopupDuration, soundData, levelLockedEffect,
                  highscoreSoundEffect, goldL, xpL, specialXpL, bestComboL, scoreL, evolutionTokenL, evolutionTextColor)

    AudioPlaybackHandle countHandle;
    std::vector<LevelUp> levelUps;
    Ref<WeaponData> openWeaponPath;
    bool allowScoreDisplay = true;
};
ENUM_NAMES(GameOverScreenEffects::EffectType, Score, Gold, XP, SpecialXP, EvolutionToken)

}  // namespace Zandrel

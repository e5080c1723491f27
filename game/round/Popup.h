#pragma once

#include "engine/Label.h"
#include "engine/Sprites.h"
#include "game/foundation/sound/SoundsManager.h"

namespace Zandrel {

class ParticleEffect;

/// Something small that rises over a box and is gone in a moment. Its animation says when it is at its height and when
/// it has ended.
class Popup : public Component {
public:
    Event<> onPeak;

    void Peak() { onPeak.Raise(); }
    /// Goes back to where it came from, once.
    void AnimationCompleted();
    virtual float GetHeight() const = 0;  ///< in world units

    // --- its pool
    virtual bool Poolable() const { return true; }
    /// Without an action it is destroyed at its end.
    void SetPoolReturnAction(std::function<void(Ref<Popup>)> action);

protected:
    /// As new again, for the next use.
    virtual void ResetPopup() { onPeak.Clear(); }

private:
    EDITOR_FIELDS(Popup, Component)
    OPERATIONS(Peak, AnimationCompleted)

    std::function<void(Ref<Popup>)> returnToPoolAction;
    bool isActivePopup = false;
};

/// A word or a number.
class TextPopup : public Popup {
public:
    void Setup(const std::string& text);
    void SetFontSize(float size);
    void SetColor(Colour colour);
    float GetHeight() const override;

protected:
    void OnCreated() override;
    void ResetPopup() override;
    Ref<Label> label;

private:
    EDITOR_FIELDS(TextPopup, Popup, label)

    float defaultFontSize = 0;
    Colour defaultColor;
};

/// Counts a combo up.
class CountPopup : public TextPopup {
public:
    void Setup(int lastCombo, int combo);

protected:
    void OnActivated() override;
    void OnDeactivated() override;
    void ResetPopup() override;

private:
    void KillCountSound();

    float countSpeed = 0.1f;  // seconds for any distance
    Ref<Sound> countSound;
    EDITOR_FIELDS(CountPopup, TextPopup, countSpeed, countSound)

    AudioPlaybackHandle countHandle;
    Tween countTween;
};

/// Of a fixed height.
class DefaultPopup : public Popup {
public:
    float GetHeight() const override { return height; }

private:
    float height = 0;
    EDITOR_FIELDS(DefaultPopup, Popup, height)
};

/// Lasts as long as its particles.
class ParticlePopup : public DefaultPopup {
protected:
    void OnActivated() override;
    void ResetPopup() override;

private:
    Ref<ParticleEffect> particleEffect;
    EDITOR_FIELDS(ParticlePopup, DefaultPopup, particleEffect)

    Routine lifetimeRoutine;
};

/// As high as its picture.
class SpritePopup : public Popup {
public:
    float GetHeight() const override;

private:
    Ref<Sprite> spriteRenderer;
    EDITOR_FIELDS(SpritePopup, Popup, spriteRenderer)
};

/// Lets the popup beside it be heard, when it comes or at its height.
class SoundPopup : public Component {
public:
    void SetSound(Ref<Sound> clip) { sound = clip; }

protected:
    void OnActivated() override;
    void OnDeactivated() override;

private:
    void Peak();
    void Play();

    Ref<Sound> sound;
    float volume = 0.5f;
    bool playSoundOnPeak = false;
    EDITOR_FIELDS(SoundPopup, Component, sound, volume, playSoundOnPeak)

    Ref<Popup> popup;
};

}  // namespace Zandrel

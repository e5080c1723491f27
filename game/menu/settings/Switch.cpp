#include "engine/Controls.h"
#include "game/Zandrel.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/GameManager.h"
#include "game/round/MusicManager.h"
#include "game/round/boxes/BoxSpawnManager.h"
#include "game/round/weapons/WeaponInputHandler.h"
#include "game/round/weapons/WeaponManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

/// A setting with two states, which it reads when it is created, and applies and keeps whenever it is moved.
class Switch : public Component {
public:
    enum class SwitchPosition { Left, Right };
    Event<SwitchPosition> OnPositionChanged;
    void SwitchClicked();

protected:
    virtual void Transition(SwitchPosition position, bool withoutAnimation);
    virtual void SetSettings() = 0;
    void Show(bool right) { Transition(right ? SwitchPosition::Right : SwitchPosition::Left, true); }
    bool IsRight() const { return switchPosition == SwitchPosition::Right; }
    void Slide(Ref<Object> what, bool right, bool withoutAnimation);

    Ref<Object> handle;
    float speed = 0.1f;       // seconds
    float localPosition = 0;  // of the handle when it is right
    Ref<Sound> switchSound;

private:
    EDITOR_FIELDS(Switch, Component, handle, speed, localPosition, switchSound)
    OPERATIONS(SwitchClicked)
    SwitchPosition switchPosition = SwitchPosition::Left;
    bool moving = false;
};
COMPONENT(Switch);

/// Coloured while it is on.
class ColorSwitch : public Switch {
protected:
    void SetSettings() override;

private:
    Ref<Image> sliderImage;
    Ref<Picture> sliderEnabled, handleEnabled;
    Ref<Image> handleImage;
    Ref<Picture> sliderDisabled, handleDisabled;
    EDITOR_FIELDS(ColorSwitch, Switch, sliderImage, sliderEnabled, handleEnabled, handleImage, sliderDisabled,
                  handleDisabled)
};
COMPONENT(ColorSwitch);

using Keys = DataManagerKeys;

void Switch::SwitchClicked() {
    if (!moving) Transition(IsRight() ? SwitchPosition::Left : SwitchPosition::Right, false);
}

void Switch::Slide(Ref<Object> what, bool right, bool withoutAnimation) {
    Vec2 place{right ? localPosition : -localPosition, what->AnchoredPosition().y};
    withoutAnimation ? what->SetAnchoredPosition(place) : void(MoveAnchoredTo(what, place, speed).InRealTime());
}

void Switch::Transition(SwitchPosition position, bool withoutAnimation) {
    switchPosition = position;
    Slide(handle, IsRight(), withoutAnimation);
    if (!withoutAnimation) {
        moving = true;
        Sounds()->PlayAudioClip(switchSound);
        AfterReal(this, speed, [this] {
            moving = false;
            OnPositionChanged.Raise(switchPosition);
        });
    }
    SetSettings();
}

void ColorSwitch::SetSettings() {
    sliderImage->picture = IsRight() ? sliderEnabled : sliderDisabled;
    handleImage->picture = IsRight() ? handleEnabled : handleDisabled;
}

// --- what they set

class InvertedControlsSwitch : public ColorSwitch {
    void OnCreated() override { Show(DataManager::LoadBool(Keys::INVERTED_CONTROLS)); }
    void SetSettings() override {
        ColorSwitch::SetSettings();
        WeaponManager::invertedControls = IsRight();
        DataManager::Save(IsRight(), Keys::INVERTED_CONTROLS);
    }
    EDITOR_FIELDS(InvertedControlsSwitch, ColorSwitch)
};
COMPONENT(InvertedControlsSwitch);

class MusicSwitch : public ColorSwitch {
    void OnCreated() override { Show(!MusicManager::muteMusic); }
    void SetSettings() override {
        ColorSwitch::SetSettings();
        if (MusicManager::muteMusic == IsRight()) AudioManager::Instance()->Music()->UpdateMusic(!IsRight());
    }
    EDITOR_FIELDS(MusicSwitch, ColorSwitch)
};
COMPONENT(MusicSwitch);

class SoundsSwitch : public ColorSwitch {
    void OnCreated() override { Show(!SoundsManager::muteSFX); }
    void SetSettings() override {
        ColorSwitch::SetSettings();
        if (SoundsManager::muteSFX != IsRight()) return;
        Sounds()->UpdateAudio(!IsRight());
        if (IsRight()) Sounds()->PlayAudioClip(switchSound);  // the one of the move was still silent
    }
    EDITOR_FIELDS(SoundsSwitch, ColorSwitch)
};
COMPONENT(SoundsSwitch);

/// On which side the weapon stands. In a running playground the boxes change sides at once.
class OrientationSwitch : public Switch {
    void OnCreated() override { Show(!DataManager::LoadBool(Keys::ORIENTATION_LEFT, true)); }
    void Transition(SwitchPosition position, bool withoutAnimation) override {
        Switch::Transition(position, withoutAnimation);
        if (!withoutAnimation && GameManager::ActiveGamemode == Gamemode::Sandbox)
            BoxSpawnManager::Instance()->SwitchOrientation();
    }
    void SetSettings() override {
        GameManager::orientation = IsRight() ? GameManager::Orientation::Right : GameManager::Orientation::Left;
        Write(orientationLabel, IsRight() ? textRight : textLeft);
        DataManager::Save(!IsRight(), Keys::ORIENTATION_LEFT);
        box->SetScale({IsRight() ? -1.0f : 1.0f, 1});
    }
    Ref<Label> orientationLabel;
    LocalizedString textLeft, textRight;
    Ref<Object> box;
    EDITOR_FIELDS(OrientationSwitch, Switch, orientationLabel, textLeft, textRight, box)
};
COMPONENT(OrientationSwitch);

/// Whether letting go fires, or a tap.
class WeaponControlsSwitch : public ColorSwitch {
    using Mode = WeaponInputHandler::WeaponControlMode;
    void OnCreated() override { Show(WeaponInputHandler::ControlMode == Mode::AimAndClick); }
    void SetSettings() override {
        ColorSwitch::SetSettings();
        WeaponInputHandler::ControlMode = IsRight() ? Mode::AimAndClick : Mode::AimAndRelease;
        DataManager::Save(IsRight() ? 1 : 0, Keys::WEAPON_CONTROL_MODE);
        Write(modeLabel, IsRight() ? aimAndClickL : aimAndReleaseL);
    }
    Ref<Label> modeLabel;
    LocalizedString aimAndReleaseL, aimAndClickL;
    EDITOR_FIELDS(WeaponControlsSwitch, ColorSwitch, modeLabel, aimAndReleaseL, aimAndClickL)
};
COMPONENT(WeaponControlsSwitch);

}  // namespace Zandrel

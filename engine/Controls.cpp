#include "engine/Controls.h"

#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Tween.h"
#include "engine/Utf8.h"

namespace engine {

COMPONENT(Button);
COMPONENT(Toggle);
COMPONENT(ToggleGroup);
COMPONENT(Slider);
COMPONENT(InputField);

// --- buttons

namespace {
constexpr float kPressedScale = 0.96f, kPressedDepth = 4, kShake = 6, kShakeSeconds = 0.25f;
constexpr Colour kOff{0.66f, 0.64f, 0.74f, 1};
}  // namespace

void Button::Click() {
    Ref<Button> self = this;
    onClick.Raise();
    if (self) click.Run(*object);
}

void Button::ShowState() {
    Pose pose;
    if (!IsEnabled()) pose.colour = kOff;
    object->SetPose(PosedBy::Touch, pose);
}

void Button::OnDeactivated() {
    ShowPressed(false);
    ShowState();
}

void Button::ShowPressed(bool on) {
    if (std::exchange(down, on) == on) return;
    Ref<Image> face = object->Find<Image>();
    if (face && !face->picture) return;  // the darkness behind a popup would show its edges
    if (face && pressed) {
        if (on) released = face->picture;
        if (on || face->picture == pressed) face->picture = on ? pressed : released;
    }
    Pose pose;
    if (on) pose.scale = {kPressedScale, kPressedScale};
    object->SetPose(PosedBy::Touch, pose);
    for (Object* part : object->Children()) {
        Pose lower;
        if (on) lower.place.y = -kPressedDepth;
        part->SetPose(PosedBy::Touch, lower);
    }
}

void Button::OnPressed(Vec2) { ShowPressed(true); }

void Button::OnReleased(Vec2, bool clicks) {
    ShowPressed(false);
    if (clicks) Click();
}

void Button::OnRefused() {
    Change(this, kShakeSeconds, [this](float share) {
        Pose pose = object->GetPose(PosedBy::Touch);
        pose.place.x = kShake * (1 - share) * std::sin(share * 6 * kPi);
        object->SetPose(PosedBy::Touch, pose);
    }).InRealTime();
}

// --- toggles

namespace {
std::vector<Ref<Toggle>> GroupOf(const Toggle& toggle) {
    Ref<ToggleGroup> group = toggle.object->FindInParents<ToggleGroup>();
    return group ? group->object->FindAllInChildren<Toggle>(true) : std::vector<Ref<Toggle>>();
}
}  // namespace

void Toggle::Show() {
    if (on) {  // where several begin so, the first one stays
        for (Ref<Toggle> other : GroupOf(*this)) {
            if (other.Get() == this) break;
            if (other->on) on = false;
        }
    }
    if (shown) shown->SetActive(on);
}

void Toggle::Set(bool newOn, bool tell) {
    if (on == newOn) return;
    if (newOn) {
        for (Ref<Toggle> other : GroupOf(*this)) other->Set(false, tell);
    }
    on = newOn;
    Show();
    if (!tell) return;
    onChanged.Raise(on);
    changed.Run(*object, on ? "true" : "false");
}

void Toggle::OnReleased(Vec2, bool clicks) {
    bool isTheOne = on && object->FindInParents<ToggleGroup>();
    if (clicks && !isTheOne) SetOn(!on);
}

// --- sliders

void Slider::SetRange(float newMin, float newMax) {
    min = newMin;
    max = newMax;
    Set(value, false);
    Show();
}

void Slider::Set(float newValue, bool tell) {
    if (std::isnan(newValue)) return;
    if (whole) newValue = std::round(newValue);
    newValue = std::clamp(newValue, min, std::max(min, max));
    bool isNew = std::exchange(value, newValue) != newValue;
    Show();  // also if it is the same: one that is off hasn't followed its layout
    if (!isNew || !tell) return;
    onChanged.Raise(value);
    changed.Run(*object, std::to_string(value));
}

void Slider::OnCreated() {
    value = std::clamp(value, min, std::max(min, max));
    Show();
}

void Slider::Show() {
    if (fill) fill->fill = Share();
    ShowHandle();
}

void Slider::ShowHandle() {
    if (!handle) return;
    const Object& way = track ? *track : *object;
    float room = way.Size().x - handle->Size().x;
    handle->SetPose(PosedBy::Touch, {.place = {room * (Share() - 0.5f), 0}});
}

void Slider::OnDragged(Vec2 place) {
    const Object& way = track ? *track : *object;
    float room = way.Size().x - handle->Size().x;
    if (room > 0)
        SetValue(Lerp(min, max, Clamp01((place.x - way.LocalPosition().x * (track ? 1.0f : 0.0f)) / room + 0.5f)));
}

// --- text that the player writes

namespace {
/// For a label: what looks like a tag in a player's own words is none.
std::string WithoutTags(const std::string& words) {
    std::string shown;
    for (char c : words) shown += c == '<' ? std::string("<\u200b") : std::string(1, c);
    return shown;
}
}  // namespace

void InputField::SetText(const std::string& text) {
    written = text;
    Show();
}

void InputField::Show() {
    constexpr double kBlink = 0.5;
    bool isSeen = std::fmod(Clock::RealNow(), 2 * kBlink) < kBlink;
    const char* cursor = !writing ? "" : isSeen ? "|" : "<color=#00000000>|</color>";  // the words don't move
    std::string words = WithoutTags(written);
    if (label) label->SetText((isChosen ? "<color=#FFC72B>" + words + "</color>" : words) + cursor);
    if (hint) hint->SetActive(written.empty() && !writing);
}

void InputField::OnReleased(Vec2, bool clicks) {
    writing = writing || clicks;
    isChosen = isChosen && !clicks;
}

/// Once when the key is pressed, and again and again while it is held.
bool InputField::Erases() {
    constexpr double kPatience = 0.4, kInterval = 0.04;
    double now = Clock::RealNow();
    bool pressed = Input::Pressed(Key::Backspace);
    if (!pressed && (!Input::Held(Key::Backspace) || now < nextErase)) return false;
    nextErase = now + (pressed ? kPatience : kInterval);
    return true;
}

void InputField::OnFrame() {
    if (!writing) return;
    std::u32string characters = ToCharacters(written), typed = ToCharacters(Input::Typed());
    bool erases = Erases();
    if ((erases || !typed.empty()) && std::exchange(isChosen, false)) characters.clear();
    for (char32_t c : typed) {
        bool hasRoom = limit == 0 || static_cast<int>(characters.size()) < limit;
        if (hasRoom && c >= ' ') characters += c;  // what is pasted may have line breaks
    }
    if (erases && !characters.empty()) characters.pop_back();
    written = ToText(characters);
    Show();
    auto isElsewhere = [this](Vec2 place) { return Pointer::ObjectAt(place).Get() != object; };
    bool left = Input::MousePressed() && isElsewhere(Input::MousePlace());
    for (const Input::Touch& touch : Input::Touches()) left |= touch.began && isElsewhere(touch.place);
    if (Input::Pressed(Key::Enter) || Input::Pressed(Key::Escape) || left) End();
}

void InputField::End() {
    if (!std::exchange(writing, false)) return;
    isChosen = false;
    Show();
    onEnded.Raise(written);
    ended.Run(*object, written);
}

}  // namespace engine

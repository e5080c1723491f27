#include "game/round/Popup.h"

#include "engine/Canvas.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/foundation/effects/ParticleEffect.h"
#include "game/foundation/sound/AudioManager.h"
#include "game/round/GameManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(Popup);
COMPONENT(TextPopup);
COMPONENT(CountPopup);
COMPONENT(DefaultPopup);
COMPONENT(ParticlePopup);
COMPONENT(SpritePopup);
COMPONENT(SoundPopup);

void Popup::SetPoolReturnAction(std::function<void(Ref<Popup>)> action) {
    returnToPoolAction = std::move(action);
    isActivePopup = true;
}

void Popup::AnimationCompleted() {
    if (!std::exchange(isActivePopup, false)) return;
    ResetPopup();
    if (!returnToPoolAction) return Destroy(Ref<Object>(object));
    object->SetActive(false);
    returnToPoolAction(this);
}

// --- texts

void TextPopup::OnCreated() {
    defaultFontSize = label->FontSize();
    defaultColor = label->colour;
}

/// A long word at the edge of the picture moves inwards.
void TextPopup::Setup(const std::string& text) {
    constexpr float kMargin = 0.6f;  // a power-up zooms in
    Write(label, text);
    Bounds view = Camera::Main()->View();
    float x = object->Position().x, half = label->WidthOf(label->Text()) / Canvas::kUnitsOfWorld / 2 + kMargin;
    float inside = std::max(view.min.x + half, std::min(x, view.max.x - half));
    label->object->SetLocalPosition({inside - x, label->object->LocalPosition().y});
}
void TextPopup::SetFontSize(float size) { label->SetFontSize(size); }
void TextPopup::SetColor(Colour colour) { label->SetColour(colour); }
float TextPopup::GetHeight() const { return label->FontSize() / Canvas::kUnitsOfWorld / 2; }

void TextPopup::ResetPopup() {
    Popup::ResetPopup();
    if (label->Key().empty()) label->SetText("");  // words of its own stay
    SetFontSize(defaultFontSize);
    SetColor(defaultColor);
}

void CountPopup::Setup(int lastCombo, int combo) {
    if (!GameManager::IsInComboMode()) countHandle = Sounds()->LoopAudioClip(countSound);
    auto show = [this](int count) { TextPopup::Setup("X" + std::to_string(count)); };
    countTween = ChangeValue(this, lastCombo, combo, countSpeed, show);
    countTween.Then(For(this, [this, show, combo] {
        KillCountSound();
        PunchScale(label->object, {0.4f, 0.4f}, 0.4f);
        show(combo);
        Peak();
    }));
}

void CountPopup::KillCountSound() { countHandle = Sounds()->RemoveAndInvalidate(countHandle); }

void CountPopup::OnActivated() { GameManager::onGamePause.Add(this, &CountPopup::KillCountSound); }

void CountPopup::OnDeactivated() {
    GameManager::onGamePause.Remove(this, &CountPopup::KillCountSound);
    countTween.Kill();
    if (AudioManager::Instance()) KillCountSound();
}

void CountPopup::ResetPopup() {
    TextPopup::ResetPopup();
    countTween.Kill();
    KillTweens(label->object, true);
    KillCountSound();
}

// --- particles and pictures

void ParticlePopup::OnActivated() {
    particleEffect->PlayParticles();
    lifetimeRoutine =
        ExtensionMethods::CallAfterDelay(this, [this] { AnimationCompleted(); }, particleEffect->GetLifetime());
}

void ParticlePopup::ResetPopup() {
    Popup::ResetPopup();
    lifetimeRoutine.Stop();
    particleEffect->StopParticles();
    particleEffect->ClearParticles();
}

float SpritePopup::GetHeight() const { return spriteRenderer ? spriteRenderer->Area().Size().y : 0; }

// --- sounds

void SoundPopup::OnActivated() {
    popup = object->Find<Popup>();
    popup->onPeak.Add(this, &SoundPopup::Peak);
    if (!playSoundOnPeak) Play();
}

void SoundPopup::OnDeactivated() {
    if (popup) popup->onPeak.Remove(this, &SoundPopup::Peak);
}

void SoundPopup::Peak() {
    if (playSoundOnPeak) Play();
}

void SoundPopup::Play() { Sounds()->PlayAudioClip(sound, volume); }

}  // namespace Zandrel

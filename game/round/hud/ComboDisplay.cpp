#include "game/round/hud/ComboDisplay.h"

#include "game/foundation/widgets/AnchorPosTweener.h"
#include "game/round/GameManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(ComboDisplay);

namespace {
constexpr Vec2 kRestingScale{-1, 1};  // what it stands in is mirrored
}  // namespace

void ComboDisplay::OnCreated() {
    anchorPosTweener = object->Find<AnchorPosTweener>();
    initialBackgroundColor = background->colour;
    initialFontSize = comboLabel->FontSize();
    backgroundPlace = background->object->AnchoredPosition();
}

void ComboDisplay::OnActivated() { anchorPosTweener->MoveIn(); }

void ComboDisplay::ComboChanged(int combo, bool nudgeBackground) {
    Write(comboLabel, "x" + std::to_string(combo));
    Ref<Object> number = comboLabel->object;
    pop.Kill();
    number->SetScale(kRestingScale);
    pop = ScaleTo(number, comboLabelMaxScale, comboLabelAnimationDuration / 2).BackAndForth(2);
    if (!nudgeBackground) return;
    Ref<Object> plate = background->object;
    nudge.Kill();
    plate->SetAnchoredPosition(backgroundPlace);
    nudge = MoveAnchoredTo(plate, backgroundPlace - Vec2{backgroundXOffset, 0}, backgroundAnimationDuration / 2)
                .BackAndForth(2);
}

void ComboDisplay::SetDisplay(Colour colour, float fontSize) {
    background->colour = colour;
    title->SetColour(colour);
    comboLabel->SetFontSize(fontSize);
}

void ComboDisplay::Show() {
    if (isLeaving) ResetDisplay();
    object->SetActive(true);
}

void ComboDisplay::Hide() {
    if (!object->IsActive() || std::exchange(isLeaving, true)) return;
    anchorPosTweener->MoveOut(For(this, [this] { ResetDisplay(); }));
}

void ComboDisplay::ResetDisplay() {
    isLeaving = false;
    if (!GameManager::IsInComboMode()) SetDisplay(initialBackgroundColor, initialFontSize);
    pop.Complete();
    nudge.Complete();
    object->SetActive(false);
}

}  // namespace Zandrel

#include "game/foundation/widgets/SectionList.h"

namespace Zandrel {

COMPONENT(SectionList);

void SectionList::OnCreated() {
    for (const Section& each : sections)
        each.button->onClick.Add(For(this, [this, part = each.part] { ScrollTo(*part); }));
}

/// Where the list stands when the part's upper edge is at that of the view, as far as there is something to scroll.
float SectionList::OffsetAtTop(const Object& part) const {
    const Object& frame = *list->object;
    Vec2 place = frame.ToWorld().Inverse() * part.Position();
    float offset = part.IsActive() ? list->Offset() + (frame.Size().y - part.Size().y) / 2 - place.y : 0;
    return std::clamp(offset, 0.0f, std::max(0.0f, list->OffsetOf(*sections.back().part)));
}

void SectionList::ScrollTo(const Object& section) {
    wanted = &section;
    ChangeValue(this, list->Offset(), OffsetAtTop(section), scrollSeconds, [view = list](float offset) {
        view->SetOffset(offset);
    }).With(Ease::OutQuad);
}

/// The last one whose upper edge has come up, or that is about to and nearer than the one before it. At the end of the
/// list several stand as high as they can: then that to which the player was led.
void SectionList::OnFrame() {
    constexpr float kNearly = 60;
    const Section* inView = nullptr;
    float now = list->Offset(), passed = 0;
    for (const Section& each : sections) {
        each.button->object->SetActive(each.part->IsActive());
        float ahead = OffsetAtTop(*each.part) - now;
        if (!each.part->IsActive() || (inView && ahead > std::min(kNearly, passed))) continue;
        inView = &each;
        passed = -ahead;
        if (each.part.Get() == wanted && std::abs(ahead) < 1) break;
    }
    for (const Section& each : sections) {
        each.golden->SetActive(&each == inView);
        each.button->object->FindInChildren<Label>(true)->SetColour(&each == inView ? kInk : Label::kCream);
    }
}

}  // namespace Zandrel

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
    ChangeValue(this, list->Offset(), OffsetAtTop(section), scrollSeconds, [view = list](float offset) {
        view->SetOffset(offset);
    }).With(Ease::OutQuad);
}

void SectionList::OnFrame() {
    constexpr float kNearly = 60;
    const Section* inView = &sections.front();
    for (const Section& each : sections) {
        if (each.part->IsActive() && OffsetAtTop(*each.part) <= list->Offset() + kNearly) inView = &each;
    }
    for (const Section& each : sections) each.golden->SetActive(&each == inView);
}

}  // namespace Zandrel

#pragma once

#include "engine/Controls.h"
#include "engine/Scrolling.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// A long list in sections. Each has a button that leads there, and that of the section in view is golden.
class SectionList : public Component {
public:
    void ScrollTo(const Object& section);

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    struct Section {
        Ref<Object> part;  ///< of the list
        Ref<Button> button;
        Ref<Object> golden;  ///< the button's face while the section is in view
        RECORD_FIELDS(Section, part, button, golden)
    };
    float OffsetAtTop(const Object& part) const;

    Ref<ScrollView> list;
    std::vector<Section> sections;
    float scrollSeconds = 0.3f;
    EDITOR_FIELDS(SectionList, Component, list, sections, scrollSeconds)
    const Object* wanted = nullptr;
};

}  // namespace Zandrel

#include <cstdio>

#include "game/Zandrel.h"
#include "services/Answers.h"

namespace Zandrel {

/// Keeps what is in it clear of notches and round corners. A desktop has none, unless a script says so.
class SafeAreaContainer : public Component {
protected:
    void OnCreated() override { RefreshPanel(); }
    void OnFrame() override { RefreshPanel(); }

private:
    /// The area as fractions of the screen: left, bottom, right, top.
    void RefreshPanel() {
        std::string area = services::Answers::Get("safe-area", "0 0 1 1");
        if (std::exchange(shown, area) == area) return;
        Rectangle place = object->GetRectangle();
        std::sscanf(area.c_str(), "%f %f %f %f", &place.anchorMin.x, &place.anchorMin.y, &place.anchorMax.x,
                    &place.anchorMax.y);
        object->SetRectangle(place);
    }
    EDITOR_FIELDS(SafeAreaContainer, Component)
    std::string shown;
};
COMPONENT(SafeAreaContainer);

}  // namespace Zandrel

#pragma once

#include "engine/Renderer.h"

namespace engine {

/// Fades everything on and below its object, and can keep it from being used.
class Group : public Component, public Surround {
public:
    float alpha = 1;
    void SetAlpha(float newAlpha) { alpha = newAlpha; }
    bool TakesInput() const { return input || !IsEnabled(); }
    void SetInput(bool on) { input = on; }

    void BeginDraw(Painter& painter) override;
    void EndDraw(Painter& painter) override;

private:
    bool input = true;
    EDITOR_FIELDS(Group, Component, alpha, input)
};

}  // namespace engine

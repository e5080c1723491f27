// Scripts look for texts that can't be read.

#include <cstdio>

#include "engine/Canvas.h"
#include "engine/Label.h"
#include "engine/World.h"
#include "script/Script.h"

namespace script {

using namespace engine;

namespace {

struct SeenText {
    const Label* label;
    Object* screen;  ///< the outermost canvas
    Bounds pixels;
    bool isCut;
    std::string Name() const { return label->object->Path() + " \"" + label->Text() + "\""; }
};

Object* ScreenOf(const Label& label) {
    Object* screen = nullptr;
    for (Object* above = label.object; above; above = above->Parent().Get()) {
        if (above->Find<Canvas>()) screen = above;
    }
    return screen;
}

std::vector<SeenText> SeenTexts() {
    std::vector<SeenText> seen;
    Label::onDrawn = [&](const Label& label, const Bounds& pixels, bool isCut) {
        Object* screen = ScreenOf(label);
        bool blurred = Renderer::Blur() > 0 && screen && screen->Find<Canvas>()->order < Renderer::kAboveBlur;
        if (screen && !blurred) seen.push_back({&label, screen, pixels, isCut});
    };
    Renderer::DrawFrame();
    Label::onDrawn = nullptr;
    return seen;
}

float Area(const Bounds& b) { return std::max(0.0f, b.max.x - b.min.x) * std::max(0.0f, b.max.y - b.min.y); }

bool LieOnEachOther(const SeenText& a, const SeenText& b) {
    constexpr float kTouch = 0.12f;  // of the smaller one
    Bounds both{{std::max(a.pixels.min.x, b.pixels.min.x), std::max(a.pixels.min.y, b.pixels.min.y)},
                {std::min(a.pixels.max.x, b.pixels.max.x), std::min(a.pixels.max.y, b.pixels.max.y)}};
    bool isOne = a.label == b.label;
    return !isOne && a.screen == b.screen && Area(both) > kTouch * std::min(Area(a.pixels), Area(b.pixels));
}

/// Names each text that one can see and that had to be cut, or lies on another.
void PrintUnreadable(Words&) {
    std::vector<SeenText> texts = SeenTexts();
    for (size_t i = 0; i < texts.size(); i++) {
        if (texts[i].isCut) std::printf("cut: %s\n", texts[i].Name().c_str());
        for (size_t j = i + 1; j < texts.size(); j++) {
            if (!LieOnEachOther(texts[i], texts[j])) continue;
            std::printf("on each other: %s, %s\n", texts[i].Name().c_str(), texts[j].Name().c_str());
        }
    }
}

[[maybe_unused]] const bool added = [] {
    AddCommand("print unreadable", PrintUnreadable);
    return true;
}();

}  // namespace
}  // namespace script

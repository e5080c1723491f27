#pragma once

#include <string>

#include "engine/Renderer.h"

namespace engine {

/// How a kind of text looks; from styles.json.
struct TextStyle : public Referable {
    std::string name;
    float size = 20;           ///< in screen units
    std::string digitPictures; ///< figures from pictures instead of letters
    static Ref<TextStyle> Named(const std::string& name);
};

/// Shows a text with outline in its object's rectangle (or around its object's place in the world). The text is in
/// logical order; the label shapes and orders it. Tags: <b> <s> <size=60%> <color=red|#hex> <nobr> <br> <link="id">;
/// unknown ones are shown as they are. A text that hasn't changed costs nothing.
class Label : public Visual {
public:
    enum class Align { left, centre, right };

    const std::string& Text() const { return shown; }
    void SetText(const std::string& text);

    Ref<TextStyle> style;
    Colour colour{1.0f, 0.957f, 0.863f, 1};
    void SetColour(Colour newColour) { colour = newColour; }
    float FontSize() const;
    void SetFontSize(float screenUnits);
    void SetAlign(Align newAlign);
    void SetLineCount(int most);  ///< more than one wraps
    void SetRightToLeft(bool on);
    void SetMargins(Margins screenUnits);
    void SetLineSpacing(float factor);
    /// Shrinks down to a share of its size before it is cut with an ellipsis.
    void SetAutoSize(bool on);

    /// The size that a text would take under this label's settings, without wrapping.
    Vec2 PreferredSize(const std::string& text) const;
    /// The id of the link under a window pixel, empty if there is none.
    std::string LinkAt(Vec2 pixel) const;

    void Draw(Painter& painter) override;
    Bounds Area() const override;

private:
    std::string text;     // authored: the key, which the game turns into words
    std::string shown, sample;
    float size = 0;       // 0: the style's
    bool outline = true;
    Align align = Align::centre;
    int lines = 1;
    float widest = 0;
    EDITOR_FIELDS(Label, Visual, text, sample, style, size, colour, outline, align, lines, widest)
};
ENUM_NAMES(Label::Align, left, centre, right)

}  // namespace engine

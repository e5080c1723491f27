#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/Renderer.h"
#include "engine/Text.h"

namespace engine {

/// How a kind of text looks; from styles.json.
struct TextStyle : public Referable {
    float size = 20;  ///< in screen units
    bool outline = true;
    std::string pictures;  ///< figures are pictures of this folder, and nothing else is shown
    RECORD_FIELDS(TextStyle, size, outline, pictures)

    static Ref<TextStyle> Named(const std::string& name);
    static constexpr std::string_view kKind = "a style of styles.json";
};

/// Shows a text with an ink outline in its object's rectangle, or around its object's place in the world. A text that
/// is too long becomes smaller, down to 65 % of its size but not below 14 units, and then ends in "…". The text is in
/// the order in which it is read. Text in ink has no outline. Tags: <b> <u> <s> <size=60%> <color=red> <color=#FFC72B>
/// <nobr> <br> <link="id">; unknown ones are shown as they are.
class Label : public Visual {
public:
    enum class Align { left, centre, right };

    const std::string& Key() const { return text; }  ///< of the authored text
    const std::string& Text() const { return shown; }
    void SetText(const std::string& text);

    static constexpr Colour kCream{1.0f, 0.957f, 0.863f, 1};  ///< of all texts but those in ink, on gold and green

    Ref<TextStyle> style;
    Colour colour{kCream};
    void SetColour(Colour newColour) { colour = newColour; }
    float FontSize() const;
    void SetFontSize(float screenUnits);
    /// Arabic: the text runs from the right, lines stand further apart and end at a common right edge.
    void SetRightToLeft(bool on);

    /// The width that the text has without wrapping.
    float NaturalWidth() const;
    float WidthOf(const std::string& text) const;
    /// The id of the link under a pixel of the picture, empty if there is none.
    std::string LinkAt(Vec2 pixel) const;
    /// The link that a finger or the mouse has touched since the last frame; empty if none.
    std::string PressedLink() const;

    void Draw(Painter& painter) override;
    Bounds Area() const override;
    int Level() const override { return 1; }

    /// Who looks for mistakes hears of every text that is drawn, of one in drawn figures only if a letter has no
    /// drawing: where it can be seen, in pixels, and whether it was cut.
    static inline std::function<void(const Label& label, const Bounds& pixels, bool isCut)> onDrawn;

    /// Says the words for an authored text, which is a key; set by who knows the languages.
    static inline std::function<void(Label& label, const std::string& key)> speak;
    /// Another language: all labels that nobody has given another text say theirs again.
    static void SpeakAll();

protected:
    void OnCreated() override { Speak(); }

private:
    struct Laid {
        MarkedText text;
        TextLayout layout;
        TextLayout::Settings settings;
        int generation;
        bool isCut = false;
        Laid(MarkedText words, const TextLayout::Settings& settings)
            : text(std::move(words)), layout(text, settings), settings(settings), generation(Font::Generation()) {}
    };
    void Speak();
    Ref<TextStyle> Style() const;
    TextLayout::Settings Wanted() const;
    std::unique_ptr<Laid> Fit() const;
    std::unique_ptr<Laid> Cut(const TextLayout::Settings& settings) const;
    int LinesIn(const TextLayout::Settings& settings) const;
    bool Fits(const TextLayout& layout, const TextLayout::Settings& settings) const;
    const Laid& Typeset() const;
    Vec2 StartOf(const Laid& laid, size_t line) const;
    void Report(const Painter& painter, const Laid& all) const;
    void DrawFigures(Painter& painter);
    float FiguresWidth(const std::string& figures) const;

    std::string text;  // authored: a key
    std::string shown, sample;
    float size = 0;  // 0: the style's
    bool outline = true;
    Align align = Align::centre;
    int lines = 1;
    float widest = 0;
    EDITOR_FIELDS(Label, Visual, text, sample, style, size, colour, outline, align, lines, widest)

    bool spoken = false, rightToLeft = false;
    mutable std::unique_ptr<Laid> laid;
    mutable Vec2 laidSize;
};
ENUM_NAMES(Label::Align, left, centre, right)

}  // namespace engine

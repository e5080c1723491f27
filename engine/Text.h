#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Font.h"
#include "engine/Math.h"

namespace engine {

/// A text with its tags taken out: the characters in the order in which they are read, and how each of them looks.
class MarkedText {
public:
    explicit MarkedText(const std::string& text);
    /// Only what stands before a character, with an ellipsis that looks like the last of it.
    MarkedText CutBefore(size_t character) const;

    struct Look {
        float size = 1;  ///< of the whole text's size, or in screen units if it is more than 4
        std::optional<Colour> colour;
        bool bold = false, underlined = false, strike = false;
        bool together = false;  ///< no line breaks in it
        int link = -1;
        bool operator==(const Look&) const = default;
    };
    std::u32string characters;
    std::vector<Look> looks;  ///< one for each
    std::vector<std::string> links;
};

/// A text laid out in lines, for one size: every letter in its form and at its place. Letters are shaped and ordered
/// here and nowhere else; whoever has a text has it in the order in which it is read.
class TextLayout {
public:
    struct Settings {
        float size = 20;  ///< in screen units
        float width = 0;  ///< of the lines; 0 has no end
        int lines = 1;    ///< more than one wraps
        float lineSpacing = 1;
        bool rightToLeft = false;
        bool breaksWords = false;  ///< one that is wider than a line goes on in the next
        bool operator==(const Settings&) const = default;
    };
    /// Without wrapping it has as many lines as the text says. What doesn't fit on the last one stands there all the
    /// same.
    TextLayout(const MarkedText& text, const Settings& settings);

    struct Glyph {
        Font* font;
        uint32_t index;
        float x;     ///< of the pen, from the start of the line
        float lift;  ///< above the line
        float size;
        const MarkedText::Look* look;
        float advance;
        size_t character;  ///< the first of those that it stands for
    };
    struct Line {
        std::vector<Glyph> glyphs;
        float width = 0;
        size_t end = 0;  ///< the character behind its last one
    };
    std::vector<Line> lines;
    float Width() const;

private:
    struct Run;
    std::vector<size_t> LineEnds() const;
    Line SetLine(size_t begin, size_t end) const;
    std::vector<Run> Runs(size_t begin, size_t end) const;
    void Shape(const Run& run, const std::u32string& characters, Line& line) const;
    float SizeAt(size_t character) const;

    const MarkedText& text;
    Settings settings;
    std::vector<signed char> levels;
};

}  // namespace engine

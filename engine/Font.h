#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>

#include "engine/Math.h"

struct hb_font_t;
struct FT_FaceRec_;

namespace engine {

class Texture;

/// The letters of one script. Each is drawn into a texture when it is first needed.
class Font {
public:
    enum class Script { Latin, Japanese, Korean, Arabic, Devanagari };
    static constexpr int kScriptCount = 5;
    static Font& Get(Script script);
    /// The one that has a character: Latin letters are the same in all texts, signs come from where they are found.
    static Font& For(char32_t character);

    bool Has(char32_t character) const;
    float Scale() const { return scale; }         ///< so that all scripts look equally large
    hb_font_t* Shaper() const { return shaper; }  ///< in units of the font
    float UnitsPerSize() const { return unitsPerSize; }

    struct Look {
        float pixels = 20;  ///< height of the font on the screen
        float outline = 0;  ///< of the ink around it, in pixels; 0 is the letter itself
        bool bold = false;
        auto operator<=>(const Look&) const = default;
    };
    struct Glyph {
        const Texture* texture = nullptr;  ///< null for a space
        Bounds uv;
        Bounds area;  ///< in pixels from the pen, y up
    };
    const Glyph& Draw(uint32_t glyph, const Look& look);
    /// Draws characters ahead of time, in the look of ordinary texts.
    void Prepare(const std::u32string& characters);
    bool IsPrepared(char32_t character) const;

    /// How often all glyphs have been forgotten; who keeps one must ask anew when it has grown.
    static int Generation() { return generation; }
    static void ForgetGlyphs();

private:
    explicit Font(Script script);
    bool Open(const char* file, int index, float newScale);
    uint32_t GlyphOf(char32_t character) const;

    FT_FaceRec_* face = nullptr;
    hb_font_t* shaper = nullptr;
    float scale = 1, unitsPerSize = 1000;
    std::map<std::pair<uint32_t, Look>, Glyph> glyphs;
    static inline std::array<Font*, kScriptCount> fonts{};
    static inline int generation = 0;
};

}  // namespace engine

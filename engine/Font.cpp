#include "engine/Font.h"

#include <hb-ot.h>

#include <filesystem>
#include <vector>

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include "engine/Log.h"
#include "engine/Renderer.h"
#include "engine/TextureAtlas.h"

namespace engine {
namespace {

constexpr float kNotoScale = 0.92f;                    // Noto looks larger than the Latin font
constexpr float kWeight = 0.03f, kBoldWeight = 0.08f;  // what the letters gain in width, of their size
constexpr float kFixed = 64;                           // FreeType counts in 64ths of a pixel

FT_Library Library() {
    static FT_Library library = [] {
        FT_Library created = nullptr;
        FT_Init_FreeType(&created);
        return created;
    }();
    return library;
}

std::string FindFile(const std::string& name) {
    namespace fs = std::filesystem;
    for (const char* folder : {"/usr/share/fonts", "/usr/local/share/fonts"}) {
        std::error_code none;
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder, none)) {
            if (entry.path().filename() == name) return entry.path().string();
        }
    }
    return {};
}

/// The picture of a letter, or of the ink around it.
FT_Glyph DrawOutline(FT_Face face, uint32_t index, const Font::Look& look) {
    if (FT_Load_Glyph(face, index, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0) return nullptr;
    if (face->glyph->format == FT_GLYPH_FORMAT_OUTLINE) {
        float weight = (look.bold ? kBoldWeight : kWeight) * look.pixels * kFixed;
        FT_Outline_Embolden(&face->glyph->outline, static_cast<FT_Pos>(weight));
        FT_Outline_Translate(&face->glyph->outline, static_cast<FT_Pos>(-weight / 2), static_cast<FT_Pos>(-weight / 2));
    }
    FT_Glyph glyph = nullptr;
    FT_Get_Glyph(face->glyph, &glyph);
    if (glyph && look.outline > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(Library(), &stroker);
        FT_Stroker_Set(stroker, static_cast<FT_Fixed>(look.outline * kFixed), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        FT_Glyph_StrokeBorder(&glyph, stroker, false, true);
        FT_Stroker_Done(stroker);
    }
    if (glyph) FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, nullptr, true);
    return glyph;
}

}  // namespace

// --- files

Font::Font(Script script) {
    bool opened = false;
    switch (script) {
        case Script::Latin: opened = Open("URWGothic-Demi.otf", 0, 1); break;
        case Script::Japanese: opened = Open("NotoSansCJK-Bold.ttc", 0, kNotoScale); break;
        case Script::Korean: opened = Open("NotoSansCJK-Bold.ttc", 1, kNotoScale); break;
        case Script::Arabic: opened = Open("NotoSansArabic-Bold.ttf", 0, kNotoScale); break;
        case Script::Devanagari: opened = Open("NotoSansDevanagari-Bold.ttf", 0, kNotoScale); break;
    }
    if (!opened) throw ProgramError("a font is missing: install fonts-urw-base35, fonts-noto-core and fonts-noto-cjk");
}

bool Font::Open(const char* name, int index, float newScale) {
    std::string file = FindFile(name);
    if (file.empty() || FT_New_Face(Library(), file.c_str(), index, &face) != 0) return false;
    hb_blob_t* data = hb_blob_create_from_file(file.c_str());
    hb_face_t* shaped = hb_face_create(data, static_cast<unsigned>(index));
    shaper = hb_font_create(shaped);
    hb_face_destroy(shaped);
    hb_blob_destroy(data);
    scale = newScale;
    unitsPerSize = static_cast<float>(face->units_per_EM);
    return true;
}

Font& Font::Get(Script script) {
    Font*& font = fonts[static_cast<size_t>(script)];
    if (!font) font = new Font(script);  // for as long as the program runs
    return *font;
}

Font& Font::For(char32_t c) {
    auto within = [c](char32_t first, char32_t last) { return c >= first && c <= last; };
    if (c < 0x0590) return Get(Script::Latin);
    if (within(0x0600, 0x08ff) || within(0xfb50, 0xfdff) || within(0xfe70, 0xfeff)) return Get(Script::Arabic);
    if (within(0x0900, 0x097f) || within(0xa8e0, 0xa8ff)) return Get(Script::Devanagari);
    if (within(0x1100, 0x11ff) || within(0x3130, 0x318f) || within(0xac00, 0xd7af)) return Get(Script::Korean);
    if (within(0x2e80, 0x9fff) || within(0xf900, 0xfaff) || within(0xff00, 0xffef)) return Get(Script::Japanese);
    return Get(Script::Latin).Has(c) ? Get(Script::Latin) : Get(Script::Japanese);
}

// --- letters

uint32_t Font::GlyphOf(char32_t character) const { return FT_Get_Char_Index(face, character); }
bool Font::Has(char32_t character) const { return GlyphOf(character) != 0; }

const Font::Glyph& Font::Draw(uint32_t index, const Look& wanted) {
    // Half pixels are fine enough, and a window that is drawn larger doesn't need every letter at every size between.
    auto halves = [](float pixels) { return std::round(pixels * 2) / 2; };
    Look look{halves(wanted.pixels), halves(wanted.outline), wanted.bold};
    auto [found, fresh] = glyphs.try_emplace({index, look});
    Glyph& drawn = found->second;
    if (!fresh) return drawn;
    FT_Set_Char_Size(face, 0, static_cast<FT_F26Dot6>(look.pixels * kFixed), 72, 72);
    FT_Glyph glyph = DrawOutline(face, index, look);
    if (!glyph) return drawn;
    auto* picture = reinterpret_cast<FT_BitmapGlyph>(glyph);
    const FT_Bitmap& bitmap = picture->bitmap;
    int width = static_cast<int>(bitmap.width), height = static_cast<int>(bitmap.rows);
    if (width > 0 && height > 0) {
        std::vector<uint8_t> bgra(static_cast<size_t>(width * height) * 4);
        for (int y = 0; y < height; y++) {
            for (int x = 0; x < width; x++) {
                uint8_t alpha = bitmap.buffer[y * bitmap.pitch + x];
                std::fill_n(&bgra[static_cast<size_t>(y * width + x) * 4], 4, alpha);
            }
        }
        TextureAtlas::Place place = TextureAtlas::Letters().Add(width, height, bgra.data());
        drawn.texture = place.texture;
        drawn.uv = place.uv;
        Vec2 corner{static_cast<float>(picture->left), static_cast<float>(picture->top)};
        drawn.area = {corner - Vec2{0, static_cast<float>(height)}, corner + Vec2{static_cast<float>(width), 0}};
    }
    FT_Done_Glyph(glyph);
    return drawn;
}

void Font::Prepare(const std::u32string& characters) {
    constexpr float kUsualSize = 20, kUsualOutline = 2;
    float unit = Renderer::UnitPixels();
    for (char32_t character : characters) {
        float pixels = kUsualSize * scale * unit;
        Draw(GlyphOf(character), {pixels, 0, false});
        Draw(GlyphOf(character), {pixels, kUsualOutline * unit, false});
    }
}

bool Font::IsPrepared(char32_t character) const {
    uint32_t index = GlyphOf(character);
    auto first = glyphs.lower_bound({index, {0, 0, false}});
    return first != glyphs.end() && first->first.first == index;
}

void Font::ForgetGlyphs() {
    for (Font* font : fonts) {
        if (font) font->glyphs.clear();
    }
    generation++;
}

}  // namespace engine

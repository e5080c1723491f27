#include "engine/Label.h"

#include <algorithm>

#include "engine/Canvas.h"
#include "engine/ContentFile.h"
#include "engine/Input.h"
#include "engine/Layout.h"
#include "engine/Pointer.h"
#include "engine/Utf8.h"

namespace engine {

COMPONENT(Label);

namespace {

constexpr float kOutline = 0.1f, kLeastOutline = 1.75f;  // of the size, and in screen units
constexpr float kLineHeight = 1.25f, kRightToLeftHeight = 1.5f, kBaseline = 0.35f;
constexpr float kSlack = 0.1f;  // of a line, by which the last one may stand out rather than be cut off
constexpr float kSmallest = 0.65f, kSmallestUnits = 14, kStep = 0.5f;
constexpr float kFigureHeight = 112, kFigureOverlap = 20, kFigureSpace = 26;  // in the pixels of their drawings

/// The picture of a figure; empty for a space and for what has none.
Ref<Picture> FigurePicture(const TextStyle& style, char32_t c) {
    static const std::map<char32_t, std::string> signs{
        {'+', "plus"},  {'-', "minus"}, {0x2212, "minus"}, {'x', "x"},       {'/', "slash"},
        {',', "comma"}, {'.', "dot"},   {':', "colon"},    {'%', "percent"}, {'?', "question"}};
    if (c >= '0' && c <= '9') return Picture::Named(style.pictures + "/" + static_cast<char>(c));
    auto sign = signs.find(c);
    return sign == signs.end() ? nullptr : Picture::Named(style.pictures + "/" + sign->second);
}

bool IsGap(char32_t c) { return c == ' ' || c == 0xa0 || c == 0x202f; }

}  // namespace

static ContentFile<std::map<std::string, TextStyle>> styles("styles");

Ref<TextStyle> TextStyle::Named(const std::string& name) {
    auto found = styles->find(name);
    return found == styles->end() ? nullptr : &found->second;
}

// --- the text

void Label::Speak() {
    if (spoken || text.empty()) return;
    if (speak) speak(*this, text);
    spoken = false;  // nobody has given it another one
}

void Label::SpeakAll() {
    for (Ref<Label> label : World::FindAll<Label>(true)) label->Speak();
}

void Label::SetText(const std::string& newText) {
    spoken = true;
    if (newText == shown) return;
    shown = newText;
    laid.reset();
    Layout::Changed(*object);
}

Ref<TextStyle> Label::Style() const { return style ? style : Ref<TextStyle>(&(*styles)["body"]); }
float Label::FontSize() const { return size > 0 ? size : Style()->size; }

void Label::SetFontSize(float units) {
    if (std::exchange(size, units) != units) laid.reset();
}
void Label::SetRightToLeft(bool on) {
    if (std::exchange(rightToLeft, on) != on) laid.reset();
}

// --- its measures

float Label::WidthOf(const std::string& words) const {
    if (!Style()->pictures.empty()) return FiguresWidth(words);
    MarkedText marked(words);
    return TextLayout(marked, {FontSize(), 0, 1, 1, rightToLeft}).Width() + FontSize() * kOutline;
}

float Label::NaturalWidth() const {
    float width = WidthOf(shown);
    return widest > 0 ? std::min(width, widest) : width;
}

Bounds Label::Area() const {
    Vec2 half = object->HasRectangle() ? object->Size() * 0.5f
                                       : Vec2{WidthOf(shown), FontSize()} * 0.5f / Canvas::kUnitsOfWorld;
    return {-half, half};
}

TextLayout::Settings Label::Wanted() const {
    float width = object->HasRectangle() ? object->Size().x : 0;
    return {FontSize(), width, lines, rightToLeft ? kRightToLeftHeight : kLineHeight, rightToLeft};
}

/// How many lines have room above each other, at least one.
int Label::LinesIn(const TextLayout::Settings& settings) const {
    float height = object->Size().y, next = settings.size * settings.lineSpacing;
    return height > 0 ? 1 + std::max(0, static_cast<int>((height - settings.size) / next + kSlack)) : lines;
}

bool Label::Fits(const TextLayout& layout, const TextLayout::Settings& settings) const {
    if (!object->HasRectangle()) return true;
    bool written = shown.find("\\n") != std::string::npos || shown.find('\n') != std::string::npos;
    auto count = static_cast<int>(layout.lines.size());
    return layout.Width() <= object->Size().x + 1 &&
           (lines == 1 ? count == 1 || written : count <= std::min(lines, LinesIn(settings)));
}

/// The largest size at which it fits, else what fits of it at the smallest.
std::unique_ptr<Label::Laid> Label::Fit() const {
    TextLayout::Settings settings = Wanted();
    float smallest = std::min(settings.size, std::max(settings.size * kSmallest, kSmallestUnits));
    while (true) {
        auto tried = std::make_unique<Laid>(MarkedText(shown), settings);
        if (Fits(tried->layout, settings)) return tried;
        if (settings.size <= smallest && std::exchange(settings.breaksWords, true)) {
            std::unique_ptr<Laid> cut = Cut(settings);
            cut->isCut = true;
            return cut;
        }
        settings.size = std::max(smallest, settings.size - kStep);
    }
}

std::unique_ptr<Label::Laid> Label::Cut(const TextLayout::Settings& settings) const {
    Laid whole(MarkedText(shown), settings);
    auto longest = [&](const std::vector<size_t>& places) {
        std::unique_ptr<Laid> best;
        for (size_t least = 0, most = places.size(); least < most;) {
            size_t middle = (least + most) / 2;
            auto tried = std::make_unique<Laid>(whole.text.CutBefore(places[middle]), settings);
            bool fits = Fits(tried->layout, settings);
            if (fits) best = std::move(tried);
            (fits ? least : most) = fits ? middle + 1 : middle;
        }
        return best;
    };
    // Arabic letters change their form where a word is cut, so that it ends between two words if it can.
    std::vector<size_t> words, letters;
    for (size_t i = 1; rightToLeft && i < whole.text.characters.size(); i++) {
        if (whole.text.characters[i] == ' ') words.push_back(i);
    }
    for (const TextLayout::Line& line : whole.layout.lines) {
        for (const TextLayout::Glyph& glyph : line.glyphs) letters.push_back(glyph.character);
    }
    std::sort(letters.begin(), letters.end());
    if (auto cut = longest(words)) return cut;
    if (auto cut = longest(letters)) return cut;
    return std::make_unique<Laid>(whole.text.CutBefore(0), settings);
}

const Label::Laid& Label::Typeset() const {
    Vec2 room = object->HasRectangle() ? object->Size() : Vec2{};
    if (!laid || laidSize != room || laid->generation != Font::Generation()) {
        laid = Fit();
        laidSize = room;
    }
    return *laid;
}

/// Where a line's pen begins, in screen units about the middle of the object.
Vec2 Label::StartOf(const Laid& all, size_t line) const {
    const auto& set = all.layout.lines;
    float size = all.settings.size, height = size * all.settings.lineSpacing, count = static_cast<float>(set.size());
    float half = object->HasRectangle() ? object->Size().x / 2 : 0, width = set[line].width;
    float x = align == Align::left ? -half : align == Align::right ? half - width : -width / 2;
    if (rightToLeft && align == Align::left) x = -half + all.layout.Width() - width;  // to a common right edge
    return {x, (count - 1) * height / 2 - static_cast<float>(line) * height - size * kBaseline};
}

// --- drawing

void Label::Draw(Painter& painter) {
    if (shown.empty()) return;
    bool inWorld = !object->HasRectangle();
    if (inWorld) {
        Affine units = Affine::Place({}, 0, {1 / Canvas::kUnitsOfWorld, 1 / Canvas::kUnitsOfWorld});
        painter.SetSpace(object->ToWorld() * units, painter.SpaceTint());
    }
    if (!Style()->pictures.empty()) return DrawFigures(painter);
    const Laid& all = Typeset();
    if (onDrawn) Report(painter, all);
    float pixels = Renderer::UnitPixels();
    // The ink lies below the whole text, not below each letter: some scripts join theirs.
    bool isOutlined = outline && Style()->outline && colour.WithAlpha(1) != kInk;
    for (bool ink : {true, false}) {
        if (ink && !isOutlined) continue;
        for (size_t i = 0; i < all.layout.lines.size(); i++) {
            Vec2 start = StartOf(all, i);
            for (const TextLayout::Glyph& glyph : all.layout.lines[i].glyphs) {
                float around = ink ? std::max(kLeastOutline, glyph.size * kOutline) * pixels : 0;
                const Font::Glyph& drawn =
                    glyph.font->Draw(glyph.index, {glyph.size * pixels, around, glyph.look->bold});
                Vec2 pen = start + Vec2{glyph.x, glyph.lift - (ink ? glyph.size * kOutline / 2 : 0)};
                Colour own = glyph.look->colour ? *glyph.look->colour * Colour{1, 1, 1, colour.a} : colour;
                Colour seen = ink ? kInk.WithAlpha(own.a) : own;
                if (drawn.texture)
                    painter.Quad(drawn.texture, {pen + drawn.area.min / pixels, pen + drawn.area.max / pixels},
                                 drawn.uv, seen);
                auto drawLine = [&](float height) {
                    Vec2 line = pen + Vec2{0, glyph.size * height};
                    painter.Fill({line, line + Vec2{glyph.advance, std::max(2.0f, glyph.size * 0.08f)}}, own);
                };
                if (glyph.look->underlined && !ink) drawLine(-0.2f);
                if (glyph.look->strike && !ink) drawLine(0.28f);
            }
        }
    }
}

void Label::Report(const Painter& painter, const Laid& all) const {
    constexpr float kCapitals = 0.7f;  // of the size
    std::optional<Bounds> seen;
    for (size_t i = 0; i < all.layout.lines.size(); i++) {
        Vec2 start = StartOf(all, i);
        Bounds line{start, start + Vec2{all.layout.lines[i].width, all.settings.size * kCapitals}};
        seen ? (seen->Include(line.min), seen->Include(line.max)) : (void)(seen = line);
    }
    if (std::optional<Bounds> pixels = seen ? painter.SeenPixels(*seen) : std::nullopt)
        onDrawn(*this, *pixels, all.isCut);
}

std::string Label::PressedLink() const {
    if (!object->IsActiveInHierarchy()) return {};
    auto linkAt = [this](Vec2 pixel) {
        Ref<Object> upper = Pointer::ObjectAt(pixel);
        bool isCovered = upper && Canvas::Of(*upper) != Canvas::Of(*object);
        return isCovered ? std::string() : LinkAt(pixel);
    };
    if (Input::MousePressed()) return linkAt(Input::MousePlace());
    for (const Input::Touch& touch : Input::Touches()) {
        if (touch.began) return linkAt(touch.place);
    }
    return {};
}

std::string Label::LinkAt(Vec2 pixel) const {
    Ref<Canvas> canvas = Canvas::Of(*object);
    if (!canvas || shown.empty() || !Style()->pictures.empty()) return {};
    Vec2 place = canvas->PixelToLocal(pixel, *object);
    const Laid& all = Typeset();
    for (size_t i = 0; i < all.layout.lines.size(); i++) {
        Vec2 start = StartOf(all, i);
        for (const TextLayout::Glyph& glyph : all.layout.lines[i].glyphs) {
            Bounds area{start + Vec2{glyph.x, -glyph.size * 0.3f}, start + Vec2{glyph.x + glyph.advance, glyph.size}};
            if (glyph.look->link >= 0 && area.Contains(place))
                return all.text.links[static_cast<size_t>(glyph.look->link)];
        }
    }
    return {};
}

// --- figures

float Label::FiguresWidth(const std::string& figures) const {
    float width = 0;
    for (char32_t c : ToCharacters(figures)) {
        if (Ref<Picture> picture = FigurePicture(*Style(), c)) width += picture->canvas.x - kFigureOverlap;
        if (IsGap(c)) width += kFigureSpace;
    }
    return width * FontSize() / kFigureHeight;
}

void Label::DrawFigures(Painter& painter) {
    float width = FiguresWidth(shown), room = object->HasRectangle() ? object->Size().x : 0;
    float shrink = room > 0 && width > room ? room / width : 1, scale = FontSize() / kFigureHeight * shrink;
    width *= shrink;
    float x = align == Align::left ? -room / 2 : align == Align::right ? room / 2 - width : -width / 2;
    Colour own = colour == kCream ? Colour{} : colour;
    bool isCut = false;
    for (char32_t c : ToCharacters(shown)) {
        if (IsGap(c)) x += kFigureSpace * scale;
        Ref<Picture> picture = FigurePicture(*Style(), c);
        isCut |= !picture && !IsGap(c);
        if (!picture) continue;
        float advance = (picture->canvas.x - kFigureOverlap) * scale;
        Vec2 middle{x + advance / 2, 0};
        Vec2 pivot = (picture->pivot - picture->canvas * 0.5f) * Vec2{scale, -scale};
        painter.Draw(*picture, middle + pivot, scale, own);
        x += advance;
    }
    if (!onDrawn || !isCut) return;
    Vec2 half{FontSize() / 2, FontSize() / 2};  // where nothing is shown there is no width
    if (std::optional<Bounds> pixels = painter.SeenPixels({-half, half})) onDrawn(*this, *pixels, true);
}

}  // namespace engine

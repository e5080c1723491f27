#include "engine/Text.h"

#include <fribidi.h>
#include <hb.h>

#include <algorithm>
#include <map>

#include "engine/Fields.h"
#include "engine/Utf8.h"

namespace engine {
namespace {

constexpr char32_t kBreak = '\n', kPlaceToBreak = 0x200b, kNarrowSpace = 0x202f;

std::optional<Colour> ColourNamed(const std::string& name) {
    static const std::map<std::string, std::string> known{
        {"red", "#FF5648"},    {"green", "#8BDB3C"}, {"lime", "#8BDB3C"},  {"blue", "#43A4FF"},  {"yellow", "#FFC72B"},
        {"orange", "#FF8A33"}, {"white", "#FFFFFF"}, {"black", "#241A3A"}, {"purple", "#A35BFF"}};
    auto found = known.find(name);
    return ParseColour(found == known.end() ? name : found->second);
}

bool IsSpace(char32_t c) { return c == ' ' || c == kPlaceToBreak || c == 0x3000; }
/// Letters between which a line may end although there is no space.
bool IsIdeograph(char32_t c) {
    return (c >= 0x3040 && c <= 0x30ff) || (c >= 0x3400 && c <= 0x9fff) || (c >= 0xff00 && c <= 0xffef);
}
/// What never begins a line.
bool ClingsToTheLast(char32_t c) {
    return std::u32string_view(U"、。，．！？）」』】：；ー・…っゃゅょッャュョ").find(c) != std::u32string_view::npos ||
           c == ')' || c == '!' || c == '?' || c == '.' || c == ',' || c == ':';
}

// --- tags

/// One that hasn't ended yet.
struct Tag {
    std::string name, value;
    int link = -1;  ///< its number, if it is one
};

/// Lets the letters inside it look as it says; false if it has no meaning.
bool Apply(const Tag& tag, MarkedText::Look& look) {
    if (tag.name == "b") {
        look.bold = true;
    } else if (tag.name == "u") {
        look.underlined = true;
    } else if (tag.name == "s") {
        look.strike = true;
    } else if (tag.name == "nobr") {
        look.together = true;
    } else if (tag.name == "size" && !tag.value.empty()) {
        look.size = std::strtof(tag.value.c_str(), nullptr) * (tag.value.ends_with('%') ? 0.01f : 1);
    } else if (tag.name == "color" && ColourNamed(tag.value)) {
        look.colour = ColourNamed(tag.value);
    } else if (tag.name == "link") {
        look.link = tag.link;
        look.underlined = true;
        look.colour = ColourNamed("#FFC72B");  // gold, as all that wants to be touched
    } else {
        return false;
    }
    return true;
}

/// Ends what was opened last under this name, also in the middle of others. One that nobody has opened says nothing.
bool End(const std::string& name, std::vector<Tag>& open) {
    constexpr std::string_view kNames[] = {"b", "u", "s", "size", "color", "nobr", "link"};
    auto last = std::find_if(open.rbegin(), open.rend(), [&](const Tag& tag) { return tag.name == name; });
    if (last != open.rend()) open.erase(std::next(last).base());
    return std::find(std::begin(kNames), std::end(kNames), name) != std::end(kNames);
}

}  // namespace

MarkedText::MarkedText(const std::string& text) {
    std::u32string all = ToCharacters(text);
    std::vector<Tag> open;
    Look look;
    auto read = [&](const std::string& tag) {
        if (tag.starts_with('/')) return End(tag.substr(1), open);
        size_t equals = tag.find('=');
        Tag fresh{tag.substr(0, equals), equals == tag.npos ? "" : tag.substr(equals + 1),
                  static_cast<int>(links.size())};
        std::erase(fresh.value, '"');
        if (!Apply(fresh, look)) return false;
        if (fresh.name == "link") links.push_back(fresh.value);
        open.push_back(fresh);
        return true;
    };
    for (size_t i = 0; i < all.size(); i++) {
        size_t end = all[i] == '<' ? all.find(U'>', i) : all.npos;
        std::string tag = end == all.npos ? "" : ToText(std::u32string_view(all).substr(i + 1, end - i - 1));
        bool isBreak = tag == "br";
        if (!isBreak && !tag.empty() && read(tag)) {
            look = {};
            for (const Tag& each : open) Apply(each, look);
            i = end;
            continue;
        }
        if (isBreak) i = end;
        if (all[i] == '\\' && i + 1 < all.size() && all[i + 1] == 'n') {  // as tables of texts write it
            isBreak = true;
            i++;
        }
        characters += isBreak ? kBreak : all[i];
        looks.push_back(look);
    }
}

MarkedText MarkedText::CutBefore(size_t character) const {
    MarkedText shorter = *this;
    while (character > 0 && IsSpace(characters[character - 1])) character--;
    shorter.characters.resize(character);
    shorter.looks.resize(character);
    shorter.characters += U'…';
    shorter.looks.push_back(character > 0 ? looks[character - 1] : Look{});
    return shorter;
}

// --- lines

/// Neighbours of one font, look and direction.
struct TextLayout::Run {
    size_t begin, end;
    signed char level;
    Font* font;
};

TextLayout::TextLayout(const MarkedText& marked, const Settings& wanted) : text(marked), settings(wanted) {
    const std::u32string& all = text.characters;
    size_t count = all.size();
    levels.resize(count);
    if (count > 0) {
        std::vector<FriBidiChar> characters(all.begin(), all.end());
        std::vector<FriBidiCharType> types(count);
        std::vector<FriBidiBracketType> brackets(count);
        FriBidiParType direction = settings.rightToLeft ? FRIBIDI_PAR_RTL : FRIBIDI_PAR_LTR;
        auto length = static_cast<FriBidiStrIndex>(count);
        fribidi_get_bidi_types(characters.data(), length, types.data());
        fribidi_get_bracket_types(characters.data(), length, types.data(), brackets.data());
        static_cast<void>(fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction,
                                                              reinterpret_cast<FriBidiLevel*>(levels.data())));
    }
    size_t begin = 0;
    for (size_t end : LineEnds()) {
        lines.push_back(SetLine(begin, end));
        begin = end;
        while (begin < count && (IsSpace(all[begin]) || all[begin] == kBreak)) {
            if (all[begin++] == kBreak) break;
        }
    }
}

float TextLayout::Width() const {
    float widest = 0;
    for (const Line& line : lines) widest = std::max(widest, line.width);
    return widest;
}

/// Where each line ends. Spaces there belong to none.
std::vector<size_t> TextLayout::LineEnds() const {
    const std::u32string& all = text.characters;
    std::vector<size_t> ends;
    bool wraps = settings.lines > 1 && settings.width > 0;
    std::vector<float> widths(all.size());
    if (wraps) {
        for (const Run& run : Runs(0, all.size())) {
            Line measured;
            Shape(run, all, measured);
            for (const Glyph& glyph : measured.glyphs) widths[glyph.character] += glyph.advance;
        }
    }
    float width = 0;
    size_t begin = 0, lastPlace = 0;
    for (size_t i = 0; i < all.size(); i++) {
        if (all[i] == kBreak) {
            ends.push_back(i);
            begin = lastPlace = i + 1;
            width = 0;
            continue;
        }
        if (!wraps) continue;
        bool together = text.looks[i].together && i > 0 && text.looks[i - 1].together;
        bool mayEnd =
            i > begin && !together &&
            (IsSpace(all[i]) || ((IsIdeograph(all[i]) || IsIdeograph(all[i - 1])) && !ClingsToTheLast(all[i])));
        if (mayEnd) lastPlace = i;
        width += widths[i];
        if (IsSpace(all[i]) || width <= settings.width) continue;
        // Only a character with a width of its own begins a cluster.
        if (lastPlace <= begin && settings.breaksWords && i > begin && widths[i] > 0) lastPlace = i;
        if (lastPlace <= begin) continue;
        ends.push_back(lastPlace);
        begin = lastPlace;
        while (begin < i && IsSpace(all[begin])) begin++;
        lastPlace = begin;
        width = 0;
        for (size_t k = begin; k <= i; k++) width += widths[k];
    }
    ends.push_back(all.size());
    return ends;
}

float TextLayout::SizeAt(size_t character) const {
    float size = text.looks[character].size;
    return size > 4 ? size : size * settings.size;
}

std::vector<TextLayout::Run> TextLayout::Runs(size_t begin, size_t end) const {
    std::vector<Run> runs;
    for (size_t i = begin; i < end; i++) {
        char32_t c = text.characters[i];
        // Marks and spaces go with what stands before them.
        bool follows = !runs.empty() && (c == ' ' || c == 0x200d || c == 0x200c || (c >= 0x300 && c < 0x370));
        Font* font = follows ? runs.back().font : &Font::For(c);
        bool same = !runs.empty() && runs.back().font == font && runs.back().level == levels[i] &&
                    text.looks[i] == text.looks[i - 1];
        if (same) {
            runs.back().end = i + 1;
        } else {
            runs.push_back({i, i + 1, levels[i], font});
        }
    }
    return runs;
}

/// Appends the letters of a run, from the left.
void TextLayout::Shape(const Run& run, const std::u32string& characters, Line& line) const {
    hb_buffer_t* buffer = hb_buffer_create();
    auto* first = reinterpret_cast<const uint32_t*>(characters.data());
    hb_buffer_add_utf32(buffer, first, static_cast<int>(characters.size()), static_cast<unsigned>(run.begin),
                        static_cast<int>(run.end - run.begin));
    hb_buffer_set_direction(buffer, run.level % 2 ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(run.font->Shaper(), buffer, nullptr, 0);
    unsigned count = 0;
    hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    for (unsigned i = 0; i < count; i++) {
        size_t from = infos[i].cluster;
        float size = SizeAt(from) * run.font->Scale(), scale = size / run.font->UnitsPerSize();
        char32_t c = characters[from];
        float advance = static_cast<float>(places[i].x_advance) * scale;
        if (c == kNarrowSpace) advance = size / 4;  // no font has it
        if (c == kPlaceToBreak) advance = 0;
        if (c != kNarrowSpace && c != kPlaceToBreak && c != kBreak) {
            line.glyphs.push_back(
                {run.font, infos[i].codepoint, line.width + static_cast<float>(places[i].x_offset) * scale,
                 static_cast<float>(places[i].y_offset) * scale, size, &text.looks[from], advance, from});
        }
        line.width += advance;
    }
    hb_buffer_destroy(buffer);
}

TextLayout::Line TextLayout::SetLine(size_t begin, size_t end) const {
    Line line;
    line.end = end;
    while (end > begin && IsSpace(text.characters[end - 1])) end--;
    std::vector<Run> runs = Runs(begin, end);
    signed char highest = 0;
    for (const Run& run : runs) highest = std::max(highest, run.level);
    // From the deepest level up, neighbours that run against the others change their order.
    for (signed char level = highest; level >= 1; level--) {
        for (size_t i = 0; i < runs.size(); i++) {
            size_t last = i;
            while (last < runs.size() && runs[last].level >= level) last++;
            std::reverse(runs.begin() + static_cast<long>(i), runs.begin() + static_cast<long>(last));
            i = std::max(i, last);
        }
    }
    for (const Run& run : runs) Shape(run, text.characters, line);
    return line;
}

}  // namespace engine

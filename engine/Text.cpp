#include "engine/Text.h"

#include <fribidi.h>
#include <hb.h>

#include <algorithm>
#include <map>

#include "engine/Utf8.h"

namespace engine {
namespace {

constexpr char32_t kBreak = '\n', kPlaceToBreak = 0x200b, kNarrowSpace = 0x202f;

std::string ToText(std::u32string_view characters) {
    std::string text;
    for (char32_t c : characters) AppendCharacter(text, c);
    return text;
}

std::optional<Colour> ColourNamed(const std::string& name) {
    static const std::map<std::string, uint32_t> known{{"red", 0xff5648},   {"green", 0x8bdb3c},  {"lime", 0x8bdb3c},
                                                       {"blue", 0x43a4ff},  {"yellow", 0xffc72b}, {"orange", 0xff8a33},
                                                       {"white", 0xffffff}, {"black", 0x241a3a},  {"purple", 0xa35bff}};
    uint32_t rgb = 0;
    if (name.starts_with('#') && name.size() >= 7) {
        rgb = static_cast<uint32_t>(std::strtoul(name.substr(1, 6).c_str(), nullptr, 16));
    } else if (auto found = known.find(name); found != known.end()) {
        rgb = found->second;
    } else {
        return {};
    }
    auto part = [rgb](int shift) { return static_cast<float>(rgb >> shift & 0xff) / 255; };
    return Colour{part(16), part(8), part(0), 1};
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

/// Takes back what a tag has done to a look inside it, but nothing that another one did there.
void TakeBack(const std::string& tag, const MarkedText::Look& ended, const MarkedText::Look& outside,
              MarkedText::Look& look) {
    if (tag == "b") look.bold = outside.bold;
    if (tag == "s") look.strike = outside.strike;
    if (tag == "size") look.size = outside.size;
    if (tag == "nobr") look.together = outside.together;
    if (tag == "link") look.link = outside.link;
    if ((tag == "link" || tag == "color") && look.colour == ended.colour) look.colour = outside.colour;
}

/// Ends what was opened last under this name, also in the middle of others.
bool EndTag(const std::string& tag, std::vector<std::string>& names, std::vector<MarkedText::Look>& open) {
    static const std::string_view known[] = {"b", "s", "size", "color", "nobr", "link"};
    if (std::find(std::begin(known), std::end(known), tag) == std::end(known)) return false;
    size_t place = names.size() - 1;
    while (place > 0 && names[place] != tag) place--;
    if (place == 0) return true;
    for (size_t i = place + 1; i < open.size(); i++) TakeBack(tag, open[place], open[place - 1], open[i]);
    names.erase(names.begin() + static_cast<std::ptrdiff_t>(place));
    open.erase(open.begin() + static_cast<std::ptrdiff_t>(place));
    return true;
}

}  // namespace

MarkedText::MarkedText(const std::string& text) {
    std::u32string all = ToCharacters(text);
    std::vector<Look> open{Look{}};      // of each tag that hasn't ended, with all around it
    std::vector<std::string> names{""};  // theirs
    for (size_t i = 0; i < all.size(); i++) {
        if (all[i] == '<') {
            size_t end = all.find(U'>', i);
            std::string tag =
                end == std::u32string::npos ? "" : ToText(std::u32string_view(all).substr(i + 1, end - i - 1));
            bool isRead = tag.starts_with('/')
                              ? EndTag(tag.substr(1), names, open)
                              : !tag.empty() && ReadTag(std::u32string_view(all).substr(i + 1, end - i - 1), open);
            if (open.size() > names.size()) names.push_back(tag.substr(0, tag.find('=')));
            if (isRead) {
                i = end;
                continue;
            }
        }
        bool written = all[i] == '\\' && i + 1 < all.size() && all[i + 1] == 'n';  // as tables of texts write it
        if (written) i++;
        characters += written ? kBreak : all[i];
        looks.push_back(open.back());
    }
}

/// `open` holds the look of each tag that hasn't ended.
bool MarkedText::ReadTag(std::u32string_view tag, std::vector<Look>& open) {
    std::string name = ToText(tag), value;
    if (size_t equals = name.find('='); equals != std::string::npos) {
        value = name.substr(equals + 1);
        name = name.substr(0, equals);
        std::erase(value, '"');
    }
    Look look = open.back();
    if (name == "br") {
        characters += kBreak;
        looks.push_back(look);
        return true;
    }
    if (name == "b") {
        look.bold = true;
    } else if (name == "s") {
        look.strike = true;
    } else if (name == "nobr") {
        look.together = true;
    } else if (name == "size" && !value.empty()) {
        look.size = std::strtof(value.c_str(), nullptr) * (value.ends_with('%') ? 0.01f : 1);
    } else if (name == "color" && ColourNamed(value)) {
        look.colour = ColourNamed(value);
    } else if (name == "link") {
        look.link = static_cast<int>(links.size());
        links.push_back(value);
        look.colour = ColourNamed("#FFC72B");  // gold, as all that wants to be touched
    } else {
        return false;
    }
    open.push_back(look);
    return true;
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

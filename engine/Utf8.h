#pragma once

#include <string>
#include <string_view>

namespace engine {

/// The character that begins at this byte, which moves on to the next one. A broken byte counts as U+FFFD.
inline char32_t NextCharacter(std::string_view text, size_t& place) {
    auto first = static_cast<unsigned char>(text[place++]);
    if (first < 0x80) return first;
    int more = first >= 0xf0 ? 3 : first >= 0xe0 ? 2 : first >= 0xc0 ? 1 : 0;
    if (more == 0 || place + static_cast<size_t>(more) > text.size()) return 0xfffd;
    char32_t character = first & (0x3f >> more);
    for (; more > 0; more--) {
        auto next = static_cast<unsigned char>(text[place]);
        if ((next & 0xc0) != 0x80) return 0xfffd;
        character = character << 6 | (next & 0x3f);
        place++;
    }
    return character;
}

inline std::u32string ToCharacters(std::string_view text) {
    std::u32string characters;
    for (size_t place = 0; place < text.size();) characters += NextCharacter(text, place);
    return characters;
}

inline std::string ToText(std::u32string_view characters) {
    std::string text;
    for (char32_t c : characters) {
        if (c < 0x80) {
            text += static_cast<char>(c);
        } else if (c < 0x800) {
            text += {static_cast<char>(0xc0 | c >> 6), static_cast<char>(0x80 | (c & 0x3f))};
        } else if (c < 0x10000) {
            text += {static_cast<char>(0xe0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 0x3f)),
                     static_cast<char>(0x80 | (c & 0x3f))};
        } else {
            text += {static_cast<char>(0xf0 | c >> 18), static_cast<char>(0x80 | (c >> 12 & 0x3f)),
                     static_cast<char>(0x80 | (c >> 6 & 0x3f)), static_cast<char>(0x80 | (c & 0x3f))};
        }
    }
    return text;
}

}  // namespace engine

#include "morvique/FontAtlasPrewarmer.h"

#include <set>

#include "engine/Utf8.h"

namespace Morvique {

std::u32string FontAtlasPrewarmer::ArabicLetterForms() {
    std::u32string forms;
    for (char32_t c = 0xfe70; c <= 0xfefc; c++) forms += c;
    forms += U"،؛؟ـ";
    for (char32_t c = 0x64b; c <= 0x652; c++) forms += c;
    return forms;
}

std::u32string FontAtlasPrewarmer::CollectCharacters(const std::vector<std::string>& texts) {
    std::u32string found;
    std::set<char32_t> known;
    for (const std::string& text : texts) {
        bool inTag = false;
        for (size_t place = 0; place < text.size();) {
            char32_t c = engine::NextCharacter(text, place);
            if (c == '<') inTag = true;
            bool invisible = c < 0xa1 || c == 0xad || (c >= 0x2000 && c <= 0x200f) || (c >= 0x2028 && c <= 0x202f) ||
                             (c >= 0x205f && c <= 0x206f) || c == 0x3000 || c == 0xfeff;
            if (!inTag && !invisible && c < 0x10000 && known.insert(c).second) found += c;
            if (c == '>') inTag = false;
        }
    }
    return found;
}

engine::Routine FontAtlasPrewarmer::Prewarm(engine::Component&, engine::Font::Script script, std::u32string characters,
                                            int charactersPerFrame) {
    std::u32string batch;
    for (char32_t c : characters) {
        engine::Font& font = engine::Font::Get(script);
        if (!font.Has(c) || font.IsPrepared(c)) continue;
        batch += c;
        if (static_cast<int>(batch.size()) < charactersPerFrame) continue;
        font.Prepare(batch);
        batch.clear();
        co_await engine::NextFrame();
    }
    engine::Font::Get(script).Prepare(batch);
}

}  // namespace Morvique

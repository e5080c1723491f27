#include "morvique/LanguageTextFixer.h"

#include "engine/Utf8.h"
#include "morvique/JapaneseLineBreaker.h"

namespace Morvique {
namespace {

bool IsArabicLetter(char32_t c) {
    bool mark = (c >= 0x600 && c <= 0x61f) || (c >= 0x64b && c <= 0x66d) || c == 0x6d4 ||
                (c >= 0x6d6 && c <= 0x6ed && c != 0x6e5 && c != 0x6e6);
    bool sign = (c >= 0x6f0 && c <= 0x6f9) || (c >= 0xfd3e && c <= 0xfd3f) || c == 0xfdfc;
    bool inBlock = (c >= 0x600 && c <= 0x6ff) || (c >= 0x750 && c <= 0x77f) || (c >= 0x8a0 && c <= 0x8ff) ||
                   (c >= 0xfb50 && c <= 0xfdff) || (c >= 0xfe70 && c <= 0xfefc);
    return inBlock && !mark && !sign;
}

}  // namespace

bool LanguageTextFixer::ContainsArabic(const std::string& text) {
    bool inTag = false;
    for (size_t place = 0; place < text.size();) {
        char32_t c = engine::NextCharacter(text, place);
        if (c == '<') inTag = true;
        if (!inTag && IsArabicLetter(c)) return true;
        if (c == '>') inTag = false;
    }
    return false;
}

void LanguageTextFixer::SetTextLanguageAware(engine::Ref<engine::Label> label, const std::string& text) {
    if (!label) return;
    bool isArabic = ContainsArabic(text);
    label->SetRightToLeft(isArabic);
    label->SetText(isArabic ? text : JapaneseLineBreaker::Apply(text));
}

}  // namespace Morvique

#include "engine/Label.h"

#include "engine/Text.h"
#include "morvique/LanguageTextFixer.h"

using namespace engine;

namespace {

/// A text and its lines, which refer to it.
struct Laid {
    MarkedText text;
    TextLayout layout;
    Laid(const std::string& words, float width, int lines, bool rightToLeft = false)
        : text(words), layout(text, {.size = 20, .width = width, .lines = lines, .rightToLeft = rightToLeft}) {}

    /// The characters for which the glyphs of a line stand, as they are seen from left to right.
    std::u32string Seen(size_t line = 0) const {
        std::u32string seen;
        for (const TextLayout::Glyph& glyph : layout.lines.at(line).glyphs) seen += text.characters[glyph.character];
        return seen;
    }
};

}  // namespace

TEST(Text, NumbersAndLatinWordsKeepTheirOrderInArabic) {
    EXPECT_EQ(Laid("نار Box 3.5!", 0, 1, true).Seen(), U"!Box 3.5 ران");
    EXPECT_EQ(Laid("Box نار!", 0, 1).Seen(), U"Box ران!");
}

TEST(Text, LettersJoin) {
    EXPECT_EQ(Laid("لا", 0, 1, true).Seen().size(), 1u);
    EXPECT_EQ(Laid("क्ष", 0, 1).Seen().size(), 1u);
}

TEST(Text, LinesBreakWhereTheLanguageAllowsIt) {
    float room = Laid("Shoot the", 0, 1).layout.Width() + 0.1f;
    EXPECT_EQ(Laid("Shoot the boxes", room, 3).Seen(0), U"Shoot the");
    EXPECT_EQ(Laid("Shoot the boxes", room - 1, 3).Seen(0), U"Shoot");
    EXPECT_EQ(Laid("Shoot <nobr>the boxes</nobr>", room, 3).Seen(0), U"Shoot");
    EXPECT_EQ(Laid("<nobr>ゲーム</nobr>\u200b<nobr>スタート</nobr>", 90, 2).Seen(0).substr(0, 3), U"ゲーム");
    for (const char* text : {"a<br>b", "a\\nb"}) EXPECT_EQ(Laid(text, 0, 1).Seen(1), U"b");
}

TEST(Text, WordsWiderThanALineBreakBetweenClusters) {
    MarkedText word("<nobr>क्षक्षक्षक्ष</nobr>");
    float one = Laid("क्ष", 0, 1).layout.Width();
    TextLayout layout(word, {.size = 20, .width = one * 2.5f, .lines = 3, .breaksWords = true});
    ASSERT_EQ(layout.lines.size(), 2u);
    EXPECT_EQ(layout.lines[0].end, 6u);  // two of three characters each
}

TEST(Text, TagsBecomeTheLookOfTheirCharacters) {
    MarkedText text(R"(a<size=60%>b</size><color=#ff0000>c</color><link="email">d</link><sprite=3>)");
    EXPECT_EQ(text.characters, U"abcd<sprite=3>");
    EXPECT_FLOAT_EQ(text.looks[1].size, 0.6f);
    EXPECT_EQ(text.looks[2].colour, (Colour{1, 0, 0, 1}));
    EXPECT_EQ(text.links.at(static_cast<size_t>(text.looks[3].link)), "email");
    EXPECT_EQ(text.looks[4], text.looks[0]);
    EXPECT_FLOAT_EQ(Laid("<size=50%>Play</size>", 0, 1).layout.Width() * 2, Laid("Play", 0, 1).layout.Width());

    MarkedText crossed(R"(<nobr>a<link="x">b</nobr>c</link>d)");
    for (size_t i = 0; i < 4; i++) {
        EXPECT_EQ(crossed.looks[i].together, i < 2) << i;
        EXPECT_EQ(crossed.looks[i].link, i == 1 || i == 2 ? 0 : -1) << i;
        EXPECT_EQ(crossed.looks[i].colour.has_value(), i == 1 || i == 2) << i;
    }
}

TEST(Text, OnlyArabicLettersOutsideOfTagsTurnALabelRound) {
    using Fixer = Morvique::LanguageTextFixer;
    EXPECT_TRUE(Fixer::ContainsArabic("Box نار"));
    for (const char* text : {"", "Box", "<link=\"نار\">Box</link>", "؟", "٣"})
        EXPECT_FALSE(Fixer::ContainsArabic(text)) << text;
}

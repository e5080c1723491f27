#include <gtest/gtest.h>

#include "morvique/JapaneseLineBreaker.h"
#include "morvique/LocalizationSystem.h"
#include "tests/Host.h"

namespace Morvique {
namespace {

TEST(Localization, TablesKeepCommasAndLoseTheirQuotes) {
    CSVLoader::Dictionary table = CSVLoader::Parse(
        "key,text\n"
        "a,\"one, two\"\r\n"
        "b,one, two \n"
        "\n"
        "nothing\n"
        "c,\n"
        "d,say \"hello\"\n",
        "test");
    EXPECT_EQ(table.size(), 4u);
    EXPECT_EQ(table["A"], "one, two");
    EXPECT_EQ(table["b"], "one, two ");
    EXPECT_EQ(table["c"], "");
    EXPECT_EQ(table["d"], "say \"hello");
    EXPECT_THROW(CSVLoader::Parse("key,text\nx,1\nX,2\n", "test"), engine::ProgramError);
}

TEST(Localization, EveryLanguageHasEveryText) {
    Host host;
    EXPECT_EQ(LocalizedString("button.play").Value(), "UNINITIALIZED");
    LocalizationSystem::Init("de");
    EXPECT_EQ(LocalizedString("Button.OK").Value(), "OK");
    EXPECT_EQ(LocalizedString("no.such").Value(), "NO VALUE FOR: no.such");
    const auto& languages = LocalizationSystem::Languages();
    ASSERT_EQ(languages.size(), 9u);
    for (const auto& [code, table] : languages) {
        EXPECT_EQ(table.size(), languages.at("en").size()) << code;
        for (const auto& [key, text] : languages.at("en")) EXPECT_TRUE(table.contains(key)) << code << " " << key;
    }
}

TEST(Localization, JapaneseBreaksBetweenPhrasesOnly) {
    const std::string gap = "</nobr>\u200b<nobr>";
    for (auto [text, expected] : {
             std::pair<std::string, std::string>{"Play 12", "Play 12"},
             {"<nobr>箱</nobr>", "<nobr>箱</nobr>"},
             {"箱", "<nobr>箱</nobr>"},
             {"箱を撃って、ゴールドを集めよう。",
              "<nobr>箱を" + gap + "撃って、" + gap + "ゴールドを" + gap + "集めよう。</nobr>"},
             {"箱を\\n撃つ", "<nobr>箱を</nobr>\\n<nobr>撃つ</nobr>"},
             {"<b>箱</b>を撃つ", "<b><nobr>箱</b>を" + gap + "撃つ</nobr>"},
         }) {
        EXPECT_EQ(JapaneseLineBreaker::Apply(text), expected);
    }
}

}  // namespace
}  // namespace Morvique

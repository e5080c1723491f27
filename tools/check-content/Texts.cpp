#include "Texts.h"

#include <fmt/format.h>

#include <algorithm>
#include <regex>
#include <set>
#include <sstream>
#include <vector>

#include "engine/Content.h"
#include "engine/ContentFaults.h"
#include "engine/ContentFiles.h"
#include "engine/Layered.h"
#include "engine/Utf8.h"
#include "morvique/LocalizationSystem.h"

using namespace engine;

namespace {

/// How many letters there is room for, in English and in other languages. The first line that fits a key counts.
const struct {
    std::regex key;
    size_t english, others;
} kRoom[] = {
    {std::regex(R"((button|tab)\..*)"), 14, 20},
    {std::regex(R"(weapon\..*\.name)"), 16, 20},
    {std::regex(R"((currency|box|mode)\.\w+\.name|tier\.(?!dynamic_).*)"), 16, 22},
    {std::regex(R"(hud\.(?!banner).*)"), 20, 26},
    {std::regex(R"((hud\.banner|over).*)"), 32, 40},
    {std::regex(R"(notify\..*\.title)"), 36, 46},
    {std::regex(R"(notify\..*\.text)"), 80, 100},
    {std::regex(R"((weapon|ability|evolution)\..*\.desc)"), 84, 100},
    {std::regex(R"(tip\..*)"), 72, 96},
    {std::regex(R"(.*)"), 200, 240},
};

/// Letters and whose they are.
const struct {
    char32_t first, last;
    std::string_view script;
} kScripts[] = {
    {'A', 'Z', "Latin"},    {'a', 'z', "Latin"},  {0xC0, 0x24F, "Latin"}, {0x370, 0x52F, "Greek or Cyrillic"},
    {0x600, 0x6FF, "ar"},   {0x900, 0x97F, "hi"}, {0x3040, 0x30FF, "ja"}, {0x4E00, 0x9FFF, "ja"},
    {0xAC00, 0xD7A3, "ko"},
};

/// These languages have a script of their own, and hardly a plural.
std::string_view ScriptOf(std::string_view language) {
    return std::string_view("ja ko ar hi").find(language) == std::string_view::npos ? "Latin" : language;
}

struct Text {
    std::string key, text, place;
    void Fault(const std::string& what) const { ContentFaults::Report(place + ": " + key + ": " + what); }
};

std::vector<Text> ReadTable(const std::string& language) {
    std::string path = "texts/" + language + ".csv", line;
    std::istringstream file(Content::ReadFile(path));
    std::getline(file, line);
    std::vector<Text> table;
    while (std::getline(file, line)) {
        if (line.ends_with('\r')) line.pop_back();
        size_t comma = std::min(line.find(','), line.size() - 1);
        std::string text = line.substr(comma + 1);
        if (text.starts_with('"') && text.ends_with('"')) text = text.substr(1, text.size() - 2);
        table.push_back({line.substr(0, comma), text, fmt::format("{}:{}", path, table.size() + 2)});
    }
    return table;
}

/// Everything in a text that fits, in alphabetical order.
std::vector<std::string> FindAll(const std::string& text, const std::regex& pattern) {
    std::vector<std::string> found;
    for (std::sregex_iterator match(text.begin(), text.end(), pattern), end; match != end; ++match) {
        found.push_back((*match)[1]);
    }
    std::sort(found.begin(), found.end());
    return found;
}

/// What the program fills in or reads has to be there in every language.
void CheckMarks(const Text& text, const Text& english, const std::string& language) {
    static const std::regex name(R"((\$[A-Za-z]+\d*))"), number(R"(\{(\d)\})"), link(R"x(<link="(\w+)">.+?</link>)x"),
        plural(R"(\{[^;{}]+;[^;{}]+;(\d)\})"), brace(R"(([{}]))"), mark(R"(\{\d\}|\{[^;{}]+;[^;{}]+;\d\})");
    for (const std::regex* kind : {&name, &number, &link}) {
        std::vector<std::string> own = FindAll(text.text, *kind), wanted = FindAll(english.text, *kind);
        if (own != wanted)
            text.Fault(fmt::format("has [{}], English [{}]", fmt::join(own, ", "), fmt::join(wanted, ", ")));
    }
    if (ScriptOf(language) == "Latin" && FindAll(text.text, plural) != FindAll(english.text, plural))
        text.Fault("other plurals than English");
    if (!FindAll(std::regex_replace(text.text, mark, ""), brace).empty()) text.Fault("a stray brace");
}

// --- how it is written

void CheckSpelling(const Text& text, const std::string& plain, const std::string& language) {
    static const std::regex broken(R"(^$|^[ ,]|[ ,]$|  |["'])"), french(R"( [!?;:»%]|« )"),
        known(R"(\$\w+|<[^>]*>|XP|OK|VIP|TV|x2|\\n)");
    if (std::regex_search(plain, broken)) text.Fault("empty, a straight quotation mark, or a space or comma too many");
    if (language == "fr" && std::regex_search(plain, french))
        text.Fault("needs a narrow no-break space (U+202F) there");
    for (char32_t letter : ToCharacters(std::regex_replace(plain, known, ""))) {
        for (auto& [first, last, script] : kScripts) {
            if (letter < first || letter > last || script == ScriptOf(language)) continue;
            return text.Fault(fmt::format("the letter U+{:04X} is of another script", static_cast<unsigned>(letter)));
        }
    }
}

void CheckRoom(const Text& text, const std::string& plain, const std::string& language) {
    auto room = std::find_if(std::begin(kRoom), std::end(kRoom),
                             [&](auto& each) { return std::regex_match(text.key, each.key); });
    size_t most = language == "en" ? room->english : room->others, length = ToCharacters(plain).size();
    if (length > most) text.Fault(fmt::format("{} letters, at most {}", length, most));
}

void CheckTable(const std::vector<Text>& table, const std::vector<Text>& english, const std::string& language) {
    static const std::regex link(R"(</?link[^>]*>)");
    for (size_t i = 0; i < std::max(table.size(), english.size()); i++) {
        if (i >= table.size() || i >= english.size() || table[i].key != english[i].key) {
            return (i < table.size() ? table : english)[i].Fault("from here on the keys differ between English and " +
                                                                 language);
        }
        const Text& text = table[i];
        if (text.key.starts_with("code_name.")) {  // read by the program, not by people
            if (text.text != english[i].text) text.Fault("must be the same in every language");
            continue;
        }
        if (ToCharacters(text.text).find(0xfffd) != std::u32string::npos) return text.Fault("isn't saved as UTF-8");
        std::string plain = std::regex_replace(text.text, link, "");
        CheckMarks(text, english[i], language);
        CheckSpelling(text, plain, language);
        CheckRoom(text, plain, language);
    }
}

/// Calls `visit` with every text in a record and the name of the entry in which it stands.
template <class Visit>
void ForTexts(const Value& value, const std::string& name, const Visit& visit) {
    for (const Value& item : value.Items()) ForTexts(item, name, visit);
    for (auto& [inner, entry] : value.Entries()) ForTexts(entry, inner, visit);
    if (value.IsString()) visit(name, value);
}

/// An entry that holds the key of a text in one record holds one in all, as do those called "...L". In any other a key
/// is known by its looks: two or more words with dots, the first one that of a group of keys.
void CheckKeys(const Morvique::CSVLoader::Dictionary& texts, const std::set<std::string>& groups) {
    static const std::regex key(R"([a-z_]+(\.[a-z0-9_]+)+)");
    std::set<std::string> holders;
    auto forAll = [](const auto& visit) {
        for (const std::string& file : ContentFiles::Below("")) {
            const Value* content = ContentFiles::Find(file);
            if (content) ForTexts(*content, "", visit);  // a broken one has been named already
        }
    };
    forAll([&](const std::string& name, const Value& text) {
        if (texts.contains(text.String())) holders.insert(name);
    });
    forAll([&](const std::string& name, const Value& value) {
        const std::string& text = value.String();
        bool isKey = holders.contains(name) || name.ends_with('L')
                         ? !IsReference(value)
                         : groups.contains(text.substr(0, text.find('.'))) && std::regex_match(text, key);
        if (isKey && !texts.contains(text)) ContentFaults::Report(value, "there is no text \"" + text + "\"");
    });
}

}  // namespace

void CheckTexts() {
    std::vector<Text> english = ReadTable("en");
    std::set<std::string> languages;
    for (const Text& language : ReadTable("localization")) {
        std::vector<Text> table = ReadTable(language.text);
        if (!languages.insert(language.key).second) language.Fault("stands here twice");
        if (table.empty()) {
            language.Fault("there are no texts in texts/" + language.text + ".csv");
        } else {
            CheckTable(table, english, language.key);
        }
    }
    if (!languages.contains("en")) ContentFaults::Report("texts/localization.csv: there is no en");
    Morvique::CSVLoader::Dictionary texts;
    std::set<std::string> groups;
    for (const Text& text : english) {
        if (!texts.emplace(text.key, text.text).second) text.Fault("stands here twice");
        groups.insert(text.key.substr(0, text.key.find('.')));
    }
    CheckKeys(texts, groups);
}

#include "morvique/LocalizationSystem.h"

#include "morvique/LanguageTextFixer.h"

namespace Morvique {
namespace {

struct State {
    std::string language;
    std::map<std::string, CSVLoader::Dictionary> tables;
};
engine::PerRun<State> state;

/// Commas inside a quoted section don't separate; the quotes around a field go.
std::string RebuildLine(const std::string& line) {
    std::string rebuilt;
    size_t start = 0;
    auto quotesAfter = [&](size_t place) {
        return std::count(line.begin() + static_cast<std::ptrdiff_t>(place), line.end(), '"');
    };
    for (size_t i = 0; i <= line.size(); i++) {
        if (i < line.size() && (line[i] != ',' || quotesAfter(i) % 2 != 0)) continue;
        size_t from = start, to = i;
        while (from < to && line[from] == '"') from++;
        while (to > from && (line[to - 1] == '"' || line[to - 1] == '\r')) to--;
        if (start > 0) rebuilt += ',';
        rebuilt += line.substr(from, to - from);
        start = i + 1;
    }
    return rebuilt;
}

}  // namespace

bool CSVLoader::IgnoreCase::operator()(const std::string& a, const std::string& b) const {
    return strcasecmp(a.c_str(), b.c_str()) < 0;
}

CSVLoader::Dictionary CSVLoader::LoadDictionary(const std::string& resource) {
    std::string text = engine::Content::ReadFile("texts/" + resource + ".csv");
    if (text.empty()) throw engine::ProgramError("Resource file '" + resource + "' does not exist!");
    return Parse(text, resource);
}

CSVLoader::Dictionary CSVLoader::Parse(const std::string& text, const std::string& resource) {
    Dictionary dictionary;
    int number = 1;
    for (size_t start = text.find('\n'); start < text.size(); number++) {
        size_t end = std::min(text.find('\n', start + 1), text.size());
        std::string line = RebuildLine(text.substr(start + 1, end - start - 1));
        start = end;
        size_t comma = line.find(',');
        if (comma == std::string::npos) continue;
        if (!dictionary.emplace(line.substr(0, comma), line.substr(comma + 1)).second) {
            throw engine::ProgramError("Error when loading value from ressource file '" + resource + "' at line " +
                                       std::to_string(number + 1));
        }
    }
    return dictionary;
}

void LocalizationSystem::Init(const std::string& language) {
    State next{language, {}};
    for (const auto& [code, table] : CSVLoader::LoadDictionary("localization")) {
        next.tables[code] = CSVLoader::LoadDictionary(table);
    }
    state = std::move(next);
    engine::Label::speak = [](engine::Label& label, const std::string& key) {
        LanguageTextFixer::SetTextLanguageAware(&label, GetLocalisedValue(key));
    };
    engine::Label::SpeakAll();
    OnLanguageChanged.Raise();
}

const std::string& LocalizationSystem::CurrentLanguage() { return state->language; }
bool LocalizationSystem::IsInit() { return !state->tables.empty(); }
const std::map<std::string, CSVLoader::Dictionary>& LocalizationSystem::Languages() { return state->tables; }

std::string LocalizationSystem::GetLocalisedValue(const std::string& key) {
    if (!IsInit()) return "UNINITIALIZED";
    const CSVLoader::Dictionary& table = state->tables.at(state->language);
    auto text = table.find(key);
    return text == table.end() ? "NO VALUE FOR: " + key : text->second;
}

std::string FillIn(std::string text, std::string_view placeholder, const std::string& value) {
    for (size_t at = text.find(placeholder); at != std::string::npos; at = text.find(placeholder, at + value.size())) {
        text.replace(at, placeholder.size(), value);
    }
    return text;
}

}  // namespace Morvique

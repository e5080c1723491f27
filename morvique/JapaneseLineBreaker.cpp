#include "morvique/JapaneseLineBreaker.h"

#include <strings.h>

#include <array>
#include <unordered_map>
#include <vector>

#include "engine/Content.h"
#include "engine/Utf8.h"

// A phrase begins between two characters when the scores of all entries of the model that match the characters around
// that place exceed half the sum of all scores in the model. Then the rules for what may not begin or end a line, and
// for what belongs together, move or remove the boundary.

namespace Morvique {
namespace {

using engine::NextCharacter;

constexpr char32_t kBreak = 0x200b, kJoiner = 0x200d;
constexpr size_t kLongestTag = 128;
constexpr size_t kMostCached = 256;

const std::u32string kNoLineStart =
    U")]},.:;!?%"
    U"、。，．・：；！？％）］｝〕〉》」』】〙〗〟’”ー〜～ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ々ゝゞヽヾ…‥";
const std::u32string kNoLineEnd = U"([{（［｛〔〈《「『【〘〖〝‘“＄￥";

bool IsNoLineStart(char32_t c) { return kNoLineStart.find(c) != std::u32string::npos; }
bool IsNoLineEnd(char32_t c) { return kNoLineEnd.find(c) != std::u32string::npos; }
bool IsJapanese(char32_t c) {
    return (c >= 0x3040 && c <= 0x30ff) || (c >= 0x3400 && c <= 0x9fff) || (c >= 0xff66 && c <= 0xff9f);
}
bool IsBreakingSpace(char32_t c) {
    return c == kBreak || c == ' ' || c == '\t' || c == '\f' || c == 0x85 || c == 0x1680 ||
           (c >= 0x2000 && c <= 0x200a && c != 0x2007) || c == 0x205f || c == 0x3000;
}
bool IsRegionalIndicator(char32_t c) { return c >= 0x1f1e6 && c <= 0x1f1ff; }
/// Marks that sit on the character before them.
bool IsMark(char32_t c) {
    return (c >= 0x300 && c <= 0x36f) || (c >= 0x483 && c <= 0x489) || (c >= 0x591 && c <= 0x5bd) ||
           (c >= 0x610 && c <= 0x61a) || (c >= 0x64b && c <= 0x65f) || (c >= 0x900 && c <= 0x903) ||
           (c >= 0x93a && c <= 0x94f && c != 0x93d) || (c >= 0x1ab0 && c <= 0x1aff) || (c >= 0x1dc0 && c <= 0x1dff) ||
           (c >= 0x20d0 && c <= 0x20f0) || (c >= 0x302a && c <= 0x302f) || (c >= 0x3099 && c <= 0x309a) ||
           (c >= 0xfe00 && c <= 0xfe0f) || (c >= 0xfe20 && c <= 0xfe2f) || (c >= 0xe0100 && c <= 0xe01ef) ||
           (c >= 0x1f3fb && c <= 0x1f3ff) || (c >= 0xe0020 && c <= 0xe007f) || c == 0xff9e || c == 0xff9f ||
           c == 0xe33 || c == 0xeb3 || c == 0x200c;
}

// --- the model

/// Which characters around a possible boundary a group of entries looks at, counted from the one behind it.
struct Feature {
    int first;
    int length;
};
constexpr std::array<Feature, 13> kFeatures{
    {{-3, 1}, {-2, 1}, {-1, 1}, {0, 1}, {1, 1}, {2, 1}, {-2, 2}, {-1, 2}, {0, 2}, {-3, 3}, {-2, 3}, {-1, 3}, {0, 3}}};

struct Model {
    std::array<std::unordered_map<uint64_t, int>, kFeatures.size()> scores;
    int sum = 0;

    static uint64_t Key(const char32_t* characters, int length) {
        uint64_t key = 0;
        for (int i = 0; i < length; i++) key = key << 16 | (characters[i] > 0xffff ? 0xffff : characters[i]);
        return key;
    }

    static const Model& Get() {
        static const Model model = Load();
        return model;
    }
    static Model Load() {
        Model model;
        engine::Value file = engine::ParseJson(engine::Content::ReadFile("texts/japanese-phrases.json"));
        const std::vector<engine::Value>& groups = file.Find("groups")->Items();
        for (size_t g = 0; g < kFeatures.size(); g++) {
            const std::vector<engine::Value>& keys = groups.at(g).Find("keys")->Items();
            const std::vector<engine::Value>& scores = groups.at(g).Find("scores")->Items();
            for (size_t i = 0; i < keys.size(); i++) {
                std::u32string key = engine::ToCharacters(keys[i].String());
                int score = static_cast<int>(scores.at(i).Int());
                model.scores[g][Key(key.data(), kFeatures[g].length)] = score;
                model.sum += score;
            }
        }
        return model;
    }

    bool BeginsPhrase(const std::vector<char32_t>& text, int place) const {
        int matched = 0;
        for (size_t g = 0; g < kFeatures.size(); g++) {
            int first = place + kFeatures[g].first;
            if (first < 0 || first + kFeatures[g].length > static_cast<int>(text.size())) continue;
            auto score = scores[g].find(Key(&text[static_cast<size_t>(first)], kFeatures[g].length));
            if (score != scores[g].end()) matched += score->second;
        }
        return 2 * matched > sum;
    }
};

// --- one text

struct Token {
    enum Kind { Character, Space, Tag, LineBreak } kind;
    size_t start, length;
    char32_t character = 0;
    bool breakBefore = false;
};

size_t FindTagEnd(const std::string& text, size_t start) {
    for (size_t i = start + 1; i < std::min(text.size(), start + kLongestTag); i++) {
        if (text[i] == '<') return 0;
        if (text[i] == '>') return i == start + 1 ? 0 : i;
    }
    return 0;
}

std::vector<Token> Tokenize(const std::string& text) {
    std::vector<Token> tokens;
    for (size_t place = 0; place < text.size();) {
        size_t start = place;
        if (size_t end = text[start] == '<' ? FindTagEnd(text, start) : 0) {
            std::string tag = text.substr(start, end + 1 - start);
            bool lineBreak = tag.size() == 4 && strcasecmp(tag.c_str(), "<br>") == 0;
            tokens.push_back({lineBreak ? Token::LineBreak : Token::Tag, start, tag.size()});
            place = end + 1;
            continue;
        }
        char32_t c = NextCharacter(text, place);
        Token::Kind kind = IsBreakingSpace(c) ? Token::Space : Token::Character;
        if (c == '\n' || c == '\v' || c == '\r' || c == 0x2028 || c == 0x2029) kind = Token::LineBreak;
        if (c == '\\' && place < text.size()) {  // an escaped character, such as \n
            NextCharacter(text, place);
            kind = Token::LineBreak;
        }
        tokens.push_back({kind, start, place - start, c});
    }
    return tokens;
}

/// The characters of a text between two line breaks, without the places to break that stand in it already.
class Run {
public:
    void Add(Token& token, size_t index) {
        if (token.character == kBreak) return;
        characters.push_back(token.character);
        tokens.push_back(&token);
        indices.push_back(index);
    }

    void FindPhrases() {
        int count = static_cast<int>(characters.size());
        for (int i = 1; i < count; i++) {
            BreakBefore(i) = Model::Get().BeginsPhrase(characters, i) && !ContinuesCluster(i);
        }
        for (int i = 1; i < count; i++) {
            if (!BreakBefore(i)) continue;
            if (IsNoLineStart(characters[i])) {
                while (i < count && IsNoLineStart(characters[i])) BreakBefore(i++) = false;
                if (i < count) BreakBefore(i) = !ContinuesCluster(i);
            } else if (IsNoLineEnd(characters[i - 1])) {
                BreakBefore(i) = false;
                int first = i - 1;
                while (first > 0 && IsNoLineEnd(characters[first - 1])) first--;
                if (first > 0 && !ContinuesCluster(first)) BreakBefore(first) = true;
            }
        }
    }

private:
    bool& BreakBefore(int i) { return tokens[static_cast<size_t>(i)]->breakBefore; }

    bool ContinuesCluster(int i) const {
        if (!Adjacent(i)) return false;
        char32_t c = characters[i], before = characters[i - 1];
        if (c == kJoiner || before == kJoiner) return true;
        if (IsRegionalIndicator(c)) {
            int flags = 0;
            for (int k = i; k > 0 && Adjacent(k) && IsRegionalIndicator(characters[k - 1]); k--) flags++;
            return flags % 2 == 1;
        }
        return IsMark(c);
    }
    /// Whether nothing but tags stands between this character and the one before.
    bool Adjacent(int i) const { return indices[i] == indices[i - 1] + 1; }

    std::vector<char32_t> characters;
    std::vector<Token*> tokens;
    std::vector<size_t> indices;  // among all plain characters
};

void FindPhraseBoundaries(std::vector<Token>& tokens) {
    Run run;
    size_t plain = 0;
    for (Token& token : tokens) {
        if (token.kind == Token::LineBreak) {
            run.FindPhrases();
            run = {};
        } else if (token.kind != Token::Tag) {
            run.Add(token, plain++);
        }
    }
    run.FindPhrases();
}

std::string Compose(const std::string& text, const std::vector<Token>& tokens) {
    static const std::string open = "<nobr>", close = "</nobr>", gap = "\u200b";
    std::string output;
    bool inside = false;
    for (size_t i = 0; i < tokens.size(); i++) {
        const Token& token = tokens[i];
        if (token.kind == Token::Character) {
            if (!inside) output += open;
            if (inside && token.breakBefore) output += close + gap + open;
            inside = true;
        } else if (token.kind != Token::Tag) {
            if (inside) output += close;
            inside = false;
        } else if (inside) {
            size_t next = i + 1;
            while (next < tokens.size() && tokens[next].kind == Token::Tag) next++;
            bool goesOn = next < tokens.size() && tokens[next].kind == Token::Character;
            if (!goesOn || tokens[next].breakBefore) {
                output += goesOn ? close + gap : close;
                inside = false;
            }
        }
        output.append(text, token.start, token.length);
    }
    return inside ? output + close : output;
}

std::string Process(const std::string& text) {
    for (size_t i = 0; i + 5 <= text.size(); i++) {
        if (strncasecmp(&text[i], "<nobr", 5) == 0) return text;
    }
    std::vector<Token> tokens = Tokenize(text);
    FindPhraseBoundaries(tokens);
    return Compose(text, tokens);
}

}  // namespace

bool JapaneseLineBreaker::ContainsJapanese(const std::string& text) {
    for (size_t place = 0; place < text.size();) {
        if (IsJapanese(NextCharacter(text, place))) return true;
    }
    return false;
}

std::string JapaneseLineBreaker::Apply(const std::string& text) {
    static std::unordered_map<std::string, std::string> cache;
    if (!ContainsJapanese(text)) return text;
    auto known = cache.find(text);
    if (known != cache.end()) return known->second;
    if (cache.size() >= kMostCached) cache.clear();
    return cache[text] = Process(text);
}

}  // namespace Morvique

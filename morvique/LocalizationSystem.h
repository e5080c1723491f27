#pragma once

#include <map>

#include "engine/engine.h"

namespace Morvique {

/// Reads texts from tables with one "key,text" in a line, below a header.
class CSVLoader {
public:
    struct IgnoreCase {
        bool operator()(const std::string& a, const std::string& b) const;
    };
    using Dictionary = std::map<std::string, std::string, IgnoreCase>;

    /// The table texts/NAME.csv. Throws if there is none or if a key stands in it twice.
    static Dictionary LoadDictionary(const std::string& resource);
    static Dictionary Parse(const std::string& text, const std::string& resource);
};

/// All texts that the player reads, in nine languages, one of them chosen at the start.
class LocalizationSystem {
public:
    /// Loads the tables and tells everyone who shows a text.
    static void Init(const std::string& language);
    static const std::string& CurrentLanguage();  ///< empty before
    static bool IsInit();
    static const std::map<std::string, CSVLoader::Dictionary>& Languages();

    /// The text in the current language; a missing one is shown as such.
    static std::string GetLocalisedValue(const std::string& key);

    static inline engine::StaticEvent<> OnLanguageChanged;
};

/// Puts the value wherever the placeholder stands, such as "$level".
std::string FillIn(std::string text, std::string_view placeholder, const std::string& value);

/// The key of a text, as components and data assets carry it.
class LocalizedString {
public:
    LocalizedString() = default;
    explicit LocalizedString(std::string key) : key(std::move(key)) {}

    const std::string& Key() const { return key; }
    std::string Value() const { return LocalizationSystem::GetLocalisedValue(key); }
    /// The same with a placeholder filled in.
    std::string With(std::string_view placeholder, const std::string& value) const {
        return FillIn(Value(), placeholder, value);
    }
    explicit operator bool() const { return !key.empty(); }

    void Read(const engine::Value& value, engine::FieldReader& reader) { engine::ReadField(key, value, reader); }
    std::string Print() const { return key; }

private:
    std::string key;
};

}  // namespace Morvique

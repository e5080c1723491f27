#include "Catalogue.h"

#include <fmt/format.h>

#include <map>
#include <regex>
#include <set>
#include <string>

#include "engine/ContentFaults.h"
#include "engine/ContentFiles.h"
#include "engine/Fields.h"
#include "engine/Layered.h"
#include "services/Settings.h"

using namespace engine;

namespace {

/// All records by the names under which others refer to them, with what they extend.
using Records = std::map<std::string, Value>;

Value Joined(const Value& record) {
    Layered all;
    all.AddRecord({&record, nullptr});
    return all.Joined();
}

Records ReadRecords() {
    Records records;
    for (const std::string& file : ContentFiles::Below("catalogue")) {
        const Value* content = ContentFiles::Find(file);
        if (!content) continue;  // a broken one has been named already
        if (content->Find("class")) records[file] = Joined(*content);
        for (auto& [name, record] : content->Entries()) {
            if (record.IsMap()) records[file + "#" + name] = Joined(record);
        }
    }
    return records;
}

/// An entry, or an empty value that reads as false, 0 or nothing.
const Value& Get(const Value& record, const char* name) {
    static const Value none;
    const Value* entry = record.Find(name);
    return entry ? *entry : none;
}
const Value& Get(const Records& records, const std::string& path) {
    static const Value none;
    auto found = records.find(path);
    return found == records.end() ? none : found->second;
}

/// What the program takes for granted in records of these classes.
const std::map<std::string_view, std::vector<const char*>> kNeeded{
    {"WeaponData", {"tier", "weaponCustomizable", "weaponLevelable"}},
    {"WeaponCustomizable", {"weaponData", "weaponCustomizations"}},
    {"WeaponCustomization", {"weaponCustomizable", "weaponObjectAsset"}},
    {"WeaponLevelable", {"weaponData", "shared", "levels"}},
    {"WeaponAbilityLevelable", {"weaponData", "shared", "levels"}},
    {"WeaponPathOrderData", {"order"}},
    {"BoxData", {"tier", "boxCustomizable", "boxLevelable"}},
    {"BoxCustomizable", {"boxData", "boxCustomizations"}},
    {"BoxCustomization", {"boxCustomizable"}},
    {"BoxLevelable", {"boxData", "shared", "levels"}},
    {"BackgroundData", {"tier", "backgroundCustomizable"}},
    {"BackgroundCustomizable", {"backgroundData", "backgroundCustomizations"}},
    {"BackgroundCustomization", {"backgroundCustomizable"}},
};

void CheckNeeded(const Value& record) {
    auto needed = kNeeded.find(Get(record, "class").String());
    if (needed == kNeeded.end()) return;
    for (const char* entry : needed->second) {
        const Value& said = Get(record, entry);
        if (said.IsNull() || (said.IsList() && said.Items().empty()))
            ContentFaults::Report(record, fmt::format("a {} needs {}", needed->first, entry));
    }
}

/// What stands in a list of things to reach names a mission, or steps that do.
void CheckMissions(const Value& value, const std::string& list) {
    static const std::set<std::string> goals{"missions", "globalMissions",  "tiers",          "medals",
                                             "ranks",    "allAchievements", "firstChallenges"};
    for (auto& [name, entry] : value.Entries()) CheckMissions(entry, name);
    for (const Value& item : value.Items()) {
        CheckMissions(item, "");
        auto isSaid = [&](const char* name) {
            const Value& said = Get(item, name);
            return said.IsString() || !said.Items().empty();
        };
        bool names = isSaid("missionInfo") || isSaid("mission") || isSaid("tiers") || isSaid("ranks");
        if (item.IsMap() && goals.contains(list) && !names) ContentFaults::Report(item, "names no mission");
    }
}

/// Save files know things by these.
void CheckIds(const Value& value, std::map<std::string, std::string>& known) {
    static const std::regex guid("[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}");
    for (const Value& item : value.Items()) CheckIds(item, known);
    for (auto& [name, entry] : value.Entries()) CheckIds(entry, known);
    const Value& id = Get(value, "itemId");
    if (id.IsNull()) return;
    if (!std::regex_match(id.String(), guid)) ContentFaults::Report(id, "an id should be a GUID in small letters");
    auto [first, isNew] = known.emplace(id.String(), id.Place());
    if (!isNew && first->second != id.Place())
        ContentFaults::Report(id, "this id stands in " + first->second + ", too");
}

void CheckSkins(const Records& records, const Value& list) {
    if (!Get(list, "class").String().ends_with("Customizable")) return;
    for (const char* kind : {"weaponCustomizations", "boxCustomizations", "backgroundCustomizations"}) {
        const std::vector<Value>& skins = Get(list, kind).Items();
        for (const Value& skin : skins) {
            bool isDefault = Get(Get(records, skin.String()), "defaultItem").Bool();
            if (isDefault != (&skin == &skins.front())) {
                ContentFaults::Report(skin, "the first skin, and only that, should be a defaultItem");
            }
        }
    }
}

void CheckPrices(const Value& record) {
    int64_t last = -1;
    for (const Value& level : Get(record, "levels").Items()) {
        int64_t price = Get(level, "upgradeCost").Int();
        if (price <= last) ContentFaults::Report(level, "an upgrade should cost more than the one before it");
        last = price;
    }
}

void CheckListed(const Value& list, const std::string& path) {
    if (list.IsNull()) return;  // a broken one has been named already
    const std::vector<Value>& items = list.Items();
    if (std::none_of(items.begin(), items.end(), [&](const Value& item) { return item.String() == path; }))
        ContentFaults::Report(list, "this list should have \"" + path + "\", too");
}

/// What the database doesn't list is in no menu, nor is a look that its weapon doesn't list.
void CheckLists(const Records& records) {
    const Value& database = Get(records, "catalogue/database");
    for (auto& [path, record] : records) {
        const std::string& kind = Get(record, "class").String();
        if (kind == "WeaponData") CheckListed(Get(database, "weaponData"), path);
        if (kind == "BoxData") {
            CheckListed(Get(database, "boxData"), path);
            CheckListed(Get(Get(records, "catalogue/start"), "defaultUnlockedItems"), path);
        }
        if (kind == "WeaponCustomization")
            CheckListed(Get(Get(records, Get(record, "weaponCustomizable").String()), "weaponCustomizations"), path);
        if (kind == "BoxCustomization")
            CheckListed(Get(Get(records, Get(record, "theme").String()), "boxCustomizations"), path);
    }
}

/// The boards know a weapon's look by its tag.
void CheckTags(const Records& records) {
    std::map<std::string, std::string> known;
    for (auto& [path, record] : records) {
        const Value& tag = Get(Get(record, "leaderboardTag"), "value");
        if (tag.IsNull()) continue;
        auto [first, isNew] = known.emplace(tag.String(), tag.Place());
        if (!isNew) ContentFaults::Report(tag, "this tag stands in " + first->second + ", too");
    }
}

void CheckAbility(const Value& weapon, const std::string& path) {
    const Value& type = Get(weapon, "abilityType");
    const Class *ability = Class::Find(type.String()), *base = Class::Find("WeaponAbility");
    if (!ability || ability->DerivesFrom(*base)) return;  // an unknown one has been named already
    ContentFaults::Report(type, fmt::format("The selected ability type {} for weapon {} is not derived from type {}. "
                                            "This is not allowed!",
                                            ability->name, path.substr(path.find_last_of("/#") + 1), base->name));
}

/// A track of levels wins one weapon with each of them.
void CheckTrack(const Records& records, const Value& track) {
    const Value &path = Get(track, "specificLevelWeaponPathOrderData"), &highest = Get(track, "maxPlayerLevel");
    if (path.IsNull() || highest.IsNull()) return;
    int64_t last = 0;
    for (const Value& weapon : Get(Get(records, path.String()), "order").Items()) {
        const Value* needed = Get(records, weapon.String()).Find("requiredPlayerLevel");
        int64_t level = needed ? needed->Int() : 1;
        if (last && level != last + 1)
            ContentFaults::Report(weapon, "this path has a gap, or two weapons for one level");
        last = level;
    }
    if (last && highest.Int() != last)
        ContentFaults::Report(highest, "the last weapon of this path comes with level " + std::to_string(last));
}

/// The wheel turns by eighths and draws parts of a hundred.
void CheckWheel(const Value& wheel) {
    for (const char* name : {"PiecesOfWheel", "ActiveEventPiecesOfWheel", "PiecesOfWheelWithoutWeapon",
                             "ActiveEventPiecesOfWheelWithoutWeapon"}) {
        const Value& pieces = Get(wheel, name);
        int64_t chances = 0;
        for (const Value& piece : pieces.Items()) chances += Get(piece, "rewardChance").Int();
        if (pieces.Items().size() == 8 && chances == 100) continue;
        ContentFaults::Report(
            pieces.IsNull() ? wheel : pieces,
            fmt::format("{} has {} pieces with {}% in all, not 8 with 100%", name, pieces.Items().size(), chances));
    }
}

/// Whatever is on sale has a price.
void CheckProducts(const Value& shop) {
    const std::vector<services::Settings::Product>& prices = services::Settings::Get().storePrices.products;
    for (const Value& product : Get(shop, "products").Items()) {
        for (const char* name : {"productIdentifier", "offerProductIdentifier"}) {
            const Value& id = Get(product, name);
            if (id.IsNull() || std::ranges::any_of(prices, [&](auto& each) { return each.id == id.String(); }))
                continue;
            ContentFaults::Report(id, "the store has no price for \"" + id.String() + "\"");
        }
    }
}

}  // namespace

void CheckCatalogue() {
    Records records = ReadRecords();
    std::map<std::string, std::string> ids;
    for (auto& [path, record] : records) {
        CheckNeeded(record);
        CheckMissions(record, "");
        CheckIds(record, ids);
        CheckSkins(records, record);
        CheckPrices(record);
        CheckTrack(records, record);
        CheckAbility(record, path);
    }
    CheckLists(records);
    CheckWheel(Get(records, "catalogue/managers/wheel"));
    CheckProducts(Get(records, "catalogue/managers/store"));
    CheckTags(records);
}

#include "game/round/sandbox/SandboxLoadoutLinkUtility.h"

#include "game/collection/BackgroundCustomization.h"
#include "game/collection/BoxCustomization.h"
#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/foundation/Version.h"
#include "game/round/sandbox/RecordStream.h"

namespace Zandrel {

namespace {
constexpr uint8_t kFormat = 1;
constexpr size_t kMostBytes = 4096, kMostCharacters = 8192, kMostVersionBytes = 128, kMostNameBytes = 256;
constexpr std::string_view kQuery = "?loadout=";

/// By its place in the list from 1 on; 0 for none.
template <class T>
void Skin(RecordStream& record, std::optional<std::string>& id, const std::vector<Ref<T>>& all) {
    uint32_t number = 0;
    if (id && !id->empty()) {
        auto found = std::find_if(all.begin(), all.end(), [&](auto& each) { return each->Id() == *id; });
        if (found == all.end()) throw std::runtime_error("A customization ID was not found in the database.");
        number = static_cast<uint32_t>(found - all.begin()) + 1;
    }
    record.VarUInt(number);
    if (number > all.size()) throw std::runtime_error("Invalid customization index.");
    id = number > 0 ? std::optional(all[number - 1]->Id()) : std::nullopt;
}

/// One number for each kind of box that the game has.
void BoxSkins(RecordStream& record, Records::Ordered<std::string>& skins) {
    Records::Ordered<std::string> known;
    for (Ref<BoxData> box : Database::GetAllBoxData()) {
        auto chosen = std::find_if(skins.begin(), skins.end(), [&](auto& each) { return each.first == box->Id(); });
        std::optional<std::string> id = chosen != skins.end() ? std::optional(chosen->second) : std::nullopt;
        if (id && id->empty()) throw std::runtime_error("A box customization ID is empty.");
        Skin(record, id, box->BoxCustomizations());
        if (id) known.emplace_back(box->Id(), *id);
    }
    if (!record.IsReading() && known.size() != skins.size())
        throw std::runtime_error("A box ID was not found in the database.");
    skins = known;
}

/// Into the record or out of it. The order is what older links of this version know.
void Transfer(RecordStream& record, SandboxSettingsModel& settings) {
    record.VarInt(settings.GameScale);
    record.IntList(settings.ActiveBoxSpawnerIndices);
    settings.WeaponCustomizationIDs.resize(record.Count(settings.WeaponCustomizationIDs.size()));
    for (auto& id : settings.WeaponCustomizationIDs) Skin(record, id, Database::GetAllWeaponCustomizations());
    std::vector<int> types;
    for (BoxType type : settings.SelectedBoxTypes) types.push_back(static_cast<int>(type));
    record.IntList(types);
    settings.SelectedBoxTypes.clear();
    for (int type : types) settings.SelectedBoxTypes.push_back(static_cast<BoxType>(type));
    record.Flags(settings.WeaponAbilityEnabled);
    record.Float(settings.Gravity);
    record.Float(settings.IronCladChance);
    record.VarInt(settings.AbilityRequiredCharge);
    record.Float(settings.AbilityDuration);
    record.Float(settings.TimeScale);
    BoxSkins(record, settings.BoxCustomizationIDs);
    Skin(record, settings.BackgroundCustomizationID, Database::GetBackgroundData()->BackgroundCustomizations());
    record.Bool(settings.IsCrazyBoxSpawnEnabled);
    record.Float(settings.CrazyBoxSpawnInterval);
    record.Float(settings.BoxScale);
    record.IntList(settings.WeaponLevels);
}
}  // namespace

std::string SandboxLoadoutLinkUtility::CreateLink(const SandboxLoadoutModel& loadout) {
    if (!loadout.sandboxSettingsModel) throw std::invalid_argument("Cannot share an empty Sandbox loadout.");
    SandboxLoadoutModel copy = loadout;
    std::string version = kVersion;
    uint8_t format = kFormat;
    RecordStream record;
    record.Byte(format);
    record.String(version, kMostVersionBytes);
    record.String(copy.loadoutName, kMostNameBytes);
    Transfer(record, *copy.sandboxSettingsModel);
    if (record.Bytes().size() > kMostBytes) throw std::runtime_error("The loadout is too large to share.");
    return "https://" + DeepLink::Host() + path + std::string(kQuery) + record.ToText();
}

std::optional<SandboxLoadoutModel> SandboxLoadoutLinkUtility::TryGetLoadout(const DeepLink& link,
                                                                            SandboxLoadoutLinkStatus& status) {
    status = SandboxLoadoutLinkStatus::Invalid;
    if (link.path != path || !link.query.starts_with(kQuery)) return {};
    std::string payload = link.query.substr(kQuery.size());
    if (payload.empty() || payload.size() > kMostCharacters || payload.find('&') != std::string::npos) return {};
    try {
        RecordStream record = RecordStream::FromText(payload);
        uint8_t format = 0;
        std::string version;
        record.Byte(format);
        if (record.Bytes().size() > kMostBytes || format != kFormat) return {};
        record.String(version, kMostVersionBytes);
        if (version != kVersion) {
            status = SandboxLoadoutLinkStatus::VersionMismatch;
            return {};
        }
        SandboxLoadoutModel loadout;
        record.String(loadout.loadoutName, kMostNameBytes);
        Transfer(record, loadout.sandboxSettingsModel.emplace());
        if (!record.AtEnd()) return {};
        status = SandboxLoadoutLinkStatus::Success;
        return loadout;
    } catch (const std::exception&) {
        return {};
    }
}

}  // namespace Zandrel

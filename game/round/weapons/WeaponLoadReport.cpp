#include <fmt/format.h>

#include "game/collection/WeaponCustomization.h"
#include "game/foundation/RecentLogBuffer.h"
#include "game/round/weapons/WeaponLoad.h"

namespace Zandrel {
namespace {

constexpr size_t kLongestName = 80, kMostPacks = 15;

bool IsHash(const std::string& text) {
    return text.size() == 32 && text.find_first_not_of("0123456789abcdefABCDEF") == std::string::npos;
}

std::string Joined(const std::vector<std::string>& parts, const std::string& between) {
    return fmt::format("{}", fmt::join(parts, between));
}

/// A pack's file name without its hash.
std::string GetReadableBundleName(const std::string& name) {
    if (name.empty()) return "unknown bundle";
    std::vector<std::string> parts;
    for (size_t from = 0; from <= name.size();) {
        size_t to = std::min(name.find('_', from), name.size());
        if (std::string part = name.substr(from, to - from); !IsHash(part)) parts.push_back(part);
        from = to + 1;
    }
    return (parts.empty() ? name : Joined(parts, "_")).substr(0, kLongestName);
}

std::string FailedPack(const std::vector<PackError>& errors) {
    std::string failed;
    for (const PackError& error : errors) failed = error.pack.empty() ? failed : error.pack;
    return failed;
}

bool IsBundleLoaded(const std::string& pack) {
    std::vector<std::string> loaded = Packs::Loaded();
    return std::find(loaded.begin(), loaded.end(), pack) != loaded.end();
}

std::string Counted(int count, const std::string& one) {
    return fmt::format("{} {}{}", count, one, count > 1 ? "s" : "");
}

}  // namespace

std::string WeaponLoadManager::DescribeFailureReason(const std::vector<PackError>& errors) {
    if (errors.empty()) return "no result";
    std::string pack = FailedPack(errors);
    if (pack.empty()) return errors.back().type;
    return GetReadableBundleName(pack) + (IsBundleLoaded(pack) ? ": loaded twice" : ": other cause");
}

std::string WeaponLoadManager::DescribeLoadedWeapons() const {
    std::vector<std::string> entries;
    for (auto& [id, load] : weaponLoads) {
        std::vector<std::string> tags;
        if (IsSelected(id)) tags.push_back("selected");
        if (load->State != LoadState::Succeeded) tags.emplace_back(NameOf(load->State));
        if (load->LiveInstances > 0) tags.push_back(Counted(load->LiveInstances, "instance"));
        if (load->PendingUsers() > 0) tags.push_back(Counted(load->PendingUsers(), "pending spawn"));
        if (load->IsUnclaimedPreload) tags.push_back("preloaded");
        if (!load->ReleaseWhenUnused) tags.push_back("held");
        entries.push_back(id + " [" + Joined(tags, ", ") + "]");
    }
    return entries.empty() ? "(none)" : Joined(entries, ", ");
}

std::string WeaponLoadManager::BuildFailureReport(const WeaponLoad& load) const {
    double now = Clock::SinceStart();
    std::string report;
    auto line = [&report](const std::string& text) { report += text + "\n"; };

    std::vector<std::string> messages;
    for (const PackError& error : load.Handle->Errors()) messages.push_back(error.type + ": " + error.message);
    line(Joined(messages, "\n"));
    line("\n--- Weapon load ---");
    line("Weapon: " + load.Weapon->Id());
    line(fmt::format("Reason: {}, attempt {}/2", NameOf(load.Reason), load.Attempt));
    double today = std::fmod(Clock::DeviceTime(), 86400);
    line(fmt::format("UTC: {:02}:{:02}:{:06.3f}, time since start: {:.1f}s, attempt took: {:.2f}s", int(today / 3600),
                     int(today / 60) % 60, std::fmod(today, 60), now, now - load.AttemptStartTime));

    std::string changes = fmt::format("Selected weapon changes this session: {}", selectionChangeCount);
    if (!recentSelectionChangeTimes.empty()) {
        changes += " (last ones, seconds ago:";
        for (double time : recentSelectionChangeTimes) changes += fmt::format(" {:.2f}", now - time);
        changes += ")";
    }
    line(changes);
    line("Weapons loaded/loading: " + DescribeLoadedWeapons());

    if (std::string pack = FailedPack(load.Handle->Errors()); !pack.empty()) {
        line("Failed bundle: " + pack);
        line(std::string("Same bundle loaded at report time: ") +
             (IsBundleLoaded(pack) ? "YES -> it was loaded twice" : "no"));
    }
    std::vector<std::string> packs = Packs::Loaded();
    std::string listed = fmt::format("Loaded bundles ({}): ", packs.size());
    bool more = packs.size() > kMostPacks;
    packs.resize(std::min(packs.size(), kMostPacks));
    line(listed + Joined(packs, ", ") + (more ? ", ..." : ""));
    line("\n--- Recent warnings and errors ---");
    return report + RecentLogBuffer::Dump();
}

}  // namespace Zandrel

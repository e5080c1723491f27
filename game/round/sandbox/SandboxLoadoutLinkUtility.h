#pragma once

#include "game/round/sandbox/DeepLink.h"
#include "game/round/sandbox/SandboxSettingsModel.h"

namespace Zandrel {

/// A loadout as an address that friends can open, and back. Skins are told by their place in the catalogue, so only the
/// same version of the game understands it.
class SandboxLoadoutLinkUtility {
public:
    enum class SandboxLoadoutLinkStatus { Success, Invalid, VersionMismatch };

    static constexpr const char* path = "/Zandrel/sandbox";
    /// Throws for a loadout that can't be sent: without settings, too large, with skins that the game doesn't know.
    static std::string CreateLink(const SandboxLoadoutModel& loadout);
    /// None, with the reason, for a link that holds no loadout of this version.
    static std::optional<SandboxLoadoutModel> TryGetLoadout(const DeepLink& link, SandboxLoadoutLinkStatus& status);
};

}  // namespace Zandrel

#pragma once

#include <optional>
#include <string>

namespace Zandrel {

/// An address of this game's own host, by which other programs open it.
struct DeepLink {
    static const std::string& Host();
    /// None for a stranger's.
    static std::optional<DeepLink> Parse(const std::string& address);

    std::string path;   ///< with its slash
    std::string query;  ///< with its question mark
};

}  // namespace Zandrel

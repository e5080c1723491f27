#pragma once

#include <optional>
#include <string>
#include <vector>

namespace Zandrel {

/// Whether the player has opted out of the use of his data under a law of the US. Reads the text in which consent forms
/// store their answers.
class UsPrivacyChoice {
public:
    /// Empty without an answer.
    static std::optional<bool> TryRead();
    static std::string Describe();
    /// Throws std::runtime_error for a malformed text.
    static std::optional<bool> DecodeOptOut(const std::string& gpp, const std::string& sectionsInForce);
    static std::vector<int> DecodeHeaderSectionIds(const std::string& header);

private:
    class BitReader;
    static bool IsAnyOptedOut(BitReader& reader, int fields);
};

}  // namespace Zandrel

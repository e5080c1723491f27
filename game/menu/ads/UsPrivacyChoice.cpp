#include "game/menu/ads/UsPrivacyChoice.h"

#include <fmt/format.h>

#include <charconv>

#include "game/foundation/CLogger.h"
#include "game/menu/ads/AdErrorPopup.h"
#include "services/Consent.h"

namespace Zandrel {
namespace {

/// The sections with opt-outs: how many bits come before them, and how many there are.
struct Section {
    int id, skip, optOuts;
};
constexpr Section kSections[] = {{7, 18, 3}, {13, 12, 2}};
const Section* FindSection(int id) {
    auto found =
        std::find_if(std::begin(kSections), std::end(kSections), [id](const Section& each) { return each.id == id; });
    return found == std::end(kSections) ? nullptr : found;
}

std::vector<std::string> Split(const std::string& text, char between) {
    std::vector<std::string> parts;
    for (size_t start = 0; start <= text.size();) {
        size_t end = std::min(text.find(between, start), text.size());
        parts.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    return parts;
}

}  // namespace

/// Each character holds six bits, the highest first.
class UsPrivacyChoice::BitReader {
public:
    explicit BitReader(std::string encoded) : encoded(std::move(encoded)) {}

    bool ReadBit() {
        static const std::string kAlphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
        if (position / 6 >= encoded.size()) throw std::runtime_error("GPP string ended too early");
        char c = encoded[position / 6];
        size_t value = kAlphabet.find(c);
        if (value == std::string::npos)
            throw std::runtime_error(fmt::format("Invalid character '{}' in GPP string", c));
        return value >> (5 - position++ % 6) & 1;
    }
    int ReadInt(int bits) {
        int value = 0;
        while (bits-- > 0) value = value << 1 | static_cast<int>(ReadBit());
        return value;
    }
    void Skip(int bits) { position += static_cast<size_t>(bits); }
    /// Bits that weigh 1, 2, 3, 5, 8 ...; two set ones in a row end it.
    int ReadFibonacci() {
        constexpr int kLargest = 1000, kLastWeight = 2000;
        int value = 0, weight = 1, next = 2;
        for (bool before = false;;) {
            bool bit = ReadBit();
            if (bit && before) return value;
            value += bit ? weight : 0;
            if (next > kLastWeight || value > kLargest)
                throw std::runtime_error("Invalid Fibonacci number in GPP header");
            before = bit;
            weight = std::exchange(next, weight + next);
        }
    }

private:
    std::string encoded;
    size_t position = 0;
};

std::optional<bool> UsPrivacyChoice::TryRead() {
    try {
        return DecodeOptOut(services::Consent::ReadStoredString("IABGPP_HDR_GppString"),
                            services::Consent::ReadStoredString("IABGPP_GppSID"));
    } catch (const std::runtime_error& error) {
        CLogger::LogError(std::string("[UsPrivacyChoice]: Reading the US privacy choice failed: ") + error.what());
        AdDiagnostics::Log("Consent", std::string("Reading the US privacy choice failed: ") + error.what());
        return {};
    }
}

std::string UsPrivacyChoice::Describe() {
    std::optional<bool> optedOut = TryRead();
    if (!optedOut) return "not applicable (no US state section stored)";
    return *optedOut ? "opted out" : "not opted out";
}

std::optional<bool> UsPrivacyChoice::DecodeOptOut(const std::string& gpp, const std::string& sectionsInForce) {
    if (gpp.empty() || sectionsInForce.empty()) return {};
    std::vector<int> inForce;
    for (const std::string& each : Split(sectionsInForce, '_')) {
        int id = 0;
        auto [end, error] = std::from_chars(each.data(), each.data() + each.size(), id);
        if (error == std::errc() && end == each.data() + each.size() && FindSection(id)) inForce.push_back(id);
    }
    if (inForce.empty()) return {};
    std::vector<std::string> parts = Split(gpp, '~');
    std::vector<int> ids = DecodeHeaderSectionIds(parts[0]);
    std::optional<bool> optedOut;
    for (size_t i = 0; i < ids.size() && i + 1 < parts.size(); i++) {
        if (std::find(inForce.begin(), inForce.end(), ids[i]) == inForce.end()) continue;
        const Section& section = *FindSection(ids[i]);
        BitReader reader(Split(parts[i + 1], '.')[0]);
        reader.Skip(section.skip);
        bool here = IsAnyOptedOut(reader, section.optOuts);
        optedOut = here || optedOut.value_or(false);
    }
    return optedOut;
}

std::vector<int> UsPrivacyChoice::DecodeHeaderSectionIds(const std::string& header) {
    constexpr int kType = 3;
    BitReader reader(header);
    if (int type = reader.ReadInt(6); type != kType)
        throw std::runtime_error(fmt::format("Not a GPP header (type {})", type));
    reader.Skip(6);
    std::vector<int> ids;
    int last = 0;
    for (int count = reader.ReadInt(12); count > 0; count--) {
        bool isRange = reader.ReadBit();
        int first = last + reader.ReadFibonacci();
        last = isRange ? first + reader.ReadFibonacci() : first;
        for (int id = first; id <= last; id++) ids.push_back(id);
    }
    return ids;
}

bool UsPrivacyChoice::IsAnyOptedOut(BitReader& reader, int fields) {
    bool any = false;
    while (fields-- > 0) any |= reader.ReadInt(2) == 1;
    return any;
}

}  // namespace Zandrel

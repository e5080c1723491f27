#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace Zandrel {

/// Packs values into bytes or takes them out again: the same calls in the same order do both. Bytes that don't fit
/// throw.
class RecordStream {
public:
    RecordStream() = default;  ///< packs
    explicit RecordStream(std::string packed) : bytes(std::move(packed)), reading(true) {}
    const std::string& Bytes() const { return bytes; }
    bool IsReading() const { return reading; }
    bool AtEnd() const { return place == bytes.size(); }

    void Byte(uint8_t& value);
    void Bool(bool& value);
    void Float(float& value);
    void VarUInt(uint32_t& value);  ///< seven bits a byte, the lowest first
    void VarInt(int& value);        ///< small ones of either sign stay short
    /// How many follow, but never more than `most`.
    size_t Count(size_t count, size_t most = 64);
    void String(std::string& text, size_t mostBytes);
    void IntList(std::vector<int>& list);
    void Flags(std::vector<bool>& flags);

    // base64url without padding
    std::string ToText() const;
    static RecordStream FromText(const std::string& text);

private:
    std::string bytes;
    size_t place = 0;
    bool reading = false;
};

}  // namespace Zandrel

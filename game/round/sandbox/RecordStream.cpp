#include "game/round/sandbox/RecordStream.h"

#include <algorithm>
#include <bit>
#include <cmath>
#include <stdexcept>

namespace Zandrel {

namespace {
constexpr std::string_view kDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";

/// No sequence that is broken, longer than needed, half of a pair or beyond the last character.
bool IsUtf8(std::string_view text) {
    for (size_t i = 0; i < text.size();) {
        auto first = static_cast<uint8_t>(text[i]);
        int more = first < 0x80 ? 0 : (first >> 5) == 6 ? 1 : (first >> 4) == 14 ? 2 : (first >> 3) == 30 ? 3 : -1;
        if (more < 0 || i + static_cast<size_t>(more) >= text.size()) return false;
        uint32_t code = more == 0 ? first : first & (0x3Fu >> more);
        for (int k = 1; k <= more; k++) {
            auto next = static_cast<uint8_t>(text[i + static_cast<size_t>(k)]);
            if ((next >> 6) != 2) return false;
            code = code << 6 | (next & 0x3Fu);
        }
        constexpr uint32_t kLeast[] = {0, 0x80, 0x800, 0x10000};
        if (code < kLeast[more] || code > 0x10FFFF || (code >= 0xD800 && code < 0xE000)) return false;
        i += static_cast<size_t>(more) + 1;
    }
    return true;
}
}  // namespace

// --- numbers

void RecordStream::Byte(uint8_t& value) {
    if (!reading) {
        bytes += static_cast<char>(value);
    } else if (AtEnd()) {
        throw std::runtime_error("The record ends too early.");
    } else {
        value = static_cast<uint8_t>(bytes[place++]);
    }
}

void RecordStream::Bool(bool& value) {
    uint8_t byte = value;
    Byte(byte);
    if (byte > 1) throw std::runtime_error("Invalid boolean value.");
    value = byte;
}

void RecordStream::Float(float& value) {
    auto bits = std::bit_cast<uint32_t>(value);
    for (int shift = 0; shift < 32; shift += 8) {
        auto byte = static_cast<uint8_t>(bits >> shift);
        Byte(byte);
        bits = (bits & ~(0xFFu << shift)) | static_cast<uint32_t>(byte) << shift;
    }
    value = std::bit_cast<float>(bits);
    if (reading && !std::isfinite(value)) throw std::runtime_error("Invalid float value.");
}

void RecordStream::VarUInt(uint32_t& value) {
    uint32_t rest = std::exchange(value, reading ? 0 : value);
    for (int shift = 0;; shift += 7) {
        auto byte = static_cast<uint8_t>((rest & 0x7F) | (rest > 0x7F ? 0x80 : 0));
        Byte(byte);
        if (shift == 28 && byte > 15) throw std::runtime_error("Invalid variable-length integer.");
        if (reading) value |= static_cast<uint32_t>(byte & 0x7F) << shift;
        if (byte < 0x80) return;
        rest >>= 7;
    }
}

void RecordStream::VarInt(int& value) {
    uint32_t folded = static_cast<uint32_t>(value) << 1 ^ static_cast<uint32_t>(value >> 31);
    VarUInt(folded);
    value = static_cast<int>(folded >> 1 ^ (0 - (folded & 1)));
}

// --- lists

size_t RecordStream::Count(size_t count, size_t most) {
    auto number = static_cast<uint32_t>(count);
    if (!reading && count > most) throw std::invalid_argument("The loadout contains too many entries in a list.");
    VarUInt(number);
    if (number > most) throw std::runtime_error("The loadout contains too many entries.");
    return number;
}

void RecordStream::String(std::string& text, size_t mostBytes) {
    if (!reading && text.size() > mostBytes) throw std::invalid_argument("A loadout string is too long to share.");
    size_t size = Count(text.size(), mostBytes);
    if (!reading) {
        bytes += text;
    } else if (size > bytes.size() - place) {
        throw std::runtime_error("The record ends too early.");
    } else {
        text = bytes.substr(place, size);
        place += size;
    }
    if (!IsUtf8(text)) throw std::invalid_argument("A loadout string is no text.");
}

void RecordStream::IntList(std::vector<int>& list) {
    list.resize(Count(list.size()));
    for (int& each : list) VarInt(each);
}

void RecordStream::Flags(std::vector<bool>& flags) {
    flags.resize(Count(flags.size()));
    for (size_t start = 0; start < flags.size(); start += 8) {
        size_t group = std::min<size_t>(8, flags.size() - start);
        uint8_t byte = 0;
        for (size_t i = 0; i < group; i++) byte |= static_cast<uint8_t>(flags[start + i] << i);
        Byte(byte);
        if (byte >> group) throw std::runtime_error("Invalid boolean bitmask.");
        for (size_t i = 0; i < group; i++) flags[start + i] = byte >> i & 1;
    }
}

// --- as a text

std::string RecordStream::ToText() const {
    std::string text;
    uint32_t bits = 0;
    int held = 0;
    for (char each : bytes) {
        bits = bits << 8 | static_cast<uint8_t>(each);
        for (held += 8; held >= 6; held -= 6) text += kDigits[bits >> (held - 6) & 63];
    }
    if (held > 0) text += kDigits[bits << (6 - held) & 63];
    return text;
}

RecordStream RecordStream::FromText(const std::string& text) {
    // a text may come with its padding
    size_t size = text.size();
    for (int i = 0; i < 2 && text.size() % 4 == 0 && size > 0 && text[size - 1] == '='; i++) size--;
    if (size % 4 == 1) throw std::runtime_error("The text is cut off.");
    std::string bytes;
    uint32_t bits = 0;
    int held = 0;
    for (char each : text.substr(0, size)) {
        size_t digit = kDigits.find(each == '+' ? '-' : each == '/' ? '_' : each);
        if (digit == std::string_view::npos) throw std::runtime_error("The text has a character that is none of its.");
        bits = bits << 6 | static_cast<uint32_t>(digit);
        held += 6;
        if (held < 8) continue;
        held -= 8;
        bytes += static_cast<char>(bits >> held & 0xFF);
    }
    return RecordStream(bytes);
}

}  // namespace Zandrel

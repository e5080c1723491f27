#include "engine/Json.h"

#include <fmt/format.h>

#include <iterator>
#include <nlohmann/json.hpp>

namespace engine {

Value Value::List(std::vector<Value> items) {
    Value value;
    value.kind = Kind::List;
    value.items = std::move(items);
    return value;
}

Value Value::Map(std::vector<Entry> entries) {
    Value value;
    value.kind = Kind::Map;
    value.entries = std::move(entries);
    return value;
}

const Value* Value::Find(std::string_view name) const {
    for (const Entry& entry : entries) {
        if (entry.first == name) return &entry.second;
    }
    return nullptr;
}

void Value::Set(std::string_view name, Value value) {
    for (Entry& entry : entries) {
        if (entry.first == name) {
            entry.second = std::move(value);
            return;
        }
    }
    entries.emplace_back(name, std::move(value));
}

/// Counts the lines that the library's reader has gone past.
struct LineCounter {
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    const char* place;
    int* line;

    const char& operator*() const { return *place; }
    LineCounter& operator++() {
        if (*place == '\n') ++*line;
        ++place;
        return *this;
    }
    LineCounter operator++(int) {
        LineCounter before = *this;
        ++*this;
        return before;
    }
    bool operator==(const LineCounter& o) const { return place == o.place; }
};

/// Builds values from what the library's reader reports.
class JsonReader : public nlohmann::json_sax<nlohmann::json> {
public:
    explicit JsonReader(int& line) : line(line) {}
    Value result;

    bool null() override { return Add(Value()); }
    bool boolean(bool value) override { return Add(Value(value)); }
    bool number_integer(number_integer_t value) override { return Add(Value(static_cast<int64_t>(value))); }
    bool number_unsigned(number_unsigned_t value) override {
        if (value > INT64_MAX) throw JsonError(fmt::format("line {}: a number out of range", line));
        return Add(Value(static_cast<int64_t>(value)));
    }
    bool number_float(number_float_t value, const string_t&) override { return Add(Value(value)); }
    bool string(string_t& value) override { return Add(Value(std::move(value))); }
    bool binary(binary_t&) override { return false; }
    bool start_object(size_t) override { return Open(Value::Map()); }
    bool end_object() override { return Close(); }
    bool start_array(size_t) override { return Open(Value::List()); }
    bool end_array() override { return Close(); }
    bool key(string_t& name) override {
        if (open.back()->Find(name)) throw JsonError(fmt::format("line {}: \"{}\" stands here twice", line, name));
        open.back()->entries.emplace_back(std::move(name), Value());
        return true;
    }
    bool parse_error(size_t, const std::string& near, const nlohmann::detail::exception&) override {
        throw JsonError(fmt::format("line {}: unexpected \"{}\"", line, near));
    }

private:
    Value& Place(Value value) {
        value.line = line;
        if (open.empty()) return result = std::move(value);
        Value& outer = *open.back();
        if (outer.IsMap()) return outer.entries.back().second = std::move(value);
        return outer.items.emplace_back(std::move(value));
    }
    bool Add(Value value) {
        Place(std::move(value));
        return true;
    }
    bool Open(Value value) {
        open.push_back(&Place(std::move(value)));
        return true;
    }
    bool Close() {
        open.pop_back();
        return true;
    }

    int& line;
    std::vector<Value*> open;
};

Value ParseJson(std::string_view text) {
    int line = 1;
    JsonReader reader(line);
    LineCounter begin{text.data(), &line}, end{text.data() + text.size(), &line};
    nlohmann::json::sax_parse(begin, end, &reader, nlohmann::detail::input_format_t::json, true, true);
    return std::move(reader.result);
}

namespace {
void Write(const Value& value, bool indented, int depth, std::string& out) {
    auto newLine = [&](int level) {
        if (indented) out += "\n" + std::string(level * 2, ' ');
    };
    switch (value.GetKind()) {
        case Value::Kind::Null: out += "null"; break;
        case Value::Kind::Bool: out += value.Bool() ? "true" : "false"; break;
        case Value::Kind::Int: out += std::to_string(value.Int()); break;
        case Value::Kind::Float: out += fmt::format("{}", value.Number()); break;
        case Value::Kind::String: out += nlohmann::json(value.String()).dump(); break;
        case Value::Kind::List: {
            out += '[';
            for (const Value& item : value.Items()) {
                if (&item != &value.Items().front()) out += ',';
                newLine(depth + 1);
                Write(item, indented, depth + 1, out);
            }
            if (!value.Items().empty()) newLine(depth);
            out += ']';
            break;
        }
        case Value::Kind::Map: {
            out += '{';
            for (const Value::Entry& entry : value.Entries()) {
                if (&entry != &value.Entries().front()) out += ',';
                newLine(depth + 1);
                out += nlohmann::json(entry.first).dump() + (indented ? ": " : ":");
                Write(entry.second, indented, depth + 1, out);
            }
            if (!value.Entries().empty()) newLine(depth);
            out += '}';
            break;
        }
    }
}
}  // namespace

std::string WriteJson(const Value& value, bool indented) {
    std::string out;
    Write(value, indented, 0, out);
    return out;
}

}  // namespace engine

#include "engine/Json.h"

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <mutex>
#include <nlohmann/json.hpp>
#include <tuple>

namespace engine {
namespace {
/// The files that were read, so that each value only needs a number to know its own.
struct FileNames {
    std::mutex mutex;
    std::vector<std::string> names{""};

    int NumberOf(const std::string& file) {
        std::lock_guard lock(mutex);
        auto known = std::find(names.begin(), names.end(), file);
        if (known == names.end()) known = names.insert(known, file);
        return static_cast<int>(known - names.begin());
    }
    std::string Name(int number) {
        std::lock_guard lock(mutex);
        return names[number];
    }
} files;

/// What the variant holds, or an empty one.
template <class T, class Data>
const T& Get(const Data& data) {
    static const T none{};
    const T* held = std::get_if<T>(&data);
    return held ? *held : none;
}
template <class T, class Data>
T& Make(Data& data) {
    if (!std::holds_alternative<T>(data)) data = T{};
    return std::get<T>(data);
}
}  // namespace

Value Value::List(std::vector<Value> items) {
    Value value;
    value.data = std::move(items);
    return value;
}
Value Value::Map(std::vector<Entry> entries) {
    Value value;
    value.data = std::move(entries);
    return value;
}

bool Value::Bool() const { return Get<bool>(data); }
int64_t Value::Int() const { return Get<int64_t>(data); }
double Value::Number() const {
    return GetKind() == Kind::Int ? static_cast<double>(Get<int64_t>(data)) : Get<double>(data);
}
const std::string& Value::String() const { return Get<std::string>(data); }
const std::vector<Value>& Value::Items() const { return Get<std::vector<Value>>(data); }
const std::vector<Value::Entry>& Value::Entries() const { return Get<std::vector<Entry>>(data); }
std::vector<Value>& Value::Items() { return Make<std::vector<Value>>(data); }
std::vector<Value::Entry>& Value::Entries() { return Make<std::vector<Entry>>(data); }

const Value* Value::Find(std::string_view name) const {
    for (const Entry& entry : Entries()) {
        if (entry.first == name) return &entry.second;
    }
    return nullptr;
}

void Value::Set(std::string_view name, Value value) {
    for (Entry& entry : Entries()) {
        if (entry.first == name) {
            entry.second = std::move(value);
            return;
        }
    }
    Entries().emplace_back(name, std::move(value));
}

std::string Value::Place() const { return line ? fmt::format("{}:{}", files.Name(file), line) : ""; }

/// Counts the lines that the library's reader has gone past. It reads one character ahead, so a line counts as begun
/// with its first character, not with the line break before it.
struct LineCounter {
    using iterator_category = std::input_iterator_tag;
    using value_type = char;
    using difference_type = std::ptrdiff_t;
    using pointer = const char*;
    using reference = const char&;

    const char* place;
    const char* start;
    int* line;

    const char& operator*() const { return *place; }
    LineCounter& operator++() {
        if (place != start && place[-1] == '\n') ++*line;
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
    JsonReader(int& line, int file) : line(line), file(file) {}
    Value result;

    bool null() override { return Add(Value()); }
    bool boolean(bool value) override { return Add(Value(value)); }
    bool number_integer(number_integer_t value) override { return Add(Value(static_cast<int64_t>(value))); }
    bool number_unsigned(number_unsigned_t value) override {
        if (value > INT64_MAX) Fail("a number out of range");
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
        open.back()->Entries().emplace_back(std::move(name), Value());
        return true;
    }
    bool parse_error(size_t, const std::string& near, const nlohmann::detail::exception&) override {
        Fail(fmt::format("unexpected \"{}\"", near));
    }

private:
    [[noreturn]] void Fail(const std::string& what) const {
        Value here;
        here.line = line;
        here.file = file;
        throw JsonError(here.Place() + ": " + what);
    }
    /// All at once: a map may have very many names.
    void FailOnDoubledNames(const std::vector<Value::Entry>& entries) const {
        std::vector<const Value::Entry*> sorted;
        for (const Value::Entry& each : entries) sorted.push_back(&each);
        auto byName = [](auto* a, auto* b) { return std::tie(a->first, a) < std::tie(b->first, b); };
        std::sort(sorted.begin(), sorted.end(), byName);
        auto twice =
            std::adjacent_find(sorted.begin(), sorted.end(), [](auto* a, auto* b) { return a->first == b->first; });
        if (twice == sorted.end()) return;
        line = twice[1]->second.line;
        Fail(fmt::format("\"{}\" stands here twice", (*twice)->first));
    }
    Value& Place(Value value) {
        value.line = line;
        value.file = file;
        if (open.empty()) return result = std::move(value);
        Value& outer = *open.back();
        if (outer.IsMap()) return outer.Entries().back().second = std::move(value);
        return outer.Items().emplace_back(std::move(value));
    }
    bool Add(Value value) {
        Place(std::move(value));
        return true;
    }
    bool Open(Value value) {
        constexpr size_t kDeepest = 200;  // each level takes its part of the stack when the value goes
        if (open.size() == kDeepest) Fail("too many brackets");
        open.push_back(&Place(std::move(value)));
        return true;
    }
    bool Close() {
        if (open.back()->IsMap()) FailOnDoubledNames(open.back()->Entries());
        open.pop_back();
        return true;
    }

    int& line;
    int file;
    std::vector<Value*> open;
};

Value ParseJson(std::string_view text, const std::string& file) {
    int line = 1;
    JsonReader reader(line, files.NumberOf(file));
    LineCounter begin{text.data(), text.data(), &line}, end{text.data() + text.size(), text.data(), &line};
    nlohmann::json::sax_parse(begin, end, &reader, nlohmann::detail::input_format_t::json, true, true);
    return std::move(reader.result);
}

static nlohmann::ordered_json ToLibrary(const Value& value) {
    switch (value.GetKind()) {
        case Value::Kind::Null: break;
        case Value::Kind::Bool: return value.Bool();
        case Value::Kind::Int: return value.Int();
        case Value::Kind::Float: return value.Number();
        case Value::Kind::String: return value.String();
        case Value::Kind::List: {
            auto list = nlohmann::ordered_json::array();
            for (const Value& item : value.Items()) list.push_back(ToLibrary(item));
            return list;
        }
        case Value::Kind::Map: {
            nlohmann::ordered_json::object_t map;
            for (auto& [name, entry] : value.Entries()) map.Container::emplace_back(name, ToLibrary(entry));
            return map;
        }
    }
    return nullptr;
}

std::string WriteJson(const Value& value, bool indented) {
    // What is no proper UTF-8 becomes a question mark in a diamond: a file that can't be written helps nobody.
    return ToLibrary(value).dump(indented ? 2 : -1, ' ', false, nlohmann::json::error_handler_t::replace);
}

}  // namespace engine

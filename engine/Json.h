#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine {

/// A value of a data file that knows where it stands. Entries keep the order in which they were written.
class Value {
public:
    enum class Kind { Null, Bool, Int, Float, String, List, Map };
    using Entry = std::pair<std::string, Value>;

    Value() = default;
    Value(bool b) : data(b) {}
    Value(int i) : data(int64_t{i}) {}
    Value(int64_t i) : data(i) {}
    Value(double d) : data(d) {}
    Value(std::string s) : data(std::move(s)) {}
    Value(const char* s) : data(std::string(s)) {}
    static Value List(std::vector<Value> items = {});
    static Value Map(std::vector<Entry> entries = {});

    Kind GetKind() const { return static_cast<Kind>(data.index()); }
    bool IsNull() const { return GetKind() == Kind::Null; }
    bool IsNumber() const { return GetKind() == Kind::Int || GetKind() == Kind::Float; }
    bool IsString() const { return GetKind() == Kind::String; }
    bool IsList() const { return GetKind() == Kind::List; }
    bool IsMap() const { return GetKind() == Kind::Map; }

    // What it holds; of another kind: false, 0 or empty.
    bool Bool() const;
    int64_t Int() const;
    double Number() const;
    const std::string& String() const;
    const std::vector<Value>& Items() const;
    const std::vector<Entry>& Entries() const;
    /// The entry of a map, or null.
    const Value* Find(std::string_view name) const;

    // To build one: another kind becomes an empty list or map first.
    std::vector<Value>& Items();
    std::vector<Entry>& Entries();
    /// Replaces the entry or adds it at the end.
    void Set(std::string_view name, Value value);

    /// Where it was read, such as "templates/boxes/gold.json:12"; empty if it wasn't.
    std::string Place() const;
    /// For one that was made from others.
    void SetPlace(const Value& other) {
        line = other.line;
        file = other.file;
    }

private:
    // In the order of Kind.
    std::variant<std::monostate, bool, int64_t, double, std::string, std::vector<Value>, std::vector<Entry>> data;
    int line = 0;
    int file = 0;  // its name's number; 0 for none

    friend class JsonReader;
};

/// A text that is no proper JSON: says where and what.
class JsonError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Reads JSON with comments. Throws JsonError for a broken text, a doubled key or a number out of range.
/// `file` is only a name for messages. Any thread may read.
Value ParseJson(std::string_view text, const std::string& file = {});
std::string WriteJson(const Value& value, bool indented = false);

}  // namespace engine

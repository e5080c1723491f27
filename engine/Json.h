#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

/// A value of a data file, with the line it stands on. Entries keep the order in which they were written.
class Value {
public:
    enum class Kind { Null, Bool, Int, Float, String, List, Map };
    using Entry = std::pair<std::string, Value>;

    Value() = default;
    Value(bool b) : kind(Kind::Bool), number(b) {}
    Value(int i) : kind(Kind::Int), integer(i), number(i) {}
    Value(int64_t i) : kind(Kind::Int), integer(i), number(static_cast<double>(i)) {}
    Value(double d) : kind(Kind::Float), number(d) {}
    Value(std::string s) : kind(Kind::String), text(std::move(s)) {}
    Value(const char* s) : Value(std::string(s)) {}
    static Value List(std::vector<Value> items = {});
    static Value Map(std::vector<Entry> entries = {});

    Kind GetKind() const { return kind; }
    bool IsNull() const { return kind == Kind::Null; }
    bool IsNumber() const { return kind == Kind::Int || kind == Kind::Float; }
    bool IsString() const { return kind == Kind::String; }
    bool IsList() const { return kind == Kind::List; }
    bool IsMap() const { return kind == Kind::Map; }

    bool Bool() const { return number != 0; }
    int64_t Int() const { return integer; }
    double Number() const { return number; }
    const std::string& String() const { return text; }
    const std::vector<Value>& Items() const { return items; }
    std::vector<Value>& Items() { return items; }
    const std::vector<Entry>& Entries() const { return entries; }
    std::vector<Entry>& Entries() { return entries; }
    /// The entry of a map, or null.
    const Value* Find(std::string_view name) const;
    /// Replaces the entry or adds it at the end.
    void Set(std::string_view name, Value value);

    int Line() const { return line; }

private:
    Kind kind = Kind::Null;
    int line = 0;
    int64_t integer = 0;
    double number = 0;
    std::string text;
    std::vector<Value> items;
    std::vector<Entry> entries;

    friend class JsonReader;
};

/// A text that is no proper JSON, or a field that isn't as its reader expects: says where and what.
class JsonError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Reads JSON with comments. Throws JsonError for a broken text, a doubled key or a number out of range.
Value ParseJson(std::string_view text);
std::string WriteJson(const Value& value, bool indented = false);

}  // namespace engine

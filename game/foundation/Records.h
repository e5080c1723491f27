#pragma once

#include "engine/Json.h"
#include "game/foundation/DataManager.h"

namespace Zandrel {

/// Plain records as texts of the save: what a struct lists with RECORD_FIELDS, by those names and in that order.
class Records {
public:
    /// A map that keeps the order in which it was filled.
    template <class T>
    using Ordered = std::vector<std::pair<std::string, T>>;

    /// `fallback` if there is none. So it is for a text that can't be read; that is kept under another name.
    template <class T>
    static T Load(const DataManagerKeys::Key& key, T fallback = {}) {
        std::string text = DataManager::LoadString(key);
        if (text.empty()) return fallback;
        try {
            return FromText<T>(text);
        } catch (const std::exception& error) {
            SetAside(key, text, error.what());
            return fallback;
        }
    }
    template <class T>
    static void Save(const T& record, const DataManagerKeys::Key& key) {
        DataManager::Save(ToText(record), key);
    }

    template <class T>
    static std::string ToText(const T& record) {
        return WriteJson(ToValue(record));
    }
    /// Throws for a broken text, and for one that is no record at all.
    template <class T>
    static T FromText(const std::string& text) {
        const Value value = ParseJson(text);
        if (engine::IsRecord<T> && !value.IsMap()) throw std::runtime_error("no record: " + text);
        T record{};
        Fill(record, value);
        return record;
    }

private:
    static void SetAside(const DataManagerKeys::Key& key, const std::string& text, const std::string& error);
    static std::string DateText(DateTime date);
    static DateTime DateOf(const std::string& text);

    template <class T>
    static constexpr bool isOrdered = false;
    template <class T>
    static constexpr bool isOrdered<Ordered<T>> = true;

    struct Writer {
        Value map = Value::Map();
        template <class T>
        void operator()(std::string_view name, T& field) {
            map.Set(name, ToValue(field));
        }
    };
    struct Reader {
        const Value& map;
        template <class T>
        void operator()(std::string_view name, T& field) {
            if (const Value* value = map.Find(name); value && !value->IsNull()) Fill(field, *value);
        }
        /// Constants are written for other readers only.
        template <class T>
        void operator()(std::string_view, const T&) {}
    };

    template <class T>
    static Value ToValue(const T& field) {
        if constexpr (engine::isA<T, std::optional>) {
            return field ? ToValue(*field) : Value();
        } else if constexpr (std::is_same_v<T, DateTime>) {
            return DateText(field);
        } else if constexpr (isOrdered<T>) {
            Value map = Value::Map();
            for (const auto& [key, each] : field) map.Set(key, ToValue(each));
            return map;
        } else if constexpr (engine::isA<T, std::vector>) {
            Value list = Value::List();
            for (const auto& each : field) list.Items().push_back(ToValue(each));
            return list;
        } else if constexpr (engine::isA<T, std::map>) {
            Value map = Value::Map();
            for (const auto& [key, each] : field) map.Set(KeyText(key), ToValue(each));
            return map;
        } else if constexpr (std::is_enum_v<T>) {
            return static_cast<int64_t>(field);
        } else if constexpr (engine::IsRecord<T>) {
            Writer writer;
            const_cast<T&>(field).VisitFields(writer);
            return std::move(writer.map);
        } else if constexpr (std::is_same_v<T, float>) {
            return static_cast<double>(field);
        } else {
            return field;
        }
    }
    template <class T>
    static void Fill(T& field, const Value& value) {
        if constexpr (engine::isA<T, std::optional>) {
            field.reset();
            if (!value.IsNull()) Fill(field.emplace(), value);
        } else if constexpr (std::is_same_v<T, DateTime>) {
            field = DateOf(value.String());
        } else if constexpr (isOrdered<T>) {
            field.clear();
            for (const auto& [key, each] : value.Entries())
                Fill(field.emplace_back(key, typename T::value_type::second_type()).second, each);
        } else if constexpr (engine::isA<T, std::vector>) {
            field.clear();
            for (const Value& each : value.Items()) {
                typename T::value_type item{};
                Fill(item, each);
                field.push_back(std::move(item));
            }
        } else if constexpr (engine::isA<T, std::map>) {
            field.clear();
            for (const auto& [key, each] : value.Entries()) Fill(field[KeyOf<typename T::key_type>(key)], each);
        } else if constexpr (std::is_enum_v<T>) {
            field = static_cast<T>(value.Int());
        } else if constexpr (engine::IsRecord<T>) {
            Reader reader{value};
            field.VisitFields(reader);
        } else if constexpr (std::is_same_v<T, std::string>) {
            field = value.String();
        } else if constexpr (std::is_same_v<T, bool>) {
            field = value.Bool();
        } else if constexpr (std::is_floating_point_v<T>) {
            field = static_cast<T>(value.Number());
        } else {
            field = static_cast<T>(value.Int());
        }
    }
    template <class K>
    static std::string KeyText(const K& key) {
        if constexpr (std::is_same_v<K, std::string>) {
            return key;
        } else {
            return std::to_string(static_cast<int64_t>(key));
        }
    }
    template <class K>
    static K KeyOf(const std::string& text) {
        if constexpr (std::is_same_v<K, std::string>) {
            return text;
        } else {
            return static_cast<K>(std::atoll(text.c_str()));
        }
    }
};

}  // namespace Zandrel

#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Json.h"

namespace engine {

/// A record as several files say it, the weakest first: a later one overrides single entries of those before it, null
/// takes an entry away, and records inside records are joined in the same way.
class Layered {
public:
    /// What one file says. `home` is the address of the object whose names it uses; null in the catalogue.
    struct Layer {
        const Value* said = nullptr;
        const std::string* home = nullptr;
        explicit operator bool() const { return said != nullptr; }
    };

    void Add(Layer layer) { layers.push_back(layer); }
    /// A record that may extend others: those speak before it.
    void AddRecord(Layer layer);
    const std::vector<Layer>& Layers() const { return layers; }

    bool Has(std::string_view name) const;
    /// The entry of this name as it counts in the end. If several layers had to be joined for it, `joined` keeps the
    /// result, in which "#name" has become "#/home/name".
    Layer Find(std::string_view name, std::deque<Value>& joined) const;
    /// All that is said of this entry, if it is a record.
    Layered Inside(std::string_view name) const;
    /// The whole of it as one value.
    Value Joined() const;

private:
    std::vector<Layer> layers;
};

/// A record that is being read, while this lives: nothing inside it may extend it, or it would have no end.
class BeingRead {
public:
    explicit BeingRead(const Value& record) { all.push_back(&record); }
    ~BeingRead() { all.pop_back(); }
    BeingRead(const BeingRead&) = delete;
    BeingRead& operator=(const BeingRead&) = delete;

    static const std::vector<const Value*>& All() { return all; }

private:
    static inline std::vector<const Value*> all;
};
/// The record that this one extends. Null if it extends none, or (and reported) none that there is.
const Value* ExtendedBy(const Value& record);
/// Whether a text is a reference "#name" and no colour.
bool IsReference(const Value& value);

}  // namespace engine

#include "engine/Layered.h"

#include <algorithm>

#include "engine/ContentFaults.h"
#include "engine/ContentFiles.h"

namespace engine {
namespace {

void MakeAbsolute(Value& value, const std::string& home) {
    if (value.IsList()) {
        for (Value& item : value.Items()) MakeAbsolute(item, home);
    } else if (value.IsMap()) {
        for (auto& [name, entry] : value.Entries()) MakeAbsolute(entry, home);
    } else if (IsReference(value) && value.String()[1] != '/') {
        Value absolute("#" + home + "/" + value.String().substr(1));
        absolute.SetPlace(value);
        value = std::move(absolute);
    }
}

/// Adds a record to one that is there already.
void Join(Value& all, Layered::Layer layer) {
    for (const auto& [name, entry] : layer.said->Entries()) {
        if (name == "extends") continue;
        if (entry.IsNull()) {
            std::erase_if(all.Entries(), [&](const Value::Entry& each) { return each.first == name; });
        } else if (entry.IsMap()) {
            Layered inner;
            const Value* known = all.Find(name);
            if (known && known->IsMap()) inner.Add({known, nullptr});
            inner.AddRecord({&entry, layer.home});
            all.Set(name, inner.Joined());
        } else {
            Value copy = entry;
            if (layer.home) MakeAbsolute(copy, *layer.home);
            all.Set(name, std::move(copy));
        }
    }
}

}  // namespace

bool IsReference(const Value& value) {
    const std::string& text = value.String();
    if (text.empty() || text[0] != '#') return false;
    bool colour =
        (text.size() == 7 || text.size() == 9) && text.find_first_not_of("0123456789ABCDEF", 1) == std::string::npos;
    return !colour;
}

const Value* ExtendedBy(const Value& record) {
    const Value* name = record.Find("extends");
    if (!name) return nullptr;
    const Value* extended = ContentFiles::Find(name->String());
    bool isRecord = extended && extended->IsMap();
    bool isEndless = isRecord && std::ranges::find(BeingRead::All(), extended) != BeingRead::All().end();
    if (isRecord && !isEndless) return extended;
    ContentFaults::Report(*name, isEndless ? "extends itself" : "there is no " + name->String() + " to extend");
    return nullptr;
}

void Layered::AddRecord(Layer layer) {
    BeingRead here(*layer.said);
    if (const Value* extended = ExtendedBy(*layer.said)) AddRecord({extended, layer.home});
    Add(layer);
}

Layered::Layer Layered::Find(std::string_view name, std::deque<Value>& joined) const {
    Layer found;
    int records = 0;
    for (const Layer& layer : layers) {
        const Value* entry = layer.said->Find(name);
        if (!entry) continue;
        found = {entry, layer.home};
        records = entry->IsMap() ? records + 1 : 0;
    }
    if (found && found.said->IsNull()) return {};
    if (records < 2) return found;
    joined.push_back(Inside(name).Joined());
    return {&joined.back(), nullptr};
}

bool Layered::Has(std::string_view name) const {
    const Value* found = nullptr;
    for (const Layer& layer : layers) {
        if (const Value* entry = layer.said->Find(name)) found = entry;
    }
    return found && !found->IsNull();
}

Layered Layered::Inside(std::string_view name) const {
    Layered inside;
    for (const Layer& layer : layers) {
        const Value* entry = layer.said->Find(name);
        if (!entry) continue;
        if (entry->IsMap()) {
            inside.AddRecord({entry, layer.home});
        } else {
            inside.layers.clear();
        }
    }
    return inside;
}

Value Layered::Joined() const {
    Value all = Value::Map();
    if (!layers.empty()) all.SetPlace(*layers.back().said);
    for (const Layer& layer : layers) {
        BeingRead here(*layer.said);
        Join(all, layer);
    }
    return all;
}

}  // namespace engine

#include "engine/Blueprint.h"

#include <algorithm>

#include "engine/ContentFaults.h"
#include "engine/ContentFiles.h"

namespace engine {
namespace {

/// Entries of an object that aren't components.
constexpr std::string_view kWords[] = {"extends", "objects",    "records", "in",    "tag",   "layer", "order",
                                       "active",  "persistent", "at",      "angle", "scale", "place"};
bool IsWord(std::string_view name) { return std::find(std::begin(kWords), std::end(kWords), name) != std::end(kWords); }

}  // namespace

std::unique_ptr<Blueprint> Blueprint::Read(const std::string& path) {
    const Value* file = ContentFiles::Find(path);
    if (!file || !file->IsMap()) return nullptr;
    std::unique_ptr<Blueprint> top(new Blueprint(path.substr(path.rfind('/') + 1), ""));
    top->Take(*file, *top);
    top->Join();
    return top;
}

/// What it extends speaks first; names in that template's file mean this object's own parts.
void Blueprint::Take(const Value& said, Blueprint& home) {
    BeingRead here(said);
    if (const Value* extended = ExtendedBy(said)) Take(*extended, *this);
    for (auto& [name, entry] : said.Entries()) {
        if (IsWord(name) || entry.IsMap()) continue;
        if (!entry.IsNull()) {
            ContentFaults::Report(entry, name + " is neither a component nor a word with a meaning");
        } else if (entries.Inside(name).Layers().empty()) {
            ContentFaults::Report(entry, "there is no component " + name + " to take away");
        }
    }
    entries.Add({&said, &home.address});
    if (const Value* inside = said.Find("objects")) {
        for (auto& [name, entry] : inside->Entries()) TakeObject(name, entry, home);
    }
}

void Blueprint::TakeObject(const std::string& inner, const Value& said, Blueprint& home) {
    auto known = std::find_if(objects.begin(), objects.end(), [&](auto& each) { return each->name == inner; });
    if (said.IsNull()) {
        if (known == objects.end()) return ContentFaults::Report(said, "there is no object " + inner + " to take away");
        objects.erase(known);
        removed.insert(inner);
        return;
    }
    if (!said.IsMap()) return ContentFaults::Report(said, inner + " should be an object");
    removed.erase(inner);
    if (known == objects.end()) {
        objects.push_back(std::unique_ptr<Blueprint>(new Blueprint(inner, address + "/" + inner)));
        known = objects.end() - 1;
    }
    (*known)->Take(said, home);
}

/// What stood in an object that was taken away goes with it.
void Blueprint::RemoveWithContents() {
    std::deque<Value> joined;
    auto isLost = [&](const std::unique_ptr<Blueprint>& object) {
        Layered::Layer in = object->entries.Find("in", joined);
        if (!in || !removed.contains(in.said->String().substr(0, in.said->String().find('/')))) return false;
        removed.insert(object->name);
        return true;
    };
    while (!removed.empty() && std::erase_if(objects, isLost)) {
    }
}

void Blueprint::Join() {
    RemoveWithContents();
    for (auto& object : objects) object->Join();
    for (auto& object : objects) {
        object->parent = PlaceFor(*object);
        object->parent->children.push_back(object.get());
    }
}

Blueprint* Blueprint::PlaceFor(Blueprint& object) {
    std::deque<Value> joined;
    Layered::Layer in = object.entries.Find("in", joined);
    if (!in) return this;
    Blueprint* place = in.said->IsString() ? Find("/" + in.said->String()) : nullptr;
    for (Blueprint* above = place; above; above = above->parent) {
        if (above == &object) place = nullptr;
    }
    if (place) return place;
    ContentFaults::Report(*in.said, object.name + " can't stand in " + in.said->String());
    return this;
}

std::vector<std::string_view> Blueprint::Components() const {
    std::vector<std::string_view> names;
    for (const Layered::Layer& layer : entries.Layers()) {
        for (auto& [name, entry] : layer.said->Entries()) {
            if (IsWord(name)) continue;
            if (!entry.IsMap()) {
                std::erase(names, name);
            } else if (std::find(names.begin(), names.end(), name) == names.end()) {
                names.push_back(name);
            }
        }
    }
    return names;
}

Blueprint* Blueprint::Find(std::string_view path) {
    if (path.empty() || path == "/") return this;
    path.remove_prefix(1);
    std::string_view first = path.substr(0, path.find('/'));
    for (auto& object : objects) {
        if (object->name == first) return object->Find(path.substr(first.size()));
    }
    return nullptr;
}

}  // namespace engine

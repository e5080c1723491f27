#include "Endings.h"

#include <deque>
#include <map>
#include <set>
#include <string>

#include "engine/Blueprint.h"
#include "engine/ContentFaults.h"
#include "engine/ContentFiles.h"
#include "engine/Fields.h"
#include "engine/Picture.h"

using namespace engine;

namespace {

/// What a tree calls, and who waits in it.
struct Tree {
    std::set<std::string> calls;
    std::vector<std::pair<const Class*, const Value*>> components;
};

void AddCalls(const Value& value, std::set<std::string>& calls) {
    for (const Value& item : value.Items()) AddCalls(item, calls);
    for (auto& [name, entry] : value.Entries()) AddCalls(entry, calls);
    if (value.IsString()) calls.insert(value.String().substr(0, value.String().find('(')));
}

Value Clips(const Layered& component) {
    std::deque<Value> joined;
    Layered::Layer path = component.Find("clips", joined);
    const Value* record = path ? ContentFiles::Find(path.said->String()) : nullptr;
    Layered clips;
    if (record) clips.AddRecord({record, nullptr});
    return clips.Joined();
}

/// What clips move, by the place that says so, and whether anything that plays them has it.
using Moves = std::map<std::pair<std::string, std::string>, bool>;

/// The names of all that stands below an object.
void AddBelow(const Blueprint& object, std::set<std::string>& names) {
    for (const Blueprint* child : object.children) {
        names.insert(child->name);
        AddBelow(*child, names);
    }
}

/// The names of the parts of all pictures in a record.
void AddParts(const Value& value, std::set<std::string>& names) {
    for (const Value& item : value.Items()) AddParts(item, names);
    for (auto& [name, entry] : value.Entries()) AddParts(entry, names);
    Ref<Picture> picture = value.IsString() ? Picture::Named(value.String()) : nullptr;
    if (!picture) return;
    for (const Picture::Part& part : picture->Parts()) names.insert(part.name);
}

void LookAtClips(const Value& clips, const Value* first, std::set<std::string> names, Moves& moves) {
    const Value* all = clips.Find("clips");
    if (!all) return;
    if (first && !all->Find(first->String())) ContentFaults::Report(*first, "there is no clip " + first->String());
    AddParts(clips, names);
    for (auto& [name, clip] : all->Entries()) {
        const Value *next = clip.Find("then"), *keys = clip.Find("keys");
        if (next && !all->Find(next->String())) ContentFaults::Report(*next, "there is no clip " + next->String());
        if (!keys) continue;
        for (auto& [moved, how] : keys->Entries()) moves[{how.Place(), moved}] |= moved == "." || names.contains(moved);
    }
}

void Look(const Blueprint& object, Tree& tree, Moves& moves) {
    std::set<std::string> names;
    std::vector<std::pair<Value, Value>> players;  // what they say, and their clips
    for (std::string_view name : object.Components()) {
        Layered component = object.entries.Inside(name);
        const Class* type = FieldReader::ClassOf(component, FieldReader::ClassNamed(name));
        if (type) tree.components.emplace_back(type, component.Layers().back().said);
        auto& [said, clips] = players.emplace_back(component.Joined(), Clips(component));
        AddCalls(said, tree.calls);
        AddCalls(clips, tree.calls);
        AddParts(said, names);
    }
    AddBelow(object, names);
    for (auto& [said, clips] : players) LookAtClips(clips, said.Find("first"), names, moves);
    for (const Blueprint* child : object.children) Look(*child, tree, moves);
}

bool IsEnding(std::string_view operation) { return operation.ends_with("Completed") || operation.ends_with("Ended"); }

/// The operation of a class or of any that it derives from.
bool IsCalled(const Class* type, std::string_view operation, const std::set<std::string>& calls) {
    for (; type; type = type->base) {
        if (calls.contains(std::string(type->name) + "." + std::string(operation))) return true;
    }
    return false;
}

void CheckTree(const Tree& tree) {
    for (auto& [type, place] : tree.components) {
        for (const Operation& operation : type->operations) {
            if (!IsEnding(operation.name) || IsCalled(type, operation.name, tree.calls)) continue;
            ContentFaults::Report(
                *place, std::string(type->name) + " waits, but no clip calls its " + std::string(operation.name));
        }
    }
}

/// Templates that others extend may leave the clips to them.
void AddExtended(const Value& value, std::set<std::string>& extended) {
    for (auto& [name, entry] : value.Entries()) {
        AddExtended(entry, extended);
        if (name == "extends") extended.insert(entry.String());
    }
}

}  // namespace

void CheckEndings() {
    std::vector<std::string> paths;
    std::set<std::string> extended;
    for (const char* folder : {"scenes", "templates", "weapons"}) {
        for (const std::string& path : ContentFiles::Below(folder)) {
            const Value* file = ContentFiles::Find(path);
            if (!file || path == "scenes/index") continue;  // a broken one has been named already
            paths.push_back(path);
            AddExtended(*file, extended);
        }
    }
    Moves moves;
    for (const std::string& path : paths) {
        Tree tree;
        Look(*Blueprint::Read(path), tree, moves);
        if (!extended.contains(path)) CheckTree(tree);
    }
    for (auto& [move, found] : moves) {
        if (!found) ContentFaults::Report(move.first + ": nothing that plays this clip has a " + move.second);
    }
}

#pragma once

#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/Layered.h"

namespace engine {

class Object;

/// What the files say of an object and all that belongs to it, before it is made: what it extends is taken over,
/// overridden and removed, and everything stands below its parent.
class Blueprint {
public:
    /// From a file of scenes/, templates/ or weapons/; null if there is none.
    static std::unique_ptr<Blueprint> Read(const std::string& path);

    std::string name;
    std::string address;  ///< from the top, "" for the top itself: "/hud/gold"
    Layered entries;      ///< its own words and components
    std::vector<Blueprint*> children;

    /// Names of its components, in the order in which they first appear.
    std::vector<std::string_view> Components() const;
    /// An object by its address below this one, such as "/hud/gold"; null if there is none.
    Blueprint* Find(std::string_view path);

    Object* made = nullptr;

private:
    Blueprint(std::string name, std::string address) : name(std::move(name)), address(std::move(address)) {}
    void Take(const Value& said, Blueprint& home);
    void TakeObject(const std::string& inner, const Value& said, Blueprint& home);
    void RemoveWithContents();
    void Join();
    Blueprint* PlaceFor(Blueprint& object);

    std::vector<std::unique_ptr<Blueprint>> objects;  // what its file and its template name, however deep it stands
    std::set<std::string, std::less<>> removed;
    Blueprint* parent = nullptr;
};

}  // namespace engine

#pragma once

#include <array>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {

/// Where an object stands on a screen, in screen units with y up: its corners hang on two points of its
/// parent's rectangle (as shares of it), its size adds to what lies between them.
struct Rectangle {
    Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
    Vec2 pivot{0.5f, 0.5f};  ///< the point of its own that `position` places
    Vec2 position;           ///< from the anchors to the pivot; inside a row, column or grid from its place there
    Vec2 size;               ///< beyond what lies between the anchors
    bool free = false;       ///< left out of rows, columns and grids
};

/// What a clip, a motion or a finger does to an object for the eye alone: it adds to its place and multiplies its
/// colour, and where the object stands doesn't change.
struct Pose {
    Vec2 place;
    float angle = 0;
    Vec2 scale{1, 1};
    Colour colour;
    bool visible = true;
    bool operator==(const Pose&) const = default;
};
enum class PosedBy { Clip, Motion, Touch };

enum class Keep { World, Local };

/// A thing in a scene: a place, a parent, children and components.
/// Off (not active) means: no hooks, no physics, no drawing, and its routines end.
class Object final : public Referable {
public:
    explicit Object(std::string name) : name(std::move(name)) {}
    ~Object() override;

    const std::string& Name() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }
    /// All names from the scene down, with slashes.
    std::string Path() const;

    // --- the tree
    Ref<Object> Parent() const { return parent; }
    /// An empty parent means the top of the scene.
    void SetParent(Ref<Object> newParent, Keep keep = Keep::World);
    int ChildCount() const { return static_cast<int>(children.size()); }
    Ref<Object> Child(int index) const { return children.at(index); }
    std::span<Object* const> Children() const { return children; }
    Ref<Object> FindChild(std::string_view pathBelow) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);

    // --- state
    void SetActive(bool on);
    bool IsActive() const { return active; }  ///< its own switch
    bool IsActiveInHierarchy() const { return activeInHierarchy; }
    bool IsBeingDestroyed() const;
    /// What it was copied from; empty for what scenes hold themselves.
    Ref<Object> Template() const { return original; }
    /// It and all below it survive the loading of other scenes.
    void MakePersistent();

    const std::string& Tag() const { return tag; }

    // --- components: by class, base class or interface; what is being destroyed is skipped
    template <class T>
    Ref<T> Find() const;
    template <class T>
    Ref<T> FindInParents() const;  ///< itself first
    template <class T>
    Ref<T> FindInChildren(bool alsoInactive = false) const;  ///< itself first
    template <class T>
    std::vector<Ref<T>> FindAll() const;
    template <class T>
    std::vector<Ref<T>> FindAllInChildren(bool alsoInactive = false) const;
    /// By a class that only data names.
    Ref<Component> Find(const Class& type) const;
    /// Adds a component to a live object; its hooks run as for a new one.
    template <class T>
    Ref<T> Add();
    Ref<Component> Add(const Class& type);

    // --- its place in the world. A child of a mirrored parent is mirrored, too.
    Vec2 Position() const { return ToWorld().origin; }
    void SetPosition(Vec2 world);
    /// The direction of its x axis as it is seen, in degrees.
    float Angle() const { return ToWorld().x.Angle(); }
    void SetAngle(float world);
    Vec2 Right() const { return ToWorld().x.Normalized(); }
    const Affine& ToWorld() const;

    Vec2 LocalPosition() const { return position; }
    void SetLocalPosition(Vec2 local);
    float LocalAngle() const { return angle; }
    void SetLocalAngle(float degrees);
    Vec2 Scale() const { return scale; }
    void SetScale(Vec2 local);
    void SetScale(float both) { SetScale(Vec2{both, both}); }

    // --- drawing order, for itself and all below that doesn't say otherwise (see Renderer.h)
    const std::string& Layer() const { return layer; }
    void SetLayer(std::string newLayer) { layer = std::move(newLayer); }
    int Order() const { return order; }
    void SetOrder(int newOrder);
    bool HasOrder() const { return hasOrder; }
    /// Multiplied with the colours of all that is drawn here and below.
    Colour Tint() const { return tint; }
    void SetTint(Colour colour) { tint = colour; }
    const Pose& GetPose(PosedBy who) const;
    void SetPose(PosedBy who, const Pose& pose);

    // --- its rectangle, if it stands on a screen (see Layout.h)
    bool HasRectangle() const { return rectangle != nullptr; }
    const Rectangle& GetRectangle() const;
    void SetRectangle(const Rectangle& place);
    /// Where its pivot is from its anchors, in screen units with y up.
    Vec2 AnchoredPosition() const { return GetRectangle().position; }
    void SetAnchoredPosition(Vec2 place);
    /// Its laid-out width and height in screen units.
    Vec2 Size() const { return size; }
    void SetSize(Vec2 newSize);

private:
    void Moved();
    Affine PosedPlace() const;
    Colour PosedTint() const;
    void Attach(Object* newParent, int index = -1);
    void Detach();
    void UpdateActivity();
    void UpdateComponent(Component& component);
    void CreateComponents();
    bool IsPersistent() const;

    std::string name, tag, layer;
    Object* parent = nullptr;
    std::vector<Object*> children;
    std::vector<Component*> components;
    Ref<Object> original;

    Vec2 position, scale{1, 1};
    float angle = 0;
    mutable Affine toWorld;
    mutable bool placed = false;

    using Poses = std::array<Pose, 3>;
    std::unique_ptr<Poses> poses;

    std::unique_ptr<Rectangle> rectangle;
    Vec2 size;
    int order = 0;
    bool hasOrder = false;
    Colour tint;

    bool isTemplate = false;  // never in a scene: it is asked questions and copied
    bool active = true, activeInHierarchy = false, isRoot = false;
    bool doomed = false, disposed = false;  // disposed: its components have had their last hook

    friend class Component;
    friend class World;
    friend class TreeBuilder;
    friend class Layout;
    friend class Renderer;
};

/// Calls `visit` for every child, also when one leaves for another parent meanwhile.
template <class Visit>
void ForChildren(Object& parent, const Visit& visit) {
    for (size_t i = 0; i < parent.Children().size();) {
        Object* child = parent.Children()[i];
        visit(*child);
        if (i < parent.Children().size() && parent.Children()[i] == child) i++;
    }
}

/// Walks over an object and everything below it, itself first, as long as `visit` returns true for a branch.
template <class Visit>
void ForTree(Object& top, const Visit& visit) {
    if (visit(top)) ForChildren(top, [&](Object& child) { ForTree(child, visit); });
}

}  // namespace engine

#include "engine/World.h"

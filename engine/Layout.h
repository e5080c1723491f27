#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

namespace engine {

/// Gives every object on a screen its place and size from its rectangle, its parent's and the rows, columns and grids
/// above it. It works when it is needed: before OnStarted, before drawing, and on demand.
class Layout {
public:
    /// Something that decides over places has changed: the object, its children or its activity.
    static void Changed(const Object& object);
    /// Lays out what has changed, also for those who read sizes in the next line. Cheap when nothing has.
    static void UpdateAll();
    /// Gives an object that has come to another parent the rectangle with which it stays where and as large as it is.
    static void KeepPlace(Object& object);

    // --- for arrangements
    static Vec2 SizeOf(const Object& object, Vec2 parentSize);
    static void Put(Object& object, Vec2 middle, Vec2 size);

private:
    static void LayOut(Object& top);
    static void PlaceChildren(Object& parent);
    static Vec2 AnchorOf(const Object& object, Vec2 parentSize, Vec2 size);
    static const Rectangle& RectangleOf(const Object& object) { return *object.rectangle; }
    friend class Arrangement;
};

/// Decides where the children of its object stand, all but those that are off or free.
class Arrangement : public Component {
public:
    virtual void Arrange(const std::vector<Object*>& children) = 0;
    /// The size that it gives its object, which would have this one.
    virtual Vec2 OwnSize(Vec2 size) const { return size; }
    /// The children that take part.
    std::vector<Object*> Children() const;

protected:
    /// How far the data moves a child out of its place, y up.
    static Vec2 ShiftOf(const Object& child) { return Layout::RectangleOf(child).position; }

private:
    EDITOR_FIELDS(Arrangement, Component)
};

enum class RowAlign { start, centre, end };
ENUM_NAMES(RowAlign, start, centre, end)

/// One beside the other. A label without a size is as wide as its text and gives way first.
class Row : public Arrangement {
public:
    void Arrange(const std::vector<Object*>& children) override;
    Vec2 OwnSize(Vec2 size) const override;

private:
    float gap = 0, pad = 0;
    RowAlign align = RowAlign::centre;
    bool fit = false;  // as wide as what is in it
    EDITOR_FIELDS(Row, Arrangement, gap, pad, align, fit)
};

/// One below the other.
class Column : public Arrangement {
public:
    void Arrange(const std::vector<Object*>& children) override;

private:
    float gap = 0, pad = 0;
    RowAlign align = RowAlign::start;
    EDITOR_FIELDS(Column, Arrangement, gap, pad, align)
};

/// Rows of equal tiles, each as large as the first. It grows with them.
class Grid : public Arrangement {
public:
    void Arrange(const std::vector<Object*>& children) override;
    Vec2 OwnSize(Vec2 size) const override;

private:
    int columns = 1;
    Vec2 gap, pad;
    EDITOR_FIELDS(Grid, Arrangement, columns, gap, pad)
};

}  // namespace engine

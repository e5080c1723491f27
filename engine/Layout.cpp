#include "engine/Layout.h"

#include <algorithm>
#include <cmath>

#include "engine/Canvas.h"
#include "engine/Label.h"

namespace engine {

COMPONENT(Arrangement);
COMPONENT(Row);
COMPONENT(Column);
COMPONENT(Grid);

namespace {

std::vector<Ref<Object>> changed;  // those whose children are to be placed anew
Vec2 lastScreen;

bool StandsInAnother(const Object& object) { return object.Parent() && object.Parent()->HasRectangle(); }

/// The parent decides about its child; rows and grids may grow with it and then move their neighbours, too.
Object* TopFor(const Object& object) {
    const Object* top = &object;
    do {
        if (!StandsInAnother(*top)) break;
        top = top->Parent().Get();
    } while (top->Find<Row>() || top->Find<Grid>());
    return const_cast<Object*>(top);
}

}  // namespace

// --- what is to be laid out

void Layout::Changed(const Object& object) {
    if (!object.rectangle || object.isTemplate) return;
    Ref<Object> top = TopFor(object);
    if (std::find(changed.begin(), changed.end(), top) == changed.end()) changed.push_back(top);
}

void Layout::UpdateAll() {
    if (Vec2 screen = Canvas::ScreenSize(); screen != std::exchange(lastScreen, screen)) {
        for (Ref<Canvas> canvas : World::FindAll<Canvas>(true)) Changed(*canvas->object);
    }
    for (size_t i = 0; i < changed.size(); i++) {
        Ref<Object> top = std::exchange(changed[i], {});  // it may change once more
        if (top) Log::Guard([&] { return "in the layout of " + top->Path(); }, [&] { LayOut(*top); });
    }
    changed.clear();
}

void Layout::LayOut(Object& top) {
    if (!StandsInAnother(top)) {
        Ref<Canvas> canvas = top.Find<Canvas>();
        top.size = canvas && canvas->on != Canvas::On::world ? Canvas::ScreenSize() : top.rectangle->size;
    }
    PlaceChildren(top);
}

// --- places

Vec2 Layout::SizeOf(const Object& object, Vec2 parentSize) {
    const Rectangle& place = *object.rectangle;
    Vec2 size = (place.anchorMax - place.anchorMin) * parentSize + place.size;
    Ref<Arrangement> arrangement = object.Find<Arrangement>();
    return arrangement ? arrangement->OwnSize(size) : size;
}

/// Where its middle is when its position is 0.
Vec2 Layout::AnchorOf(const Object& object, Vec2 parentSize, Vec2 size) {
    const Rectangle& place = *object.rectangle;
    Vec2 anchor = place.anchorMin + (place.anchorMax - place.anchorMin) * place.pivot;
    return (anchor - Vec2{0.5f, 0.5f}) * parentSize + (Vec2{0.5f, 0.5f} - place.pivot) * size;
}

void Layout::Put(Object& object, Vec2 middle, Vec2 size) {
    object.size = size;
    if (object.position != middle) {
        object.position = middle;
        object.Moved();
    }
    PlaceChildren(object);
}

void Layout::PlaceChildren(Object& parent) {
    Ref<Arrangement> arrangement = parent.children.empty() ? nullptr : parent.Find<Arrangement>();
    std::vector<Object*> arranged = arrangement ? arrangement->Children() : std::vector<Object*>();
    for (Object* child : parent.children) {
        if (!child->rectangle || std::find(arranged.begin(), arranged.end(), child) != arranged.end()) continue;
        Vec2 size = SizeOf(*child, parent.size);
        Put(*child, AnchorOf(*child, parent.size, size) + child->rectangle->position, size);
    }
    if (!arranged.empty()) arrangement->Arrange(arranged);
}

void Layout::KeepPlace(Object& object) {
    Object* parent = object.parent;
    if (!parent || !parent->rectangle) return;
    Rectangle& place = *object.rectangle;
    place.size = object.size - (place.anchorMax - place.anchorMin) * parent->size;
    place.position = parent->Find<Arrangement>() && !place.free
                         ? Vec2{}
                         : object.position - AnchorOf(object, parent->size, object.size);
}

// --- arrangements

std::vector<Object*> Arrangement::Children() const {
    std::vector<Object*> part;
    for (Object* child : object->Children()) {
        if (child->HasRectangle() && child->IsActive() && !Layout::RectangleOf(*child).free) part.push_back(child);
    }
    return part;
}

namespace {

constexpr float kNarrowest = 20;  // of a label that gives way

bool IsAsWideAsItsText(const Object& child) {
    const Rectangle& place = child.GetRectangle();
    return place.anchorMin.x == 0 && place.anchorMax.x == 1 && place.size.x == 0 && child.Find<Label>();
}

std::vector<Vec2> SizesInRow(const std::vector<Object*>& children, Vec2 row) {
    std::vector<Vec2> sizes;
    for (Object* child : children) {
        sizes.push_back(IsAsWideAsItsText(*child) ? Vec2{child->Find<Label>()->NaturalWidth(), row.y}
                                                  : Layout::SizeOf(*child, row));
    }
    return sizes;
}

float Total(const std::vector<Vec2>& sizes, float gap, float Vec2::* way) {
    float total = gap * static_cast<float>(sizes.size() - 1);
    for (Vec2 size : sizes) total += size.*way;
    return total;
}

float Start(RowAlign align, float room, float total) {
    return align == RowAlign::start ? 0 : align == RowAlign::centre ? (room - total) / 2 : room - total;
}

}  // namespace

Vec2 Row::OwnSize(Vec2 size) const {
    if (!fit) return size;
    std::vector<Object*> children = Children();
    return {children.empty() ? 2 * pad : Total(SizesInRow(children, size), gap, &Vec2::x) + 2 * pad, size.y};
}

void Row::Arrange(const std::vector<Object*>& children) {
    Vec2 whole = object->Size();
    std::vector<Vec2> sizes = SizesInRow(children, whole);
    float room = whole.x - 2 * pad, tooMuch = Total(sizes, gap, &Vec2::x) - room;
    for (size_t i = 0; i < children.size() && tooMuch > 0; i++) {
        if (!children[i]->Find<Label>()) continue;
        float narrower = std::max(std::min(kNarrowest, sizes[i].x), sizes[i].x - tooMuch);
        tooMuch -= sizes[i].x - narrower;
        sizes[i].x = narrower;
    }
    float x = -whole.x / 2 + pad + Start(align, room, Total(sizes, gap, &Vec2::x));
    for (size_t i = 0; i < children.size(); i++) {
        Layout::Put(*children[i], Vec2{x + sizes[i].x / 2, 0} + ShiftOf(*children[i]), sizes[i]);
        x += sizes[i].x + gap;
    }
}

void Column::Arrange(const std::vector<Object*>& children) {
    Vec2 whole = object->Size();
    std::vector<Vec2> sizes;
    for (Object* child : children) sizes.push_back(Layout::SizeOf(*child, whole));
    float y = whole.y / 2 - pad - Start(align, whole.y - 2 * pad, Total(sizes, gap, &Vec2::y));
    for (size_t i = 0; i < children.size(); i++) {
        Layout::Put(*children[i], Vec2{0, y - sizes[i].y / 2} + ShiftOf(*children[i]), sizes[i]);
        y -= sizes[i].y + gap;
    }
}

Vec2 Grid::OwnSize(Vec2 size) const {
    std::vector<Object*> children = Children();
    if (children.empty()) return size;
    float rows = std::ceil(static_cast<float>(children.size()) / static_cast<float>(std::max(1, columns)));
    return {size.x, std::max(size.y, rows * (Layout::SizeOf(*children.front(), size).y + gap.y) - gap.y + 2 * pad.y)};
}

void Grid::Arrange(const std::vector<Object*>& children) {
    Vec2 whole = object->Size(), tile = Layout::SizeOf(*children.front(), whole);
    auto across = static_cast<size_t>(std::max(1, columns));
    for (size_t i = 0; i < children.size(); i++) {
        Vec2 place{static_cast<float>(i % across), static_cast<float>(i / across)};
        Vec2 corner = pad + place * (tile + gap);
        Layout::Put(*children[i], {corner.x + tile.x / 2 - whole.x / 2, whole.y / 2 - corner.y - tile.y / 2}, tile);
    }
}

}  // namespace engine

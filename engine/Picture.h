#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/Math.h"
#include "engine/Ref.h"

namespace engine {

class Texture;

/// Distances from the edges of a rectangle.
struct Margins {
    float left = 0, top = 0, right = 0, bottom = 0;
    bool operator==(const Margins&) const = default;
};

/// A drawn picture as it lies in an atlas. Its measures are in the pixels of its drawing, from the upper left corner
/// of its canvas and with y down; what is transparent at the edges is not in the atlas.
///
/// Its name is its path: "box/gold"; "weapon/nail@slide" is only this group of the drawing, where it sits in the whole,
/// "weapon/nail@-slide" all but it. What pictures.json says of it is already here.
class Picture final : public Referable {
public:
    /// Loads its atlas if nobody has yet. Empty if there is no such picture.
    static Ref<Picture> Named(const std::string& path);

    std::string path;
    Vec2 canvas;                     ///< size of the drawing
    Bounds drawn;                    ///< the part of the canvas that isn't transparent
    Vec2 pivot;                      ///< the point about which it turns
    float worldScale = 0.5f;         ///< screen units for each of its pixels when it stands in the world
    float screenScale = 0.5f;        ///< and when it stands on a screen
    bool covers = false;             ///< fills the whole screen in its own shape instead
    std::optional<Margins> slices;   ///< nine-slice
    std::optional<Vec2> tile;        ///< repeated along x in whole tiles of this size
    bool tileEdge = false;           ///< with an ink line at both ends
    Margins cut;                     ///< a bar is filled between these margins

    /// A point that the drawing marks, such as "muzzle" or "joint-arm".
    std::optional<Vec2> Mark(const std::string& name) const;
    struct Joint {
        std::string part, parent;  ///< an empty parent: it hangs on the whole picture
        Vec2 point;
    };
    /// The drawing's groups with an id, in drawing order.
    const std::vector<std::string>& Parts() const;
    const std::vector<Joint>& Joints() const;

    // --- for the renderer
    const Texture* texture = nullptr;
    Bounds uv;  ///< of `drawn` in the texture, y down
};

}  // namespace engine

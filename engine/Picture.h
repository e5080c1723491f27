#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Fields.h"

namespace engine {

class Texture;

/// Distances from the edges of a rectangle.
struct Margins {
    float left = 0, top = 0, right = 0, bottom = 0;
    bool operator==(const Margins&) const = default;
    void Read(const Value& value, FieldReader& reader);
};

/// What pictures.json says of a picture; it is explained there.
struct PictureRules {
    Vec2 pivot;
    static constexpr float kScreenScale = 0.5f;  ///< screen units for each of its pixels when it stands on a screen
    float worldScale = kScreenScale;             ///< and in the world
    bool covers = false;
    Margins slices;
    bool slicesToHeight = false;
    Vec2 tile;
    bool tileEdge = false;
    Vec2 cut;
    RECORD_FIELDS(PictureRules, pivot, worldScale, covers, slices, slicesToHeight, tile, tileEdge, cut)
};

/// A drawn picture. Its measures are in the pixels of its drawing, from the upper left corner of its canvas and with y
/// down; what is transparent at the edges isn't kept.
///
/// Its name is its path: "box/gold"; "weapon/nail@slide" is only this group of the drawing, where it sits in the whole,
/// "weapon/nail@-slide" all but it.
class Picture final : public Referable, public PictureRules {
public:
    /// Empty if there is no such picture. Its pixels are loaded when they are first drawn.
    static Ref<Picture> Named(const std::string& path);
    static constexpr std::string_view kKind = "a picture that tools/build has made from content/pictures";

    std::string path;
    Vec2 canvas;   ///< size of the drawing
    Bounds drawn;  ///< the part of the canvas that isn't transparent

    /// A point that the drawing marks, such as "muzzle" or "joint-arm".
    std::optional<Vec2> Mark(const std::string& name) const;
    /// What it is drawn from, one over the other, so that they can move: pictures on the same canvas. Those without a
    /// name never do.
    struct Part {
        std::string name, parent;  ///< it moves with its parent; an empty one is the whole
        Ref<Picture> picture;
        Vec2 joint;  ///< the point about which it turns
    };
    const std::vector<Part>& Parts() const;

    // --- for who draws
    struct Version {
        const Texture* texture = nullptr;  ///< null for a picture without a single pixel
        Bounds uv;                         ///< of `drawn` in the texture, y down
        float rim = 0;                     ///< so many of the picture's pixels around it are empty there
    };
    /// What to draw it from where each of its pixels covers so many of the screen's, now and when it isn't just growing
    /// or shrinking. It is kept in the sizes that are needed.
    const Version& For(float screenPixels, float usually) const;

    // --- for the frame loop
    /// Gives all pixels back, so that they are loaded anew.
    static void ForgetTextures();

private:
    struct Source;
    Version Load(size_t halvings) const;

    std::shared_ptr<Source> source;
    float detail = 1;                                        ///< texture pixels for each pixel of the drawing
    mutable std::array<std::optional<Version>, 5> versions;  ///< each half as large as the one before
    mutable int drawnSmall = 0;                              ///< how often, for want of a smaller version
    mutable std::vector<Part> parts;
    friend class Pictures;
};

}  // namespace engine

#pragma once

#include "engine/Sprites.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// All shadows fall the same way: flat on the background, down and to the right.
struct DropshadowSettings {
    static constexpr Vec2 OFFSET{0.05f, -0.05f};  ///< world units
    static constexpr const char* Layer = "Background";
    static constexpr Colour Black{0, 0, 0, 0.5f};

    /// A black copy of the sprite below its object.
    static Ref<Sprite> Create(Ref<Sprite> of, int order = 0);
};

/// Shows whatever another sprite shows.
class SpriteSyncher : public Component {
public:
    void SetSpriteRenderer(Ref<Sprite> srToSynch, Ref<Sprite> srToSynchFrom);

protected:
    void OnFrame() override;

private:
    Ref<Sprite> spriteRendererToSynch, spriteRendererToSynchFrom;
    EDITOR_FIELDS(SpriteSyncher, Component, spriteRendererToSynch, spriteRendererToSynchFrom)
};

}  // namespace Zandrel

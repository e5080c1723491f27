#include "game/foundation/effects/DropshadowSettings.h"

namespace Zandrel {

COMPONENT(SpriteSyncher);

Ref<Sprite> DropshadowSettings::Create(Ref<Sprite> of, int order) {
    Ref<Object> child = World::Create("Dropshadow", of->object);
    child->SetLayer(Layer);
    child->SetOrder(order);
    Ref<Sprite> shadow = child->Add<Sprite>();
    shadow->picture = of->picture;
    shadow->colour = Black;
    return shadow;
}

void SpriteSyncher::SetSpriteRenderer(Ref<Sprite> srToSynch, Ref<Sprite> srToSynchFrom) {
    spriteRendererToSynch = srToSynch;
    spriteRendererToSynchFrom = srToSynchFrom;
}

void SpriteSyncher::OnFrame() {
    if (spriteRendererToSynch && spriteRendererToSynchFrom) {
        spriteRendererToSynch->picture = spriteRendererToSynchFrom->picture;
    }
}

}  // namespace Zandrel

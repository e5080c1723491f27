#include "game/foundation/effects/Dropshadow.h"

namespace Zandrel {

COMPONENT(Dropshadow);
COMPONENT(WeaponDropshadow);
COMPONENT(LineShadow);
COMPONENT(TrailShadow);

// --- one sprite

void Dropshadow::OnStarted() {
    Ref<Sprite> sprite = object->Find<Sprite>();
    if (!sprite) return;
    shadow = DropshadowSettings::Create(sprite, sortingOrder);
    if (overrideSortingLayer) shadow->object->SetLayer(sortingLayerName);
    if (addSpriteSyncher) shadow->object->Add<SpriteSyncher>()->SetSpriteRenderer(shadow, sprite);
}

void Dropshadow::OnLateFrame() {
    Vec2 offset = DropshadowSettings::OFFSET * (offsetMultiplier * offsetScale);
    if (shadow) shadow->object->SetPosition(object->Position() + offset);
}

void Dropshadow::RefreshSprite() {
    if (shadow) shadow->picture = object->Find<Sprite>()->picture;
}

void Dropshadow::SetSortingOrder(int order) {
    sortingOrder = order;
    if (shadow) shadow->object->SetOrder(order);
}

// --- a weapon

void WeaponDropshadow::OnCreated() {
    // The others lie one below, where the first one's shape hides what it covers already.
    for (Ref<Sprite> part : gunParts) {
        bool first = gunPartDropshadows.empty();
        Ref<Sprite> shadow = DropshadowSettings::Create(part, first ? 0 : -1);
        if (addSpriteSyncher) shadow->object->Add<SpriteSyncher>()->SetSpriteRenderer(shadow, part);
        if (first && gunParts.size() > 1) {
            Ref<SpriteMask> mask = shadow->object->Add<SpriteMask>();
            mask->picture = part->picture;
            mask->layer = DropshadowSettings::Layer;
            mask->fromOrder = mask->toOrder = -1;
            mask->showOutside = true;
        }
        gunPartDropshadows.push_back(shadow);
    }
}

void WeaponDropshadow::OnLateFrame() {
    for (size_t i = 0; i < gunPartDropshadows.size(); i++) {
        if (!gunParts[i] || !gunPartDropshadows[i]) continue;
        gunPartDropshadows[i]->object->SetPosition(gunParts[i]->object->Position() + DropshadowSettings::OFFSET);
        gunPartDropshadows[i]->poses = gunParts[i]->poses;
        gunPartDropshadows[i]->colour = DropshadowSettings::Black.WithAlpha(0.5f * gunParts.front()->colour.a);
    }
}

// --- lines and trails

void LineShadow::OnCreated() {
    line = object->Find<Line>();
    Ref<Object> child = World::Create("Dropshadow", object);
    child->SetLayer(DropshadowSettings::Layer);
    shadow = child->Add<Line>();
    shadow->width = line->width;
    shadow->colour = DropshadowSettings::Black.WithAlpha(line->colour.a / 2);
    if (line->endColour) shadow->endColour = DropshadowSettings::Black.WithAlpha(line->endColour->a / 2);
}

void LineShadow::OnLateFrame() {
    shadow->visible = line->visible;
    shadow->points = line->points;
    for (Vec2& point : shadow->points) point += DropshadowSettings::OFFSET * offsetMultiplier;
}

void TrailShadow::OnCreated() {
    Ref<Trail> trail = object->Find<Trail>();
    Ref<Object> child = World::Create("Dropshadow", object);
    child->SetLayer(DropshadowSettings::Layer);
    child->SetPosition(object->Position() + DropshadowSettings::OFFSET * offsetMultiplier);
    Ref<Trail> shadow = child->Add<Trail>();
    shadow->width = trail->width;
    shadow->seconds = trail->seconds;
    shadow->colour = DropshadowSettings::Black.WithAlpha(trail->colour.a / 2);
}

}  // namespace Zandrel

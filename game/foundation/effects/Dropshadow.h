#pragma once

#include "game/foundation/effects/DropshadowSettings.h"

namespace Zandrel {

/// The shadow of one sprite.
class Dropshadow : public Component {
public:
    void SetOffsetScale(float scale) { offsetScale = scale; }  ///< bigger things cast it farther
    void RefreshSprite();
    void SetSortingOrder(int order);

protected:
    void OnStarted() override;
    void OnLateFrame() override;

private:
    float offsetMultiplier = 1;
    bool addSpriteSyncher = false;
    bool overrideSortingLayer = false;
    std::string sortingLayerName;
    int sortingOrder = 0;
    EDITOR_FIELDS(Dropshadow, Component, offsetMultiplier, addSpriteSyncher, overrideSortingLayer, sortingLayerName,
                  sortingOrder)

    Ref<Sprite> shadow;
    float offsetScale = 1;
};

/// The shadows of a weapon's parts, which don't darken each other. They fade with the first part.
class WeaponDropshadow : public Component {
protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    std::vector<Ref<Sprite>> gunParts;
    bool addSpriteSyncher = false;
    EDITOR_FIELDS(WeaponDropshadow, Component, gunParts, addSpriteSyncher)

    std::vector<Ref<Sprite>> gunPartDropshadows;
};

/// The shadow of a line.
class LineShadow : public Component {
protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    float offsetMultiplier = 1;
    EDITOR_FIELDS(LineShadow, Component, offsetMultiplier)

    Ref<Line> line, shadow;
};

/// The shadow of a trail.
class TrailShadow : public Component {
protected:
    void OnCreated() override;

private:
    float offsetMultiplier = 1;
    EDITOR_FIELDS(TrailShadow, Component, offsetMultiplier)
};

}  // namespace Zandrel

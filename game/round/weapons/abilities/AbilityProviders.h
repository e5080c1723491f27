#pragma once

#include "game/round/weapons/Thrown.h"

namespace Zandrel {

// What the abilities of one weapon throw. An ability finds its provider on the weapon.

class BulletRainProvider : public Component {
public:
    Ref<Thrown> template_;

private:
    EDITOR_FIELDS(BulletRainProvider, Component, template_)
};

class SplitShotProvider : public Component {
public:
    Ref<Thrown> projectileTemplate;
    int projectileCount = 8;
    float projectileSpeed = 10;

private:
    EDITOR_FIELDS(SplitShotProvider, Component, projectileTemplate, projectileCount, projectileSpeed)
};

class StampedeProvider : public Component {
public:
    Ref<Thrown> template_;
    float minY = -4, maxY = 4;  ///< the heights between which they cross the picture

private:
    EDITOR_FIELDS(StampedeProvider, Component, template_, minY, maxY)
};

class TeleportingStrikeProvider : public Component {
public:
    Ref<Object> strikeTemplate;

private:
    EDITOR_FIELDS(TeleportingStrikeProvider, Component, strikeTemplate)
};

}  // namespace Zandrel

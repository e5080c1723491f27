#pragma once

#include "engine/Sprites.h"
#include "game/Zandrel.h"

namespace Zandrel {

class Ammunition;

/// The rounds left in the magazine, one picture each; the last ones look alarming.
class BulletInterface : public Component {
public:
    void SetVisible(bool visible) { bulletHolder->SetActive(visible); }

protected:
    void OnCreated() override;
    void OnActivated() override;

private:
    void FillLater();
    void OnBulletCountChanged();
    void Follow();
    Routine FollowCount();
    void AddBullet();
    void RemoveBullet();
    void LayOut();
    void Warn();
    void Hide() { SetVisible(false); }
    int Shown() const { return static_cast<int>(indicators.size()); }

    Ref<Object> bulletIndicatorTemplate, bulletHolder;
    Ref<Picture> spriteDefault, spriteLowOnAmmo;
    float initialDelay = 0, delayBetweenBulletIncrease = 0.1f;
    float indicatorDistance = 0.2f;
    EDITOR_FIELDS(BulletInterface, Component, bulletIndicatorTemplate, bulletHolder, spriteDefault, spriteLowOnAmmo,
                  initialDelay, delayBetweenBulletIncrease, indicatorDistance)

    Ref<Ammunition> ammunition;
    std::vector<Ref<Object>> indicators, indicatorPool;
    bool initialBulletsAdded = false;
    Routine following;
};

}  // namespace Zandrel

#pragma once

#include "engine/Group.h"
#include "engine/Image.h"
#include "game/round/weapons/guns/OIIAPowerup.h"

namespace Zandrel {

/// One that counts its boxes. With enough of them it rushes from wall to wall, and evolved it brings cousins along.
class OIIAPowerupAbility : public OIIAPowerup {
public:
    void BoxCollision(Ref<Box> box) override;
    void RemoveWeapon() override;

protected:
    void OnStarted() override;
    void OnDisposed() override;
    void LeaveEdge() override;
    void SetBackToOriginalPos() override;

private:
    void ActivateAbility();
    void EndAbility();
    void SpawnExtraCats(Vec2 direction);
    void BecomeExtraCat(Vec2 direction, float force);
    void BounceFromWall();
    void ShowCount();

    float abilityForce = 0;
    Ref<Image> abilitySlider, abilitySliderBG;
    Ref<Group> canvasGroup;
    float canvasFadeDuration = 0;
    int firstBoxesForAbility = 1, normalBoxesForAbility = 1;
    int maxAbilityBounces = 0;  // it returns from this wall
    int extraCatsToSpawn = 0;
    float extraCatSpread = 0;
    EDITOR_FIELDS(OIIAPowerupAbility, OIIAPowerup, abilityForce, abilitySlider, abilitySliderBG, canvasGroup,
                  canvasFadeDuration, firstBoxesForAbility, normalBoxesForAbility, maxAbilityBounces, extraCatsToSpawn,
                  extraCatSpread)

    bool isAbilityActive = false, isExtraCat = false;
    std::vector<Ref<Object>> extraCats;
    int boxCountNeeded = 1, currentBoxCount = 0, currentAbilityBounces = 0;
};

}  // namespace Zandrel

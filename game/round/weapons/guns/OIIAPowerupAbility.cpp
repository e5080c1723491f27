#include "engine/Group.h"
#include "engine/Image.h"
#include "game/round/BoxManager.h"
#include "game/round/ProtectionManager.h"
#include "game/round/weapons/Powerup.h"
#include "game/round/weapons/PowerupEvolution.h"
#include "game/round/weapons/ScreenEdge.h"
#include "game/round/weapons/WeaponManager.h"
#include "game/round/weapons/guns/OIIACatRotationAnimation.h"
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
    void BringCousins(Vec2 direction);
    void BecomeCousin(Vec2 direction, float force);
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

    bool isAbilityActive = false, isCousin = false;
    std::vector<Ref<Object>> cousins;
    int boxCountNeeded = 1, currentBoxCount = 0, currentAbilityBounces = 0;
};
COMPONENT(OIIAPowerupAbility);

void OIIAPowerupAbility::OnStarted() {
    OIIAPowerup::OnStarted();
    if (isCousin) return;
    boxCountNeeded = firstBoxesForAbility;
    ShowCount();
    ChangeValue(canvasGroup, 0.0f, 1.0f, canvasFadeDuration,
                [group = canvasGroup](float alpha) { group->alpha = alpha; });
}

// --- counting

void OIIAPowerupAbility::ShowCount() {
    abilitySlider->fill = static_cast<float>(currentBoxCount) / static_cast<float>(boxCountNeeded);
}

void OIIAPowerupAbility::BoxCollision(Ref<Box> box) {
    if (isAbilityActive || isCousin) return;
    OIIAPowerup::BoxCollision(box);
    currentBoxCount++;
    ShowCount();
    if (currentBoxCount >= boxCountNeeded) ActivateAbility();
}

// --- the rush

void OIIAPowerupAbility::ActivateAbility() {
    isAbilityActive = true;
    currentBoxCount = currentAbilityBounces = 0;
    boxCountNeeded = normalBoxesForAbility;
    ShowCount();
    abilitySliderBG->object->SetActive(false);
    Spinning()->StartSpinning(OIIACatRotationAnimation::Mode::UltraFast, true);
    Vec2 way = GetBody()->Velocity();  // none if the box has come to him
    Vec2 direction = way == Vec2() ? ShotPoint()->Right() : way.Normalized();
    Fly(direction, abilityForce);
    BoxManager::Instance()->GetProtectionManager()->StartInfiniteProtection();
    if (HasEvolved()) BringCousins(direction);
}

void OIIAPowerupAbility::LeaveEdge() {
    if (isCousin) return BounceFromWall();
    if (isAbilityActive) {
        if (++currentAbilityBounces < maxAbilityBounces) return BounceFromWall();
        EndAbility();
    }
    OIIAPowerup::LeaveEdge();
}

void OIIAPowerupAbility::BounceFromWall() {
    Fly(EdgeDetector()->Reflect(GetBody()->Velocity()).Normalized(), CurrentForce());
}

void OIIAPowerupAbility::EndAbility() {
    isAbilityActive = false;
    for (Ref<Object> cousin : std::exchange(cousins, {})) Destroy(cousin);
}

void OIIAPowerupAbility::SetBackToOriginalPos() {
    OIIAPowerup::SetBackToOriginalPos();
    EndAbility();
    abilitySliderBG->object->SetActive(true);
    BoxManager::Instance()->GetProtectionManager()->StopInfiniteProtection();
}

// --- cousins

void OIIAPowerupAbility::BringCousins(Vec2 direction) {
    for (int i = 0; i < extraCatsToSpawn; i++) {
        float height = (static_cast<float>(i) - static_cast<float>(extraCatsToSpawn - 1) / 2) * extraCatSpread;
        WeaponManager::Instance()->SpawnMirroredWeapon(
            GetWeaponCustomization(), object->Position() + Vec2{0, height},
            [main = Ref<OIIAPowerupAbility>(this), direction](Ref<Object> cousin) {
                if (!main || !main->isAbilityActive) return Destroy(cousin);  // it came too late
                main->cousins.push_back(cousin);
                cousin->Find<OIIAPowerupAbility>()->BecomeCousin(direction, main->CurrentForce());
            });
    }
}

void OIIAPowerupAbility::BecomeCousin(Vec2 direction, float force) {
    isCousin = true;
    object->Find<Powerup>()->SetEnabled(false);
    object->Find<PowerupEvolution>()->SetEnabled(false);
    canvasGroup->object->SetActive(false);
    Stand()->SetActive(false);
    GetAnimator()->Play("idle");  // it doesn't roll in
    Spinning()->StartSpinning(OIIACatRotationAnimation::Mode::Fast, false);
    Fly(direction, force);
}

// --- the end

void OIIAPowerupAbility::RemoveWeapon() {
    OIIAPowerup::RemoveWeapon();
    canvasGroup->object->SetActive(false);
    EdgeDetector()->BoundsCollider()->SetEnabled(false);
    BoxManager::Instance()->GetProtectionManager()->StopInfiniteProtection();
    EndAbility();
}

void OIIAPowerupAbility::OnDisposed() {
    EndAbility();
    OIIAPowerup::OnDisposed();
}

}  // namespace Zandrel

#pragma once

#include "game/round/Wanted.h"
#include "game/round/weapons/WeaponAbility.h"

namespace Zandrel {

class Box;
class WeaponAbilityChargeDisplay;
class WeaponAbilityStats;

/// Charges a weapon's ability with every box that it breaks, lets it run when it is full, and keeps the charge while
/// another weapon is out.
class WeaponAbilityHandler : public Component {
public:
    static inline StaticEvent<> OnActionAbilityActivated, OnActionAbilityDeActivated;
    static inline PerRun<Wanted<>> IsAbilityActive;  ///< of any weapon

    void SetAbility(const Class& abilityType, const WeaponAbilityStats& stats);
    Ref<WeaponAbility> Ability() const { return ability; }
    int AbilityCharge() const { return abilityCharge; }
    bool AbilityActive() const { return abilityActive; }
    void IncreaseCharge(int amount);

    // --- for the playground, where several weapons share a charge
    /// Off: it neither charges nor runs.
    bool AbilityEnabled = true;
    void SetCharge(int charge);
    /// Runs its own ability until that of the other one ends; once its weapon is set up.
    void JoinActiveAbility(Ref<WeaponAbilityHandler> existingHandler);

protected:
    void OnCreated() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDisposed() override;

private:
    void BoxSpawnManager_onBoxDestroyed(Ref<Box> box);
    bool CanRun() const;
    void Run(double since);
    void ActivateAbility();
    void DeactivateAbility();
    void Weapon_OnAfterInputSetup();
    float RequiredCharge() const;
    float Duration() const;
    float RemainingShare() const;
    void ShowCharge();
    EDITOR_FIELDS(WeaponAbilityHandler, Component)
    SHOWN(abilityCharge)

    Ref<WeaponAbility> ability;
    const WeaponAbilityStats* stats = nullptr;
    Ref<WeaponAbilityChargeDisplay> chargeDisplay;
    int abilityCharge = 0;
    bool abilityActive = false;
    double timeAbilityStarted = 0;
    Ref<WeaponAbilityHandler> abilityToJoin;
    float joinedAbilityDuration = -1;   // below 0: its own
    bool isAbilityTransferred = false;  // another one carries it on
};

}  // namespace Zandrel

// What rounds tell the missions. Each of these stands in the scenes whose rounds count.
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/balances/GoldManager.h"
#include "game/round/ComboCountManager.h"
#include "game/round/GameManager.h"
#include "game/round/LivesManager.h"
#include "game/round/ScoreManager.h"
#include "game/round/boxes/Box.h"
#include "game/round/weapons/BulletManager.h"
#include "game/round/weapons/WeaponManager.h"

namespace Zandrel {

class BoxDestroyedGamemodeEventInvoker : public Component {
protected:
    void OnCreated() override { Box::onBoxDestroyed.Add(this, &BoxDestroyedGamemodeEventInvoker::OnBoxDestroyed); }

private:
    void OnBoxDestroyed(BoxDestroyReason reason, BoxType) {
        if (reason == BoxDestroyReason::ProjectileCollision) boxDestroyedGamemodeEvent->Invoke(1);
    }
    Ref<IntEvent> boxDestroyedGamemodeEvent;
    EDITOR_FIELDS(BoxDestroyedGamemodeEventInvoker, Component, boxDestroyedGamemodeEvent)
};
COMPONENT(BoxDestroyedGamemodeEventInvoker);

/// A weapon that missions count has a channel of its own.
class WeaponBoxDestroyedEventInvoker : public Component {
protected:
    void OnCreated() override { Box::onBoxDestroyed.Add(this, &WeaponBoxDestroyedEventInvoker::OnBoxDestroyed); }

private:
    void OnBoxDestroyed(BoxDestroyReason reason, BoxType) {
        Ref<WeaponCustomization> weapon = WeaponManager::Instance()->ActiveWeaponCustomization();
        if (reason != BoxDestroyReason::ProjectileCollision || !weapon) return;
        if (Ref<IntEvent> channel = weapon->GetWeaponData()->OnBoxDestroyed()) channel->Invoke(1);
    }
    EDITOR_FIELDS(WeaponBoxDestroyedEventInvoker, Component)
};
COMPONENT(WeaponBoxDestroyedEventInvoker);

class ComboCountEventInvoker : public Component {
protected:
    void OnCreated() override { ComboCountManager::onComboChanged.Add(this, &ComboCountEventInvoker::OnComboChanged); }

private:
    void OnComboChanged(int combo) { comboChangedEvent->Invoke(combo); }
    Ref<IntEvent> comboChangedEvent;
    EDITOR_FIELDS(ComboCountEventInvoker, Component, comboChangedEvent)
};
COMPONENT(ComboCountEventInvoker);

class GoldEventInvoker : public Component {
protected:
    void OnStarted() override { GoldManager::onIngameValueChanged.Add(this, &GoldEventInvoker::OnGold); }

private:
    void OnGold(int gained) { goldCollectedEvent->Invoke(gained); }
    Ref<IntEvent> goldCollectedEvent;
    EDITOR_FIELDS(GoldEventInvoker, Component, goldCollectedEvent)
};
COMPONENT(GoldEventInvoker);

class ScoreReachedGameModeEventInvoker : public Component {
protected:
    void OnCreated() override {
        ScoreManager::onIngameScoreChanged.Add(this, &ScoreReachedGameModeEventInvoker::OnScore);
    }

private:
    void OnScore() { scoreReachedGamemodeEvent->Invoke(ScoreManager::GetIngameScore()); }
    Ref<IntEvent> scoreReachedGamemodeEvent;
    EDITOR_FIELDS(ScoreReachedGameModeEventInvoker, Component, scoreReachedGamemodeEvent)
};
COMPONENT(ScoreReachedGameModeEventInvoker);

// --- seconds of play

class EverySecondInvoker : public Component {
protected:
    void OnFrame() override {
        if (!GameManager::GameRunning) return;
        secondCounter += Clock::Delta();
        if (secondCounter < 1) return;
        secondCounter = 0;
        OnSecond();
    }
    virtual void OnSecond() = 0;

private:
    float secondCounter = 0;
};

class SurvivedASecondEventInvoker : public EverySecondInvoker {
    void OnSecond() override { survivedASecondEvent->Invoke(1); }
    Ref<IntEvent> survivedASecondEvent;
    EDITOR_FIELDS(SurvivedASecondEventInvoker, Component, survivedASecondEvent)
};
COMPONENT(SurvivedASecondEventInvoker);

class NoLivesLostForEventInvoker : public EverySecondInvoker {
    void OnStarted() override { LivesManager::onLiveRemoved.Add(this, &NoLivesLostForEventInvoker::OnLost); }
    void OnSecond() override { noLivesLostForEvent->Invoke(++noLivesLostForInSeconds); }
    void OnLost() { noLivesLostForInSeconds = 0; }
    Ref<IntEvent> noLivesLostForEvent;
    EDITOR_FIELDS(NoLivesLostForEventInvoker, Component, noLivesLostForEvent)
    int noLivesLostForInSeconds = 0;
};
COMPONENT(NoLivesLostForEventInvoker);

class NoAmmoLostForEventInvoker : public EverySecondInvoker {
    void OnStarted() override { BulletManager::onProjectileMissed.Add(this, &NoAmmoLostForEventInvoker::OnMissed); }
    void OnSecond() override { noBulletLostForEvent->Invoke(++noAmmoLostForInSeconds); }
    void OnMissed(bool) { noAmmoLostForInSeconds = 0; }
    Ref<IntEvent> noBulletLostForEvent;
    EDITOR_FIELDS(NoAmmoLostForEventInvoker, Component, noBulletLostForEvent)
    int noAmmoLostForInSeconds = 0;
};
COMPONENT(NoAmmoLostForEventInvoker);

}  // namespace Zandrel

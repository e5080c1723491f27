// What won dares tell the missions.
#include "game/collection/goals/ChallengeManager.h"
#include "game/collection/goals/ChallengeMedalsManager.h"
#include "game/round/BoxManager.h"
#include "game/round/ComboCountManager.h"
#include "game/round/GameManager.h"
#include "game/round/LivesManager.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

class CompleteChallengeNumberOfTimesEventInvoker : public Component {
protected:
    void OnStarted() override {
        ChallengeManager::OnChallengeWon.Add(For(this, [this] { completeChallengeNumberOfTimesEvent->Invoke(1); }));
    }

private:
    Ref<IntEvent> completeChallengeNumberOfTimesEvent;
    EDITOR_FIELDS(CompleteChallengeNumberOfTimesEventInvoker, Component, completeChallengeNumberOfTimesEvent)
};
COMPONENT(CompleteChallengeNumberOfTimesEventInvoker);

class CompleteChallengeWithoutRespawnEventInvoker : public Component {
protected:
    void OnStarted() override {
        GameManager::onGameRespawn.Add(For(this, [this] { hasRespawned = true; }));
        ChallengeManager::OnChallengeWon.Add(For(this, [this] {
            if (!hasRespawned) completeChallengeWithoutRespawnEvent->Invoke(1);
        }));
    }

private:
    Ref<IntEvent> completeChallengeWithoutRespawnEvent;
    EDITOR_FIELDS(CompleteChallengeWithoutRespawnEventInvoker, Component, completeChallengeWithoutRespawnEvent)
    bool hasRespawned = false;
};
COMPONENT(CompleteChallengeWithoutRespawnEventInvoker);

class CompleteChallengeWithoutLosingLifeEventInvoker : public Component {
protected:
    void OnStarted() override {
        LivesManager::onLiveRemoved.Add(For(this, [this] { hasLostLife = true; }));
        ChallengeManager::OnChallengeWon.Add(For(this, [this] {
            if (!hasLostLife) completeChallengeWithoutLosingLifeEvent->Invoke(1);
        }));
    }

private:
    Ref<IntEvent> completeChallengeWithoutLosingLifeEvent;
    EDITOR_FIELDS(CompleteChallengeWithoutLosingLifeEventInvoker, Component, completeChallengeWithoutLosingLifeEvent)
    bool hasLostLife = false;
};
COMPONENT(CompleteChallengeWithoutLosingLifeEventInvoker);

/// Whole seconds of play before the win.
class CompleteChallengeUnderSecondsEventInvoker : public Component {
protected:
    void OnStarted() override {
        ChallengeManager::OnChallengeWon.Add(this, &CompleteChallengeUnderSecondsEventInvoker::OnWon);
    }
    void OnFrame() override {
        if (GameManager::GameRunning && !challengeCompleted) challengeTimeCounter += Clock::Delta();
    }

private:
    void OnWon() {
        challengeCompleted = true;
        completeChallengeUnderSecondsEvent->Invoke(static_cast<int>(challengeTimeCounter));
    }
    Ref<IntEvent> completeChallengeUnderSecondsEvent;
    EDITOR_FIELDS(CompleteChallengeUnderSecondsEventInvoker, Component, completeChallengeUnderSecondsEvent)
    float challengeTimeCounter = 0;
    bool challengeCompleted = false;
};
COMPONENT(CompleteChallengeUnderSecondsEventInvoker);

/// The most boxes in a row without a miss.
class BoxDestroyedNoMissEventInvoker : public Component {
protected:
    void OnCreated() override {
        Box::onBoxDestroyed.Add(this, &BoxDestroyedNoMissEventInvoker::OnBoxDestroyed);
        BoxManager::onBoxMissed.Add(this, &BoxDestroyedNoMissEventInvoker::Break);
        ComboCountManager::onComboChanged.Add(this, &BoxDestroyedNoMissEventInvoker::OnComboChanged);
        ChallengeManager::OnChallengeWon.Add(For(this, [this] { TellLater(); }));
    }

private:
    void OnBoxDestroyed(BoxDestroyReason reason, BoxType) {
        if (reason == BoxDestroyReason::ProjectileCollision) maxStreak = std::max(maxStreak, ++currentStreak);
    }
    void Break() { currentStreak = 0; }
    void OnComboChanged(int combo) {
        if (combo == 0) Break();
    }
    /// The box that won it may be reported after the win.
    Routine TellLater() {
        co_await NextFrame();
        boxesDestroyedNoMissEvent->Invoke(maxStreak);
    }
    Ref<IntEvent> boxesDestroyedNoMissEvent;
    EDITOR_FIELDS(BoxDestroyedNoMissEventInvoker, Component, boxesDestroyedNoMissEvent)
    int currentStreak = 0, maxStreak = 0;
};
COMPONENT(BoxDestroyedNoMissEventInvoker);

class CollectChallengeMedalsEventInvoker : public Component {
protected:
    void OnStarted() override {
        ChallengeMedalsManager::onMedalCompleted.Add(this, &CollectChallengeMedalsEventInvoker::OnMedal);
    }

private:
    void OnMedal(Scenes, MedalType medal) {
        collectChallengeMedalsEvent->Invoke(1);
        const Ref<IntEvent> kinds[] = {bronzeMedalCollectedEvent, silverMedalCollectedEvent, goldMedalCollectedEvent,
                                       insaneMedalCollectedEvent};
        kinds[static_cast<size_t>(medal)]->Invoke(1);
    }
    Ref<IntEvent> collectChallengeMedalsEvent, bronzeMedalCollectedEvent, silverMedalCollectedEvent,
        goldMedalCollectedEvent, insaneMedalCollectedEvent;
    EDITOR_FIELDS(CollectChallengeMedalsEventInvoker, Component, collectChallengeMedalsEvent, bronzeMedalCollectedEvent,
                  silverMedalCollectedEvent, goldMedalCollectedEvent, insaneMedalCollectedEvent)
};
COMPONENT(CollectChallengeMedalsEventInvoker);

}  // namespace Zandrel

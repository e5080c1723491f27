// What the collection, the boosters and the advertisements tell the missions, in and between rounds.
#include "game/collection/Database.h"
#include "game/collection/WeaponCustomization.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponLevelable.h"
#include "game/collection/balances/BoosterManagers.h"
#include "game/menu/ads/AdManager.h"

namespace Zandrel {

class RewardedAdWatchedEventInvoker : public Component {
protected:
    void OnStarted() override {
        object->Find<AdManager>()->RewardedAds()->onRewardedAdWatched.Add(
            For(this, [this] { rewardedAdWatchedEvent->Invoke(1); }));
    }

private:
    Ref<IntEvent> rewardedAdWatchedEvent;
    EDITOR_FIELDS(RewardedAdWatchedEventInvoker, Component, rewardedAdWatchedEvent)
};
COMPONENT(RewardedAdWatchedEventInvoker);

class BoostersConsumedEventInvoker : public Component {
protected:
    void OnCreated() override {
        LuckyOneManager::onBoosterUse.Add(For(this, [this] { Consumed(luckyOneConsumedEvent); }));
        BlackBusterManager::onBoosterUse.Add(For(this, [this] { Consumed(blackBusterConsumedEvent); }));
        ComboLordManager::onBoosterUse.Add(For(this, [this] { Consumed(comboLordConsumedEvent); }));
    }

private:
    void Consumed(Ref<IntEvent> kind) {
        using Keys = DataManagerKeys;
        for (Ref<IntEvent> channel : {boosterConsumedEvent, kind}) {
            if (channel) channel->Invoke(1);
        }
        DataManager::Save(DataManager::LoadInt(Keys::TOTAL_BOOSTERS_CONSUMED) + 1, Keys::TOTAL_BOOSTERS_CONSUMED);
    }
    Ref<IntEvent> boosterConsumedEvent, luckyOneConsumedEvent, blackBusterConsumedEvent, comboLordConsumedEvent;
    EDITOR_FIELDS(BoostersConsumedEventInvoker, Component, boosterConsumedEvent, luckyOneConsumedEvent,
                  blackBusterConsumedEvent, comboLordConsumedEvent)
};
COMPONENT(BoostersConsumedEventInvoker);

// --- new things

class WeaponUnlockedEventInvoker : public Component {
protected:
    void OnCreated() override {
        WeaponData::OnNewUnlocked.Add(For(this, [this](Ref<WeaponData>) { weaponUnlockedEvent->Invoke(1); }));
    }

private:
    Ref<IntEvent> weaponUnlockedEvent;
    EDITOR_FIELDS(WeaponUnlockedEventInvoker, Component, weaponUnlockedEvent)
};
COMPONENT(WeaponUnlockedEventInvoker);

class SkinUnlockedEventInvoker : public Component {
protected:
    void OnCreated() override {
        WeaponCustomization::OnNewUnlocked.Add(For(this, [this](Ref<WeaponCustomization> skin) {
            if (!skin->IsDefaultItem()) skinUnlockedEvent->Invoke(1);
        }));
    }

private:
    Ref<IntEvent> skinUnlockedEvent;
    EDITOR_FIELDS(SkinUnlockedEventInvoker, Component, skinUnlockedEvent)
};
COMPONENT(SkinUnlockedEventInvoker);

class WeaponAbilityUnlockedEventInvoker : public Component {
protected:
    void OnCreated() override {
        WeaponData::OnAbilityUnlocked.Add(
            For(this, [this](Ref<WeaponData>) { weaponAbilityUnlockedEvent->Invoke(1); }));
    }

private:
    Ref<IntEvent> weaponAbilityUnlockedEvent;
    EDITOR_FIELDS(WeaponAbilityUnlockedEventInvoker, Component, weaponAbilityUnlockedEvent)
};
COMPONENT(WeaponAbilityUnlockedEventInvoker);

// --- new levels, of weapons or of their abilities

class LevelInvoker : public Component {
protected:
    void OnCreated() override {
        for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
            Ref<Levelable> track = TrackOf(weapon);
            if (track) track->OnLeveledUp.Add(For(this, [this, track](int, int level) { OnLeveledUp(track, level); }));
        }
    }
    virtual Ref<Levelable> TrackOf(Ref<WeaponData> weapon) const = 0;
    virtual void OnLeveledUp(Ref<Levelable> track, int level) = 0;
    bool IsHighest(Ref<Levelable> track, int level) const {
        int highest = 1;
        for (Ref<WeaponData> weapon : Database::GetAllWeaponData()) {
            Ref<Levelable> other = TrackOf(weapon);
            if (other && other != track) highest = std::max(highest, other->GetCurrentLevel());
        }
        return level > highest;
    }
    static void Tell(Ref<IntEvent> channel, bool reached) {
        if (channel && reached) channel->Invoke(1);
    }
};

class WeaponLevelReachedEventInvoker : public LevelInvoker {
    Ref<Levelable> TrackOf(Ref<WeaponData> weapon) const override { return weapon->GetWeaponLevelable(); }
    void OnLeveledUp(Ref<Levelable> track, int level) override {
        Tell(weaponLevelReachedEvent, IsHighest(track, level));
    }
    Ref<IntEvent> weaponLevelReachedEvent;
    EDITOR_FIELDS(WeaponLevelReachedEventInvoker, Component, weaponLevelReachedEvent)
};
COMPONENT(WeaponLevelReachedEventInvoker);

class WeaponMaxLevelReachedEventInvoker : public LevelInvoker {
    Ref<Levelable> TrackOf(Ref<WeaponData> weapon) const override { return weapon->GetWeaponLevelable(); }
    void OnLeveledUp(Ref<Levelable> track, int level) override {
        Tell(weaponMaxLevelReachedEvent, level == track->MaxLevel());
    }
    Ref<IntEvent> weaponMaxLevelReachedEvent;
    EDITOR_FIELDS(WeaponMaxLevelReachedEventInvoker, Component, weaponMaxLevelReachedEvent)
};
COMPONENT(WeaponMaxLevelReachedEventInvoker);

class AbilityLevelReachedEventInvoker : public LevelInvoker {
    Ref<Levelable> TrackOf(Ref<WeaponData> weapon) const override { return weapon->GetWeaponAbilityLevelable(); }
    void OnLeveledUp(Ref<Levelable> track, int level) override {
        Tell(abilityLevelReachedEvent, IsHighest(track, level));
    }
    Ref<IntEvent> abilityLevelReachedEvent;
    EDITOR_FIELDS(AbilityLevelReachedEventInvoker, Component, abilityLevelReachedEvent)
};
COMPONENT(AbilityLevelReachedEventInvoker);

class AbilityMaxLevelReachedEventInvoker : public LevelInvoker {
    Ref<Levelable> TrackOf(Ref<WeaponData> weapon) const override { return weapon->GetWeaponAbilityLevelable(); }
    void OnLeveledUp(Ref<Levelable> track, int level) override {
        Tell(abilityMaxLevelReachedEvent, level == track->MaxLevel());
    }
    Ref<IntEvent> abilityMaxLevelReachedEvent;
    EDITOR_FIELDS(AbilityMaxLevelReachedEventInvoker, Component, abilityMaxLevelReachedEvent)
};
COMPONENT(AbilityMaxLevelReachedEventInvoker);

}  // namespace Zandrel

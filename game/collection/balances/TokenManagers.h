#pragma once

#include "game/collection/balances/CurrencyManager.h"

namespace Zandrel {

/// Buys abilities.
class AbilityTokenManager : public CurrencyManager<AbilityTokenManager> {
public:
    static inline StaticEvent<> onValueChanged;
    RewardType GetRewardType() const override { return RewardType::AbilityToken; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::ABILITY_TOKEN_AMOUNT; }
    void InvokeOnValueChangedEvent() override { onValueChanged.Raise(); }
    EDITOR_FIELDS(AbilityTokenManager, CurrencyManager<AbilityTokenManager>)
};

/// The currency of the limited-time events.
class EventCurrencyManager : public CurrencyManager<EventCurrencyManager> {
public:
    static inline StaticEvent<> onValueChanged;
    RewardType GetRewardType() const override { return RewardType::EventCurrency; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::EVENT_COINS; }
    void InvokeOnValueChangedEvent() override { onValueChanged.Raise(); }
    EDITOR_FIELDS(EventCurrencyManager, CurrencyManager<EventCurrencyManager>)
};

/// Evolves power-ups.
class EvolutionTokenManager : public CurrencyManager<EvolutionTokenManager> {
public:
    static inline StaticEvent<> onValueChanged;
    static inline StaticEvent<int> onIngameValueChanged;
    RewardType GetRewardType() const override { return RewardType::EvolutionToken; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::EVOLUTION_TOKEN_AMOUNT; }
    void InvokeOnValueChangedEvent() override { onValueChanged.Raise(); }
    void InvokeOnIngameValueChangedEvent(int amount) override { onIngameValueChanged.Raise(amount); }
    EDITOR_FIELDS(EvolutionTokenManager, CurrencyManager<EvolutionTokenManager>)
};

/// Skips levels.
class LevelTicketManager : public CurrencyManager<LevelTicketManager> {
public:
    static inline StaticEvent<> onValueChanged;
    RewardType GetRewardType() const override { return RewardType::LevelTicket; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::LEVEL_TICKET_AMOUNT; }
    void InvokeOnValueChangedEvent() override { onValueChanged.Raise(); }
    EDITOR_FIELDS(LevelTicketManager, CurrencyManager<LevelTicketManager>)
};

/// Buys a second chance after a game over.
class RespawnKeyManager : public CurrencyManager<RespawnKeyManager> {
public:
    static inline StaticEvent<> onValueChanged;
    RewardType GetRewardType() const override { return RewardType::RespawnKey; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::KEY_RESPAWN_AMOUNT; }
    void InvokeOnValueChangedEvent() override { onValueChanged.Raise(); }
    EDITOR_FIELDS(RespawnKeyManager, CurrencyManager<RespawnKeyManager>)
};

}  // namespace Zandrel

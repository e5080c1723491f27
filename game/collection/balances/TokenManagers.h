#pragma once

#include "game/collection/balances/CurrencyManager.h"

namespace Zandrel {

/// Buys abilities.
class AbilityTokenManager : public CurrencyManager<AbilityTokenManager> {
public:
    RewardType GetRewardType() const override { return RewardType::AbilityToken; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::ABILITY_TOKEN_AMOUNT; }
    EDITOR_FIELDS(AbilityTokenManager, CurrencyManager<AbilityTokenManager>)
};

/// The currency of the limited-time events.
class EventCurrencyManager : public CurrencyManager<EventCurrencyManager> {
public:
    RewardType GetRewardType() const override { return RewardType::EventCurrency; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::EVENT_COINS; }
    EDITOR_FIELDS(EventCurrencyManager, CurrencyManager<EventCurrencyManager>)
};

/// Evolves power-ups.
class EvolutionTokenManager : public CurrencyManager<EvolutionTokenManager> {
public:
    RewardType GetRewardType() const override { return RewardType::EvolutionToken; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::EVOLUTION_TOKEN_AMOUNT; }
    EDITOR_FIELDS(EvolutionTokenManager, CurrencyManager<EvolutionTokenManager>)
};

/// Skips levels.
class LevelTicketManager : public CurrencyManager<LevelTicketManager> {
public:
    RewardType GetRewardType() const override { return RewardType::LevelTicket; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::LEVEL_TICKET_AMOUNT; }
    EDITOR_FIELDS(LevelTicketManager, CurrencyManager<LevelTicketManager>)
};

/// Buys a second chance after a game over.
class RespawnKeyManager : public CurrencyManager<RespawnKeyManager> {
public:
    RewardType GetRewardType() const override { return RewardType::RespawnKey; }

protected:
    const DataManagerKeys::Key& DataKey() const override { return DataManagerKeys::KEY_RESPAWN_AMOUNT; }
    EDITOR_FIELDS(RespawnKeyManager, CurrencyManager<RespawnKeyManager>)
};

}  // namespace Zandrel

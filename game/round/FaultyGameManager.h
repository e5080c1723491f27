#pragma once

#include "game/round/GameManager.h"

namespace Zandrel {

class FaultyGameLabel;

/// Says that the weapon is broken; no boxes come then.
class FaultyGameManager : public Component {
protected:
    void OnCreated() override { GameManager::onGameFaulty.Add(this, &FaultyGameManager::OnGameFaulty); }

private:
    void OnGameFaulty(const std::string& message);

    Ref<Object> scoreLabel;
    Ref<FaultyGameLabel> faultyGameLabel;
    EDITOR_FIELDS(FaultyGameManager, Component, scoreLabel, faultyGameLabel)
};

}  // namespace Zandrel

#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// How often the boosters of this round still help, one picture for each time. Away while a power-up runs.
class BoostersDisplay : public Component {
protected:
    void OnCreated() override;
    void OnStarted() override;

private:
    void MoveIn();
    void OnPowerupStarted();
    void OnWillEndPowerup();
    void OnBlackBoxHitForgiven() { UseOne(*blackBusterContainer); }
    void OnComboDropForgiven() { UseOne(*comboLordContainer); }
    void UseOne(Object& container);
    void UpdateBoostersPosition();
    Ref<Object> Inner() const;

    Ref<Object> blackBusterContainer, comboLordContainer;
    EDITOR_FIELDS(BoostersDisplay, Component, blackBusterContainer, comboLordContainer)
};

}  // namespace Zandrel

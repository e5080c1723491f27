#pragma once

#include "engine/Label.h"
#include "game/Zandrel.h"

namespace Zandrel {

/// Says that a weapon is broken. Its link prepares a letter to the support.
class FaultyGameLabel : public Component {
public:
    void SetErrorMessage(const std::string& message) { errorMessage = message; }

protected:
    void OnFrame() override;
    virtual void OpenEmailDialog();

private:
    Ref<Label> faultyGameLabel;
    EDITOR_FIELDS(FaultyGameLabel, Component, faultyGameLabel)
    std::string errorMessage;
};

}  // namespace Zandrel

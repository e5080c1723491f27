#pragma once

#include "engine/Clips.h"
#include "engine/Component.h"

namespace engine {

/// How an object on a screen comes when it appears, and what it does from then on: by names of motions.json, in real
/// time.
class Motion : public Component {
protected:
    void OnActivated() override;
    void OnLateFrame() override;
    void OnDeactivated() override;

private:
    void Show(const std::string& name, float time);

    std::string enters, then;
    float after = 0;
    EDITOR_FIELDS(Motion, Component, enters, after, then)
    double began = 0;
};

}  // namespace engine

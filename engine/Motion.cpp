#include "engine/Motion.h"

#include <algorithm>
#include <cmath>

#include "engine/Clock.h"
#include "engine/ContentFile.h"

namespace engine {

COMPONENT(Motion);

static ContentFile<std::map<std::string, Motion::Moves>> motions("motions");

Ref<Motion::Moves> Motion::Moves::Named(const std::string& name) {
    auto found = motions->find(name);
    return found == motions->end() ? nullptr : &found->second;
}

void Motion::OnActivated() {
    began = Clock::RealNow() + static_cast<double>(after);
    Show(enters, 0);
}

void Motion::OnDeactivated() { object->SetPose(PosedBy::Motion, {}); }

void Motion::OnLateFrame() {
    float time = static_cast<float>(Clock::RealNow() - began), length = enters ? enters->Length() : 0;
    if (time <= length || !then) return Show(enters, std::clamp(time, 0.0f, length));
    float round = then->Length();
    time -= length;
    Show(then, then->loop && round > 0 ? std::fmod(time, round) : std::min(time, round));
}

void Motion::Show(Ref<Moves> moves, float time) {
    if (!moves) return;
    Pose pose = moves->At(time, moves->step);
    pose.place = pose.place * Vec2{1, -1};
    object->SetPose(PosedBy::Motion, pose);
}

}  // namespace engine

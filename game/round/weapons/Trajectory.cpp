#include "game/round/weapons/Trajectory.h"

#include "game/round/weapons/TrajectoryDotManager.h"
#include "game/round/weapons/Weapon.h"
#include "game/round/weapons/WeaponInputHandler.h"

namespace Zandrel {

COMPONENT(TrajectoryDot);
COMPONENT(Trajectory);
COMPONENT(MultiTrajectory);

namespace {
constexpr float kSandboxDots = 50;  // an aim line there shows the whole way
}  // namespace

// --- dots

void TrajectoryDot::Fade(Colour color, float colorDuration, float resultScale, float sizeDuration) {
    Ref<Sprite> sprite = object->Find<Sprite>();
    sprite->colour = color.WithAlpha(0);
    ChangeValue(sprite, color.WithAlpha(0), color, colorDuration, [sprite](Colour now) { sprite->colour = now; });
    object->SetScale(0);
    ScaleTo(object, {resultScale, resultScale}, sizeDuration);
}

void TrajectoryDot::ResetDot() {
    KillTweens(object->Find<Sprite>());
    KillTweens(Ref<Object>(object));
}

// --- one line

void Trajectory::OnCreated() {
    weapon = object->Find<Weapon>();
    weapon->onStopAim.Add(For(this, [this] {  // by every shot, too
        if (!dontHideOnShotFired || !weapon->InputHandler()->IsAiming()) RemoveActiveTrajectory();
    }));
    weapon->onForceRemoveTrajectory.Add(this, &Trajectory::RemoveActiveTrajectory);
    weapon->onRemoveWeapon.Add(this, &Trajectory::RemoveActiveTrajectory);
    if (GameManager::IsInSandbox()) dotAmount = kSandboxDots;
}

bool Trajectory::CanCreateTrajectory() const {
    return weapon->InputHandler()->IsAiming() && weapon->Active() && weapon->CanShoot() && !activeTrajectory;
}

void Trajectory::OnFrame() {
    if (CanCreateTrajectory()) activeTrajectory = CreateTrajectory(weapon->RotateOnAim());
}

void Trajectory::RemoveActiveTrajectory() {
    RemoveLine(activeTrajectory);
    activeTrajectory = {};
}

Ref<Object> Trajectory::CreateTrajectory(Ref<Object> parent) {
    Ref<Object> line = World::Create("Trajectory", parent);
    line->SetPosition(weapon->ShotPoint()->Position());
    CreateTrajectoryRoutine(line);
    return line;
}

Routine Trajectory::CreateTrajectoryRoutine(Ref<Object> line) {
    float batch = 0;
    for (int i = 0; static_cast<float>(i) < dotAmount && line && !line->IsBeingDestroyed(); i++) {
        Ref<TrajectoryDot> dot = TrajectoryDotManager::Instance()->GetDot(dotTemplate);
        if (!dot) co_return;
        dot->object->SetParent(line, Keep::Local);
        dot->object->SetLocalPosition({initialDistance + dotDistance * static_cast<float>(i), 0});
        dot->object->SetLocalAngle(0);
        dot->object->SetActive(true);
        dot->Fade(color, fadeColorDuration, dotScale, fadeSizeDuration);
        if (++batch < buildupMultiplier) continue;
        batch = 0;
        co_await Seconds(buildupDelay);
    }
}

void Trajectory::RemoveLine(Ref<Object> line) {
    if (!line) return;
    for (Ref<TrajectoryDot> dot : line->FindAllInChildren<TrajectoryDot>(true)) {
        TrajectoryDotManager::Instance()->ReleaseDot(dot);
    }
    Destroy(line);
}

// --- several lines

bool MultiTrajectory::CanCreateTrajectory() const {
    return GetWeapon()->InputHandler()->Dragging() && GetWeapon()->Active() && GetWeapon()->CanShoot();
}

void MultiTrajectory::OnFrame() {
    if (CanCreateTrajectory()) {
        while (static_cast<int>(activeTrajectories.size()) > TrajectoryCount) {
            RemoveLine(activeTrajectories.back());
            activeTrajectories.pop_back();
        }
        while (static_cast<int>(activeTrajectories.size()) < TrajectoryCount)
            activeTrajectories.push_back(CreateTrajectory(object));
    }
    for (size_t i = 0; i < activeTrajectories.size(); i++) {
        activeTrajectories[i]->SetPosition(GetWeapon()->ShotPoint()->Position());
        activeTrajectories[i]->SetAngle(CalculateShotDirection(static_cast<int>(i)).Angle());
    }
}

Vec2 MultiTrajectory::CalculateShotDirection(int index) const {
    float middle = static_cast<float>(TrajectoryCount - 1) / 2;
    return Vec2::FromAngle(GetWeapon()->ShotPoint()->Angle() + AngleOffset * (static_cast<float>(index) - middle));
}

void MultiTrajectory::RemoveActiveTrajectory() {
    for (Ref<Object> line : std::exchange(activeTrajectories, {})) RemoveLine(line);
}

}  // namespace Zandrel

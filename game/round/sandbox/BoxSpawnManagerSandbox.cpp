#include "game/round/sandbox/BoxSpawnManagerSandbox.h"

#include "game/collection/BoxTypes.h"
#include "game/foundation/CLogger.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/round/GameSceneSettingsManager.h"

namespace Zandrel {

COMPONENT(BoxSpawnManagerSandbox);

namespace {
constexpr float kLeastCrazyInterval = 0.5f;  // seconds

void Warn(const std::string& message) { CLogger::LogWarning("BoxSpawnManagerSandbox: " + message); }
}  // namespace

// --- throwers

void BoxSpawnManagerSandbox::OnBoxAmountSliderValueChanged(int gameScale) {
    auto all = static_cast<int>(object->FindAllInChildren<BoxSpawner>(true).size());
    if (all < minimumBoxSpawners) {
        return Warn("Found " + std::to_string(all) +
                    " BoxSpawner(s) in children, which is less than minimumBoxSpawners (" +
                    std::to_string(minimumBoxSpawners) + "). Keeping existing spawner list.");
    }
    int before = CurrentGameScale();
    SetSpawnerCount(std::max(gameScale, minimumBoxSpawners));
    CLogger::Log("BoxSpawnManagerSandbox: Updated spawner list " + std::to_string(before) + " -> " +
                 std::to_string(CurrentGameScale()));
}

void BoxSpawnManagerSandbox::RefreshGameSceneSettings() {
    GameSceneSettingsManager::Instance()->ChangeGameSceneSettingsRuntime(CurrentGameScale());
}

void BoxSpawnManagerSandbox::OnActiveBoxSpawnersChanged() {
    RemoveAllBoxes(Source::Other);
    if (!ActiveBoxSpawnerIndices.empty() && BoxesInAir().empty()) ScheduleFirstWave();
}

std::vector<Ref<BoxSpawner>> BoxSpawnManagerSandbox::ChosenSpawners() const {
    std::vector<Ref<BoxSpawner>> chosen;
    for (int index : ActiveBoxSpawnerIndices) {
        if (index >= 0 && index < CurrentGameScale()) {
            chosen.push_back(Spawner()[static_cast<size_t>(index)]);
        } else {
            Warn("Skipping spawner index " + std::to_string(index) + " - only " + std::to_string(CurrentGameScale()) +
                 " spawners available.");
        }
    }
    return chosen;
}

// --- waves

void BoxSpawnManagerSandbox::ScheduleWave(float delay) {
    if (isChangingSettings || pendingBoxThrows > 0 || willSpawn) return;
    willSpawn = true;
    ExtensionMethods::CallAfterDelay(this, [this] { InitializeSandboxBoxes(); }, delay);
}

void BoxSpawnManagerSandbox::InitializeSandboxBoxes() {
    willSpawn = false;
    if (isChangingSettings) return;
    if (!isCrazyBoxSpawnEnabled && (pendingBoxThrows > 0 || !BoxesInAir().empty())) return;
    hasSpawnedInitialWave = true;
    if (ActiveBoxSpawnerIndices.empty()) return Warn("No active box spawners selected. Disabling spawning.");
    std::vector<Ref<BoxSpawner>> chosen = ChosenSpawners();
    if (chosen.empty()) return Warn("No valid spawners after filtering. Disabling spawning.");
    SetWave(chosen, 1, throwDelay);
}

void BoxSpawnManagerSandbox::SetWave(const std::vector<Ref<BoxSpawner>>& spawners, int, MinMaxFloat delay) {
    bool counts = !isCrazyBoxSpawnEnabled;
    if (counts) pendingBoxThrows += static_cast<int>(spawners.size());
    for (Ref<BoxSpawner> each : spawners) {
        ExtensionMethods::CallAfterDelay(
            this,
            [this, each, counts] {
                each->ThrowBox();
                if (counts) CountThrow();
            },
            Random::Float(delay));
    }
}

/// A box may be gone before the last one of its wave is thrown.
void BoxSpawnManagerSandbox::CountThrow() {
    if (--pendingBoxThrows == 0 && BoxesInAir().empty() && !PreventNextWave) ScheduleWave(Random::Float(nextWaveDelay));
}

void BoxSpawnManagerSandbox::AllBoxesDestroyed() {
    isCrazyBoxSpawnEnabled ? RestartCrazyBoxSpawn() : ScheduleWave(Random::Float(nextWaveDelay));
}

std::pair<Ref<Box>, BoxArmorMode> BoxSpawnManagerSandbox::GetRandomBox() {
    if (OnlyBox) return {TemplateOfType(OnlyBox.Or(BoxType::Default)), BoxArmorMode::PreventArmor};
    BoxType type = SelectedBoxTypes.empty() ? BoxType::Default : Random::Of(SelectedBoxTypes);
    Ref<Box> chosen = TemplateOfType(type);
    return {chosen ? chosen : TemplateOfType(BoxType::Default), BoxArmorMode::Random};
}

// --- waves at an interval, whatever is in the air

void BoxSpawnManagerSandbox::SetCrazyBoxSpawnEnabled(bool enabled) {
    isCrazyBoxSpawnEnabled = enabled;
    RestartCrazyBoxSpawn();
}

void BoxSpawnManagerSandbox::SetCrazyBoxSpawnInterval(float seconds) {
    crazyBoxSpawnInterval = std::max(seconds, kLeastCrazyInterval);
    if (isCrazyBoxSpawnEnabled) RestartCrazyBoxSpawn();
}

void BoxSpawnManagerSandbox::RestartCrazyBoxSpawn() {
    crazyBoxSpawnRoutine.Stop();
    if (isCrazyBoxSpawnEnabled && !isChangingSettings) crazyBoxSpawnRoutine = CrazyBoxSpawn();
}

Routine BoxSpawnManagerSandbox::CrazyBoxSpawn() {
    while (true) {
        co_await Seconds(crazyBoxSpawnInterval);
        InitializeSandboxBoxes();
    }
}

// --- settings

void BoxSpawnManagerSandbox::SetChangingSettings(bool changing) {
    bool closed = isChangingSettings && !changing;
    isChangingSettings = changing;
    if (changing) return RestartCrazyBoxSpawn();
    if (!closed || ActiveBoxSpawnerIndices.empty() || !BoxesInAir().empty()) return;
    isCrazyBoxSpawnEnabled ? RestartCrazyBoxSpawn() : ScheduleFirstWave();
}

}  // namespace Zandrel

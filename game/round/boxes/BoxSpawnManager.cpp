#include "game/round/boxes/BoxSpawnManager.h"

#include "engine/Body.h"
#include "game/collection/BoxTypes.h"
#include "game/foundation/ExtensionMethods.h"
#include "game/round/GameManager.h"
#include "game/round/GameSceneSettingsManager.h"
#include "game/round/Lesson.h"
#include "game/round/boxes/Box.h"
#include "game/round/boxes/BoxAvailability.h"
#include "game/round/weapons/PowerupManager.h"

namespace Zandrel {

COMPONENT(BoxSpawnManager);

namespace {
constexpr float kRemovalStep = 0.1f;  // seconds between two boxes when all are removed
constexpr int kPoolCapacity = 4, kPoolMaxSize = 64;
constexpr Vec2 kParkingPlace{0, -100};
}  // namespace

void BoxSpawnManager::OnCreated() {
    Singleton::OnCreated();
    boxTimeoutManager = object->Find<BoxTimeoutManager>();
    powerupBoxManager = object->Find<PowerupBoxManager>();
    ammoBoxSpawnManager = object->Find<AmmoBoxSpawnManager>();
    TrimSpawners();
    GameSceneSettingsManager::onNewGameSceneSettings.Add(this, &BoxSpawnManager::ApplyGameSceneSettings);
    GameManager::onGameStart.Add(this, &BoxSpawnManager::OnGameStart);
    GameManager::onGameEnd.Add(this, &BoxSpawnManager::OnGameEnd);
    GameManager::onGameRespawn.Add(this, &BoxSpawnManager::OnGameRespawn);
    for (const ConditionalBoxChance& each : conditionalBoxChanceTemplates) {
        boxChanceTemplates.push_back(each.CheckAndConvertToBoxChance());
    }
}

void BoxSpawnManager::OnStarted() {
    ApplyGameSceneSettings(GameSceneSettingsManager::Instance()->MainGameSceneSettings());
}

// --- spawners

void BoxSpawnManager::TrimSpawners() {
    size_t places = GameSceneSettingsManager::Instance()->MainGameSceneSettings()->BoxSpawnerPositions().size();
    std::string counts =
        "spawners (" + std::to_string(spawner.size()) + ") than positions (" + std::to_string(places) + "). ";
    if (spawner.size() > places) {
        Log::Warning("More " + counts + "Trimming spawners to first " + std::to_string(places) + ".");
        spawner.resize(places);
    } else if (spawner.size() < places) {
        Log::Warning("Less " + counts + "Only first " + std::to_string(spawner.size()) + " positions will be used.");
    }
}

void BoxSpawnManager::ApplyGameSceneSettings(Ref<GameSceneSettings> settings) {
    targetPosY = settings->TargetPosY();
    Vec2 place = settings->BoxSpawnManagerPosition();
    if (GameManager::orientation == GameManager::Orientation::Right) place.x = -place.x;
    object->SetLocalPosition(place);
    const auto& places = settings->BoxSpawnerPositions();
    for (size_t i = 0; i < std::min(spawner.size(), places.size()); i++) {
        spawner[i]->object->SetLocalPosition(places[i].Position());
        spawner[i]->UpdateTargetPos();
    }
}

void BoxSpawnManager::SwitchOrientation() {
    object->SetPosition({-object->Position().x, object->Position().y});
    for (Ref<BoxSpawner> each : spawner) each->UpdateTargetPos();
}

void BoxSpawnManager::SetSpawnerCount(int count) {
    spawner = object->FindAllInChildren<BoxSpawner>(true);
    std::stable_sort(spawner.begin(), spawner.end(),
                     [](auto& a, auto& b) { return a->object->SiblingIndex() < b->object->SiblingIndex(); });
    spawner.resize(static_cast<size_t>(std::clamp(count, 1, std::max(1, static_cast<int>(spawner.size())))));
}

void BoxSpawnManager::IncreaseActiveSpawnerCount(int bonus) {
    for (int* end : {&activeSpawnerCount.min, &activeSpawnerCount.max, &activeSpawnerCountPowerup.min,
                     &activeSpawnerCountPowerup.max}) {
        *end += bonus;
    }
}

bool BoxSpawnManager::WillAnySpawnerThrow() const {
    return std::any_of(spawner.begin(), spawner.end(), [](auto& each) { return each->WillThrowBox(); });
}

// --- waves

void BoxSpawnManager::OnGameStart() {
    hasUsedLuckyOneBooster = false;
    PreventPowerUpSpawn = false;
    nextWave.Stop();
    nextWave = ExtensionMethods::CallAfterDelay(this, [this] { InitializeNextWave(); }, initialDelay);
}

void BoxSpawnManager::InitializeNextWave() {
    if (boxTimeoutManager) boxTimeoutManager->CheckWaveActions();
    std::vector<Ref<BoxSpawner>> next;
    if (customBoxAmount) {
        if (boxAmount == 1 && spawner.size() > 1) {
            next = {spawner[1]};
        } else if (boxAmount == 2 && spawner.size() > 2) {
            next = {spawner[0], spawner[2]};
        } else {
            next = spawner;
        }
    } else if (static_cast<size_t>(waveCount) < predefinedWaves.size()) {
        for (const PredefinedWaveBox& each : predefinedWaves[static_cast<size_t>(waveCount)].predefinedWaveBoxes) {
            if (each.boxSpawner) next.push_back(each.boxSpawner);
        }
    }
    SetWave(next.empty() ? GetNextSpawners() : next, 1, throwDelay);
}

std::vector<Ref<BoxSpawner>> BoxSpawnManager::GetNextSpawners() {
    int count = Random::Int(PowerupManager::IsPowerupActive() ? activeSpawnerCountPowerup : activeSpawnerCount);
    std::vector<Ref<BoxSpawner>> chosen = spawner;
    Random::Shuffle(chosen);
    chosen.resize(static_cast<size_t>(
        std::clamp(count, std::min(1, static_cast<int>(spawner.size())), static_cast<int>(spawner.size()))));
    return chosen;
}

void BoxSpawnManager::SetWave(const std::vector<Ref<BoxSpawner>>& spawners, int iterations, MinMaxFloat delay) {
    for (Ref<BoxSpawner> each : spawners) each->SetWave(iterations, delay);
    waveCount++;
    onWaveInitialized.Raise();
}

void BoxSpawnManager::AllBoxesDestroyed() {
    if (nextWave.IsRunning() || Lesson::TutorialActiveOrWillBeActive) return;
    float delay = PowerupManager::IsPowerupActive() ? 0 : Random::Float(nextWaveDelay);
    nextWave = ExtensionMethods::CallAfterDelay(
        this,
        [this] {
            if (boxesInAir.empty()) InitializeNextWave();  // else the last of them starts the next one
        },
        delay);
}

void BoxSpawnManager::ContinueIfNothingFlies() {
    bool waits =
        std::any_of(spawner.begin(), spawner.end(), [](auto& s) { return s->WillThrowBox() || s->HasThrowsLeft(); });
    if (boxesInAir.empty() && !waits && !PreventNextWave) AllBoxesDestroyed();
}

// --- the air

void BoxSpawnManager::BoxSpawned(Ref<Box> box) {
    boxesInAir.push_back(box);
    onBoxSpawned.Raise(box);
}

std::vector<Ref<Box>> BoxSpawnManager::GetBoxesInAirOfType(BoxType type) const {
    std::vector<Ref<Box>> boxes;
    std::copy_if(boxesInAir.begin(), boxesInAir.end(), std::back_inserter(boxes),
                 [&](const Ref<Box>& box) { return box->Type() == type; });
    return boxes;
}

void BoxSpawnManager::RemoveBox(Ref<Box> box) {
    if (!box || box->IsRemoved()) return;
    auto place = std::find(boxesInAir.begin(), boxesInAir.end(), box);
    if (place != boxesInAir.end()) boxesInAir.erase(place);
    for (Ref<BoxSpawner> each : object->FindAllInChildren<BoxSpawner>(true)) each->ClearActiveBox(box);
    box->MarkRemoved();
    onBoxDestroyed.Raise(box);
    box->ProcessBoxDestruction();
    box->RemoveFromScene();
    if (!boxesInAir.empty()) return;
    removeAllBoxes.Stop();  // who comes next stays
    if (!PreventNextWave) AllBoxesDestroyed();
}

void BoxSpawnManager::MakeBoxesInAirNotRemoveLive() {
    for (Ref<Box> box : boxesInAir) box->MakeNotRemoveLive();
}

void BoxSpawnManager::RemoveAllBoxes(Source source, BoxDestroyReason reason) {
    if (boxesInAir.empty()) return;
    MakeBoxesInAirNotRemoveLive();
    bool keepEventBoxes = source != Source::Other;
    if (removeAllBoxes.IsRunning()) {
        removeAllKeepEventBoxes = removeAllKeepEventBoxes && keepEventBoxes;
        if (reason != BoxDestroyReason::Default) removeAllDestroyReason = reason;
        return;
    }
    removeAllKeepEventBoxes = keepEventBoxes;
    removeAllDestroyReason = reason;
    removeAllBoxes = RemoveAllBoxesRoutine();
}

Routine BoxSpawnManager::RemoveAllBoxesRoutine() {
    co_await Seconds(kRemovalStep);
    while (Ref<Box> box = TryGetNextBoxToRemove()) {
        MakeBoxesInAirNotRemoveLive();  // also those thrown meanwhile
        box->SetDestroyReason(removeAllDestroyReason);
        RemoveBox(box);
        co_await Seconds(kRemovalStep);
    }
}

Ref<Box> BoxSpawnManager::TryGetNextBoxToRemove() const {
    for (Ref<Box> box : boxesInAir) {
        if (!removeAllKeepEventBoxes || box->Type() != BoxType::Event) return box;
    }
    return {};
}

// --- boxes from their pools

Ref<Box> BoxSpawnManager::TemplateOfType(BoxType type) const {
    for (const std::shared_ptr<BoxChance>& each : boxChanceTemplates) {
        if (each->box && each->box->Type() == type) return each->box;
    }
    return {};
}

Ref<Box> BoxSpawnManager::SpawnBox(BoxType type, Vec2 position, Vec2 velocity, float scaleFactor) {
    Ref<Box> boxTemplate = TemplateOfType(type);
    if (!boxTemplate) return {};
    Ref<Box> box = GetBoxFromPool(boxTemplate);
    box->object->SetAngle(0);
    box->PhysicsBody()->Push(velocity * box->PhysicsBody()->Mass());
    box->object->SetPosition(position);
    box->object->SetScale(box->object->Scale() * scaleFactor);
    BoxSpawned(box);
    return box;
}

Ref<Box> BoxSpawnManager::GetBoxFromPool(Ref<Box> boxTemplate) {
    if (!boxTemplate->Poolable()) {
        Ref<Box> box = Instantiate(boxTemplate);
        box->ResetBox();
        return box;
    }
    std::shared_ptr<InstancePool<Box>> pool = GetOrCreateBoxPool(boxTemplate);
    Ref<Box> box = pool->Get();
    box->SetReturnToPoolAction([pool](Ref<Box> returned) { pool->Release(returned); });
    return box;
}

std::shared_ptr<InstancePool<Box>> BoxSpawnManager::GetOrCreateBoxPool(Ref<Box> boxTemplate) {
    std::shared_ptr<InstancePool<Box>>& pool = boxPools[boxTemplate];
    if (pool) return pool;
    pool = std::make_shared<InstancePool<Box>>(
        [boxTemplate] {
            Ref<Box> box = Instantiate(boxTemplate);
            box->object->SetActive(false);
            return box;
        },
        [](Ref<Box> box) {
            box->ResetBox();
            box->object->SetActive(true);
        },
        [](Ref<Box> box) {
            box->object->SetPosition(kParkingPlace);
            box->object->SetActive(false);
        },
        [](Ref<Box> box) {
            if (box) Destroy(box->object);
        },
        kPoolCapacity, kPoolMaxSize);
    return pool;
}

}  // namespace Zandrel

#include "engine/Scenes.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/ContentFile.h"
#include "engine/ContentFiles.h"
#include "engine/World.h"

namespace engine {
namespace {

/// Of a file in scenes/; empty where a number is free.
struct SceneName {
    std::string name;
    void Read(const Value& value, FieldReader& reader) {
        name = value.String();
        if (!value.IsNull() && !ContentFiles::Exists("scenes/" + name)) reader.Fail(value, "the name of a scene");
    }
};
struct Index {
    std::vector<SceneName> scenes;
    std::vector<std::string> layers;
    std::vector<const Class*> createdFirst;
    RECORD_FIELDS(Index, scenes, layers, createdFirst)
};
ContentFile<Index> known("scenes/index");

struct Scene {
    int buildIndex;
    std::string name;
    Object* top;
};
struct Request {
    int buildIndex;
    std::string name;
    bool additive;
    std::shared_ptr<Scenes::Loading> loading;
};
std::vector<Scene> loaded;
std::vector<Request> requests;

std::shared_ptr<const Scenes::Loading> Ask(int buildIndex, std::string name, bool additive) {
    requests.push_back({buildIndex, std::move(name), additive, std::make_shared<Scenes::Loading>()});
    return requests.back().loading;
}

std::string NameOf(int buildIndex) {
    const std::vector<SceneName>& scenes = known->scenes;
    if (buildIndex < 0 || buildIndex >= static_cast<int>(scenes.size()) || scenes[buildIndex].name.empty()) {
        throw ProgramError("there is no scene " + std::to_string(buildIndex));
    }
    return scenes[buildIndex].name;
}

void LeaveAll() {
    std::vector<Scene> old = std::exchange(loaded, {});
    for (const Scene& scene : old) World::Leave(scene.top);
    for (const Scene& scene : old) Scenes::onUnloaded.Raise(scene.buildIndex);
    // What was created meanwhile goes as well.
    std::vector<Object*> rest(World::Tops().begin() + 1, World::Tops().end());
    for (Object* top : rest) World::Leave(top);
    World::DisposeDestroyed();
}

void Enter(const Request& request) {
    auto [top, persistent] = Content::BuildScene(request.name);
    if (!request.additive) World::SetTop(top);
    loaded.push_back({request.buildIndex, request.name, top});
    World::Enter(top, known->createdFirst);
    for (Ref<Object> object : persistent) {
        if (object) object->MakePersistent();
    }
    Clock::BeginScene();
    request.loading->done = true;
    Scenes::onLoaded.Raise(request.buildIndex);
}

}  // namespace

std::shared_ptr<const Scenes::Loading> Scenes::Load(int buildIndex) {
    return Ask(buildIndex, NameOf(buildIndex), false);
}

std::shared_ptr<const Scenes::Loading> Scenes::Load(const std::string& name) {
    const std::vector<SceneName>& scenes = known->scenes;
    auto found = std::find_if(scenes.begin(), scenes.end(), [&](const SceneName& each) { return each.name == name; });
    return Ask(found == scenes.end() ? -1 : static_cast<int>(found - scenes.begin()), name, false);
}

std::shared_ptr<const Scenes::Loading> Scenes::LoadAdditive(int buildIndex) {
    return Ask(buildIndex, NameOf(buildIndex), true);
}

int Scenes::ActiveIndex() { return loaded.empty() ? -1 : loaded.front().buildIndex; }

const std::string& Scenes::ActiveName() {
    static const std::string none;
    return loaded.empty() ? none : loaded.front().name;
}

const std::vector<std::string>& Scenes::Layers() { return known->layers; }

bool Scenes::IsLoading() { return !requests.empty(); }

void Scenes::RunLoads() {
    for (const Request& request : std::exchange(requests, {})) {
        if (!request.additive) LeaveAll();
        Enter(request);
    }
}

void Scenes::Clear() {
    requests.clear();
    loaded.clear();
}

}  // namespace engine

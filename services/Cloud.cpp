#include "services/Cloud.h"

#include "engine/App.h"
#include "engine/MainThread.h"
#include "services/Answers.h"

namespace services {
namespace {

KeyValueStore& OpenOnce(engine::PerRun<bool>& isOpen, KeyValueStore& store, const char* file) {
    if (!std::exchange(isOpen.Get(), true)) store.Open(engine::App::SaveFolder().empty() ? "" : engine::App::SaveFolder() + "/" + file);
    return store;
}
engine::PerRun<bool> localIsOpen, cloudIsOpen;

}  // namespace

KeyValueStore& LocalStore() {
    static KeyValueStore store;
    return OpenOnce(localIsOpen, store, "save.json");
}
KeyValueStore& Cloud::Values() {
    static KeyValueStore store;
    return OpenOnce(cloudIsOpen, store, "cloud.json");
}

void Cloud::SignIn(engine::Callback<bool> answered) {
    bool works = Answers::Get("signin", "on") == "on";
    engine::MainThread::Post([answered, works] { answered(works); });
}

void Cloud::Synchronise() {
    bool works = Answers::Get("cloud", "on") == "on";
    if (works) Values().Save();
    engine::MainThread::Post([works] { onSynchronised.Raise(works); });
}

}  // namespace services

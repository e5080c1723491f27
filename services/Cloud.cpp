#include "services/Cloud.h"

#include <cstdlib>
#include <filesystem>

#include "engine/App.h"
#include "services/Answers.h"
#include "services/Dialog.h"
#include "services/Preferences.h"

namespace services {
namespace {

std::string CloudFolder() {
    const char* wanted = std::getenv("ZANDREL_CLOUD");
    if (!wanted || !*wanted) return engine::App::SaveFolder();
    std::error_code error;
    std::filesystem::create_directories(wanted, error);
    if (error) engine::Log::Warning("The cloud's folder can't be made: " + error.message());
    return wanted;
}

template <class Store>
Store& OpenOnce(engine::PerRun<bool>& isOpen, Store& store, const std::string& folder, const char* file) {
    if (!std::exchange(isOpen.Get(), true)) store.Open(folder.empty() ? "" : folder + "/" + file);
    return store;
}
engine::PerRun<bool> localIsOpen, cloudIsOpen;

SharedStore& Shared() {
    static SharedStore store;
    return cloudIsOpen ? store : OpenOnce(cloudIsOpen, store, CloudFolder(), "cloud.json");
}

}  // namespace

KeyValueStore& LocalStore() {
    static KeyValueStore store;
    return OpenOnce(localIsOpen, store, engine::App::SaveFolder(), "save.json");
}
KeyValueStore& Cloud::Values() { return Shared(); }

/// Alone on this machine the player is always signed in. Before his save goes into a shared folder he is asked.
void Cloud::SignIn(bool byPlayer, engine::Callback<bool> answered) {
    const std::string kChoice = "account";
    std::string choice = Preferences::Get(kChoice);
    bool isShared = std::getenv("ZANDREL_CLOUD") && !engine::App::GetOptions().play;
    std::string usual = !isShared || choice == "yes" ? "on" : choice == "no" && !byPlayer ? "off" : "ask";
    Answers::Tell("signin", usual, [answered, kChoice](const std::string& answer) {
        if (answer != "ask") return answered(answer == "on");
        Dialog::Ask("signin", {}, engine::Always([answered, kChoice](const std::string& button) {
                        Preferences::Set(kChoice, button);
                        answered(button == "yes");
                    }));
    });
}

void Cloud::Synchronise() {
    bool works = Answers::Get("cloud", "on") == "on" && Shared().Merge();
    Answers::Tell("cloud", "on", [works](const std::string&) { onSynchronised.Raise(works); });
}

}  // namespace services

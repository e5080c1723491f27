#include "services/Achievements.h"

#include "services/Dialog.h"
#include "services/Preferences.h"

namespace services {

namespace {
const std::string kFeat = "feat/";
}  // namespace

void Achievements::Unlock(const std::string& id) { Preferences::Set(kFeat + id, "yes"); }

void Achievements::ShowScreen(const std::string& title) {
    Dialog::Ask("scores", {{"title", title}, {"text", std::to_string(Preferences::Count(kFeat))}},
                engine::Always([](const std::string&) {}));
}

}  // namespace services

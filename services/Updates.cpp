#include "services/Updates.h"

#include "services/Answers.h"
#include "services/Dialog.h"
#include "services/Links.h"
#include "services/Settings.h"

namespace services {

void Updates::Check(engine::Callback<bool> newerOneThere) {
    Answers::Tell("update", "none", [newerOneThere](const std::string& answer) { newerOneThere(answer == "there"); });
}

void Updates::Offer(const std::string& title, const std::string& message, engine::Callback<> answered) {
    auto open = [answered](const std::string& answer) {
        if (answer == "yes") Links::Open(Settings::Get().gameHost);
        answered();
    };
    Dialog::Ask("update", {{"title", title}, {"text", message}}, engine::Always(open), Dialog::Game::GoesOn);
}

void Updates::AskForStars() { Links::Open(Settings::Get().gameHost); }

}  // namespace services

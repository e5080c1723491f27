#pragma once

#include "engine/Controls.h"
#include "engine/Scenes.h"
#include "game/foundation/DataManager.h"
#include "game/foundation/popups/DisplayManager.h"
#include "game/menu/MenuPopupQueue.h"
#include "services/Answers.h"
#include "tests/Host.h"

/// The real game of a player who has learned it, from its start to the menu.
struct Menu : testing::Test {
    Host host;

    ~Menu() override {
        for (const std::string& name : answered) services::Answers::Set(name, "");
    }

    /// Anew, with an empty save but for what the test puts into it.
    void Start(int level = 1, const std::function<void()>& save = {}) {
        using namespace Zandrel;
        using Keys = DataManagerKeys;
        App::Clear();
        Random::Seed(1);
        DataManager::Save(true, Keys::TUTORIAL_COMPLETED);
        DataManager::Save(level, Keys::PLAYER_LEVEL);
        if (save) save();
        GoTo(0);
    }
    /// Loads a scene and waits until it, or the menu to which it leads, has settled.
    void GoTo(int scene) {
        engine::Scenes::Load(scene);
        for (int i = 0; i < 3000 && (i < 2 || engine::Scenes::ActiveIndex() == 0); i++) host.Frame();
        host.Run(0.5);
    }
    /// What an outside service says until the end of the test.
    void Answer(const std::string& name, const std::string& value) {
        services::Answers::Set(name, value);
        answered.push_back(name);
    }

    static bool IsAdShown() { return static_cast<bool>(AdvertisementButton()); }
    /// Watches the advertisement on the screen to its end and closes it.
    void WatchAd() {
        host.Run(5.2);
        ASSERT_TRUE(IsAdShown());
        CloseAd();
    }
    void CloseAd() {
        AdvertisementButton()->Click();
        host.Run(0.1);
    }
    /// Also those that wait.
    void CloseAll() {
        using namespace Zandrel;
        MenuPopupQueue::Clear();
        DisplayManager::Instance()->RemoveAllPopups();
        host.Run(0.2);
    }

private:
    static engine::Ref<engine::Button> AdvertisementButton() {
        engine::Ref<engine::Object> screen = engine::World::PersistentTop()->FindChild("advertisement");
        return screen ? screen->FindInChildren<engine::Button>(true) : engine::Ref<engine::Button>();
    }
    std::vector<std::string> answered;
};

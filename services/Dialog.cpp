#include "services/Dialog.h"

#include "engine/Canvas.h"
#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Controls.h"
#include "engine/Label.h"
#include "engine/World.h"

namespace services {

using namespace engine;

void Dialog::Ask(const std::string& name, const Words& words, Callback<const std::string&> answered) {
    constexpr int kOrder = 990;
    Ref<Object> screen = World::Create("dialog", World::PersistentTop());
    screen->SetRectangle({});
    screen->Add<Canvas>()->order = kOrder;
    Ref<Object> dialog = World::Instantiate(Content::Template("templates/services/" + name), screen);
    float timeScale = Clock::TimeScale();
    Clock::SetTimeScale(0);
    ForTree(*dialog, [&](Object& each) {
        auto text = words.find(each.Name());
        if (Ref<Label> label = each.Find<Label>(); label && text != words.end()) label->SetText(text->second);
        if (Ref<Button> button = each.Find<Button>()) {
            button->onClick.Add(Always([screen, timeScale, answered, answer = each.Name()] {
                if (!screen || screen->IsBeingDestroyed()) return;
                Clock::SetTimeScale(timeScale);
                World::Destroy(screen);
                answered(answer);
            }));
        }
        return true;
    });
}

}  // namespace services

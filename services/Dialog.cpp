#include "services/Dialog.h"

#include <deque>

#include "engine/Canvas.h"
#include "engine/Content.h"
#include "engine/Controls.h"
#include "engine/Label.h"
#include "engine/PerRun.h"
#include "engine/World.h"
#include "services/GameTime.h"

namespace services {

using namespace engine;

namespace {

struct Question {
    std::string name;
    Dialog::Words words;
    Callback<const std::string&> answered;
    Dialog::Game game;
};
PerRun<std::deque<Question>> questions;  // the first one is on the screen

void ShowFirst();

void Answer(const std::string& button) {
    Question question = questions->front();
    questions->pop_front();
    if (question.game == Dialog::Game::Waits) GameTime::Release();
    if (!questions->empty()) ShowFirst();
    question.answered(button);
}

void ShowFirst() {
    constexpr int kOrder = 990;
    const Question& question = questions->front();
    Ref<Object> screen = World::Create("dialog", World::PersistentTop());
    screen->SetRectangle({});
    screen->Add<Canvas>()->order = kOrder;
    Ref<Object> dialog = World::Instantiate(Content::Template("templates/services/" + question.name), screen);
    ForTree(*dialog, [&](Object& each) {
        auto text = question.words.find(each.Name());
        if (Ref<Label> label = each.Find<Label>(); label && text != question.words.end()) label->SetText(text->second);
        if (Ref<Button> button = each.Find<Button>()) {
            button->onClick.Add(Always([screen, name = each.Name()] {
                World::Destroy(screen);
                Answer(name);
            }));
        }
        return true;
    });
}

}  // namespace

void Dialog::Ask(const std::string& name, const Words& words, Callback<const std::string&> answered, Game game) {
    if (game == Game::Waits) GameTime::Hold();
    questions->push_back({name, words, std::move(answered), game});
    if (questions->size() == 1) ShowFirst();
}

}  // namespace services

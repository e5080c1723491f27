#include <gtest/gtest.h>

#include "engine/engine.h"
#include "tests/Host.h"

using namespace engine;

namespace {

std::string story;

/// Writes down which hook it gets.
class Teller : public Component {
public:
    std::string name;

protected:
    void OnCreated() override { story += name + "+ "; }
    void OnActivated() override { story += name + "on "; }
    void OnStarted() override { story += name + "! "; }
    void OnFrame() override { story += name + "~ "; }
    void OnDeactivated() override { story += name + "off "; }
    void OnDisposed() override { story += name + "- "; }
    EDITOR_FIELDS(Teller, Component, name)
};
COMPONENT(Teller);

Ref<Teller> Tell(const std::string& name, Ref<Object> parent = {}, bool active = true) {
    Ref<Object> object = World::Create(name, parent);
    object->SetActive(active);
    Ref<Teller> teller = object->Add<Teller>();
    teller->name = name;
    return teller;
}

std::string Told() { return std::exchange(story, ""); }

TEST(World, InstantiatingCreatesParentsFirstAndStartsLater) {
    Host host;
    Ref<Object> original = Tell("a")->object;
    Tell("b", original);
    Tell("c", original)->object->SetActive(false);
    host.Frame();
    Told();

    Ref<Object> copy = World::Instantiate(original);
    EXPECT_EQ(Told(), "a+ aon b+ bon ");
    copy->FindChild("c")->SetActive(true);
    EXPECT_EQ(Told(), "c+ con ");
}
}  // namespace

// What every script can do, whatever game it plays.

#include <cmath>
#include <cstdio>
#include <stdexcept>

#include "engine/App.h"
#include "engine/Canvas.h"
#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/Group.h"
#include "engine/Input.h"
#include "engine/Pointer.h"
#include "engine/Renderer.h"
#include "engine/Scenes.h"
#include "engine/World.h"
#include "script/Script.h"

namespace script {

using namespace engine;

namespace {

// --- objects by their name, or by the end of their path

std::vector<Ref<Object>> FindObjects(const std::string& name, bool alsoInactive = false) {
    std::vector<Ref<Object>> found;
    for (Object* top : World::Tops()) {
        ForTree(*top, [&](Object& object) {
            if (!alsoInactive && !object.IsActive()) return false;
            if (!object.IsBeingDestroyed() && ("/" + object.Path()).ends_with("/" + name)) found.push_back(&object);
            return true;
        });
    }
    return found;
}

Ref<Object> FindObject(const std::string& name) {
    std::vector<Ref<Object>> found = FindObjects(name);
    if (found.empty()) found = FindObjects(name, true);
    if (found.empty()) throw std::runtime_error("there is no " + name);
    return found.front();
}

bool IsVisible(const Object& object) {
    for (const Object* above = &object; above; above = above->Parent().Get()) {
        Ref<Group> group = above->Find<Group>();
        if (group && group->IsEnabled() && group->alpha <= 0) return false;
        Ref<Canvas> canvas = above->Find<Canvas>();
        if (canvas && !canvas->IsEnabled()) return false;
    }
    return true;
}

bool IsThere(const std::string& name) {
    std::vector<Ref<Object>> found = FindObjects(name);
    return std::any_of(found.begin(), found.end(), [](Ref<Object> object) { return IsVisible(*object); });
}

// --- hands

Vec2 PixelOf(const Object& object) {
    if (Ref<Canvas> canvas = Canvas::Of(object)) return canvas->LocalToPixel({}, object);
    return Camera::Main()->WorldToScreen(object.Position());
}

/// Why a finger that comes down there doesn't reach the object; empty if it does.
std::string WhyNotReached(const Object& object, Vec2 pixel) {
    Vec2 size{static_cast<float>(Renderer::Width()), static_cast<float>(Renderer::Height())};
    if (!IsVisible(object)) return "it isn't visible";
    if (!Bounds{{}, size}.Contains(pixel)) return "it is outside the window";
    Ref<Object> hit = Pointer::ObjectAt(pixel);
    Ref<Control> wanted = Canvas::Of(object) ? object.FindInParents<Control>() : Ref<Control>();
    if (Canvas::Of(object) && !wanted) return "it is no control";
    if (!hit) return wanted ? "it takes no touches" : "";
    return wanted && hit->FindInParents<Control>() == wanted ? "" : "it lies below " + hit->Path();
}

/// A point, counted from the upper left corner as one reads it off a picture, or the middle of an object that can be
/// reached.
Vec2 ReadPlace(Words& words) {
    std::string first = words.Next();
    if (words.AreLeft()) {
        double x = Words(first).Number(), y = words.Number();
        if (x < 0 || y < 0 || x > Renderer::Width() || y > Renderer::Height()) {
            throw std::runtime_error("that is outside the window");
        }
        return Vec2{static_cast<float>(x), static_cast<float>(Renderer::Height() - y)};
    }
    std::string why = "there is none";
    for (Ref<Object> object : FindObjects(first)) {
        Vec2 pixel = PixelOf(*object);
        why = WhyNotReached(*object, pixel);
        if (why.empty()) return pixel;
    }
    throw std::runtime_error("no finger reaches " + first + ": " + why);
}

void Tap(Words& words) {
    Input::FingerDown(1, ReadPlace(words));
    RunFrames(2);
    Input::FingerUp(1);
    RunFrames(2);
}

void AddFinger(int finger, const std::string& suffix) {
    AddCommand("press" + suffix, [finger](Words& words) {
        Input::FingerDown(finger, ReadPlace(words));
        RunFrames(1);
    });
    AddCommand("move" + suffix, [finger](Words& words) {
        Input::FingerMoved(finger, ReadPlace(words));
        RunFrames(1);
    });
    AddCommand("release" + suffix, [finger](Words&) {
        Input::FingerUp(finger);
        RunFrames(1);
    });
}

void PressKey(Words& words) {
    std::string name = words.Next();
    for (const auto& [known, key] : NamesOf(Key())) {
        if (known != name) continue;
        Input::KeyChanged(key, true);
        RunFrames(1);
        Input::KeyChanged(key, false);
        return RunFrames(1);
    }
    throw std::runtime_error("there is no such key");
}

// --- time

void WaitForScene(Words& words) {
    std::string name = words.Next();
    RunUntil([&] { return Scenes::ActiveName() == name && !Scenes::IsLoading(); }, words.Number());
}

void WaitForObject(Words& words) {
    std::string name = words.Next();
    RunUntil([&] { return IsThere(name); }, words.Number());
}

void If(Words& words) {
    bool isThere = IsThere(words.Next());
    std::string line = words.Rest();
    if (isThere) Do(line);
}

// --- looking

void PrintTree(Object& object, int depth) {
    std::string line =
        std::string(static_cast<size_t>(depth) * 2, ' ') + object.Name() + " " + PrintField(object.LocalPosition()) +
        (object.HasRectangle() ? " size " + PrintField(object.Size()) : "") + (object.IsActive() ? "" : " off");
    for (Ref<Component> component : object.FindAll<Component>()) {
        line += " " + std::string(component->GetClass().name);
    }
    std::printf("%s\n", line.c_str());
    ForChildren(object, [&](Object& child) { PrintTree(child, depth + 1); });
}

std::string ValueOf(Component& component, const std::string& field) {
    if (std::optional<std::string> shown = component.GetClass().show(component, field)) return *shown;
    for (const Field& authored : component.GetClass().Fields()) {
        if (authored.name != field) continue;
        return authored.type->print(reinterpret_cast<const char*>(static_cast<Authored*>(&component)) +
                                    authored.offset);
    }
    throw std::runtime_error("it doesn't show " + field);
}

/// OBJECT.Component.field
void PrintValue(Words& words) {
    std::string name = words.Next();
    size_t last = name.rfind('.'), middle = last == std::string::npos ? last : name.rfind('.', last - 1);
    if (middle == std::string::npos) throw std::runtime_error("it takes OBJECT.Component.field");
    std::string type = name.substr(middle + 1, last - middle - 1);
    for (Ref<Component> component : FindObject(name.substr(0, middle))->FindAll<Component>()) {
        if (component->GetClass().name != type) continue;
        std::printf("%s = %s\n", name.c_str(), ValueOf(*component, name.substr(last + 1)).c_str());
        return;
    }
    throw std::runtime_error("it has no " + type);
}

[[maybe_unused]] const bool added = [] {
    AddCommand("wait",
               [](Words& words) { RunFrames(static_cast<int>(std::lround(words.Number() * kFramesPerSecond))); });
    AddCommand("wait scene", WaitForScene);
    AddCommand("wait object", WaitForObject);
    AddCommand("if", If);
    AddCommand("tap", Tap);
    AddFinger(1, "");
    AddFinger(2, "2");
    AddCommand("key", PressKey);
    AddCommand("text", [](Words& words) {
        Input::TextTyped(words.Next());
        RunFrames(1);
    });
    AddCommand("focus on", [](Words&) { App::SetFocus(true); });
    AddCommand("focus off", [](Words&) { App::SetFocus(false); });
    AddCommand("pause", [](Words&) { App::SetPaused(true); });
    AddCommand("resume", [](Words&) { App::SetPaused(false); });
    AddCommand("date", [](Words& words) {
        std::optional<DateTime> date = DateTime::Parse(words.Next());
        if (!date) throw std::runtime_error("a date is written 2026-12-22T10:00:00");
        Clock::SetDeviceTime(date->ToUnix());
    });
    AddCommand("size", [](Words& words) {
        double width = words.Number(), height = words.Number();
        if (width < 1 || height < 1) throw std::runtime_error("no window is so small");
        Renderer::Resize(static_cast<int>(width), static_cast<int>(height));
        RunFrames(1);
    });
    AddCommand("shot", [](Words& words) {
        Renderer::DrawFrame();
        Renderer::SavePicture(words.Next());
    });
    AddCommand("print tree", [](Words& words) {
        if (words.AreLeft()) return PrintTree(*FindObject(words.Next()), 0);
        for (Object* top : World::Tops()) PrintTree(*top, 0);
    });
    AddCommand("print value", PrintValue);
    return true;
}();

}  // namespace
}  // namespace script

#include "engine/Script.h"

#include <cstdio>
#include <fstream>
#include <map>
#include <sstream>

#include "engine/App.h"
#include "engine/Canvas.h"
#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Renderer.h"
#include "engine/Scenes.h"
#include "engine/World.h"

namespace engine {
namespace {

constexpr double kFrame = 1 / 120.0;

std::map<std::string, std::function<void(const std::string&)>>& MoreCommands() {
    static std::map<std::string, std::function<void(const std::string&)>> commands;
    return commands;
}

/// By its name, or by the end of its path.
Ref<Object> FindObject(const std::string& name) {
    Ref<Object> found;
    for (Object* top : World::Tops()) {
        ForTree(*top, [&](Object& object) {
            if (found || !object.IsActive()) return false;
            std::string path = "/" + object.Path();
            if (path.ends_with("/" + name)) found = &object;
            return !found;
        });
    }
    return found;
}

class Player {
public:
    /// False at the end of the script.
    bool Do(const std::string& line) {
        std::istringstream words(line);
        std::string word;
        if (!(words >> word) || word[0] == '#') return true;
        if (word == "quit") return false;
        std::string rest;
        std::getline(words >> std::ws, rest);
        words = std::istringstream(rest);
        if (word == "wait") {
            Wait(words);
        } else if (word == "tap") {
            Vec2 place = Place(words);
            Down(1, place);
            Frames(2);
            Up(1);
            Frames(2);
        } else if (word.starts_with("press")) {
            Down(Finger(word, "press"), Place(words));
            Frames(1);
        } else if (word.starts_with("move")) {
            Move(Finger(word, "move"), Place(words));
            Frames(1);
        } else if (word.starts_with("release")) {
            Up(Finger(word, "release"));
            Frames(1);
        } else if (word == "key") {
            Press(rest);
        } else if (word == "text") {
            Input::TextTyped(rest.size() > 1 ? rest.substr(1, rest.size() - 2) : "");
            Frames(1);
        } else if (word == "focus") {
            App::SetFocus(rest == "on");
        } else if (word == "pause" || word == "resume") {
            App::SetPaused(word == "pause");
        } else if (word == "date") {
            std::optional<DateTime> date = DateTime::ParseIso(rest);
            if (!date) throw std::runtime_error("no date");
            Clock::SetDeviceTime(date->ToUnix());
        } else if (word == "size") {
            int width = 0, height = 0;
            words >> width >> height;
            Renderer::Resize(width, height);
            Frames(2);
        } else if (word == "if") {  // if OBJECT COMMAND ...
            std::string name = rest.substr(0, rest.find(' '));
            if (FindObject(name)) return Do(rest.substr(std::min(rest.size(), name.size() + 1)));
        } else if (word == "shot") {
            Renderer::DrawFrame();
            Renderer::SavePicture(rest);
        } else if (word == "print") {
            Print(words);
        } else if (auto more = MoreCommands().find(word); more != MoreCommands().end()) {
            more->second(rest);
        } else {
            throw std::runtime_error("unknown command");
        }
        return true;
    }

private:
    static void Frames(int count) {
        for (int i = 0; i < count; i++) App::RunFrame(kFrame);
    }
    static int Finger(const std::string& word, const std::string& command) {
        return word == command ? 1 : std::stoi(word.substr(command.size()));
    }

    void Down(int finger, Vec2 place) {
        Input::FingerDown(finger, place);
    }
    void Move(int finger, Vec2 place) {
        Input::FingerMoved(finger, place);
    }
    void Up(int finger) {
        Input::FingerUp(finger);
    }

    void Wait(std::istringstream& words) {
        std::string what;
        words >> what;
        if (what != "scene" && what != "object") return Until([end = Clock::SinceStart() + std::stod(what)] {
            return Clock::SinceStart() >= end;
        }, 1e9);
        std::string name;
        double seconds = 30;
        words >> name >> seconds;
        Until([&] { return what == "scene" ? Scenes::ActiveName() == name && !Scenes::IsLoading() : static_cast<bool>(FindObject(name)); },
              seconds);
        Frames(2);
    }
    static void Until(const std::function<bool()>& condition, double seconds) {
        double end = Clock::SinceStart() + seconds;
        while (!condition()) {
            if (Clock::SinceStart() > end) throw std::runtime_error("waited in vain");
            Frames(1);
        }
    }

    /// Two numbers from the upper left corner, as one reads them off a picture, or the middle of an object.
    static Vec2 Place(std::istringstream& words) {
        std::string first;
        words >> first;
        if (!first.empty() && first.find_first_not_of("-.0123456789") == std::string::npos) {
            float y = 0;
            words >> y;
            return {std::stof(first), static_cast<float>(Renderer::Height()) - y};
        }
        Ref<Object> object = FindObject(first);
        if (!object) throw std::runtime_error("no such object is to be seen");
        Ref<Canvas> canvas = Canvas::Of(*object);
        return canvas ? canvas->LocalToPixel({}, *object) : Camera::Main()->WorldToScreen(object->Position());
    }

    static void Press(const std::string& name) {
        static const std::map<std::string, Key> keys{{"Escape", Key::Escape}, {"Space", Key::Space},  {"F", Key::F},
                                                     {"Enter", Key::Enter},   {"Left", Key::Left},    {"Right", Key::Right},
                                                     {"Up", Key::Up},         {"Down", Key::Down},    {"Backspace", Key::Backspace}};
        Key key = keys.at(name);
        Input::KeyChanged(key, true);
        Frames(1);
        Input::KeyChanged(key, false);
        Frames(1);
    }

    static void Print(std::istringstream& words) {
        std::string what, name;
        words >> what >> name;
        if (what == "tree") {
            for (Object* top : World::Tops()) PrintTree(*top, name, 0);
        } else if (what == "value") {
            std::printf("%s = %s\n", name.c_str(), ValueOf(name).c_str());
        } else {
            throw std::runtime_error("print tree or value");
        }
    }
    static void PrintTree(Object& top, const std::string& below, int depth) {
        if (!below.empty()) {
            if (Ref<Object> start = FindObject(below)) PrintTree(*start, "", 0);
            return;
        }
        std::string components;
        for (Ref<Component> component : top.FindAll<Component>()) components += " " + std::string(component->GetClass().name);
        Vec2 at = top.LocalPosition(), size = top.Size();
        std::printf("%*s%s%s %g,%g", depth * 2, "", top.Name().c_str(), top.IsActive() ? "" : " (off)", at.x, at.y);
        if (top.HasRectangle()) std::printf(" %gx%g", size.x, size.y);
        std::printf("%s\n", components.c_str());
        ForChildren(top, [&](Object& child) { PrintTree(child, "", depth + 1); });
    }
    /// "object.Class.field"
    static std::string ValueOf(const std::string& name) {
        size_t last = name.rfind('.'), middle = name.rfind('.', last - 1);
        if (middle == std::string::npos) throw std::runtime_error("print value object.Class.field");
        Ref<Object> object = FindObject(name.substr(0, middle));
        if (!object) throw std::runtime_error("no such object");
        std::string type = name.substr(middle + 1, last - middle - 1), field = name.substr(last + 1);
        for (Ref<Component> component : object->FindAll<Component>()) {
            if (component->GetClass().name == type) return component->GetClass().show(*component, field);
        }
        throw std::runtime_error("no such component");
    }

};

}  // namespace

void Script::AddCommand(const std::string& word, std::function<void(const std::string&)> command) {
    MoreCommands()[word] = std::move(command);
}

int Script::Run(const std::string& file) {
    std::ifstream text(file);
    if (!text) {
        std::fprintf(stderr, "no script %s\n", file.c_str());
        return 1;
    }
    int number = 0;
    Player player;
    std::string line;
    try {
        while (std::getline(text, line)) {
            number++;
            if (!player.Do(line)) break;
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s:%d: %s: %s\n", file.c_str(), number, line.c_str(), error.what());
        return 1;
    }
    if (Log::FaultCount() > 0) std::fprintf(stderr, "%s: %d faults were logged\n", file.c_str(), Log::FaultCount());
    return Log::FaultCount() > 0;
}

}  // namespace engine

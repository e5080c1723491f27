#include "engine/Input.h"

#include <algorithm>
#include <map>
#include <set>

namespace engine {
namespace {

/// A finger under the number that the system gives it.
struct Finger {
    int id;
    Input::Touch touch;
    bool lifted = false;  // but not yet seen by any frame
};
struct State {
    std::vector<Finger> fingers;
    std::vector<Input::Touch> touches;  // the same for everybody
    std::map<int, Vec2> places;         // where each finger was last
    bool mouse = true, mouseHeld = false, mousePressed = false;
    Vec2 mousePlace;
    float wheel = 0;
    std::set<Key> held, pressed;
    std::string typed;

    void Update() {
        touches.clear();
        for (const Finger& finger : fingers) {
            touches.push_back(finger.touch);
            places[finger.touch.finger] = finger.touch.place;
        }
    }
    Finger* Find(int id) {
        auto found = std::find_if(fingers.begin(), fingers.end(),
                                  [id](const Finger& finger) { return finger.id == id && !finger.lifted; });
        return found == fingers.end() ? nullptr : &*found;
    }
} state;

}  // namespace

const std::vector<Input::Touch>& Input::Touches() { return state.touches; }
Vec2 Input::LastPlace(int finger) { return state.places[finger]; }
bool Input::HasMouse() { return state.mouse; }
Vec2 Input::MousePlace() { return state.mousePlace; }
bool Input::MouseHeld() { return state.mouseHeld || state.mousePressed; }
bool Input::MousePressed() { return state.mousePressed; }
float Input::Wheel() { return state.wheel; }
bool Input::Held(Key key) { return state.held.contains(key) || state.pressed.contains(key); }
bool Input::Pressed(Key key) { return state.pressed.contains(key); }
const std::string& Input::Typed() { return state.typed; }

void Input::SetMouse(bool present) { state.mouse = present; }

void Input::FingerDown(int id, Vec2 place) {
    int number = 0;
    while (std::any_of(state.fingers.begin(), state.fingers.end(), [&](auto& f) { return f.touch.finger == number; }))
        number++;
    state.fingers.push_back({id, {number, place, true}});
    state.mouse = false;
    state.Update();
}

void Input::FingerMoved(int id, Vec2 place) {
    if (Finger* finger = state.Find(id)) finger->touch.place = place;
    state.Update();
}

void Input::FingerUp(int id) {
    if (Finger* finger = state.Find(id)) finger->lifted = true;
    std::erase_if(state.fingers, [](const Finger& finger) { return finger.lifted && !finger.touch.began; });
    state.Update();
}

void Input::MouseMoved(Vec2 place) { state.mousePlace = place; }

void Input::MouseButton(bool down) {
    state.mousePressed = state.mousePressed || (down && !state.mouseHeld);
    state.mouseHeld = down;
    state.mouse = true;
}

void Input::WheelTurned(float notches) { state.wheel += notches; }

void Input::KeyChanged(Key key, bool down) {
    if (!down) {
        state.held.erase(key);
    } else if (state.held.insert(key).second) {
        state.pressed.insert(key);
    }
}

void Input::TextTyped(const std::string& text) { state.typed += text; }

void Input::EndFrame() {
    std::erase_if(state.fingers, [](const Finger& finger) { return finger.lifted; });
    for (Finger& finger : state.fingers) finger.touch.began = false;
    state.Update();
    state.mousePressed = false;
    state.wheel = 0;
    state.pressed.clear();
    state.typed.clear();
}

void Input::Clear() {
    bool mouse = state.mouse;
    state = {};
    state.mouse = mouse;
}

}  // namespace engine

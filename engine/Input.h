#pragma once

#include <string>
#include <vector>

#include "engine/Fields.h"
#include "engine/Math.h"

namespace engine {

enum class Key { Escape, Space, F, Enter, Backspace, Left, Right, Up, Down };
ENUM_NAMES(Key, Escape, Space, F, Enter, Backspace, Left, Right, Up, Down)

/// What the player's hands do in this frame. Places are pixels of the picture from its lower left corner.
/// What was touched or pressed and let go within a frame counts as held during that one.
class Input {
public:
    struct Touch {
        int finger = 0;  ///< the lowest number that was free when it came down
        Vec2 place;
        bool began = false;
    };
    static const std::vector<Touch>& Touches();
    static Vec2 LastPlace(int finger);  ///< also when it has just been lifted

    static bool HasMouse();  ///< and no finger has touched the screen since it was last pressed
    static Vec2 MousePlace();
    static bool MouseHeld();     ///< its left button
    static bool MousePressed();  ///< since the last frame
    static float Wheel();        ///< notches up since the last frame

    static bool Held(Key key);
    static bool Pressed(Key key);       ///< since the last frame, without repeats
    static const std::string& Typed();  ///< characters since the last frame, UTF-8, without repeats

    // --- for the frame loop and for scripts, which play the same way as hands
    static void SetMouse(bool present);
    /// Forgets what only counts once.
    static void EndFrame();
    static void FingerDown(int id, Vec2 place);
    static void FingerMoved(int id, Vec2 place);
    static void FingerUp(int id);
    static void MouseMoved(Vec2 place);
    static void MouseButton(bool down);
    static void WheelTurned(float notches);
    static void KeyChanged(Key key, bool down);
    static void TextTyped(const std::string& text);
    static void Clear();
};

}  // namespace engine

#include "engine/Window.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <epoxy/gl.h>

#include <algorithm>
#include <chrono>
#include <fstream>
#include <map>
#include <thread>

#include "engine/App.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Pixels.h"
#include "engine/Renderer.h"

namespace engine {
namespace {

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;

/// How the player left the window. It is kept in a file of its own: the save may have been made on another screen.
struct Desk {
    int width = 1280, height = 720;
    bool fullScreen = false, maximized = false;

    static std::string File() { return App::SaveFolder() + "/window"; }
    void Read() { std::ifstream(File()) >> width >> height >> fullScreen >> maximized; }
    void Write() const {
        std::ofstream(File()) << width << ' ' << height << ' ' << fullScreen << ' ' << maximized << '\n';
    }
};
Desk desk;
bool remembers = false;
constexpr int kLeastWidth = 640, kLeastHeight = 360;

bool Is(Uint32 state) { return SDL_GetWindowFlags(window) & state; }

const std::map<SDL_Keycode, Key> kKeys{{SDLK_ESCAPE, Key::Escape},
                                       {SDLK_SPACE, Key::Space},
                                       {SDLK_f, Key::F},
                                       {SDLK_RETURN, Key::Enter},
                                       {SDLK_BACKSPACE, Key::Backspace},
                                       {SDLK_LEFT, Key::Left},
                                       {SDLK_RIGHT, Key::Right},
                                       {SDLK_UP, Key::Up},
                                       {SDLK_DOWN, Key::Down}};

Vec2 ToPixels(int x, int y) {
    int width = 1, height = 1;
    SDL_GetWindowSize(window, &width, &height);
    return Renderer::PixelAt(
        {static_cast<float>(x) / static_cast<float>(width), static_cast<float>(y) / static_cast<float>(height)});
}
Vec2 ToPixels(const SDL_TouchFingerEvent& finger) { return Renderer::PixelAt({finger.x, finger.y}); }

/// SDL isn't told of a button that is let go while the window can't be seen. It goes on taking it for held, and of the
/// next click it tells only the end.
bool pressIsMissing = false;
void LookWhetherMouseIsHeld() {
    SDL_PumpEvents();  // a button that has just been let go may still wait to be read
    auto isHeld = [](Uint32 buttons) { return (buttons & SDL_BUTTON_LMASK) != 0; };
    pressIsMissing = isHeld(SDL_GetMouseState(nullptr, nullptr)) && !isHeld(SDL_GetGlobalMouseState(nullptr, nullptr));
    if (pressIsMissing) Input::MouseButton(false);
}
void ReadMouseButton(const SDL_MouseButtonEvent& event) {
    if (event.button != SDL_BUTTON_LEFT) return;
    if (std::exchange(pressIsMissing, false)) Input::MouseButton(true);
    Input::MouseButton(event.type == SDL_MOUSEBUTTONDOWN);
}

void ReadWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED: {
            int width = 0, height = 0;
            SDL_GL_GetDrawableSize(window, &width, &height);
            if (width > 0 && height > 0) Renderer::Resize(width, height);
            bool isFree = !Is(SDL_WINDOW_FULLSCREEN | SDL_WINDOW_MAXIMIZED);
            if (isFree) SDL_GetWindowSize(window, &desk.width, &desk.height);
            break;
        }
        case SDL_WINDOWEVENT_EXPOSED: Renderer::DrawAnew(); break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            LookWhetherMouseIsHeld();
            App::SetFocus(true);
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST: App::SetFocus(false); break;
        case SDL_WINDOWEVENT_HIDDEN:
        case SDL_WINDOWEVENT_MINIMIZED: App::SetPaused(true); break;
        case SDL_WINDOWEVENT_SHOWN:
        case SDL_WINDOWEVENT_RESTORED: App::SetPaused(false); break;
        default: break;
    }
}

/// F11 or Alt and Enter, as everywhere on the desk.
bool SwitchesScreen(const SDL_KeyboardEvent& key) {
    if (key.keysym.sym != SDLK_F11 && !(key.keysym.sym == SDLK_RETURN && key.keysym.mod & KMOD_ALT)) return false;
    if (key.type == SDL_KEYDOWN && !key.repeat)
        SDL_SetWindowFullscreen(window, Is(SDL_WINDOW_FULLSCREEN) ? 0 : SDL_WINDOW_FULLSCREEN_DESKTOP);
    return true;
}

/// Control and V, or Shift and Insert: as if the player had typed what he has copied elsewhere. With letters that
/// aren't Latin the key counts that has a V on other keyboards.
void Paste(const SDL_Keysym& key) {
    bool isV = key.sym == SDLK_v || (key.sym > 0x7F && key.scancode == SDL_SCANCODE_V);
    bool wanted = (isV && key.mod & KMOD_CTRL) || (key.sym == SDLK_INSERT && key.mod & KMOD_SHIFT);
    char* copied = wanted ? SDL_GetClipboardText() : nullptr;
    if (copied) Input::TextTyped(copied);
    SDL_free(copied);
}

void SetIcon(const std::string& picture) {
    Pixels pixels = ReadPixels(picture);
    SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(pixels.bgra.data(), pixels.width, pixels.height, 32,
                                                           pixels.width * 4, SDL_PIXELFORMAT_BGRA32);
    SDL_SetWindowIcon(window, icon);
    SDL_FreeSurface(icon);
}

/// What a hand does after it has pressed or let go is for the next frame: when one hangs, a click would otherwise fall
/// where the mouse has gone since, and of two clicks one would be lost.
bool EndsFrame(const SDL_Event& event) {
    return event.type == SDL_FINGERDOWN || event.type == SDL_FINGERUP || event.type == SDL_MOUSEBUTTONDOWN ||
           event.type == SDL_MOUSEBUTTONUP;
}

}  // namespace

void Window::Open(const Options& options, bool hidden) {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");  // who comes back by a click on "Resume" clicks once
    if (hidden) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    if (SDL_Init(SDL_INIT_VIDEO) != 0) throw ProgramError(std::string("no screen: ") + SDL_GetError());
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    remembers = options.width == 0;
    if (remembers) desk.Read();
    SDL_Rect room;  // the screen may be smaller than the last one
    if (remembers && SDL_GetDisplayUsableBounds(0, &room) == 0) {
        desk.width = std::clamp(desk.width, kLeastWidth, std::max(kLeastWidth, room.w));
        desk.height = std::clamp(desk.height, kLeastHeight, std::max(kLeastHeight, room.h));
    }
    if (!remembers) desk = {options.width, options.height};
    Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    if (desk.fullScreen) flags |= SDL_WINDOW_FULLSCREEN_DESKTOP;
    if (desk.maximized) flags |= SDL_WINDOW_MAXIMIZED;
    window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, desk.width,
                              desk.height, flags);
    context = window ? SDL_GL_CreateContext(window) : nullptr;
    if (!context) throw ProgramError(std::string("no graphics: ") + SDL_GetError());
    int width = desk.width, height = desk.height;
    SDL_GL_GetDrawableSize(window, &width, &height);
    Renderer::Resize(width, height);
    if (!hidden) {
        SDL_SetWindowMinimumSize(window, kLeastWidth, kLeastHeight);
        SetIcon(options.icon);
    }
    Input::SetMouse(!hidden);
}

void Window::Close() {
    desk.fullScreen = Is(SDL_WINDOW_FULLSCREEN);
    desk.maximized = Is(SDL_WINDOW_MAXIMIZED);
    if (remembers) desk.Write();
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
    SDL_Quit();
}

void Window::ReadInput() {
    static bool keyWrites = true;  // one that repeats doesn't, nor does a Cyrillic one with Control
    SDL_Event event{};
    while (!EndsFrame(event) && SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT: App::Quit(); break;
            case SDL_WINDOWEVENT: ReadWindow(event.window); break;
            case SDL_FINGERDOWN:
                Input::FingerDown(static_cast<int>(event.tfinger.fingerId), ToPixels(event.tfinger));
                break;
            case SDL_FINGERMOTION:
                Input::FingerMoved(static_cast<int>(event.tfinger.fingerId), ToPixels(event.tfinger));
                break;
            case SDL_FINGERUP: Input::FingerUp(static_cast<int>(event.tfinger.fingerId)); break;
            case SDL_MOUSEMOTION: Input::MouseMoved(ToPixels(event.motion.x, event.motion.y)); break;
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP: ReadMouseButton(event.button); break;
            case SDL_MOUSEWHEEL: Input::WheelTurned(event.wheel.preciseY); break;
            case SDL_KEYDOWN:
            case SDL_KEYUP:
                keyWrites = !event.key.repeat && !(event.key.keysym.mod & KMOD_CTRL);
                if (SwitchesScreen(event.key) || event.key.repeat) break;
                if (event.type == SDL_KEYDOWN) Paste(event.key.keysym);
                if (auto key = kKeys.find(event.key.keysym.sym); key != kKeys.end())
                    Input::KeyChanged(key->second, event.type == SDL_KEYDOWN);
                break;
            case SDL_TEXTINPUT:
                if (keyWrites) Input::TextTyped(event.text.text);
                break;
            default: break;
        }
    }
}

void Window::Show(bool inStep) {
    static int interval = -1;
    if (std::exchange(interval, inStep) != interval) SDL_GL_SetSwapInterval(interval);
    SDL_GL_SwapWindow(window);
}

void Window::KeepPace(int framesPerSecond) {
    using namespace std::chrono;
    static steady_clock::time_point next;
    if (framesPerSecond == 0) return;
    std::this_thread::sleep_until(next);
    // A late picture doesn't make the following ones hurry.
    next = std::max(next, steady_clock::now() - 1ms) + nanoseconds(1s) / framesPerSecond;
}

/// On X the desktop is asked itself. SDL would stand still until the player comes to the window's workspace, and make a
/// maximised window small.
void Window::Raise() {
    constexpr long kByHand = 2;
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    if (SDL_GetWindowWMInfo(window, &system) && system.subsystem == SDL_SYSWM_X11) {
        Display* display = system.info.x11.display;
        XEvent wish{};
        wish.xclient.type = ClientMessage;
        wish.xclient.window = system.info.x11.window;
        wish.xclient.message_type = XInternAtom(display, "_NET_ACTIVE_WINDOW", False);
        wish.xclient.format = 32;
        wish.xclient.data.l[0] = kByHand;
        XSendEvent(display, DefaultRootWindow(display), False, SubstructureNotifyMask | SubstructureRedirectMask,
                   &wish);
        XFlush(display);
        return;
    }
    if (Is(SDL_WINDOW_MINIMIZED)) SDL_RestoreWindow(window);
    SDL_RaiseWindow(window);
}

std::string Window::Describe() {
    const char* system = SDL_GetCurrentVideoDriver();
    if (!system || !SDL_GL_GetCurrentContext()) return "none";
    return std::string(system) + ", " + reinterpret_cast<const char*>(glGetString(GL_RENDERER));
}

void Window::ShowCursor(bool visible) { SDL_ShowCursor(visible ? SDL_ENABLE : SDL_DISABLE); }

void Window::WaitForInput() {
    if (whileWaiting) whileWaiting();
    SDL_WaitEventTimeout(nullptr, 100);
}

}  // namespace engine

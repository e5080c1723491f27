#include "engine/App.h"

#include <SDL.h>

#include <csignal>
#include <filesystem>
#include <random>

#include "engine/Animator.h"
#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Input.h"
#include "engine/Layout.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/Physics.h"
#include "engine/Pointer.h"
#include "engine/Random.h"
#include "engine/Renderer.h"
#include "engine/Routine.h"
#include "engine/Scenes.h"
#include "engine/Script.h"
#include "engine/SoundDevice.h"
#include "engine/Tween.h"
#include "engine/Window.h"
#include "engine/World.h"

namespace engine {
namespace {

Options options;
std::string saveFolder;
bool focused = true, paused = false, quits = false, restarts = false, started = false;
int frameRate = 60;
volatile std::sig_atomic_t asked = 0;

/// What a frame consists of, between the loading of scenes and the disposal of what was destroyed.
constexpr void (*kPhases[])() = {
    MainThread::RunAnswers, Layout::UpdateAll, Pointer::RunFrame, Physics::RunSteps, World::RunFrameHooks,
    Routine::RunAll,        Repeater::RunAll,  Tween::RunAll,     Animator::RunAll,  World::RunLateFrameHooks,
};

void Start() {
    started = false;
    Random::Seed(options.seed);
    if (options.scene.empty()) {
        Scenes::Load(0);
    } else {
        Scenes::Load(options.scene);
    }
}

void RunByHand() {
    double last = Clock::SinceStart();
    while (!App::IsQuitting()) {
        Window::ReadInput();
        bool counts = !paused && !Scenes::IsLoading();  // else the next frame would have to make up for it
        double now = Clock::SinceStart();
        App::RunFrame(now - last);
        last = counts ? now : Clock::SinceStart();
        if (paused) {
            Window::WaitForInput();
        } else {
            Renderer::DrawFrame();
            Window::Show(frameRate);
        }
    }
}

}  // namespace

const Options& App::GetOptions() {
    return options;
}
bool App::HasFocus() {
    return focused;
}
bool App::IsPaused() {
    return paused;
}
void App::SetFrameRate(int framesPerSecond) {
    frameRate = framesPerSecond;
}
void App::Quit() {
    quits = true;
}
bool App::IsQuitting() {
    return quits || asked;
}
void App::Restart() {
    restarts = true;
}
const std::string& App::SaveFolder() {
    return saveFolder;
}

void App::SetFocus(bool on) {
    if (std::exchange(focused, on) != on) World::Tell([on](Component& component) { component.OnAppFocused(on); });
}

void App::SetPaused(bool on) {
    if (std::exchange(paused, on) == on) return;
    SoundDevice::SetPaused(on);
    World::Tell([on](Component& component) { component.OnAppPaused(on); });
}

void App::RunFrame(double seconds) {
    if (paused) return Clock::PassInBackground(seconds);
    if (std::exchange(restarts, false)) {
        Clear();
        Start();
    }
    Scenes::RunLoads();
    Clock::BeginFrame(seconds);
    World::StartNew();
    if (!std::exchange(started, true)) onStarted.Raise();
    for (auto* phase : kPhases) {
        phase();
        World::StartNew();
    }
    World::DisposeDestroyed();
    Layout::UpdateAll();
    SoundDevice::RunFrame(seconds);
    Input::EndFrame();
}

void App::Clear() {
    World::Clear();
    Scenes::Clear();
    Physics::Clear();
    SoundDevice::Clear();
    Routine::Clear();
    Repeater::Clear();
    Tween::Clear();
    MainThread::Clear();
    Content::Clear();
    Input::Clear();
    Pointer::Clear();
    Renderer::SetBlur(0);
    Clock::Reset();
    PerRunBase::ResetAll();
}

int App::Run(const Options& wanted) {
    options = wanted;
    saveFolder = options.saveFolder;
    if (saveFolder.empty()) {
        char* known = SDL_GetPrefPath("", "zandrel");
        saveFolder = known ? known : "save";
        SDL_free(known);
    }
    std::filesystem::create_directories(saveFolder);
    for (int signal : {SIGTERM, SIGINT}) std::signal(signal, [](int) { asked = 1; });

    bool byScript = !options.script.empty();
    if (byScript) {
        Clock::DriveByHand();
    } else if (options.seed == 0) {
        options.seed = std::random_device()();
    }
    Window::Open(options.width, options.height, byScript);
    Renderer::Resize(options.width, options.height);
    Renderer::Begin();
    SoundDevice::Begin(byScript);
    Start();
    int status = 0;
    if (byScript) {
        status = Script::Run(options.script);
    } else {
        RunByHand();
    }
    SetPaused(true);  // everybody may save
    World::Tell([](Component& component) { component.OnAppQuitting(); });
    Clear();
    SoundDevice::End();
    MainThread::End();
    Renderer::End();
    Window::Close();
    return status;
}

}  // namespace engine

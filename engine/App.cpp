#include "engine/App.h"

#include <SDL.h>
#include <malloc.h>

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
#include "engine/SoundDevice.h"
#include "engine/Tween.h"
#include "engine/Window.h"
#include "engine/World.h"

namespace engine {
namespace {

Options options;
std::string saveFolder;
std::string ownFolder;  // of a run that shall leave nothing behind
bool focused = true, paused = false, quits = false, restarts = false;
int frameRate = 60;
volatile std::sig_atomic_t asked = 0;

/// What a frame consists of, between the loading of scenes and the disposal of what was destroyed.
constexpr struct {
    const char* name;
    void (*run)();
} kPhases[] = {
    {"in an answer", MainThread::RunAnswers},
    {"in the layout", Layout::UpdateAll},
    {"in a touch", Pointer::RunFrame},
    {"in the physics", Physics::RunSteps},
    {"in OnFrame", World::RunFrameHooks},
    {"in a routine", Routine::RunAll},
    {"in a tween", Tween::RunAll},
    {"in a clip", Animator::RunAll},
    {"in OnLateFrame", World::RunLateFrameHooks},
};

void Start() {
    Random::Seed(options.seed);
    options.start ? options.start() : void(Scenes::Load(0));
}

/// The same stage for every run without hands: it repeats on any machine, at any time, and touches no player's save.
void SetStage() {
    constexpr double kDate = 1770026400;  // 2026-02-02 10:00
    setenv("TZ", "UTC", 1);
    tzset();
    Clock::DriveByHand();
    Clock::SetDeviceTime(kDate);
    if (options.language.empty()) options.language = "en";
    if (options.width == 0) options.width = 1280, options.height = 720;
    if (options.saveFolder.empty()) {
        std::string folder = std::filesystem::temp_directory_path() / (options.title + "-XXXXXX");
        if (!mkdtemp(folder.data())) throw ProgramError("no folder to save in: " + folder);
        saveFolder = ownFolder = folder;
    }
}

/// The machine has slept: for everybody that was a stay in the background.
void WakeUp() {
    bool hadFocus = App::HasFocus();
    App::SetFocus(false);
    App::SetPaused(true);
    App::SetPaused(false);
    App::SetFocus(hadFocus);
}

void PlayByHand() {
    double last = Clock::SinceStart();
    while (!App::IsQuitting()) {
        Window::ReadInput();
        bool counts = !paused && !Scenes::IsLoading();  // else the next frame would have to make up for it
        double now = Clock::SinceStart();
        App::RunFrame(options.frameSeconds > 0 ? options.frameSeconds : now - last);
        last = counts ? now : Clock::SinceStart();
        if (paused) {
            Window::WaitForInput();
        } else {
            if (Renderer::DrawFrame()) Window::Show(frameRate > 0);
            Window::KeepPace(frameRate);
        }
    }
}

}  // namespace

const Options& App::GetOptions() { return options; }
bool App::HasFocus() { return focused; }
void App::SetFrameRate(int framesPerSecond) { frameRate = framesPerSecond; }
void App::Quit() { quits = true; }
bool App::IsQuitting() { return quits || asked; }
void App::Restart() { restarts = true; }
const std::string& App::SaveFolder() { return saveFolder; }
std::string App::PlayersFolder(const std::string& program) {
    char* known = SDL_GetPrefPath("", program.c_str());
    std::string folder = known ? known : "save";
    SDL_free(known);
    return folder;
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
    constexpr double kAsleep = 10;  // no frame takes so long
    if (seconds > kAsleep && !paused) WakeUp();
    if (paused) return Clock::PassInBackground(seconds);
    if (std::exchange(restarts, false)) {
        Clear();
        Start();
    }
    Scenes::RunLoads();
    Clock::BeginFrame(seconds);
    World::StartNew();
    for (auto& phase : kPhases) {
        Log::Guard(phase.name, phase.run);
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
    Tween::Clear();
    MainThread::Clear();
    Content::Clear();
    Input::Clear();
    Pointer::Clear();
    Renderer::SetBlur(0);
    Clock::Reset();
    PerRunBase::ResetAll();
}

void App::Close() {
    SetPaused(true);
    World::Tell([](Component& component) { component.OnAppQuitting(); });
    Clear();
}

int App::Run(const Options& wanted) {
    // What a frame gives back is needed by the next one: handing it to the system between them costs jolts.
    constexpr int kKept = 128 << 20;
    mallopt(M_TRIM_THRESHOLD, kKept);
    mallopt(M_MMAP_THRESHOLD, kKept / 2);
    options = wanted;
    saveFolder = options.saveFolder;
    bool withoutHands = static_cast<bool>(options.play);
    if (withoutHands) {
        SetStage();
    } else if (options.seed == 0) {
        options.seed = std::random_device()();
    }
    std::error_code error;  // who can't save hears of it in the game
    std::filesystem::create_directories(saveFolder, error);
    for (int signal : {SIGTERM, SIGINT, SIGHUP}) std::signal(signal, [](int) { asked = 1; });

    Window::Open(options, withoutHands);
    Renderer::Begin(withoutHands);
    SoundDevice::Begin(withoutHands);
    Start();
    int status = 0;
    if (withoutHands) {
        status = options.play();
    } else {
        PlayByHand();
    }
    Close();
    MainThread::End();  // its threads hand sounds to the device
    SoundDevice::End();
    Renderer::End();
    Window::Close();
    if (!ownFolder.empty()) std::filesystem::remove_all(ownFolder);
    return withoutHands && asked ? 1 : status;
}

}  // namespace engine

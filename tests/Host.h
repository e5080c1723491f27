#pragma once

#include <filesystem>
#include <fstream>

#include "engine/App.h"
#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SoundDevice.h"
#include "engine/World.h"

/// Whatever zone and language the machine has, the tests count in UTC and read English.
inline const int sameEverywhere = setenv("TZ", "UTC", 1) + setenv("LANGUAGE", "en", 1);

/// The program without a window, stepped by hand, and empty again afterwards.
class Host {
public:
    Host() {
        engine::Clock::DriveByHand();
        engine::Clock::Reset();
        engine::App::SetPaused(false);
    }
    ~Host() { engine::App::Clear(); }

    void Frame(double seconds = 1 / 120.0) { engine::App::RunFrame(seconds); }
    void Run(double seconds) {
        for (int i = 0; i < seconds * 120; i++) Frame();
    }
};

/// For tests that hear what the game plays; it has to be there before the game begins.
struct Loudspeaker {
    Loudspeaker() { engine::SoundDevice::Begin(true); }
    ~Loudspeaker() { engine::SoundDevice::End(); }

    /// The names of all sounds that play now.
    static std::string Heard() {
        std::string names;
        for (engine::Ref<engine::AudioSource> each : engine::World::FindAll<engine::AudioSource>()) {
            if (each->IsPlaying()) names += (names.empty() ? "" : " ") + each->sound->Name();
        }
        return names;
    }
};

/// A content folder of its own for each test.
struct FolderTest : testing::Test {
    Host host;
    std::string before = engine::Content::Folder();
    std::string folder = std::filesystem::temp_directory_path() / ("content-test-" + std::to_string(getpid()));

    FolderTest() {
        engine::Content::Clear();
        engine::Content::SetFolder(folder);
    }
    ~FolderTest() override {
        engine::World::Clear();
        engine::Content::Clear();
        engine::Content::SetFolder(before);
        std::filesystem::remove_all(folder);
    }
    void Write(const std::string& path, const std::string& text) {
        std::filesystem::create_directories(std::filesystem::path(folder + "/" + path).parent_path());
        std::ofstream(folder + "/" + path + ".json") << text;
    }
};

#include <gtest/gtest.h>
#include <vorbis/vorbisfile.h>

#include <filesystem>
#include <fstream>

#include "engine/SoundDevice.h"
#include "engine/engine.h"
#include "tests/Host.h"

using namespace engine;

namespace {

const int noRealCard = setenv("ALSOFT_DRIVERS", "null", 1);  // a card that takes everything and plays nothing

struct SoundTest : testing::Test {
    Host host;
    explicit SoundTest(bool silent = true) { SoundDevice::Begin(silent); }
    ~SoundTest() override { SoundDevice::End(); }

    Ref<AudioSource> Play(const std::string& name, bool loop = false) {
        Ref<AudioSource> source = World::Create(name)->Add<AudioSource>();
        source->sound = Sound::Named(name);
        source->loop = loop;
        source->Play();
        return source;
    }
};

TEST_F(SoundTest, ASoundEndsAfterItsTimeAndALoopGoesOn) {
    Ref<AudioSource> once = Play("victory"), fast = Play("explosion"), loop = Play("select", true);
    fast->pitch = 2;
    EXPECT_FALSE(Sound::Named("no such sound"));
    float seconds = once->sound->Seconds(), half = fast->sound->Seconds() / 2;
    ASSERT_GT(seconds, half + 0.1f);
    host.Run(half - 0.05);
    EXPECT_TRUE(fast->IsPlaying());
    host.Run(0.1);
    EXPECT_FALSE(fast->IsPlaying());
    host.Run(seconds - half - 0.1);
    EXPECT_TRUE(once->IsPlaying());
    host.Run(0.1);
    EXPECT_FALSE(once->IsPlaying());
    EXPECT_TRUE(loop->IsPlaying());
    loop->object->SetActive(false);
    EXPECT_FALSE(loop->IsPlaying());
}

TEST_F(SoundTest, APausedSoundGoesOnWhereItWas) {
    Ref<AudioSource> source = Play("victory");
    host.Run(1);
    source->Play();  // it does
    EXPECT_NEAR(source->Place(), 1, 0.05);
    source->Pause();
    host.Run(10);
    EXPECT_FALSE(source->IsPlaying());
    EXPECT_NEAR(source->Place(), 1, 0.05);
    source->Play();
    host.Run(1);
    EXPECT_NEAR(source->Place(), 2, 0.05);
    source->muted = true;
    host.Run(0.5);
    EXPECT_NEAR(source->Place(), 2.5, 0.05);
}

TEST_F(SoundTest, TheOldestOfTooManyGivesWay) {
    std::vector<Ref<AudioSource>> shots, loops;
    for (int i = 0; i < 8; i++) {
        loops.push_back(Play("victory", true));
        shots.push_back(Play("bazooka_explosion"));
        host.Run(0.04);
    }
    auto playing = [](const std::vector<Ref<AudioSource>>& all) {
        std::string now;
        for (Ref<AudioSource> source : all) now += source->IsPlaying() ? '+' : '.';
        return now;
    };
    EXPECT_EQ(playing(shots), "....++++");
    EXPECT_EQ(playing(loops), "++++++++");

    Ref<AudioSource> first = Play("shotgun"), same = Play("shotgun");  // at once: they are heard as one
    EXPECT_TRUE(first->IsPlaying());
    EXPECT_FALSE(same->IsPlaying());

    shots.clear();
    for (const char* name : {"cannon", "explosion", "thunderclap", "ghost", "prism", "bazooka_explosion", "revolver"}) {
        for (int i = 0; i < 4; i++) {
            shots.push_back(Play(name));
            Clock::BeginFrame(0.04);  // no sound ends meanwhile
        }
    }
    EXPECT_EQ(playing(shots), "....++++++++++++++++++++++++");
}

TEST_F(SoundTest, OneTuneAtATimeAndTheMusicStepsBack) {
    Ref<AudioSource> music = Play("music_menu", true);
    host.Run(0.5);
    EXPECT_EQ(SoundDevice::MusicLevel(), 1);
    Ref<AudioSource> medal = Play("medal");
    host.Run(0.3);
    Ref<AudioSource> crown = Play("crown");
    EXPECT_FALSE(medal->IsPlaying());
    EXPECT_TRUE(crown->IsPlaying());
    host.Run(0.3);
    EXPECT_NEAR(SoundDevice::MusicLevel(), 0.4, 0.02);  // 8 dB less
    host.Run(crown->sound->Seconds() + 2);
    EXPECT_NEAR(SoundDevice::MusicLevel(), 1, 0.02);
    EXPECT_TRUE(music->IsPlaying());
}

struct SoundCardTest : SoundTest {
    SoundCardTest() : SoundTest(false) {}

    /// Whether it is heard within two seconds, which pass on the card's own clock.
    bool IsHeard(Ref<AudioSource> source) {
        for (int i = 0; i < 200 && source->Place() == 0; i++) {
            host.Frame();
            usleep(10000);
        }
        return source->Place() > 0;
    }
};

TEST_F(SoundCardTest, SamplesComeFromAnotherThreadAlsoAfterARestartThatDroppedThem) {
    EXPECT_TRUE(IsHeard(Play("click", true)));
    Play("music_menu", true);
    MainThread::Clear();
    SoundDevice::Clear();
    EXPECT_TRUE(IsHeard(Play("music_menu", true)));
}

// --- the files that the build makes

/// The first channel of a file.
std::vector<int> Read(const std::string& file) {
    OggVorbis_File ogg;
    if (ov_fopen(file.c_str(), &ogg) != 0) return {};
    int channels = ov_info(&ogg, -1)->channels, section;
    std::vector<int16_t> samples(static_cast<size_t>(ov_pcm_total(&ogg, -1) * channels));
    auto* bytes = reinterpret_cast<char*>(samples.data());
    int size = static_cast<int>(samples.size() * 2);
    for (long read; size > 0 && (read = ov_read(&ogg, bytes, size, 0, 2, 1, &section)) > 0; size -= read) bytes += read;
    ov_clear(&ogg);
    std::vector<int> first;
    for (size_t i = 0; i < samples.size(); i += static_cast<size_t>(channels)) first.push_back(samples[i]);
    return first;
}

/// Within a hundredth of a second.
int LargestStep(const std::vector<int>& samples, size_t from) {
    int most = 1;
    for (size_t i = from + 1; i < from + 400; i++) most = std::max(most, std::abs(samples[i] - samples[i - 1]));
    return most;
}

TEST(SoundFiles, NoneIsEmptyOrClicksAndLoopsHaveNoSeam) {
    int files = 0;
    for (auto& entry : std::filesystem::directory_iterator(Content::MadeFolder() + "/sounds")) {
        if (entry.path().extension() != ".ogg") continue;
        files++;
        std::string name = entry.path().stem();
        std::vector<int> samples = Read(entry.path());
        ASSERT_GT(samples.size(), 400u) << name;
        EXPECT_GT(*std::max_element(samples.begin(), samples.end()), 8000) << name;
        int last = std::abs(samples.back()), seam = std::abs(samples.front() - samples.back());
        if (name.ends_with("_loop") || name.starts_with("music_")) {
            EXPECT_LT(seam, 1.2 * std::max(LargestStep(samples, 0), LargestStep(samples, samples.size() - 400)))
                << name;
        } else {
            EXPECT_LT(last, 500) << name;
        }
    }
    EXPECT_GT(files, 250);
}

/// Makes the sounds of a small folder and returns what the tool says.
struct RenderTest : testing::Test {
    std::string folder = std::filesystem::temp_directory_path() / ("sounds-test-" + std::to_string(getpid()));
    RenderTest() {
        std::filesystem::create_directories(folder);
        Write("parts",
              R"({"materials": {"tin": [[1, 1, 0.1]]}, "parts": {"tick": [{"wave": "white", "env": [0.001, 0.02]}]}})");
    }
    ~RenderTest() override { std::filesystem::remove_all(folder); }

    void Write(const std::string& name, const std::string& text) {
        std::ofstream(folder + "/" + name + ".json") << text;
    }
    std::string Make() {
        std::string tool = Content::MadeFolder() + "/../tools/render-sounds";
        std::string says = folder + "/says";
        std::system((tool + " " + folder + " " + folder + "/made > " + says + " 2>&1").c_str());
        std::ifstream file(says);
        return {std::istreambuf_iterator<char>(file), {}};
    }
};

TEST_F(RenderTest, MakesOnlyWhatHasChanged) {
    Write("a",
          R"({"sounds": {"one": {"layers": [{"use": "tick"}]}, "two": {"variants": 2, "layers": [{"freq": 300}]}}})");
    EXPECT_EQ(Make(), "2 of 2 sounds made\n");
    EXPECT_EQ(Make(), "0 of 2 sounds made\n");
    Write("a", R"({"sounds": {"one": {"layers": [{"use": "tick"}]}, "two": {"layers": [{"freq": 301}]}}})");
    EXPECT_EQ(Make(), "1 of 2 sounds made\n");
    EXPECT_FALSE(std::filesystem::exists(folder + "/made/two_2.ogg"));
    std::filesystem::remove(folder + "/made/one.ogg");
    EXPECT_EQ(Make(), "1 of 2 sounds made\n");
}

TEST_F(RenderTest, MisspeltWordsAreReportedWithTheirPlace) {
    std::pair<const char*, const char*> cases[] = {
        {R"({"wawe": "sine"})", "unknown word wawe"},
        {R"({"wave": "sinus"})", "unknown wave sinus"},
        {R"({"use": "tock"})", "unknown part tock"},
        {R"({"wave": "modes", "modes": "lead"})", "unknown material lead"},
        {R"({"freq": "H4"})", "not a note: H4"},
        {R"({"env": [1, 2, 3, 4, 5]})", "expected up to 4 numbers"},
    };
    for (auto& [layer, message] : cases) {
        Write("a", std::string("{\"sounds\": {\n\"one\": {\"layers\": [") + layer + "]}}}");
        EXPECT_EQ(Make(), "a.json:2: " + std::string(message) + "\n");
    }
}

}  // namespace

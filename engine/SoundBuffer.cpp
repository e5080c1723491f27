#include "engine/SoundBuffer.h"

#include <AL/al.h>
#include <vorbis/vorbisfile.h>

#include <memory>
#include <utility>
#include <vector>

#include "engine/Log.h"
#include "engine/MainThread.h"

namespace engine {
namespace {

constexpr int kRate = 44100;
constexpr float kShort = 1.3f;  // seconds: a shot is read within a millisecond or two and heard in its own frame

struct Samples {
    std::vector<int16_t> data;
    int channels = 1;
};

Samples Decode(const std::string& path) {
    Samples samples;
    OggVorbis_File file;
    if (ov_fopen(path.c_str(), &file) != 0) {
        Log::Error("can't read " + path);
        return samples;
    }
    samples.channels = ov_info(&file, -1)->channels;
    samples.data.resize(static_cast<size_t>(ov_pcm_total(&file, -1) * samples.channels));
    auto* bytes = reinterpret_cast<char*>(samples.data.data());
    int size = static_cast<int>(samples.data.size() * sizeof(int16_t)), section;
    for (long read; size > 0 && (read = ov_read(&file, bytes, size, 0, 2, 1, &section)) > 0; size -= read)
        bytes += read;
    ov_clear(&file);
    return samples;
}

/// What OpenAL has been given, until somebody takes it.
struct Made {
    unsigned id = 0;
    Made(int format, const void* data, size_t bytes, int rate) {
        alGenBuffers(1, &id);
        alBufferData(id, format, data, static_cast<int>(bytes), rate);
    }
    explicit Made(const Samples& samples)
        : Made(samples.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data.data(),
               samples.data.size() * sizeof(int16_t), kRate) {}
    ~Made() {
        if (id) alDeleteBuffers(1, &id);
    }
    Made(const Made&) = delete;
    Made& operator=(const Made&) = delete;
    unsigned Take() { return std::exchange(id, 0); }
};

}  // namespace

void SoundBuffer::Load(const std::string& path, float seconds) {
    if (id || loading) return;
    if (silent) {
        constexpr int kSilentRate = 8000;
        constexpr uint8_t kZero = 128;
        std::vector<uint8_t> silence(static_cast<size_t>(seconds * kSilentRate), kZero);
        id = Made(AL_FORMAT_MONO8, silence.data(), silence.size(), kSilentRate).Take();
        return;
    }
    if (seconds < kShort) return (void)(id = Made(Decode(path)).Take());
    loading = true;
    // A tune has 15 MB: the copy, too, is made over there.
    MainThread::Work([this, path]() -> MainThread::Answer {
        auto made = std::make_shared<Made>(Decode(path));
        return [this, made] {
            if (std::exchange(loading, false)) id = made->Take();  // else nobody wants it any more
        };
    });
}

void SoundBuffer::Unload() {
    if (id) alDeleteBuffers(1, &id);
    id = 0;
    loading = false;
}

}  // namespace engine

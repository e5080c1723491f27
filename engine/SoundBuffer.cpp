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

template <class Sample>
unsigned Make(int format, const std::vector<Sample>& data) {
    unsigned id;
    alGenBuffers(1, &id);
    alBufferData(id, format, data.data(), static_cast<int>(data.size() * sizeof(Sample)), kRate);
    return id;
}
unsigned Make(const Samples& samples) {
    return Make(samples.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data);
}

}  // namespace

void SoundBuffer::Load(const std::string& path, float seconds) {
    if (id || loading) return;
    if (silent) {
        constexpr uint8_t kZero = 128;
        id = Make(AL_FORMAT_MONO8, std::vector<uint8_t>(static_cast<size_t>(seconds * kRate), kZero));
        return;
    }
    if (seconds < kShort) return (void)(id = Make(Decode(path)));
    loading = true;
    MainThread::Work([this, path]() -> MainThread::Answer {
        auto samples = std::make_shared<Samples>(Decode(path));
        return [this, samples] {
            if (!std::exchange(loading, false)) return;  // nobody wants it any more
            id = Make(*samples);
        };
    });
}

void SoundBuffer::Unload() {
    if (id) alDeleteBuffers(1, &id);
    id = 0;
    loading = false;
}

}  // namespace engine

#include "Rendering.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "Studio.h"

namespace {

constexpr double kPeak = -3;                          // dB
constexpr double kFadeIn = 0.0003, kFadeOut = 0.008;  // no click at the ends

/// What rings on past the end of a loop is heard at its beginning.
void FoldTail(Samples& track, size_t length) {
    track.resize(std::max(track.size(), length));
    for (size_t i = length; i < track.size(); i++) track[i % length] += track[i];
    track.resize(length);
}

/// Steady noise has no beginning, so the end of its loop fades into it.
void Blend(Samples& track, size_t length, size_t over) {
    if (track.size() < length + over) throw std::runtime_error("layers too short for loop + blend");
    for (size_t i = 0; i < over; i++) {
        double angle = static_cast<double>(i) / static_cast<double>(over) * kPi / 2;
        track[i] = track[i] * std::sin(angle) + track[length + i] * std::cos(angle);
    }
    track.resize(length);
}

/// Echo, room and overdrive. A loop goes through twice, so that they ring already when it begins.
Samples AddEffects(const Recipe& recipe, const Samples& dry, const Samples& wet, int channel, int rounds) {
    Reverb room(recipe.reverb.seconds, recipe.reverb.dullness, channel);
    Delay delay(SampleCount(recipe.echo.seconds * (1 + 0.04 * channel)));
    Filter rumble(25, 0.7);
    Samples out(dry.size());
    for (int round = 0; round < rounds; round++) {
        for (size_t i = 0; i < dry.size(); i++) {
            double echo = delay.Read() * recipe.echo.amount;
            delay.Write(wet[i] + delay.Read() * recipe.echo.feedback);
            double sample = dry[i] + echo;
            if (recipe.reverb.amount > 0) sample += room.Run(wet[i] + echo) * recipe.reverb.amount;
            if (recipe.drive > 0) sample = std::tanh(sample * recipe.drive) / recipe.drive;
            rumble.Run(sample);
            out[i] = rumble.High();
        }
    }
    return out;
}

/// That of the louder channel.
double LevelAt(const Rendering& sound, size_t i) {
    double level = std::abs(sound.samples[0][i]);
    return sound.channels == 1 ? level : std::max(level, std::abs(sound.samples[1][i]));
}

double PeakOf(const Rendering& sound) {
    double peak = 1e-9;
    for (size_t i = 0; i < sound.samples[0].size(); i++) peak = std::max(peak, LevelAt(sound, i));
    return peak;
}

/// Cuts silence off both ends.
void Trim(Rendering& sound, double peak) {
    size_t first = 0, end = sound.samples[0].size();
    while (first < end && LevelAt(sound, first) < peak * 0.002) first++;
    while (first < end && LevelAt(sound, end - 1) < peak * 0.0012) end--;
    auto in = static_cast<double>(std::min((end - first) / 4, SampleCount(kFadeIn))),
         out = static_cast<double>(std::min((end - first) / 3, SampleCount(kFadeOut)));
    for (int c = 0; c < sound.channels; c++) {
        Samples heard;
        for (size_t i = first; i < end; i++) {
            double begun = static_cast<double>(i - first) / in, left = static_cast<double>(end - 1 - i) / out;
            heard.push_back(sound.samples[c][i] * std::min({1.0, begun, left}));
        }
        sound.samples[c] = heard;
    }
}

}  // namespace

Rendering Render(const Recipe& recipe, int variant, const Palette& palette) {
    std::string name = recipe.FileName(variant);
    name.resize(name.rfind('.'));
    bool scale = !recipe.scale.empty();
    Studio studio(palette, recipe, HashOf(name) + static_cast<uint64_t>(scale ? 1 : variant) * 7919);
    double loop = recipe.loop;
    if (recipe.song) loop = studio.Play(*recipe.song);
    studio.Play(recipe.layers, scale ? recipe.scale[static_cast<size_t>(variant - 1)] : 0);

    Rendering sound;
    sound.channels = studio.channels;
    size_t length = SampleCount(loop);
    bool round = loop > 0 && recipe.blend == 0;
    bool rings = recipe.reverb.amount > 0 || recipe.echo.amount > 0;
    size_t tail = loop > 0 ? 0 : SampleCount(recipe.tail.value_or(rings ? 1.5 : 0));
    for (int c = 0; c < sound.channels; c++) {
        Samples &dry = studio.dry[c], &wet = studio.wet[c];
        for (Samples* track : {&dry, &wet}) {
            track->resize(track->size() + tail);
            if (round) FoldTail(*track, length);
        }
        sound.samples[c] = AddEffects(recipe, dry, wet, c, round ? 2 : 1);
        if (recipe.blend > 0) Blend(sound.samples[c], length, SampleCount(recipe.blend));
    }
    double peak = PeakOf(sound);
    if (loop == 0) Trim(sound, peak);
    for (Samples& track : sound.samples) {
        for (double& sample : track) sample *= FromDecibels(kPeak) / peak;
    }
    return sound;
}

double Rendering::Loudness() const {
    Samples power(samples[0].size() + 1);  // summed up, for a window that slides
    for (int c = 0; c < channels; c++) {
        Filter presence(1500, 0.7), rumble(90, 0.7);
        double sum = 0;
        for (size_t i = 0; i < samples[c].size(); i++) {
            presence.Run(samples[c][i]);
            rumble.Run(samples[c][i] + 0.58 * presence.High());
            sum += rumble.High() * rumble.High() / channels;
            power[i + 1] += sum;
        }
    }
    size_t window = SampleCount(0.15);
    double most = 1e-9;
    for (size_t i = 0; i + 1 < power.size(); i += 64) {
        most = std::max(most, power[std::min(i + window, power.size() - 1)] - power[i]);
    }
    return 10 * std::log10(most / static_cast<double>(window));
}

#include "Studio.h"

#include <algorithm>
#include <cmath>

#include "Voice.h"

Studio::Studio(const Palette& palette, const Recipe& recipe, uint64_t seed)
    : channels(recipe.Channels()), palette(palette), dice(seed), vary(recipe.vary) {}

void Studio::Play(const std::vector<Layer>& layers, double hertz) {
    Cue cue;
    cue.hertz = hertz;
    for (const Layer& layer : layers) Play(layer, cue);
}

void Studio::Play(const Layer& layer, Cue cue) {
    cue.time += layer.at * (1 + vary * dice.Both());
    cue.gain *= layer.gain;
    cue.pitch += layer.pitch;
    cue.pan += layer.pan;
    cue.send *= layer.send;
    if (layer.note) cue.hertz = *layer.note;
    if (layer.tune.empty()) return Repeat(layer, cue);
    for (const Note& note : layer.tune) {
        for (double key : note.keys.empty() ? std::vector<double>{0} : note.keys) {
            Cue next = cue;
            next.time += note.beat;
            next.length = note.length;
            next.gain *= note.force;
            if (key > 0) next.hertz = HertzOf(key);
            Repeat(layer, next);
        }
    }
}

void Studio::Repeat(const Layer& layer, const Cue& cue) {
    const auto& repeat = layer.repeat;
    if (repeat.times == 0) return PlayOnce(layer, cue);
    for (int i = 0; i < repeat.times; i++) {
        Cue next = cue;
        next.time = std::max(0.0, next.time + i * repeat.apart + layer.scatter.seconds * dice.Both());
        next.gain *= std::pow(repeat.gain, i);
        next.pitch += i * repeat.pitch + layer.scatter.pitch * dice.Both();
        if (!layer.pick.empty()) next.hertz = layer.pick[dice.Next() % layer.pick.size()];
        PlayOnce(layer, next);
    }
}

void Studio::PlayOnce(const Layer& layer, const Cue& cue) {
    if (!layer.use.empty()) {
        for (const Layer& inner : palette.parts.at(layer.use)) Play(inner, cue);
        return;
    }
    double voices = layer.unison.voices;
    if (voices == 0) return Sound(layer, cue);
    for (int i = 0; i < voices; i++) {  // detuned copies, spread to both sides
        Cue next = cue;
        double side = voices > 1 ? 2 * i / (voices - 1) - 1 : 0;
        next.pitch += side * layer.unison.cents / 100;
        next.pan += 0.6 * side;
        next.gain /= std::sqrt(voices);
        Sound(layer, next);
    }
}

// --- music

double Studio::Play(const Song& song) {
    double beat = 0;
    for (const Song::Section& section : song.sections) {
        for (const Song::Track& track : section.tracks) PlayTrack(song, track, beat);
        beat += section.beats;
    }
    return beat * 60 / song.bpm;
}

void Studio::PlayTrack(const Song& song, const Song::Track& track, double firstBeat) {
    double beatTime = 60 / song.bpm;
    auto swung = [&](double beat) {  // swing delays what falls between the beats
        double whole = std::floor(beat + 1e-9), rest = beat - whole, half = 0.5 + song.swing;
        return whole + (rest < 0.5 ? rest * 2 * half : half + (rest - 0.5) * 2 * (1 - half));
    };
    const Layer& layer = track.layer;
    for (const Note& note : track.notes) {
        double time = (firstBeat + swung(note.beat)) * beatTime + layer.human * dice.Unit();
        size_t voices = std::max<size_t>(1, note.keys.size());
        for (size_t i = 0; i < voices; i++) {
            Cue cue;
            cue.time = time + layer.strum * static_cast<double>(i);
            cue.hertz = note.keys.empty() ? 0 : HertzOf(note.keys[i]);
            cue.length = note.length * beatTime * layer.legato;
            cue.gain = note.force * (1 + 0.1 * dice.Both()) / std::sqrt(static_cast<double>(voices));
            Play(layer, cue);
        }
    }
}

// --- one voice

void Studio::Sound(const Layer& layer, const Cue& cue) {
    Voice voice(layer, cue.hertz, cue.pitch, cue.length, vary, dice);
    size_t start = SampleCount(cue.time), count = voice.Length();
    double gains[2] = {cue.gain, cue.gain};
    for (int c = 0; c < channels; c++) {
        for (Samples* track : {&dry[c], &wet[c]}) track->resize(std::max(track->size(), start + count));
        if (channels == 2) gains[c] *= std::sqrt(std::clamp(0.5 + (c == 0 ? -cue.pan : cue.pan) / 2, 0.0, 1.0) * 2);
    }
    for (size_t i = start; i < start + count; i++) {
        double sample = voice.Next();
        for (int c = 0; c < channels; c++) {
            dry[c][i] += sample * gains[c];
            wet[c][i] += sample * gains[c] * cue.send;
        }
    }
}

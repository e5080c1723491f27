#pragma once

#include "Recipe.h"

/// Plays the layers of a sound or a piece of music into tracks.
class Studio {
public:
    Studio(const Palette& palette, const Recipe& recipe, uint64_t seed);

    /// All layers; `hertz` is the note that they are given, 0 for none.
    void Play(const std::vector<Layer>& layers, double hertz);
    /// Returns how many seconds the music lasts.
    double Play(const Song& song);

    int channels;
    Samples dry[2], wet[2];  ///< what is heard itself, and what reaches echo and reverb

private:
    /// What a layer inherits from the one that plays it.
    struct Cue {
        double time = 0, hertz = 0, pitch = 0, length = 0, gain = 1, pan = 0, send = 1;
    };
    void Play(const Layer& layer, Cue cue);
    void Repeat(const Layer& layer, const Cue& cue);
    void PlayOnce(const Layer& layer, const Cue& cue);
    void Sound(const Layer& layer, const Cue& cue);
    void PlayTrack(const Song& song, const Song::Track& track, double firstBeat);

    const Palette& palette;
    Dice dice;
    double vary;
};

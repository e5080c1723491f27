#pragma once

#include <string>

#include "Recipe.h"

/// A finished sound.
struct Rendering {
    int channels = 1;
    Samples samples[2];

    double Seconds() const { return static_cast<double>(samples[0].size()) / kRate; }
    /// Of its loudest 0.15 s, weighted roughly as ears do, in dB.
    double Loudness() const;
    /// As Ogg Vorbis; the same samples always give the same bytes.
    void Write(const std::string& file) const;
};

/// Plays a recipe, adds echo and room, closes loops and brings the peak to -3 dB. Variants count from 1.
Rendering Render(const Recipe& recipe, int variant, const Palette& palette);

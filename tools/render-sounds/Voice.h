#pragma once

#include "Oscillator.h"

/// One layer sounding once: an oscillator, its filters and its envelope, sample by sample.
class Voice {
public:
    /// `hertz` is the note that the layer is given, 0 for none; `length` how long it is held. Variants differ by
    /// `vary`.
    Voice(const Layer& layer, double hertz, double pitch, double length, double vary, Dice& dice);

    size_t Length() const { return SampleCount(envelope.Length()); }
    double Next();

private:
    void Move(double seconds);
    double Filtered(double sample);
    double Shaped(double sample, double seconds);

    const Layer& layer;
    double hertz, bright = 1, gain;
    Envelope envelope;
    Oscillator oscillator;
    Filter low, high, band;
    size_t played = 0;
    double now = 0, level = 1, tremolo = 0, tremoloPhase = 0;
};

#include "Voice.h"

#include <algorithm>
#include <cmath>

Voice::Voice(const Layer& layer, double note, double pitch, double length, double vary, Dice& dice)
    : layer(layer),
      hertz((layer.freq ? *layer.freq : (note > 0 ? note : 440) * layer.ratio) * Semitones(pitch) *
            (1 + vary * dice.Both())),
      envelope(layer.envelope),
      oscillator(layer, dice) {
    double stretch = 1 + 2 * vary * dice.Both();
    bright = 1 + 2 * vary * dice.Both();
    if (layer.unison.voices > 0) oscillator.ShiftPhase();
    if (layer.wave == Wave::Modes) oscillator.Strike(layer.modes, hertz, stretch * layer.ring, vary);
    if (layer.wave == Wave::Pluck) oscillator.Pluck(hertz, layer.bright, layer.ring);

    envelope.attack = std::max(0.0005, envelope.attack);
    envelope.decay *= stretch;
    if (envelope.release > 0) envelope.release = std::max(0.003, envelope.release);
    envelope.held = layer.hold ? *layer.hold : length > 0 ? length : envelope.attack + envelope.decay;
    gain = 1 + 3 * vary * dice.Both();
}

double Voice::Next() {
    double seconds = static_cast<double>(played) / kRate;
    if (played % 8 == 0) Move(seconds);
    played++;
    return Shaped(Filtered(oscillator.Next(now)), seconds) * gain;
}

/// Slow things are worked out every eighth sample.
void Voice::Move(double seconds) {
    double pitch = layer.slide.At(seconds) + layer.drop.pitch * std::exp(-seconds / layer.drop.seconds);
    double sung = seconds - layer.vibrato.delay;
    if (layer.vibrato.pitch != 0 && sung > 0) {
        pitch += layer.vibrato.pitch * std::sin(2 * kPi * layer.vibrato.hertz * sung) * std::min(1.0, sung * 5);
    }
    now = std::min(hertz * Semitones(pitch), 18000.0);
    oscillator.width = layer.width.At(seconds);
    oscillator.depth = layer.fm > 0 ? layer.depth.At(seconds) : 0;
    level = layer.level.At(seconds);
    if (layer.low) low.Set(layer.low->At(seconds) * bright, layer.q);
    if (layer.high) high.Set(layer.high->At(seconds) * bright, 0.7);
    if (layer.band) band.Set(layer.band->At(seconds) * bright, std::max(layer.q, 0.5));
    if (layer.tremolo) tremolo = layer.tremolo->At(seconds);
}

double Voice::Filtered(double sample) {
    if (layer.band) {
        band.Run(sample);
        sample = band.Band();
    }
    if (layer.low) {
        low.Run(sample);
        sample = low.Low();
    }
    if (layer.high) {
        high.Run(sample);
        sample = high.High();
    }
    return sample;
}

double Voice::Shaped(double sample, double seconds) {
    sample *= envelope.At(seconds) * level;
    if (tremolo > 0) {
        tremoloPhase += tremolo / kRate;
        sample *= 1 - layer.tremoloDepth * (0.5 - 0.5 * std::cos(2 * kPi * tremoloPhase));
    }
    if (layer.drive > 0) sample = std::tanh(sample * (1 + layer.drive)) / std::tanh(1 + layer.drive);
    return sample;
}

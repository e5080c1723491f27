#pragma once

#include <array>

#include "Recipe.h"

/// The source of a voice: a wave, a noise, a struck body or a plucked string.
class Oscillator {
public:
    Oscillator(const Layer& layer, Dice& dice);
    /// For copies that sound together, which would otherwise begin with one big peak.
    void ShiftPhase();
    /// Sets the partials of a struck body in motion. `stretch` lets them ring longer, `vary` makes each strike differ.
    void Strike(const std::vector<Mode>& modes, double hertz, double stretch, double vary);
    void Pluck(double hertz, double brightness, double ring);

    double width = 0.5;  ///< of a pulse
    double depth = 0;    ///< of the frequency modulation

    double Next(double hertz);

private:
    struct Partial {
        double c1, c2, y1, y2;
    };
    double Turn(double step);
    double Pink();
    double Struck();
    double Plucked();

    Wave wave;
    Dice& dice;
    double modulation, density;

    double phase = 0, modulator = 0, held = 0, brown = 0;
    std::array<double, 12> rows{};  // of pink noise, renewed every 1, 2, 4... samples
    uint32_t count = 0;
    std::vector<Partial> partials;
    Samples string;  // a burst of noise that goes round
    double last = 0, allpass = 0, fraction = 0, damping = 1;
};

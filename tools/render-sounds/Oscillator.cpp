#include "Oscillator.h"

#include <algorithm>
#include <bit>
#include <cmath>

namespace {

/// Rounds off the corners of saw and pulse, which would sound wrong as steps.
double Corner(double phase, double step) {
    if (phase < step) {
        phase /= step;
        return phase + phase - phase * phase - 1;
    }
    if (phase > 1 - step) {
        phase = (phase - 1) / step;
        return phase * phase + phase + phase + 1;
    }
    return 0;
}

double Wrap(double phase) { return phase - std::floor(phase); }

}  // namespace

Oscillator::Oscillator(const Layer& layer, Dice& dice)
    : wave(layer.wave), dice(dice), modulation(layer.fm), density(layer.density) {}

void Oscillator::ShiftPhase() { phase = 0.4 * dice.Unit(); }

void Oscillator::Strike(const std::vector<Mode>& modes, double hertz, double stretch, double vary) {
    double all = 0;
    for (const Mode& mode : modes) all += mode.gain;
    for (const Mode& mode : modes) {
        double frequency = hertz * mode.ratio * (1 + vary * 0.3 * dice.Both());
        if (frequency > 18000) continue;
        double turn = 2 * kPi * frequency / kRate, fade = std::pow(0.001, 1 / (mode.seconds * stretch * kRate));
        double gain = mode.gain / all * (1 + 4 * vary * dice.Both());
        partials.push_back({2 * fade * std::cos(turn), -fade * fade, 0, -gain * std::sin(turn)});
    }
}

void Oscillator::Pluck(double hertz, double brightness, double ring) {
    double length = kRate / hertz - 0.5;
    string.assign(static_cast<size_t>(length - 0.1), 0);
    double rest = length - static_cast<double>(string.size());  // 0.1 to 1.1 samples, left to the all-pass
    fraction = (1 - rest) / (1 + rest);
    damping = std::pow(0.001, 1 / (ring * hertz));
    double smooth = 0, sum = 0;
    for (double& sample : string) {
        smooth += brightness * (dice.Both() - smooth);
        sample = smooth;
        sum += smooth;
    }
    double mean = sum / static_cast<double>(string.size());
    for (double& sample : string) sample = (sample - mean) * 1.5 / std::sqrt(brightness);
}

/// The place in the wave for this sample, moved by the modulator.
double Oscillator::Turn(double step) {
    double now = phase;
    if (depth != 0) {
        modulator = Wrap(modulator + step * modulation);
        now = Wrap(now + depth * std::sin(2 * kPi * modulator) / (2 * kPi));
    }
    phase = Wrap(phase + step);
    return now;
}

double Oscillator::Next(double hertz) {
    double step = hertz / kRate;
    switch (wave) {
        case Wave::Sine: return std::sin(2 * kPi * Turn(step));
        case Wave::Triangle: return 1 - 4 * std::abs(Wrap(Turn(step) + 0.25) - 0.5);
        case Wave::Saw: {
            double place = Turn(step);
            return 2 * place - 1 - Corner(place, step);
        }
        case Wave::Pulse: {
            double place = Turn(step), fall = Wrap(place + 1 - width);
            return (place < width ? 1 : -1) + Corner(place, step) - Corner(fall, step) + 1 - 2 * width;
        }
        case Wave::White: return dice.Both();
        case Wave::Pink: return Pink();
        case Wave::Brown: return brown = brown * 0.995 + dice.Both() * 0.1;
        case Wave::Static:  // noise with a pitch
            if ((phase += step) >= 1) {
                phase -= 1;
                held = dice.Both();
            }
            return held;
        case Wave::Crackle: return dice.Unit() < density / kRate ? dice.Both() * 6 : 0;
        case Wave::Modes: return Struck();
        case Wave::Pluck: return Plucked();
    }
    return 0;
}

double Oscillator::Pink() {
    rows[std::min(11, std::countr_zero(++count))] = dice.Both();
    double sum = dice.Both();
    for (double row : rows) sum += row;
    return sum * 0.28;
}

double Oscillator::Struck() {
    double sum = 0;
    for (Partial& partial : partials) {
        double now = partial.c1 * partial.y1 + partial.c2 * partial.y2;
        partial.y2 = partial.y1;
        partial.y1 = now;
        sum += now;
    }
    return sum;
}

double Oscillator::Plucked() {
    double out = string[count], mixed = damping * 0.5 * (out + last);
    last = out;
    double back = fraction * mixed + allpass;  // the all-pass tunes the string between whole samples
    allpass = mixed - fraction * back;
    string[count] = back;
    count = (count + 1) % static_cast<uint32_t>(string.size());
    return out;
}

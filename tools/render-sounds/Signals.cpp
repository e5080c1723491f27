#include "Signals.h"

#include <algorithm>
#include <cmath>

size_t SampleCount(double seconds) { return static_cast<size_t>(std::llround(std::max(0.0, seconds) * kRate)); }
double Semitones(double count) { return std::exp2(count / 12); }
double FromDecibels(double decibels) { return std::pow(10.0, decibels / 20); }

// --- chance

uint64_t Dice::Next() {  // splitmix64
    uint64_t z = (state += 0x9E3779B97F4A7C15ull);
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9ull;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EBull;
    return z ^ (z >> 31);
}
double Dice::Unit() { return static_cast<double>(Next() >> 11) / 9007199254740992.0; }
double Dice::Both() { return Unit() * 2 - 1; }

uint64_t HashOf(std::string_view text) {  // FNV-1a
    uint64_t hash = 1469598103934665603ull;
    for (unsigned char c : text) hash = (hash ^ c) * 1099511628211ull;
    return hash;
}

// --- curves, filters, envelopes

double Curve::At(double seconds) const {
    size_t next = 0;
    while (next < points.size() && points[next].seconds <= seconds) next++;
    if (next == 0) return points.front().value;
    if (next == points.size()) return points.back().value;
    const Point &a = points[next - 1], &b = points[next];
    double share = (seconds - a.seconds) / (b.seconds - a.seconds);
    return byRatio ? a.value * std::pow(b.value / a.value, share) : a.value + (b.value - a.value) * share;
}

void Filter::Set(double hertz, double q) {
    g = std::tan(kPi * std::clamp(hertz, 10.0, 20000.0) / kRate);
    k = 1 / q;
}

void Filter::Run(double sample) {  // a state variable filter stays stable while its frequency moves
    high = (sample - (g + k) * s1 - s2) / (1 + g * (g + k));
    band = g * high + s1;
    s1 = g * high + band;
    low = g * band + s2;
    s2 = g * band + low;
}

double Envelope::Fall(double share) const {
    if (share >= 1) return 0;
    return bend < 0.01 ? 1 - share : (std::exp(-bend * share) - std::exp(-bend)) / (1 - std::exp(-bend));
}
double Envelope::WhileHeld(double seconds) const {
    if (seconds < attack) return seconds / attack;
    if (seconds < attack + decay) return sustain + (1 - sustain) * Fall((seconds - attack) / decay);
    return sustain;
}
double Envelope::At(double seconds) const {
    if (release == 0 || seconds < held) return WhileHeld(seconds);
    return WhileHeld(held) * Fall((seconds - held) / release);
}

// --- echoes

void Delay::Write(double sample) {
    line[place] = sample;
    place = (place + 1) % line.size();
}

Reverb::Reverb(double seconds, double dullness, int channel) : dullness(dullness) {
    for (int samples : {1153, 1327, 1459, 1621, 1787, 1931}) {
        samples += channel * 37;
        combs.push_back({Delay(static_cast<size_t>(samples)), std::pow(0.001, samples / kRate / seconds)});
    }
    for (int samples : {487, 277, 113}) passes.emplace_back(static_cast<size_t>(samples + channel * 11));
}

double Reverb::Run(double sample) {
    double sum = 0, sign = 1;
    for (Comb& comb : combs) {
        double echo = comb.delay.Read();
        comb.damped += (1 - dullness) * (echo - comb.damped);
        comb.delay.Write(sample + comb.damped * comb.gain);
        sum += sign * echo;
        sign = -sign;
    }
    for (Delay& pass : passes) {
        double echo = pass.Read(), in = sum + 0.6 * echo;
        pass.Write(in);
        sum = echo - 0.6 * in;
    }
    return sum * 0.35;
}

#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>
#include <vector>

// The small machines that every sound is made with. Samples are doubles of about -1 to 1, times are in seconds.

inline constexpr double kRate = 44100, kPi = 3.14159265358979323846;

using Samples = std::vector<double>;

size_t SampleCount(double seconds);
double Semitones(double count);  ///< as a factor of the frequency
double FromDecibels(double decibels);

/// Draws that are the same everywhere for the same seed.
class Dice {
public:
    explicit Dice(uint64_t seed) : state(seed) {}
    uint64_t Next();
    double Unit();  ///< 0 to 1
    double Both();  ///< -1 to 1

private:
    uint64_t state;
};
uint64_t HashOf(std::string_view text);

/// A value that may move while a sound lasts: in straight lines between its points, or by even ratios, as pitches do.
struct Curve {
    struct Point {
        double seconds, value;
    };
    std::vector<Point> points;
    bool byRatio = false;

    static Curve Still(double value) { return {{{0, value}}}; }
    double At(double seconds) const;
};

/// Separates what lies below, about and above a frequency, which may move.
class Filter {
public:
    Filter() = default;
    Filter(double hertz, double q) { Set(hertz, q); }
    void Set(double hertz, double q);
    void Run(double sample);
    double Low() const { return low; }
    double Band() const { return band * k; }
    double High() const { return high; }

private:
    double g = 0, k = 1, s1 = 0, s2 = 0, low = 0, band = 0, high = 0;
};

/// How a voice comes and goes. Struck ones rise and fall; held ones stay at a level until they are let go.
struct Envelope {
    double attack = 0.002, decay = 0.1, sustain = 0, release = 0;
    double held = 0;  ///< when it is let go
    double bend = 4;  ///< 0 falls in a straight line, 4 fast at first

    double At(double seconds) const;
    double Length() const { return release == 0 ? attack + decay : held + release; }

private:
    double Fall(double share) const;
    double WhileHeld(double seconds) const;
};

class Delay {
public:
    explicit Delay(size_t samples) : line(samples > 0 ? samples : 1) {}
    double Read() const { return line[place]; }
    void Write(double sample);

private:
    Samples line;
    size_t place = 0;
};

/// A room: six damped echoes side by side, then three that only blur.
class Reverb {
public:
    Reverb(double seconds, double dullness, int channel);
    double Run(double sample);

private:
    struct Comb {
        Delay delay;
        double gain, damped = 0;
    };
    std::vector<Comb> combs;
    std::vector<Delay> passes;
    double dullness;
};

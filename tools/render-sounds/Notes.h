#pragma once

#include <string>
#include <vector>

#include "engine/Json.h"

// Written music. Keys are counted in semitones, A4 = 69.

double KeyOf(const std::string& note);  ///< "F#3"
double HertzOf(double key);

struct Note {
    double beat, length;
    std::vector<double> keys;  ///< empty: a hit without a pitch
    double force = 1;
};

struct Chord {
    std::vector<int> tones;  ///< 0 to 11, from C
    int bass = 0;
};

/// What stands between two "|".
template <class Word>
using Bar = std::vector<Word>;

/// A table is one text, or a list with a text for each line of music.
std::vector<Bar<std::string>> ReadBars(const engine::Value& table);
/// Chords such as C Dm7 Bbmaj7 Am7/G.
std::vector<Bar<Chord>> ReadChords(const engine::Value& table);

/// A tune whose words last `step` beats each: C5 or C4+E4 a note, x a hit, - holds, . rests, a trailing ! is louder,
/// ? softer.
std::vector<Note> ReadTune(const engine::Value& table, double step);
/// A tune that accompanies chords. The words of a bar share its time evenly, and a short table repeats. It may also say
/// 1 2 3 (the chord's notes upwards from the key `from`), r (its bass), f (the fifth above that) or * (all together).
std::vector<Note> ReadTune(const engine::Value& table, const std::vector<Bar<Chord>>& chords, double beatsInBar,
                           double from);

#include "Notes.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <stdexcept>

#include "Signals.h"

namespace {

/// Reads "F#..." as 0 to 11 and goes past it.
int ReadTone(const std::string& text, size_t& place) {
    static const int steps[] = {9, 11, 0, 2, 4, 5, 7};
    if (place >= text.size() || text[place] < 'A' || text[place] > 'G') throw std::runtime_error("not a note: " + text);
    int tone = steps[text[place++] - 'A'];
    for (; place < text.size() && (text[place] == '#' || text[place] == 'b'); place++) {
        tone += text[place] == '#' ? 1 : -1;
    }
    return tone;
}

Chord ReadChord(const std::string& name) {
    static const std::pair<std::string, std::vector<int>> kinds[] = {
        {"", {0, 4, 7}},         {"m", {0, 3, 7}},         {"7", {0, 4, 7, 10}},    {"m7", {0, 3, 7, 10}},
        {"maj7", {0, 4, 7, 11}}, {"6", {0, 4, 7, 9}},      {"m6", {0, 3, 7, 9}},    {"sus4", {0, 5, 7}},
        {"sus2", {0, 2, 7}},     {"7sus4", {0, 5, 7, 10}}, {"add9", {0, 2, 4, 7}},  {"9", {0, 2, 4, 10}},
        {"m9", {0, 2, 3, 10}},   {"dim", {0, 3, 6}},       {"m7b5", {0, 3, 6, 10}}, {"aug", {0, 4, 8}}};
    size_t place = 0, slash = name.find('/');
    int root = ReadTone(name, place);
    std::string kind = name.substr(place, slash == name.npos ? slash : slash - place);
    Chord chord{{}, root};
    if (slash != name.npos) chord.bass = ReadTone(name, ++slash);
    for (auto& [known, steps] : kinds) {
        if (known != kind) continue;
        for (int step : steps) chord.tones.push_back((root + step + 12) % 12);
        return chord;
    }
    throw std::runtime_error("unknown chord: " + name);
}

double KeyAbove(double low, int tone) { return low + std::fmod(tone - low + 1200, 12); }

std::vector<double> ReadKeys(const std::string& word, const Chord* chord, double from) {
    std::vector<double> keys;
    if (word == "x") return keys;
    if (word[0] >= 'A' && word[0] <= 'G') {
        std::istringstream notes(word);
        for (std::string note; std::getline(notes, note, '+');) keys.push_back(KeyOf(note));
        return keys;
    }
    if (!chord) throw std::runtime_error("not a note: " + word);
    double bass = KeyAbove(from, chord->bass);
    if (word == "r") return {bass};
    if (word == "f") return {KeyAbove(bass, chord->tones[chord->tones.size() > 2 ? 2 : 1])};
    for (int tone : chord->tones) keys.push_back(KeyAbove(from, tone));
    std::sort(keys.begin(), keys.end());
    if (word == "*") return keys;
    size_t number = std::stoul(word) - 1, octaves = number / keys.size();
    return {keys[number % keys.size()] + 12 * static_cast<double>(octaves)};
}

/// Adds a word of a tune that begins at this beat.
void Add(std::vector<Note>& notes, std::string word, double beat, double length, const Chord* chord, double from) {
    if (word == ".") return;
    if (word == "-") {
        if (!notes.empty()) notes.back().length = beat + length - notes.back().beat;
        return;
    }
    double force = word.back() == '!' ? 1.35 : word.back() == '?' ? 0.6 : 1;
    if (force != 1) word.pop_back();
    notes.push_back({beat, length, ReadKeys(word, chord, from), force});
}

}  // namespace

double KeyOf(const std::string& note) {
    size_t place = 0;
    int tone = ReadTone(note, place);
    return tone + 12 * (std::stoi(note.substr(place)) + 1);
}
double HertzOf(double key) { return 440 * Semitones(key - 69); }

std::vector<Bar<std::string>> ReadBars(const engine::Value& table) {
    std::vector<Bar<std::string>> bars;
    for (const engine::Value& line : table.IsList() ? table.Items() : std::vector{table}) {
        bars.emplace_back();
        std::istringstream words(line.String());
        for (std::string word; words >> word;) {
            if (word == "|") {
                bars.emplace_back();
            } else {
                bars.back().push_back(word);
            }
        }
    }
    return bars;
}

std::vector<Bar<Chord>> ReadChords(const engine::Value& table) {
    std::vector<Bar<Chord>> chords;
    for (const Bar<std::string>& bar : ReadBars(table)) {
        chords.emplace_back();
        for (const std::string& name : bar) chords.back().push_back(ReadChord(name));
    }
    return chords;
}

std::vector<Note> ReadTune(const engine::Value& table, double step) {
    std::vector<Note> notes;
    double beat = 0;
    for (const Bar<std::string>& bar : ReadBars(table)) {
        for (const std::string& word : bar) {
            Add(notes, word, beat, step, nullptr, 0);
            beat += step;
        }
    }
    return notes;
}

std::vector<Note> ReadTune(const engine::Value& table, const std::vector<Bar<Chord>>& chords, double beatsInBar,
                           double from) {
    std::vector<Note> notes;
    std::vector<Bar<std::string>> bars = ReadBars(table);
    for (size_t i = 0; i < chords.size(); i++) {
        const Bar<std::string>& bar = bars[i % bars.size()];
        double words = static_cast<double>(bar.size()), start = static_cast<double>(i) * beatsInBar;
        if (std::fmod(words, beatsInBar) != 0 && std::fmod(beatsInBar, words) != 0) {
            throw std::runtime_error("bar " + std::to_string(i + 1) + " has " + std::to_string(bar.size()) + " steps");
        }
        for (size_t word = 0; word < bar.size(); word++) {
            double share = static_cast<double>(word) / words;
            const Chord& chord = chords[i][static_cast<size_t>(share * static_cast<double>(chords[i].size()) + 1e-6)];
            Add(notes, bar[word], start + share * beatsInBar, beatsInBar / words, &chord, from);
        }
    }
    return notes;
}

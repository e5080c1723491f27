#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "Notes.h"
#include "Signals.h"

// What content/sounds says, ready to be played. docs/sounds.md explains the words.

enum class Wave { Sine, Triangle, Saw, Pulse, White, Pink, Brown, Static, Crackle, Modes, Pluck };

/// One of the partials with which a struck body rings.
struct Mode {
    double ratio, gain, seconds;
};

/// A voice, or another part that is played as one, once or in a row.
struct Layer {
    // where and how
    double at = 0, gain = 1, pitch = 0, pan = 0;
    double send = 1;             ///< its share in echo and reverb
    std::optional<double> note;  ///< Hz, also for the layers of the part that it uses
    std::vector<Note> tune;      ///< beats are seconds here
    struct {
        double times = 0, apart = 0, gain = 1, pitch = 0;
    } repeat;
    struct {
        double seconds = 0, pitch = 0;
    } scatter;
    std::vector<double> pick;  ///< Hz: one of them by chance, each time
    std::string use;
    struct {
        double voices = 0, cents = 0;
    } unison;

    // the voice
    Wave wave = Wave::Sine;
    std::optional<double> freq;
    double ratio = 1;  ///< to the note that it is given
    Envelope envelope;
    std::optional<double> hold;
    Curve slide = Curve::Still(0), width = Curve::Still(0.5), depth = Curve::Still(1), level = Curve::Still(1);
    std::optional<Curve> low, high, band, tremolo;
    double q = 0.7, tremoloDepth = 1, drive = 0, fm = 0, density = 50, ring = 1, bright = 0.5;
    std::vector<Mode> modes;
    struct {
        double pitch = 0, seconds = 1;
    } drop;
    struct {
        double hertz = 0, pitch = 0, delay = 0;
    } vibrato;

    // a track of music
    double from = 48, strum = 0, human = 0.004, legato = 0.9;
};

/// What sounds share: struck bodies and ready parts, by name.
struct Palette {
    std::map<std::string, std::vector<Mode>> materials;
    std::map<std::string, std::vector<Layer>> parts;
};

struct Song {
    struct Track {
        Layer layer;
        std::vector<Note> notes;
    };
    struct Section {
        double beats;
        std::vector<Track> tracks;
    };
    double bpm, swing = 0;
    std::vector<Section> sections;  ///< in the order in which they are played
};

struct Recipe {
    std::string name;
    int variants = 1;
    double vary = 0;            ///< 0.05: variants differ by 5 % in pitch, more in time and level
    std::vector<double> scale;  ///< Hz: a file for each note instead
    std::vector<Layer> layers;
    std::optional<Song> song;
    double loop = 0, blend = 0;  ///< its length; over how much of it the end fades into the beginning
    std::optional<double> tail;
    double drive = 0;
    struct {
        double amount = 0, seconds = 1, dullness = 0.3;
    } reverb;
    struct {
        double amount = 0, seconds = 0.2, feedback = 0.3;
    } echo;

    // how it is played
    double loudness = -20;  ///< dB
    int voices = 4;
    double hush = 0;  ///< by how many dB it lowers the music

    /// Music has two, and so have the tunes that it makes room for.
    int Channels() const { return song || hush > 0 ? 2 : 1; }
    int FileCount() const { return scale.empty() ? variants : static_cast<int>(scale.size()); }
    /// NAME.ogg, or NAME_1.ogg and so on.
    std::string FileName(int variant) const;
};

Palette ReadPalette(const engine::Value& file);
/// A sound of a group; the group's own words hold for all that don't say otherwise.
Recipe ReadRecipe(const std::string& name, const engine::Value& sound, const engine::Value& group,
                  const Palette& palette);

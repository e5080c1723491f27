#include "Recipe.h"

#include <stdexcept>

using engine::Value;

namespace {

[[noreturn]] void Fail(const Value& value, const std::string& what) {
    throw std::runtime_error(value.Place() + ": " + what);
}

/// Runs `read`; what goes wrong in it is reported with the place of the value.
template <class Read>
auto At(const Value& value, const Read& read) {
    try {
        return read();
    } catch (const std::logic_error& error) {  // from the number in a note
        Fail(value, "not a note: " + value.String());
    } catch (const std::runtime_error& error) {
        Fail(value, error.what());
    }
}

double ToNumber(const Value& value) {
    if (!value.IsNumber()) Fail(value, "expected a number");
    return value.Number();
}
double ToHertz(const Value& value) {
    if (!value.IsString()) return ToNumber(value);
    return At(value, [&] { return HertzOf(KeyOf(value.String())); });
}
/// A number or note, or [[seconds, number or note], ...].
Curve ToCurve(const Value& value, bool byRatio) {
    if (!value.IsList()) return {{{0, ToHertz(value)}}, byRatio};
    Curve curve{{}, byRatio};
    for (const Value& point : value.Items()) {
        if (point.Items().size() != 2) Fail(point, "expected [seconds, value]");
        curve.points.push_back({ToNumber(point.Items()[0]), ToHertz(point.Items()[1])});
    }
    return curve;
}
std::vector<double> ToScale(const Value& value) {
    std::vector<double> scale;
    std::vector<Bar<std::string>> bars = ReadBars(value);
    for (const std::string& note : bars.front()) scale.push_back(At(value, [&] { return HertzOf(KeyOf(note)); }));
    return scale;
}

/// Reads the words of a map into fields. In the end it reports those that nobody knows: a misspelt one would simply be
/// silent.
class Words {
public:
    explicit Words(const Value& map) : map(map) {}

    const Value* Find(const char* word) {
        known += std::string(" ") + word + " ";
        return map.Find(word);
    }
    void Read(const char* word, double& field) {
        if (const Value* value = Find(word)) field = ToNumber(*value);
    }
    void Read(const char* word, int& field) {
        if (const Value* value = Find(word)) field = static_cast<int>(ToNumber(*value));
    }
    /// A note stands for its frequency.
    void Read(const char* word, std::optional<double>& field) {
        if (const Value* value = Find(word)) field = ToHertz(*value);
    }
    void Read(const char* word, Curve& curve) {
        if (const Value* value = Find(word)) curve = ToCurve(*value, false);
    }
    void Read(const char* word, std::optional<Curve>& frequency) {
        if (const Value* value = Find(word)) frequency = ToCurve(*value, true);
    }
    /// A list whose last numbers may be left out.
    void Read(const char* word, std::initializer_list<double*> fields) {
        const Value* value = Find(word);
        if (!value) return;
        if (value->Items().empty() || value->Items().size() > fields.size()) {
            Fail(*value, "expected up to " + std::to_string(fields.size()) + " numbers");
        }
        auto field = fields.begin();
        for (const Value& item : value->Items()) **field++ = ToNumber(item);
    }
    void End() const {
        for (const Value::Entry& entry : map.Entries()) {
            if (known.find(" " + entry.first + " ") == known.npos) Fail(entry.second, "unknown word " + entry.first);
        }
    }

private:
    const Value& map;
    std::string known;
};

Wave ToWave(const Value& value) {
    static const std::string names[] = {"sine",  "triangle", "saw",     "pulse", "white", "pink",
                                        "brown", "static",   "crackle", "modes", "pluck"};
    for (size_t i = 0; i < std::size(names); i++) {
        if (value.String() == names[i]) return static_cast<Wave>(i);
    }
    Fail(value, "unknown wave " + value.String());
}

/// The name of a material, or partials of its own.
std::vector<Mode> ToModes(const Value& value, const Palette& palette) {
    if (value.IsString()) {
        auto material = palette.materials.find(value.String());
        if (material == palette.materials.end()) Fail(value, "unknown material " + value.String());
        return material->second;
    }
    std::vector<Mode> modes;
    for (const Value& mode : value.Items()) {
        if (mode.Items().size() != 3) Fail(mode, "expected [ratio, gain, seconds]");
        modes.push_back({ToNumber(mode.Items()[0]), ToNumber(mode.Items()[1]), ToNumber(mode.Items()[2])});
    }
    return modes;
}

void ReadEnvelope(Words& words, Layer& layer) {
    Envelope& envelope = layer.envelope;
    words.Read("env", {&envelope.attack, &envelope.decay, &envelope.sustain, &envelope.release});
    words.Read("bend", envelope.bend);
    words.Read("hold", layer.hold);
}

Layer ReadLayer(const Value& value, const Palette& palette) {
    Words words(value);
    Layer layer;
    words.Read("at", layer.at);
    words.Read("gain", layer.gain);
    words.Read("pitch", layer.pitch);
    words.Read("pan", layer.pan);
    words.Read("send", layer.send);
    words.Read("note", layer.note);
    double step = 0.1;
    words.Read("step", step);
    if (const Value* tune = words.Find("tune")) layer.tune = At(*tune, [&] { return ReadTune(*tune, step); });
    words.Read("repeat", {&layer.repeat.times, &layer.repeat.apart, &layer.repeat.gain, &layer.repeat.pitch});
    words.Read("scatter", {&layer.scatter.seconds, &layer.scatter.pitch});
    if (const Value* pick = words.Find("pick")) layer.pick = ToScale(*pick);
    if (const Value* use = words.Find("use")) {
        layer.use = use->String();
        if (!palette.parts.contains(layer.use)) Fail(*use, "unknown part " + layer.use);
    }
    words.Read("unison", {&layer.unison.voices, &layer.unison.cents});

    if (const Value* wave = words.Find("wave")) layer.wave = ToWave(*wave);
    words.Read("freq", layer.freq);
    words.Read("ratio", layer.ratio);
    ReadEnvelope(words, layer);
    words.Read("slide", layer.slide);
    words.Read("width", layer.width);
    words.Read("depth", layer.depth);
    words.Read("level", layer.level);
    words.Read("low", layer.low);
    words.Read("high", layer.high);
    words.Read("band", layer.band);
    words.Read("tremolo", layer.tremolo);
    words.Read("tremoloDepth", layer.tremoloDepth);
    words.Read("q", layer.q);
    words.Read("drive", layer.drive);
    words.Read("fm", layer.fm);
    words.Read("density", layer.density);
    words.Read("ring", layer.ring);
    words.Read("bright", layer.bright);
    if (const Value* modes = words.Find("modes")) layer.modes = ToModes(*modes, palette);
    words.Read("drop", {&layer.drop.pitch, &layer.drop.seconds});
    words.Read("vibrato", {&layer.vibrato.hertz, &layer.vibrato.pitch, &layer.vibrato.delay});

    if (const Value* from = words.Find("from")) layer.from = At(*from, [&] { return KeyOf(from->String()); });
    words.Read("strum", layer.strum);
    words.Read("human", layer.human);
    words.Read("legato", layer.legato);
    words.End();
    return layer;
}

std::vector<Layer> ReadLayers(const Value& list, const Palette& palette) {
    std::vector<Layer> layers;
    for (const Value& value : list.Items()) layers.push_back(ReadLayer(value, palette));
    return layers;
}

Song::Section ReadSection(const Value& section, const std::vector<std::pair<std::string, Layer>>& tracks,
                          double beatsInBar) {
    Words words(section);
    const Value* chordTable = words.Find("chords");
    if (!chordTable) Fail(section, "a section without chords");
    std::vector<Bar<Chord>> chords = At(*chordTable, [&] { return ReadChords(*chordTable); });
    Song::Section result{static_cast<double>(chords.size()) * beatsInBar, {}};
    for (auto& [name, layer] : tracks) {
        const Value* tune = words.Find(name.c_str());
        if (!tune) continue;
        result.tracks.push_back({layer, At(*tune, [&] { return ReadTune(*tune, chords, beatsInBar, layer.from); })});
    }
    words.End();
    return result;
}

std::optional<Song> ReadSong(Words& words, const Palette& palette) {
    Song song;
    double beatsInBar = 4;
    words.Read("bpm", song.bpm);
    words.Read("meter", beatsInBar);
    words.Read("swing", song.swing);
    const Value *trackList = words.Find("tracks"), *sections = words.Find("sections"), *order = words.Find("order");
    if (!sections) return {};
    std::vector<std::pair<std::string, Layer>> tracks;
    for (const Value::Entry& track : trackList->Entries()) {
        tracks.emplace_back(track.first, ReadLayer(track.second, palette));
    }
    for (const Value& name : order->Items()) {
        const Value* section = sections->Find(name.String());
        if (!section) Fail(name, "unknown section " + name.String());
        song.sections.push_back(ReadSection(*section, tracks, beatsInBar));
    }
    return song;
}

}  // namespace

std::string Recipe::FileName(int variant) const {
    return name + (FileCount() > 1 ? "_" + std::to_string(variant) : "") + ".ogg";
}

Palette ReadPalette(const Value& file) {
    Palette palette;
    for (const Value::Entry& material : file.Find("materials")->Entries()) {
        palette.materials[material.first] = ToModes(material.second, palette);
    }
    const std::vector<Value::Entry>& parts = file.Find("parts")->Entries();
    for (const Value::Entry& part : parts) palette.parts[part.first];  // they may use each other in any order
    for (const Value::Entry& part : parts) palette.parts[part.first] = ReadLayers(part.second, palette);
    return palette;
}

Recipe ReadRecipe(const std::string& name, const Value& sound, const Value& group, const Palette& palette) {
    Recipe recipe;
    recipe.name = name;
    Words common(group), words(sound);
    common.Find("sounds");
    common.Read("loudness", recipe.loudness);
    common.Read("voices", recipe.voices);
    common.End();

    words.Read("variants", recipe.variants);
    words.Read("vary", recipe.vary);
    if (const Value* scale = words.Find("scale")) recipe.scale = ToScale(*scale);
    if (const Value* layers = words.Find("layers")) recipe.layers = ReadLayers(*layers, palette);
    recipe.song = ReadSong(words, palette);
    words.Read("loop", recipe.loop);
    words.Read("blend", recipe.blend);
    words.Read("tail", recipe.tail);
    words.Read("drive", recipe.drive);
    words.Read("reverb", {&recipe.reverb.amount, &recipe.reverb.seconds, &recipe.reverb.dullness});
    words.Read("echo", {&recipe.echo.amount, &recipe.echo.seconds, &recipe.echo.feedback});
    double louder = 0;
    words.Read("louder", louder);
    recipe.loudness += louder;
    words.Read("voices", recipe.voices);
    words.Read("hush", recipe.hush);
    words.End();
    return recipe;
}

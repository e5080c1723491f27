#include "engine/Picture.h"

#include <algorithm>
#include <map>
#include <memory>

#include "engine/Content.h"
#include "engine/ContentFaults.h"
#include "engine/ContentFile.h"
#include "engine/ContentFiles.h"
#include "engine/FieldReader.h"
#include "engine/Pixels.h"
#include "engine/TextureAtlas.h"

namespace engine {

/// Where the pixels of a picture are: one file for each layer, the lowest first.
struct Picture::Source {
    struct Layer {
        std::string file, part;  ///< the file without its ending
        Bounds drawn;
    };
    std::vector<Layer> chosen;  ///< what this picture shows
    std::vector<Layer> layers;  ///< all of the drawing, if it has parts
    const Value* marks = nullptr;
};

namespace {

ContentFile<std::map<std::string, PictureRules>> rules("pictures");

/// A rule counts for one picture, for a family ("ui/button-*") or for a folder ("ui").
bool Fits(std::string_view rule, std::string_view name) {
    if (rule.ends_with('*')) return name.starts_with(rule.substr(0, rule.size() - 1));
    return name.starts_with(rule) && (name.size() == rule.size() || name[rule.size()] == '/');
}

Vec2 ReadPoint(const Value& list, size_t first = 0) {
    return {static_cast<float>(list.Items()[first].Number()), static_cast<float>(list.Items()[first + 1].Number())};
}
Bounds ReadArea(const Value& list) { return {ReadPoint(list), ReadPoint(list) + ReadPoint(list, 2)}; }

}  // namespace

void Margins::Read(const Value& value, FieldReader& reader) {
    std::vector<float> sides;
    ReadField(sides, value, reader);
    if (sides.size() != 4) return reader.Fail(value, "[left, top, right, bottom]");
    *this = {sides[0], sides[1], sides[2], sides[3]};
}

/// What the build has made of the drawings, and what is authored about them.
class Pictures {
public:
    static Pictures& All() {
        static Pictures all;
        return all;
    }
    Ref<Picture> Named(const std::string& path) {
        *rules;  // names what is wrong in them
        if (std::exchange(rulesRead, rules.Reads()) != rules.Reads()) ApplyRules();
        auto [found, isNew] = pictures.try_emplace(path);
        if (isNew) found->second = Make(path);
        return found->second.get();
    }
    void ForgetTextures() {
        for (auto& [path, picture] : pictures) {
            if (picture) picture->versions = {};
        }
    }

private:
    Pictures() : index(Content::ReadMade("pictures")) {}

    /// Also to those that are there already: whoever writes the rules sees at once what they do.
    void ApplyRules() {
        const Value* file = ContentFiles::Find("pictures");
        written = file ? file->Entries() : std::vector<Value::Entry>();
        for (auto& [path, picture] : pictures) {
            if (picture) Apply(*picture);
        }
        for (auto& [rule, value] : written) {
            bool isUsed = std::any_of(index.Entries().begin(), index.Entries().end(),
                                      [&](const Value::Entry& each) { return Fits(rule, each.first); });
            if (!isUsed) ContentFaults::Report(value, "there is no picture " + rule);
        }
    }

    void Apply(Picture& picture) const {
        PictureRules& own = picture;
        own = {.pivot = picture.canvas * 0.5f, .cut = {0, picture.canvas.x}};
        std::string name = picture.path.substr(0, picture.path.find('@'));
        for (auto& [rule, value] : written) {
            if (!Fits(rule, name)) continue;
            FieldReader reader(nullptr);
            reader.place = {"pictures", rule};
            ReadField(own, value, reader);
        }
    }

    std::unique_ptr<Picture> Make(const std::string& path) {
        std::string name = path.substr(0, path.find('@'));
        const Value* entry = index.Find(name);
        if (!entry || !HasParts(*entry, path.substr(name.size()))) return nullptr;
        auto picture = std::make_unique<Picture>();
        picture->path = path;
        picture->canvas = ReadPoint(*entry->Find("canvas"));
        picture->detail = static_cast<float>(entry->Find("detail")->Number());
        picture->source = std::make_shared<Picture::Source>();
        picture->source->marks = entry->Find("marks");
        Apply(*picture);
        Choose(*picture, *entry, name, path.substr(name.size()));
        return picture;
    }

    static bool HasParts(const Value& drawing, const std::string& parts) {
        const Value* layers = drawing.Find("layers");
        for (size_t at = 0, end; at < parts.size(); at = end) {
            end = std::min(parts.find('@', at + 1), parts.size());
            size_t start = at + (parts[at + 1] == '-' ? 2 : 1);
            std::string part = parts.substr(start, end - start);
            auto is = [&](const Value& layer) {
                return layer.Find("part")->String() == part || std::to_string(&layer - layers->Items().data()) == part;
            };
            if (!layers || std::none_of(layers->Items().begin(), layers->Items().end(), is)) return false;
        }
        return true;
    }

    /// `parts`: "@one@two" shows these groups, "@-one" all but it.
    static void Choose(Picture& picture, const Value& entry, const std::string& name, std::string parts) {
        Picture::Source& source = *picture.source;
        if (const Value* layers = entry.Find("layers")) {
            for (const Value& each : layers->Items()) {
                source.layers.push_back({name + "@" + std::to_string(source.layers.size()), each.Find("part")->String(),
                                         ReadArea(*each.Find("drawn"))});
            }
        }
        if (parts.empty()) {
            source.chosen = {{name, "", ReadArea(*entry.Find("drawn"))}};
        } else {
            parts += "@";
            bool without = parts.starts_with("@-");
            for (const Picture::Source::Layer& layer : source.layers) {
                bool named =
                    !layer.part.empty() && parts.find((without ? "@-" : "@") + layer.part + "@") != std::string::npos;
                bool numbered = parts == "@" + std::to_string(&layer - source.layers.data()) + "@";
                if (numbered || (without ? !named : named)) source.chosen.push_back(layer);
            }
            source.layers.clear();
        }
        if (source.chosen.empty()) return;
        picture.drawn = source.chosen.front().drawn;
        for (const Picture::Source::Layer& layer : source.chosen) {
            picture.drawn.Include(layer.drawn.min);
            picture.drawn.Include(layer.drawn.max);
        }
    }

    Value index;
    std::vector<Value::Entry> written;  // the rules
    int rulesRead = 0;
    std::map<std::string, std::unique_ptr<Picture>> pictures;
};

Ref<Picture> Picture::Named(const std::string& path) { return Pictures::All().Named(path); }
void Picture::ForgetTextures() { Pictures::All().ForgetTextures(); }

std::optional<Vec2> Picture::Mark(const std::string& name) const {
    const Value* mark = source->marks ? source->marks->Find(name) : nullptr;
    if (!mark) return {};
    return ReadPoint(*mark->Find("at"));
}

const std::vector<Picture::Part>& Picture::Parts() const {
    if (!parts.empty()) return parts;
    for (size_t i = 0; i < source->layers.size(); i++) {
        const std::string& name = source->layers[i].part;
        const Value* joint = source->marks && !name.empty() ? source->marks->Find("joint-" + name) : nullptr;
        const Value* parent = joint ? joint->Find("parent") : nullptr;
        std::string carriedBy = parent && parent->String() != "root" ? parent->String() : "";
        parts.push_back(
            {name, carriedBy, Named(path + "@" + std::to_string(i)), Mark("joint-" + name).value_or(pivot)});
    }
    return parts;
}

// --- pixels

Picture::Version Picture::Load(size_t halvings) const {
    const std::vector<Source::Layer>& chosen = source->chosen;
    if (chosen.empty()) return {};
    Pixels pixels;
    size_t made = 0;
    if (chosen.size() == 1) {
        made = std::min<size_t>(halvings, 1);
        pixels = ReadPixels(chosen.front().file + (made ? ".half" : ""));
    } else {
        pixels.width = static_cast<int>(drawn.Size().x * detail);
        pixels.height = static_cast<int>(drawn.Size().y * detail);
        pixels.bgra.resize(static_cast<size_t>(pixels.width * pixels.height) * 4);
        for (const Source::Layer& layer : chosen) {
            Vec2 at = (layer.drawn.min - drawn.min) * detail;
            LayOver(pixels, ReadPixels(layer.file), static_cast<int>(at.x), static_cast<int>(at.y));
        }
    }
    if (pixels.bgra.empty()) return {};
    for (; made < halvings; made++) pixels = Halved(pixels);
    TextureAtlas::Place place = TextureAtlas::Pictures().Add(pixels.width, pixels.height, pixels.bgra.data());
    // The last column and row of a smaller version are only partly covered.
    float left = detail / static_cast<float>(1 << halvings);  // of the detail
    Vec2 covered = drawn.Size() * left;
    Vec2 share{covered.x / static_cast<float>(pixels.width), covered.y / static_cast<float>(pixels.height)};
    float rim = place.hasRim ? 0.5f / left : 0;
    return {place.texture, {place.uv.min, place.uv.min + place.uv.Size() * share}, rim};
}

const Picture::Version& Picture::For(float screenPixels, float usually) const {
    auto halvingsFor = [this](float pixels) {
        constexpr float kStretch = 1.25f;  // up to so much larger than its version a picture still looks sharp
        constexpr float kLeast = 0.25f;
        size_t halvings = 0;
        for (float left = detail / 2; left >= kLeast && pixels <= left * kStretch; left /= 2) halvings++;
        return std::min(halvings, versions.size() - 1);
    };
    auto get = [this](size_t halvings) -> const Version& {
        std::optional<Version>& version = versions[halvings];
        if (!version) version = Load(halvings);
        return *version;
    };
    // What grows out of nothing passes all sizes within moments: only what stays small is worth a smaller version.
    constexpr int kPatience = 60;
    size_t now = halvingsFor(screenPixels), later = std::min<size_t>(now, halvingsFor(usually));
    return versions[now] || drawnSmall > kPatience || (now != later && ++drawnSmall > kPatience) ? get(now)
                                                                                                 : get(later);
}

}  // namespace engine

#include "engine/Picture.h"

#include <algorithm>
#include <map>
#include <memory>

#include "engine/Content.h"
#include "engine/Json.h"
#include "engine/Pixels.h"
#include "engine/Renderer.h"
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

/// What the build has made of the drawings, and what is authored about them.
class Pictures {
public:
    static Pictures& All() {
        static Pictures all;
        return all;
    }
    Ref<Picture> Named(const std::string& path) {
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
    Pictures()
        : index(ParseJson(ReadMade("pictures/index.json"), "pictures/index.json")),
          rules(ParseJson(Content::ReadFile("pictures.json"), "pictures.json")) {}

    static std::string ReadMade(const std::string& file) {
        std::string path = Content::MadeFolder() + "/" + file, text;
        if (FILE* opened = std::fopen(path.c_str(), "rb")) {
            char buffer[65536];
            for (size_t n; (n = std::fread(buffer, 1, sizeof(buffer), opened)) > 0;) text.append(buffer, n);
            std::fclose(opened);
        }
        return text.empty() ? "{}" : text;
    }
    static Vec2 ReadPoint(const Value& list, size_t first = 0) {
        return {static_cast<float>(list.Items()[first].Number()), static_cast<float>(list.Items()[first + 1].Number())};
    }
    static Bounds ReadArea(const Value& list) { return {ReadPoint(list), ReadPoint(list) + ReadPoint(list, 2)}; }

    /// The rule with the longest name that fits: the picture itself, its family or its folder.
    const Value* Rule(const char* group, const std::string& name) const {
        const Value* best = nullptr;
        size_t length = 0;
        const Value* all = rules.Find(group);
        if (!all) return nullptr;
        for (const Value::Entry& each : all->Entries()) {
            std::string_view key = each.first;
            bool fits = key == name || (key.ends_with('*') && name.starts_with(key.substr(0, key.size() - 1))) ||
                        name.starts_with(each.first + "/");
            if (fits && key.size() >= length) best = &each.second, length = key.size();
        }
        return best;
    }

    std::unique_ptr<Picture> Make(const std::string& path) {
        std::string name = path.substr(0, path.find('@'));
        const Value* entry = index.Find(name);
        if (!entry) return nullptr;
        auto picture = std::make_unique<Picture>();
        picture->path = path;
        picture->canvas = ReadPoint(*entry->Find("canvas"));
        picture->pivot = picture->canvas * 0.5f;
        picture->source = std::make_shared<Picture::Source>();
        picture->source->marks = entry->Find("marks");
        ReadRules(*picture, name);
        Choose(*picture, *entry, name, path.substr(name.size()));
        return picture;
    }

    void ReadRules(Picture& picture, const std::string& name) const {
        if (const Value* pivot = Rule("pivots", name)) picture.pivot = ReadPoint(*pivot);
        if (const Value* scale = Rule("world", name); scale && scale->IsNumber()) {
            picture.worldScale = static_cast<float>(scale->Number());
        }
        if (const Value* scale = Rule("screen", name)) {
            picture.covers = scale->IsString();
            if (scale->IsNumber()) picture.screenScale = static_cast<float>(scale->Number());
        }
        if (const Value* slices = Rule("slices", name)) {
            Vec2 leftTop = ReadPoint(*slices), rightBottom = ReadPoint(*slices, 2);
            picture.slices = Margins{leftTop.x, leftTop.y, rightBottom.x, rightBottom.y};
        }
        if (const Value* tile = Rule("tiles", name)) {
            picture.tile = Vec2{static_cast<float>(tile->Find("width")->Number()),
                                static_cast<float>(tile->Find("height")->Number())};
            picture.tileEdge = tile->Find("edge") != nullptr;
        }
        const Value* cut = Rule("cuts", name);
        if (const Value* between = cut ? cut->Find("between") : nullptr) {
            Vec2 ends = ReadPoint(*between);
            picture.cut = {ends.x, 0, picture.canvas.x - ends.y, 0};
        }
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

    Value index, rules;
    std::map<std::string, std::unique_ptr<Picture>> pictures;
};

Ref<Picture> Picture::Named(const std::string& path) { return Pictures::All().Named(path); }
void Picture::ForgetTextures() { Pictures::All().ForgetTextures(); }

std::optional<Vec2> Picture::Mark(const std::string& name) const {
    const Value* mark = source->marks ? source->marks->Find(name) : nullptr;
    if (!mark) return {};
    const std::vector<Value>& at = mark->Find("at")->Items();
    return Vec2{static_cast<float>(at[0].Number()), static_cast<float>(at[1].Number())};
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
    if (source->chosen.empty()) return {};
    Pixels pixels;
    size_t made = 0;
    if (source->chosen.size() == 1) {
        made = std::min<size_t>(halvings, 1);
        pixels = ReadPng(source->chosen.front().file + (made ? ".half" : ""));
    } else {
        pixels.width = static_cast<int>(drawn.Size().x);
        pixels.height = static_cast<int>(drawn.Size().y);
        pixels.rgba.resize(static_cast<size_t>(pixels.width * pixels.height) * 4);
        for (const Source::Layer& layer : source->chosen) {
            Vec2 at = layer.drawn.min - drawn.min;
            LayOver(pixels, ReadPng(layer.file), static_cast<int>(at.x), static_cast<int>(at.y));
        }
    }
    if (pixels.rgba.empty()) return {};
    for (; made < halvings; made++) pixels = Halved(pixels);
    TextureAtlas::Place place = TextureAtlas::All().Add(pixels.width, pixels.height, pixels.rgba.data());
    // The last column and row of a smaller version are only partly covered.
    Vec2 covered = drawn.Size() / static_cast<float>(1 << halvings);
    Vec2 share{covered.x / static_cast<float>(pixels.width), covered.y / static_cast<float>(pixels.height)};
    float rim = place.hasRim ? 0.5f * static_cast<float>(1 << halvings) : 0;
    return {place.texture, {place.uv.min, place.uv.min + place.uv.Size() * share}, rim};
}

const Picture::Version& Picture::For(float screenPixels, float usually) const {
    auto halvingsFor = [](float pixels) {
        constexpr float kStretch = 1.25f;  // up to so much larger than its version a picture still looks sharp
        return pixels > 0.5f * kStretch ? 0u : pixels > 0.25f * kStretch ? 1u : 2u;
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

// Makes the pictures: "render-pictures DRAWINGS OUT" turns every SVG file below a folder into a picture without its
// empty edges, its moving parts into pictures of their own, and writes an index of where they lie. Only what has
// changed since the last time is made anew.

#include <librsvg/rsvg.h>
#include <zstd.h>

#include <set>

#include "Drawing.h"
#include "engine/Json.h"
#include "tools/Making.h"

using engine::Value;
namespace fs = std::filesystem;

namespace {

struct Image {
    int width, height;
    std::vector<uint8_t> bgra;

    /// What lies beyond an odd edge counts as transparent.
    Image Halved() const {
        Image half{(width + 1) / 2, (height + 1) / 2, {}};
        std::vector<int> sums(static_cast<size_t>(half.width * half.height) * 4);
        for (int y = 0; y < height; y++) {
            for (int x = 0; x < width; x++) {
                int* sum = &sums[static_cast<size_t>(y / 2 * half.width + x / 2) * 4];
                for (int i = 0; i < 4; i++) sum[i] += bgra[static_cast<size_t>((y * width + x) * 4 + i)];
            }
        }
        for (int sum : sums) half.bgra.push_back(static_cast<uint8_t>((sum + 2) / 4));
        return half;
    }
    void Write(const fs::path& path) const {
        constexpr int kLevel = 9;
        std::string packed(ZSTD_compressBound(bgra.size()), 0);
        packed.resize(ZSTD_compress(packed.data(), packed.size(), bgra.data(), bgra.size(), kLevel));
        std::ofstream file(path, std::ios::binary);
        file << width << ' ' << height << '\n' << packed;
        if (!file) throw std::runtime_error("can't write " + path.string());
    }
};

/// The colours of a drawing, with alpha multiplied in, as the renderer wants them.
class Pixels {
public:
    explicit Pixels(engine::Vec2 size)
        : surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, static_cast<int>(size.x), static_cast<int>(size.y))),
          drawing(cairo_create(surface)) {}
    ~Pixels() {
        cairo_destroy(drawing);
        cairo_surface_destroy(surface);
    }
    Pixels(const Pixels&) = delete;
    Pixels& operator=(const Pixels&) = delete;
    cairo_t* Drawing() { return drawing; }

    /// The smallest area with all that is drawn: x, y, width, height.
    struct Area {
        int x = 0, y = 0, width = 0, height = 0;
    };
    Area Drawn() {
        cairo_surface_flush(surface);
        int width = cairo_image_surface_get_width(surface), height = cairo_image_surface_get_height(surface);
        int left = width, top = height, right = -1, bottom = -1;
        for (int y = 0; y < height; y++) {
            const uint32_t* row = Row(y);
            for (int x = 0; x < width; x++) {
                if (row[x] >> 24 == 0) continue;
                left = std::min(left, x), right = std::max(right, x);
                top = std::min(top, y), bottom = std::max(bottom, y);
            }
        }
        return right < 0 ? Area{} : Area{left, top, right - left + 1, bottom - top + 1};
    }

    /// The area, and beside it the same at half its size: "gold.pixels" and "gold.half.pixels".
    void Write(const fs::path& path, const Area& area) {
        Image whole{area.width, area.height, {}};
        for (int y = area.y; y < area.y + area.height; y++) {
            for (int x = area.x; x < area.x + area.width; x++) {
                uint32_t pixel = Row(y)[x];
                for (int shift : {0, 8, 16, 24}) whole.bgra.push_back(static_cast<uint8_t>(pixel >> shift));
            }
        }
        fs::create_directories(path.parent_path());
        whole.Write(path);
        whole.Halved().Write(fs::path(path).replace_extension(".half.pixels"));
    }

private:
    const uint32_t* Row(int y) const {
        return reinterpret_cast<const uint32_t*>(cairo_image_surface_get_data(surface) +
                                                 y * cairo_image_surface_get_stride(surface));
    }
    cairo_surface_t* surface;
    cairo_t* drawing;
};

Value ListOf(std::initializer_list<double> numbers) {
    Value list = Value::List();
    for (double number : numbers) list.Items().push_back(number);
    return list;
}
Value ListOf(const Pixels::Area& a, double detail) {
    return ListOf({a.x / detail, a.y / detail, a.width / detail, a.height / detail});
}

/// Renders a drawing and its parts, and says what the index has to know.
Value Make(const std::string& name, const std::string& text, const fs::path& out) {
    Drawing drawing(text);
    GError* error = nullptr;
    RsvgHandle* svg =
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(drawing.text.data()), drawing.text.size(), &error);
    if (!svg) throw std::runtime_error(error->message);
    engine::Vec2 size = drawing.canvas * drawing.detail;
    RsvgRectangle whole{0, 0, size.x, size.y};

    Value entry = Value::Map();
    entry.Set("canvas", ListOf({drawing.canvas.x, drawing.canvas.y}));
    entry.Set("detail", drawing.detail);
    Pixels all(size);
    rsvg_handle_render_document(svg, all.Drawing(), &whole, nullptr);
    Pixels::Area area = all.Drawn();
    if (area.width == 0) throw std::runtime_error("nothing is drawn in it");
    all.Write(out / (name + ".pixels"), area);
    entry.Set("drawn", ListOf(area, drawing.detail));

    if (drawing.HasParts()) {
        Value layers = Value::List();
        for (const Drawing::Layer& layer : drawing.layers) {
            Pixels part(size);
            for (const std::string& id : layer.ids) {
                rsvg_handle_render_layer(svg, part.Drawing(), ("#" + id).c_str(), &whole, nullptr);
            }
            Pixels::Area drawn = part.Drawn();
            if (drawn.width == 0) continue;
            part.Write(out / fmt::format("{}@{}.pixels", name, layers.Items().size()), drawn);
            Value each = Value::Map();
            each.Set("part", layer.part);
            each.Set("drawn", ListOf(drawn, drawing.detail));
            layers.Items().push_back(each);
        }
        entry.Set("layers", layers);
    }
    if (!drawing.marks.empty()) {
        Value marks = Value::Map();
        for (auto& [mark, where] : drawing.marks) {
            Value each = Value::Map();
            each.Set("at", ListOf({where.place.x, where.place.y}));
            if (!where.parent.empty()) each.Set("parent", where.parent);
            marks.Set(mark, each);
        }
        entry.Set("marks", marks);
    }
    g_object_unref(svg);
    return entry;
}

bool Run(const fs::path& drawings, const fs::path& out) {
    std::hash<std::string> hash;
    std::string tool = std::to_string(hash(ReadFile("/proc/self/exe")));
    Value old =
        fs::exists(out / "index.json") ? engine::ParseJson(ReadFile(out / "index.json"), "index.json") : Value::Map();

    std::set<fs::path> files;
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(drawings)) {
        if (file.path().extension() == ".svg") files.insert(file.path());
    }
    std::vector<fs::path> all(files.begin(), files.end());
    std::vector<Value> entries(all.size());
    std::atomic<size_t> made = 0;
    auto nameOf = [&](size_t i) { return fs::relative(all[i], drawings).replace_extension().string(); };
    auto work = [&](size_t i) {
        std::string name = nameOf(i), text = ReadFile(all[i]);
        std::string key = fmt::format("{:x}", hash(tool + text));
        const Value* known = old.Find(name);
        if (known && known->Find("key")->String() == key && fs::exists(out / (name + ".pixels"))) {
            entries[i] = *known;
            return;
        }
        entries[i] = Make(name, text, out);
        entries[i].Set("key", key);
        made++;
    };
    if (!ForAll(all.size(), work, nameOf)) return false;

    Value index = Value::Map();
    for (size_t i = 0; i < all.size(); i++) {
        index.Set(nameOf(i), entries[i]);
    }
    std::ofstream(out / "index.json") << engine::WriteJson(index) << "\n";
    fmt::print("{} of {} pictures made\n", made.load(), all.size());
    return true;
}

}  // namespace

int main(int count, char** arguments) { return RunTool(count, arguments, Run); }

#include "Drawing.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace {

std::string Attribute(const std::string& tag, const std::string& name) {
    size_t at = tag.find(" " + name + "=\"");
    if (at == std::string::npos) return "";
    at += name.size() + 3;
    return tag.substr(at, tag.find('"', at) - at);
}

float Number(const std::string& tag, const std::string& name) {
    std::string text = Attribute(tag, name);
    return text.empty() ? 0 : std::stof(text);
}

}  // namespace

bool Drawing::HasParts() const {
    return std::any_of(layers.begin(), layers.end(), [](const Layer& layer) { return !layer.part.empty(); });
}

Drawing::Drawing(std::string source) : text(std::move(source)) {
    struct Element {
        std::string name, id;
    };
    std::vector<Element> open;
    int unnamed = 0;
    for (size_t at = text.find('<'); at != std::string::npos; at = text.find('<', at + 1)) {
        if (text.compare(at, 4, "<!--") == 0) {
            at = text.find("-->", at);
            if (at == std::string::npos) throw std::runtime_error("a comment without an end");
            continue;
        }
        if (text[at + 1] == '?' || text[at + 1] == '!') continue;
        if (text[at + 1] == '/') {
            if (!open.empty()) open.pop_back();
            continue;
        }
        size_t end = text.find('>', at);
        if (end == std::string::npos) throw std::runtime_error("a tag without an end");
        std::string tag = text.substr(at, end - at);
        size_t nameEnd = std::min(tag.find_first_of(" \t\n/"), tag.size());
        std::string name = tag.substr(1, nameEnd - 1), id = Attribute(tag, "id");

        bool inMarks = std::any_of(open.begin(), open.end(), [](const Element& e) { return e.id == "marks"; });
        if (name == "svg") {
            std::istringstream box(Attribute(tag, "viewBox"));
            box >> canvas.x >> canvas.y >> canvas.x >> canvas.y;
            if (!(canvas.x > 0)) throw std::runtime_error("its viewBox=\"0 0 WIDTH HEIGHT\" is missing");
            std::string width = Attribute(tag, "width");
            if (!width.empty() && !width.ends_with('%')) detail = Number(tag, "width") / canvas.x;
        } else if (inMarks) {
            marks[id] = {{Number(tag, "cx"), Number(tag, "cy")}, Attribute(tag, "data-parent")};
        } else {
            // A group without a name only holds what its children share.
            bool top = open.size() == 1 || (open.size() == 2 && open[1].name == "g" && open[1].id.empty());
            bool holder = open.size() == 1 && name == "g" && id.empty();
            if (top && !holder && name != "defs" && id != "marks") {
                std::string part = id;
                if (id.empty()) {
                    id = "unnamed-" + std::to_string(++unnamed);
                    text.insert(at + nameEnd, " id=\"" + id + "\"");
                    end = text.find('>', at);
                }
                if (!part.empty() || layers.empty() || !layers.back().part.empty()) layers.push_back({part, {}});
                layers.back().ids.push_back(id);
                if (open.size() == 2) id = "-";  // its children are no layers
            }
        }
        if (text[end - 1] != '/') open.push_back({name, id});
        at = end;
    }
}

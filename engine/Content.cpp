#include "engine/Content.h"

#include <fstream>
#include <sstream>

namespace engine {
namespace {
std::string folder = "content";
}

void Content::SetFolder(std::string newFolder) { folder = std::move(newFolder); }
const std::string& Content::Folder() { return folder; }

std::string Content::ReadFile(const std::string& path) {
    std::ifstream file(folder + "/" + path, std::ios::binary);
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
}

Object* Content::BuildScene(const std::string& name) { return new Object(name); }

}  // namespace engine

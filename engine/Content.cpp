#include "engine/Content.h"

#include <filesystem>
#include <fstream>
#include <functional>
#include <map>

#include "engine/ContentFaults.h"
#include "engine/ContentFile.h"
#include "engine/ContentFiles.h"
#include "engine/TreeBuilder.h"

namespace engine {
namespace {

/// Beside the program or above it: tests and tools lie deeper.
std::string FolderNear(const std::string& name) {
    namespace fs = std::filesystem;
    fs::path here = fs::read_symlink("/proc/self/exe").parent_path();
    while (!fs::exists(here / name) && here.has_relative_path()) here = here.parent_path();
    return (here / name).string();
}

std::string folder = FolderNear("content");
std::map<std::string, Object*> templates;
std::map<std::string, Asset*> assets;

/// Assets and templates may refer to each other in circles. So each of them is made first, and what is said of its
/// fields is read when the call that has begun the loading is about to return.
class Loading {
public:
    Loading() { depth++; }
    ~Loading() {
        while (depth == 1 && !toDo.empty()) {
            std::function<void()> next = std::move(toDo.front());
            toDo.pop_front();
            next();
        }
        depth--;
    }
    static void Later(std::function<void()> step) { toDo.push_back(std::move(step)); }

private:
    static inline int depth = 0;
    static inline std::deque<std::function<void()>> toDo;
};

/// Calls `visit` with the path of every record in a file: the file itself or each of its entries.
template <class Visit>
void ForRecords(const std::string& file, const Visit& visit) {
    const Value* content = ContentFiles::Find(file);
    if (!content) return;
    if (content->Find("class") || content->Find("extends")) return visit(file, *content);
    for (auto& [name, record] : content->Entries()) {
        if (record.IsMap()) visit(file + "#" + name, record);
    }
}

Layered RecordOf(const Value& value) {
    Layered record;
    record.AddRecord({&value, nullptr});
    return record;
}

}  // namespace

// --- files

void Content::SetFolder(std::string newFolder) { folder = std::move(newFolder); }
const std::string& Content::Folder() { return folder; }

static std::string ReadText(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}
std::string Content::ReadFile(const std::string& path) { return ReadText(folder + "/" + path); }

const std::string& Content::MadeFolder() {
    static const std::string made = FolderNear("made");
    return made;
}

Value Content::ReadMade(const std::string& kind) {
    std::string file = kind + "/index.json", text = ReadText(MadeFolder() + "/" + file);
    if (!text.empty()) return ParseJson(text, file);
    Log::Error("there are no " + kind + ": the build makes them");
    return {};
}

// --- objects

Ref<Object> Content::Template(const std::string& path) {
    auto known = templates.find(path);
    if (known != templates.end()) return known->second;
    Loading loading;
    if (Object* made = MakeTemplate(path)) return templates[path] = made;
    ContentFaults::Report("there is no " + path);
    return StandIn();
}

Object* Content::MakeTemplate(const std::string& path) {
    Loading loading;
    std::unique_ptr<Blueprint> blueprint = Blueprint::Read(path);
    if (!blueprint) return nullptr;
    auto builder = std::make_shared<TreeBuilder>(std::move(blueprint));
    Loading::Later([builder] { builder->ReadFields(); });
    return builder->Make(true);
}

Content::Scene Content::BuildScene(const std::string& name) {
    std::unique_ptr<Blueprint> blueprint = Blueprint::Read("scenes/" + name);
    if (!blueprint) {
        ContentFaults::Report("there is no scene " + name);
        return {new Object(name), {}};
    }
    Loading loading;
    TreeBuilder builder(std::move(blueprint));
    Object* top = builder.Make(false);
    builder.ReadFields();
    return {top, builder.persistent};
}

Ref<Object> Content::StandIn() {
    const std::string path = "templates/missing";
    return ContentFiles::Find(path) ? Template(path) : Ref<Object>();
}

// --- assets

Ref<Asset> Content::Find(const std::string& path, const Class* expected) {
    auto known = assets.find(path);
    if (known != assets.end()) return known->second;
    const Value* value = ContentFiles::Find(path);
    if (!value || !value->IsMap()) {
        ContentFaults::Report("there is no " + path);
        return {};
    }
    Loading loading;
    Layered record = RecordOf(*value);
    const Class* type = FieldReader::ClassOf(record, expected ? std::string(expected->name) : "");
    if (!type || !type->create || !type->DerivesFrom(Asset::StaticClass())) return {};
    auto* asset = static_cast<Asset*>(type->create());
    assets[path] = asset;
    asset->path = path;
    Loading::Later([asset, record] {
        FieldReader reader(nullptr);
        reader.place = {asset->path};
        reader.ReadAll(*asset, record);
        Loading::Later([asset] { asset->OnLoaded(); });
    });
    return asset;
}

std::vector<Ref<Asset>> Content::FindAll(const Class& type, const std::string& below) {
    Loading loading;
    std::vector<Ref<Asset>> found;
    for (const std::string& file : ContentFiles::Below(below)) {
        ForRecords(file, [&](const std::string& path, const Value& value) {
            const Class* own = FieldReader::ClassOf(RecordOf(value), "");
            if (own && own->DerivesFrom(type)) found.push_back(Find(path));
        });
    }
    return found;
}

// --- all of it

std::vector<std::string> Content::Check() {
    for (const std::string& path : ContentFiles::Below("scenes")) {
        if (path != "scenes/index") delete BuildScene(path.substr(path.find('/') + 1)).top;
    }
    for (const char* below : {"templates", "weapons"}) {
        for (const std::string& path : ContentFiles::Below(below)) Template(path);
    }
    FindAll(Asset::StaticClass());
    KnownFile::ReadAll();
    return ContentFaults::Reported();
}

void Content::Clear() {
    for (auto& [path, object] : templates) delete object;
    for (auto& [path, asset] : assets) delete asset;
    templates.clear();
    assets.clear();
    KnownFile::ForgetAll();
    ContentFiles::Clear();
    ContentFaults::Clear();
}

}  // namespace engine

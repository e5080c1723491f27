#include "engine/Packs.h"

#include <map>

#include "engine/Content.h"
#include "engine/ContentFiles.h"
#include "engine/MainThread.h"

namespace engine {
namespace {

std::map<std::string, std::weak_ptr<Pack>> packs;
PerRun<std::map<std::string, int>> toFail;

std::vector<PackError> Errors(const std::string& path, std::string type, std::string message) {
    return {{"PackError", path + " can't be loaded", path}, {std::move(type), std::move(message), ""}};
}

}  // namespace

void PackPath::Read(const Value& value, FieldReader& reader) {
    path = value.String();
    if (!ContentFiles::Exists(path)) reader.Fail(value, "the path of a template");
}

Pack::~Pack() {
    if (result) delete result.Get();
}

void Pack::Complete(std::vector<PackError> reasons) {
    errors = std::move(reasons);
    if (errors.empty()) result = Content::MakeTemplate(path);
    status = errors.empty() ? Status::Succeeded : Status::Failed;
    for (const Callback<const Pack&>& callback : std::exchange(waiting, {})) callback(*this);
}

std::shared_ptr<const Pack> Packs::Load(const PackPath& address, Callback<const Pack&> completed) {
    std::shared_ptr<Pack> pack = packs[address.path].lock();
    if (pack && pack->status == Pack::Status::Succeeded) {
        completed(*pack);
        return pack;
    }
    if (!pack || pack->status == Pack::Status::Failed) {
        packs[address.path] = pack = std::make_shared<Pack>(address.path);
        Begin(pack);
    }
    pack->waiting.push_back(std::move(completed));
    return pack;
}

/// Nobody may hold it any more when the answer comes.
void Packs::Begin(const std::shared_ptr<Pack>& pack) {
    int& failures = toFail.Get()[pack->path];
    bool fails = failures > 0 && failures--;
    MainThread::Work([path = pack->path, fails, asked = std::weak_ptr(pack)]() -> MainThread::Answer {
        std::vector<PackError> errors;
        if (!ContentFiles::ReadAhead(path)) errors = Errors(path, "FileError", path + ".json is missing or broken");
        if (fails) errors = Errors(path, "TestError", "a test has asked for it");
        return [asked, errors] {
            if (std::shared_ptr<Pack> pack = asked.lock()) pack->Complete(errors);
        };
    });
}

std::vector<std::string> Packs::Loaded() {
    std::vector<std::string> loaded;
    for (auto& [path, held] : packs) {
        std::shared_ptr<Pack> pack = held.lock();
        if (pack && pack->status == Pack::Status::Succeeded) loaded.push_back(path);
    }
    return loaded;
}

void Packs::FailNext(const std::string& path, int times) { toFail.Get()[path] = times; }

}  // namespace engine

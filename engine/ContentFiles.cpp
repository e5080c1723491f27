#include "engine/ContentFiles.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <memory>
#include <mutex>
#include <set>
#include <shared_mutex>

#include "engine/Content.h"
#include "engine/ContentFaults.h"

namespace engine {
namespace {

std::mutex mutex;
std::shared_mutex readingAhead;                                    // shared by those who do
std::map<std::string, std::unique_ptr<Value>, std::less<>> files;  // null for those that don't exist or are broken

/// "#levels" is a record of the same file.
void NameWhole(Value& value, const Value& records, const std::string& file) {
    if (value.IsList()) {
        for (Value& item : value.Items()) NameWhole(item, records, file);
    } else if (value.IsMap()) {
        for (auto& [name, entry] : value.Entries()) NameWhole(entry, records, file);
    } else if (value.String().starts_with('#') && records.Find(std::string_view(value.String()).substr(1))) {
        Value whole(file + value.String());
        whole.SetPlace(value);
        value = std::move(whole);
    }
}

std::unique_ptr<Value> Parse(const std::string& name) {
    std::string text = Content::ReadFile(name + ".json");
    if (text.empty()) return nullptr;
    try {
        auto file = std::make_unique<Value>(ParseJson(text, name + ".json"));
        if (name.starts_with("catalogue/")) NameWhole(*file, *file, name);
        return file;
    } catch (const JsonError& error) {
        ContentFaults::Report(error.what());
        return nullptr;
    }
}

const Value* FindFile(const std::string& name) {
    {
        std::lock_guard lock(mutex);
        auto known = files.find(name);
        if (known != files.end()) return known->second.get();
    }
    std::unique_ptr<Value> parsed = Parse(name);
    std::lock_guard lock(mutex);
    return files.emplace(name, std::move(parsed)).first->second.get();  // another thread may have been faster
}

void ReadExtended(const Value& said, std::set<std::string>& known) {
    for (const Value& item : said.Items()) ReadExtended(item, known);
    for (auto& [name, entry] : said.Entries()) {
        bool isNew = name == "extends" && known.insert(entry.String()).second;
        const Value* base = isNew ? ContentFiles::Find(entry.String()) : nullptr;
        ReadExtended(base ? *base : entry, known);
    }
}

}  // namespace

const Value* ContentFiles::Find(const std::string& path) {
    size_t mark = path.find('#');
    const Value* file = FindFile(path.substr(0, mark));
    return file && mark != path.npos ? file->Find(std::string_view(path).substr(mark + 1)) : file;
}

bool ContentFiles::ReadAhead(const std::string& file) {
    std::shared_lock lock(readingAhead);
    const Value* content = FindFile(file);
    std::set<std::string> known{file};
    if (content) ReadExtended(*content, known);
    return content != nullptr;
}

bool ContentFiles::Exists(const std::string& file) {
    return std::filesystem::exists(Content::Folder() + "/" + file + ".json");
}

std::vector<std::string> ContentFiles::Below(const std::string& folder) {
    namespace fs = std::filesystem;
    std::vector<std::string> names;
    std::error_code missing;
    for (const fs::directory_entry& entry :
         fs::recursive_directory_iterator(Content::Folder() + "/" + folder, missing)) {
        if (entry.path().extension() != ".json") continue;
        names.push_back(entry.path().lexically_relative(Content::Folder()).replace_extension().generic_string());
    }
    std::sort(names.begin(), names.end());
    return names;
}

void ContentFiles::Clear() {
    std::unique_lock wait(readingAhead);
    std::lock_guard lock(mutex);
    files.clear();
}

}  // namespace engine

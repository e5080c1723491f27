#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Event.h"

namespace engine {

/// The address of a heavy template, such as "weapons/nail/plain". Reading it from a file loads nothing.
struct PackPath {
    std::string path;

    explicit operator bool() const { return !path.empty(); }
    bool operator==(const PackPath&) const = default;
    void Read(const Value& value, FieldReader& reader);
    const std::string& Print() const { return path; }
};

/// One of the reasons why a pack couldn't be loaded.
struct PackError {
    std::string type;  ///< such as "FileError"
    std::string message;
    std::string pack;  ///< the path of the pack that failed, if this reason names one
};

/// A heavy template that is loaded, or was tried to. It stays in memory as long as somebody holds it; one that nobody
/// holds any more calls nobody back.
class Pack {
public:
    enum class Status { Loading, Succeeded, Failed };

    Status GetStatus() const { return status; }
    /// The template, to be copied by Instantiate; empty unless it has succeeded.
    Ref<Object> Result() const { return result; }
    /// The outermost reason first.
    const std::vector<PackError>& Errors() const { return errors; }

    explicit Pack(std::string path) : path(std::move(path)) {}
    ~Pack();

private:
    friend class Packs;
    void Complete(std::vector<PackError> reasons);

    std::string path;
    Status status = Status::Loading;
    Ref<Object> result;
    std::vector<PackError> errors;
    std::vector<Callback<const Pack&>> waiting;
};
ENUM_NAMES(Pack::Status, Loading, Succeeded, Failed)

/// Loads heavy templates beside the running game: other threads read their files, the objects are made between frames.
class Packs {
public:
    /// Calls back once it has succeeded or failed: in a later frame, or before this call returns if it is there
    /// already. Who asks again after a failure begins a new try.
    static std::shared_ptr<const Pack> Load(const PackPath& address, Callback<const Pack&> completed = {});
    /// The paths of all that have succeeded and are still held.
    static std::vector<std::string> Loaded();

    /// For tests: the next loads of this path fail.
    static void FailNext(const std::string& path, int times);

private:
    static void Begin(const std::shared_ptr<Pack>& pack);
};

}  // namespace engine

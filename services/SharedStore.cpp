#include "services/SharedStore.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>

namespace services {
namespace {

/// Keeps the other programs of this machine out of the folder for a moment. One that doesn't let go of it isn't waited
/// for.
class FolderLock {
public:
    explicit FolderLock(const std::string& file)
        : folder(open(std::filesystem::path(file).parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
        constexpr int kTries = 50;
        constexpr useconds_t kPause = 10'000;  // microseconds
        for (int i = 0; folder >= 0 && !isHeld && i < kTries; i++) {
            if (i > 0) usleep(kPause);
            isHeld = flock(folder, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
        }
    }
    bool IsHeld() const { return isHeld || folder < 0; }
    ~FolderLock() {
        if (folder >= 0) close(folder);
    }
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int folder;
    bool isHeld = false;
};

bool AreEqual(const KeyValueStore::Value* a, const KeyValueStore::Value* b) { return a && b ? *a == *b : a == b; }

}  // namespace

bool SharedStore::Open(const std::string& path) {
    bool isSound = KeyValueStore::Open(path);
    agreed = All();
    return isSound;
}

bool SharedStore::Merge() {
    if (Path().empty()) return false;
    FolderLock lock(Path());
    if (!lock.IsHeld()) return false;  // the next time brings both together
    KeyValueStore theirs;
    bool cameIn = false;
    if (theirs.Open(Path())) {  // a missing file doesn't mean that everything was removed
        std::map<std::string, Value> known = theirs.All();
        known.insert(agreed.begin(), agreed.end());
        for (const auto& [key, value] : known) {
            auto before = agreed.find(key);
            const Value *old = before == agreed.end() ? nullptr : &before->second, *fresh = theirs.Find(key);
            if (AreEqual(fresh, old) || !AreEqual(Find(key), old)) continue;
            fresh ? Set(key, *fresh) : Remove(key);
            cameIn = true;
        }
    }
    if (All() != theirs.All()) Save();
    agreed = All();
    return cameIn;
}

}  // namespace services

#include "services/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

namespace services {

FolderLock::FolderLock(const std::string& folder) : file(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
    constexpr int kTries = 50;
    constexpr useconds_t kPause = 10'000;  // microseconds
    for (int i = 0; file >= 0 && !isHeld && i < kTries; i++) {
        if (i > 0) usleep(kPause);
        isHeld = flock(file, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
    }
}

FolderLock::~FolderLock() {
    if (file >= 0) close(file);
}

}  // namespace services

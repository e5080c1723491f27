#pragma once

#include <string>

namespace services {

/// Keeps the other programs of this machine out of a folder for a moment. One that doesn't let go of it is waited for
/// half a second.
class FolderLock {
public:
    explicit FolderLock(const std::string& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;

    bool IsHeld() const { return isHeld; }  ///< false also if there is no such folder

private:
    int file;
    bool isHeld = false;
};

}  // namespace services

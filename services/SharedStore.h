#pragma once

#include "services/KeyValueStore.h"

namespace services {

/// A store whose file several devices share. Each changes its own copy; Merge brings them together, key by key.
class SharedStore : public KeyValueStore {
public:
    bool Open(const std::string& path);
    /// Takes over what others have changed since the last time, and gives them what was changed here, which counts
    /// where both did. False if the file is out of reach: then the next time does it.
    bool Merge();

private:
    std::map<std::string, Value> agreed;  ///< as both sides had it after the last merge
};

}  // namespace services

#pragma once

#include <string>

namespace engine {

/// The samples of one sound file, given to OpenAL while somebody needs them.
class SoundBuffer {
public:
    /// Reads the file, a long one on another thread. `seconds` is what it lasts: all that counts while nobody listens.
    void Load(const std::string& path, float seconds);
    void Unload();
    unsigned Id() const { return id; }  ///< 0 until it is there

    static inline bool silent = false;  ///< nobody listens in this run

private:
    unsigned id = 0;
    bool loading = false;
};

}  // namespace engine

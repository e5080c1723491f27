#pragma once

#include <optional>
#include <vector>

#include "engine/Fields.h"

namespace engine {

/// A file of the content folder that the program knows by its name: read when it is first asked for, and anew once all
/// content has been forgotten. What isn't said there is as T has it.
class KnownFile {
public:
    explicit KnownFile(const char* name);
    static void ReadAll();
    static void ForgetAll();
    /// How often it has been read, for those who keep something that depends on it.
    int Reads() const { return reads; }

protected:
    ~KnownFile() = default;
    void ReadOnce();

private:
    virtual void Read(const Value* said, FieldReader& reader) = 0;
    virtual void Forget() = 0;
    static std::vector<KnownFile*>& All();

    const char* name;
    bool isRead = false;
    int reads = 0;
};

template <class T>
class ContentFile final : public KnownFile {
public:
    using KnownFile::KnownFile;
    T& operator*() {
        ReadOnce();
        return *value;
    }
    T* operator->() { return &**this; }

private:
    void Read(const Value* said, FieldReader& reader) override {
        value.emplace();
        if (said) ReadField(*value, *said, reader);
    }
    void Forget() override { value.reset(); }

    std::optional<T> value;
};

}  // namespace engine

#include "engine/ContentFile.h"

#include "engine/ContentFiles.h"
#include "engine/FieldReader.h"

namespace engine {

std::vector<KnownFile*>& KnownFile::All() {
    static std::vector<KnownFile*> all;
    return all;
}

KnownFile::KnownFile(const char* name) : name(name) { All().push_back(this); }

void KnownFile::ReadOnce() {
    if (std::exchange(isRead, true)) return;
    reads++;
    FieldReader reader(nullptr);
    reader.place = {name};
    Read(ContentFiles::Find(name), reader);
}

void KnownFile::ReadAll() {
    for (KnownFile* file : All()) file->ReadOnce();
}

void KnownFile::ForgetAll() {
    for (KnownFile* file : All()) {
        file->isRead = false;
        file->Forget();
    }
}

}  // namespace engine

// Until pictures and sounds are there: every name exists, nothing is behind it. Their own sources replace these.

#include "engine/Picture.h"
#include "engine/Sound.h"

namespace engine {

__attribute__((weak)) Ref<Picture> Picture::Named(const std::string&) {
    static Picture none;
    return &none;
}
__attribute__((weak)) Ref<Sound> Sound::Named(const std::string&) {
    static Sound none;
    return &none;
}

}  // namespace engine

// Until pictures are there: every name exists, nothing is behind it. Their own source replaces this.

#include "engine/Picture.h"

namespace engine {

__attribute__((weak)) Ref<Picture> Picture::Named(const std::string&) {
    static Picture none;
    return &none;
}

}  // namespace engine

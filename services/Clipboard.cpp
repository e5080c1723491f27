#include "services/Clipboard.h"

#include <SDL.h>

namespace services {

void Clipboard::Copy(const std::string& text) { SDL_SetClipboardText(text.c_str()); }

}  // namespace services

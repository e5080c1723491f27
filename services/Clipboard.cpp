#include "services/Clipboard.h"

#include <SDL.h>

#include "engine/App.h"
#include "engine/Log.h"

namespace services {

void Clipboard::Copy(const std::string& text) {
    if (engine::App::GetOptions().play) engine::Log::Message("copy " + text);
    if (SDL_SetClipboardText(text.c_str()) != 0)
        engine::Log::Warning("the clipboard doesn't take a text: " + std::string(SDL_GetError()));
}

}  // namespace services

#pragma once

#include "engine/Font.h"
#include "engine/Routine.h"

namespace Morvique {

/// Draws the letters that a language will need ahead of time, a few in each frame, so that no frame stalls later.
class FontAtlasPrewarmer {
public:
    /// The forms of the Arabic letters, the marks and signs that go with them.
    static std::u32string ArabicLetterForms();
    /// Every character outside of tags that isn't Latin, a space or a mark of the layout, once each.
    static std::u32string CollectCharacters(const std::vector<std::string>& texts);
    /// Runs in the routines of `host`.
    static engine::Routine Prewarm(engine::Component& host, engine::Font::Script font, std::u32string characters,
                                   int charactersPerFrame);
};

}  // namespace Morvique

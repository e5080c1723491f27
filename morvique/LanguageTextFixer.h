#pragma once

#include "engine/Label.h"
#include "morvique/LocalizationSystem.h"

namespace Morvique {

/// The one way in which a label gets its text, whatever language that is in. It goes by the text, not by the language:
/// an Arabic one makes the label run from the right, a Japanese one gets its places to break.
struct LanguageTextFixer {
    static void SetTextLanguageAware(engine::Ref<engine::Label> label, const std::string& text);
    /// Whether an Arabic letter stands outside of tags.
    static bool ContainsArabic(const std::string& text);
};
inline void Write(engine::Ref<engine::Label> label, const std::string& text) {
    LanguageTextFixer::SetTextLanguageAware(label, text);
}
inline void Write(engine::Ref<engine::Label> label, const LocalizedString& text) { Write(label, text.Value()); }

}  // namespace Morvique

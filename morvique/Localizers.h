#pragma once

#include <functional>

#include "engine/Label.h"
#include "morvique/LocalizationSystem.h"

namespace Morvique {

/// Keeps the text of the label beside it in the current language.
class LocalizerBase : public engine::Component {
public:
    static constexpr const char* MissingKeyText = "NO KEY ASSIGNED!";

    const LocalizedString& GetLocalizedString() const { return localizedString; }
    void SetLocalizedString(const LocalizedString& text);
    /// Fills in what the text leaves open. Counts from the next text on, so it is set first.
    std::function<std::string(const std::string&)> VariableReplacer;
    void SetTextField(engine::Ref<engine::Label> label) { textField = label; }
    engine::Ref<engine::Label> TextField();
    void UpdateTextComponent();

protected:
    void OnCreated() override;
    void OnStarted() override { UpdateTextComponent(); }

private:
    LocalizedString localizedString;
    std::string colorName;
    EDITOR_FIELDS(LocalizerBase, Component, localizedString, colorName)
    engine::Ref<engine::Label> textField;
};

/// On a screen.
class UITextLocalizer : public LocalizerBase {
    EDITOR_FIELDS(UITextLocalizer, LocalizerBase)
};

/// In the world.
class MeshTextLocalizer : public LocalizerBase {
    EDITOR_FIELDS(MeshTextLocalizer, LocalizerBase)
};

}  // namespace Morvique

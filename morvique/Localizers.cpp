#include "morvique/Localizers.h"

#include "morvique/LanguageTextFixer.h"

namespace Morvique {

COMPONENT(LocalizerBase);
COMPONENT(UITextLocalizer);
COMPONENT(MeshTextLocalizer);

engine::Ref<engine::Label> LocalizerBase::TextField() {
    if (!textField) textField = object->Find<engine::Label>();
    return textField;
}

void LocalizerBase::OnCreated() {
    // Without a key of its own it takes that of the label.
    if (!localizedString && TextField()) localizedString = LocalizedString(TextField()->Key());
    LocalizationSystem::OnLanguageChanged.Add(engine::For(this, [this] { UpdateTextComponent(); }));
}

void LocalizerBase::SetLocalizedString(const LocalizedString& text) {
    localizedString = text;
    UpdateTextComponent();
}

void LocalizerBase::UpdateTextComponent() {
    std::string text = MissingKeyText;
    if (localizedString) {
        text = localizedString.Value();
        if (VariableReplacer) text = VariableReplacer(text);
        if (!colorName.empty()) text = "<color=" + colorName + ">" + text + "</color>";
    }
    LanguageTextFixer::SetTextLanguageAware(TextField(), text);
}

}  // namespace Morvique

#include "game/menu/NotEnoughPopups.h"

#include "game/foundation/sound/AudioManager.h"
#include "game/foundation/sound/SoundsManager.h"
#include "game/menu/MenuScreenTabManager.h"
#include "morvique/LanguageTextFixer.h"

namespace Zandrel {

COMPONENT(NotEnoughTokenPopup);
COMPONENT(NotEnoughAbilityTokenPopup);
COMPONENT(NotEnoughEvolutionTokenPopup);
COMPONENT(NotEnoughGoldPopup);

void NotEnoughTokenPopup::SetNotEnoughMode() {
    LanguageTextFixer::SetTextLanguageAware(popupText, notEnoughStringL.Value());
    Sounds()->PlayAudioClip(SoundsUI::Sound::Error);
}
void NotEnoughTokenPopup::SetOnlyInfoMode() {
    LanguageTextFixer::SetTextLanguageAware(popupText, onlyInfoStringL.Value());
}
void NotEnoughTokenPopup::GoToGamemode() {
    if (MenuScreenTabManager::Instance()) MenuScreenTabManager::Instance()->OpenMenu(EarnedIn(), true);
}

void NotEnoughGoldPopup::OnCreated() {
    UIPopup::OnCreated();
    Sounds()->PlayAudioClip(SoundsUI::Sound::Error);
}
void NotEnoughGoldPopup::ShopButton() {
    if (MenuScreenTabManager::Instance()) MenuScreenTabManager::Instance()->OpenShop(Shop::Section::Gold, {}, true);
}

}  // namespace Zandrel

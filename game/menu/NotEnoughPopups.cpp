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
    Write(popupText, notEnoughStringL);
    Sounds()->PlayAudioClip(SoundsUI::Sound::Error);
}
void NotEnoughTokenPopup::SetOnlyInfoMode() { Write(popupText, onlyInfoStringL); }
void NotEnoughTokenPopup::GoToGamemode() { MenuScreenTabManager::LeadToGamemode(EarnedIn()); }

void NotEnoughGoldPopup::OnCreated() {
    UIPopup::OnCreated();
    Sounds()->PlayAudioClip(SoundsUI::Sound::Error);
}
void NotEnoughGoldPopup::ShopButton() { MenuScreenTabManager::LeadToShop(Shop::Section::Gold); }

}  // namespace Zandrel

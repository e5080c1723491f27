#include "game/collection/TierData.h"
#include "game/collection/WeaponData.h"
#include "game/collection/WeaponPreview.h"
#include "game/menu/gameover/GameOverScreen.h"

namespace Zandrel {

/// Leads home, and points to a weapon that the player could have now.
class HomeButton : public Component {
protected:
    void OnStarted() override {
        Ref<WeaponData> weapon = gameOverScreen->NavigationButtonsActionWeapon();
        weaponBadge->SetActive(static_cast<bool>(weapon));
        newWeaponLabel->SetActive(static_cast<bool>(weapon));
        if (!weapon) return;
        ownAnimator->SetBool("action", true);
        weaponBadge->Find<Image>()->picture = weapon->Tier()->PreviewImageContainer();
        WeaponPreview::Show(*weapon, weaponPreviewImage, weaponPreviewAnimation);
    }

private:
    Ref<Animator> ownAnimator;
    Ref<Object> weaponBadge, newWeaponLabel;
    Ref<Image> weaponPreviewImage;
    Ref<Animator> weaponPreviewAnimation;
    Ref<GameOverScreen> gameOverScreen;
    EDITOR_FIELDS(HomeButton, Component, ownAnimator, weaponBadge, newWeaponLabel, weaponPreviewImage,
                  weaponPreviewAnimation, gameOverScreen)
};
COMPONENT(HomeButton);

}  // namespace Zandrel

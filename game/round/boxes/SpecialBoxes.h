#pragma once

#include "engine/Label.h"
#include "engine/Particles.h"
#include "game/collection/balances/DoubleCurrencyManager.h"
#include "game/round/boxes/Box.h"

namespace Zandrel {

/// A plain one.
class BoxDefault : public Box {
    EDITOR_FIELDS(BoxDefault, Box)
};

/// Says what it is worth.
class BoxScore : public Box {
public:
    void ResetBox() override;

protected:
    std::vector<Object*> AdditionalElements() const override { return {scoreLabel->object}; }

private:
    Ref<Label> scoreLabel;
    EDITOR_FIELDS(BoxScore, Box, scoreLabel)
};

/// A box with a picture on its lid.
class BoxWithIcon : public Box {
protected:
    std::vector<Object*> AdditionalElements() const override {
        return {iconShadowSpriteRenderer->object, iconSpriteRenderer->object};
    }

private:
    Ref<Sprite> iconSpriteRenderer, iconShadowSpriteRenderer;
    EDITOR_FIELDS(BoxWithIcon, Box, iconSpriteRenderer, iconShadowSpriteRenderer)
};

/// A box that burns or smokes.
class BoxWithParticles : public Box {
protected:
    std::vector<Object*> AdditionalElements() const override;
    void ShowAdditionalElements() override;
    void HideAdditionalElements() override;

private:
    std::vector<Ref<engine::Particles>> additonalElements;
    EDITOR_FIELDS(BoxWithParticles, Box, additonalElements)
};

/// Pays in a currency, and shows when that is doubled.
class CurrencyBox : public BoxWithIcon {
public:
    void Reward() override;
    void RewardNothing() override;
    void ResetBox() override;

protected:
    /// By chance within the range of the box's level.
    virtual int AmountToDrop(int byChance) const { return byChance; }
    virtual DoubleCurrencyManager::Currency Currency() const = 0;
    virtual int Pay(int amount) = 0;  ///< what was really credited
    virtual Ref<ParticleEffect> Particles(bool doubled) const = 0;

private:
    void ShowCurrency();
    EDITOR_FIELDS(CurrencyBox, BoxWithIcon)

    int amountToDrop = 0;
};

class BoxGold : public CurrencyBox {
protected:
    int AmountToDrop(int byChance) const override;
    DoubleCurrencyManager::Currency Currency() const override { return DoubleCurrencyManager::Currency::Gold; }
    PopupType RewardPopup() const override { return PopupType::Coins; }
    int Pay(int amount) override;
    Ref<ParticleEffect> Particles(bool doubled) const override {
        return doubled ? doubleCoinsParticles : coinsParticles;
    }

private:
    Ref<ParticleEffect> coinsParticles, doubleCoinsParticles;
    EDITOR_FIELDS(BoxGold, CurrencyBox, coinsParticles, doubleCoinsParticles)
};

class BoxSpecialXP : public CurrencyBox {
protected:
    DoubleCurrencyManager::Currency Currency() const override { return DoubleCurrencyManager::Currency::SpecialXP; }
    PopupType RewardPopup() const override { return PopupType::SpecialXP; }
    int Pay(int amount) override;
    Ref<ParticleEffect> Particles(bool doubled) const override {
        return doubled ? doubleSpecialXPParticles : specialXPParticles;
    }

private:
    Ref<ParticleEffect> specialXPParticles, doubleSpecialXPParticles;
    EDITOR_FIELDS(BoxSpecialXP, CurrencyBox, specialXPParticles, doubleSpecialXPParticles)
};

/// Fills the magazine.
class BoxAmmunition : public Box {
public:
    void Reward() override;
    void ResetBox() override;

protected:
    std::vector<Object*> AdditionalElements() const override { return {boxIconSpriteRenderer->object}; }

private:
    Ref<Sound> rewardSound;
    int bulletAmount = 0;
    LocalizedString popupText;
    Ref<Sprite> boxIconSpriteRenderer;
    EDITOR_FIELDS(BoxAmmunition, Box, rewardSound, bulletAmount, popupText, boxIconSpriteRenderer)
};

/// Takes all others with it.
class BoxExplosion : public BoxWithParticles {
public:
    void Reward() override;
    void RewardNothing() override;

private:
    void ClearAir();
    Ref<Sound> rewardSound;
    EDITOR_FIELDS(BoxExplosion, BoxWithParticles, rewardSound)
};

/// Hands over the weapon that it shows.
class WeaponBoxPowerup : public BoxPowerup {
public:
    /// The player has just been given another one.
    void DisableReward();
    void Reward() override;
    void ResetBox() override;

protected:
    std::vector<Object*> AdditionalElements() const override {
        return {iconShadowSpriteRenderer->object, weaponIconSpriteRenderer->object};
    }

private:
    Ref<Sprite> weaponIconSpriteRenderer, iconShadowSpriteRenderer;
    Ref<Sound> rewardSound;
    EDITOR_FIELDS(WeaponBoxPowerup, BoxPowerup, weaponIconSpriteRenderer, iconShadowSpriteRenderer, rewardSound)

    bool disableReward = false;
};

}  // namespace Zandrel

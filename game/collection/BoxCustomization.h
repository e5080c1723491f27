#pragma once

#include "game/collection/BoxData.h"

namespace Zandrel {

enum class BoxMaterial;

/// One skin of a kind of box: its pictures, effects and sounds, and perhaps a way of its own to take hits.
class BoxCustomization : public Customization {
public:
    static inline StaticEvent<Ref<BoxCustomization>> OnNewUnlocked, OnNewSelected;

    Ref<BoxData> GetBoxData() const { return boxCustomizable->GetBoxData(); }
    LocalizedString UnlockedNameL() const { return unlockedNameL; }
    Ref<CustomizationTheme> Theme() const { return theme; }
    Ref<ArmoredBoxData> GetArmoredBoxData() const { return armoredBoxData; }
    /// A box shows one of them.
    const std::vector<Ref<Picture>>& SpriteList() const { return spriteList; }
    /// While what this box pays is doubled.
    Ref<Picture> DoubleCurrencySpecialSprite() const { return doubleCurrencySpecialSprite; }
    Ref<Picture> FrozenEffectSprite() const { return frozenEffectSprite; }
    Ref<ParticleEffect> ExplosionTemplate() const { return explosionTemplate; }
    Ref<ParticleEffect> ParticleTemplate() const { return particleTemplate; }
    BoxMaterial Material() const { return material; }
    const Class* BoxCollisionHandler() const { return boxCollisionHandler; }
    Vec2 OffsetIcon() const { return offsetIcon; }
    Vec2 IconScale() const { return iconScale; }

    Ref<Customizable> GetCustomizable() const override { return boxCustomizable; }
    LocalizedString SpecialUnlockConditionInfo() const override { return eventLockedReasonL; }
    Ref<Picture> PreviewImage() const override { return previewImage; }

protected:
    void RaiseNewUnlocked() override { OnNewUnlocked.Raise(this); }
    void RaiseNewSelected() override { OnNewSelected.Raise(this); }

private:
    Ref<BoxCustomizable> boxCustomizable;
    Ref<Picture> previewImage;
    LocalizedString unlockedNameL;
    Ref<CustomizationTheme> theme;
    LocalizedString eventLockedReasonL;
    Ref<ArmoredBoxData> armoredBoxData;
    std::vector<Ref<Picture>> spriteList;
    Ref<Picture> doubleCurrencySpecialSprite, frozenEffectSprite;
    Ref<ParticleEffect> explosionTemplate, particleTemplate;
    BoxMaterial material{};
    const Class* boxCollisionHandler = nullptr;
    Vec2 offsetIcon, iconScale{1, 1};
    EDITOR_FIELDS(BoxCustomization, Customization, boxCustomizable, previewImage, unlockedNameL, theme,
                  eventLockedReasonL, armoredBoxData, spriteList, doubleCurrencySpecialSprite, frozenEffectSprite,
                  explosionTemplate, particleTemplate, material, boxCollisionHandler, offsetIcon, iconScale)
};

}  // namespace Zandrel

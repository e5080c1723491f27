#pragma once

#include "game/Zandrel.h"

namespace Zandrel {

/// Everything that is sold for money. Saved records hold these names, so they never change.
enum class ProductsIAP {
    PremiumBundle,
    NoAds,
    Flamethrower,
    PuncherGun,
    AssaultRifle,
    Revolver,
    LaserRifle,
    StarterBundle,
    PremiumBundleOffer,
    DessertEagle,
    TommyGun,
    PremiumPathWeapon1,
    PremiumPathWeapon2,
    PremiumPathWeapon3,
    PremiumPathWeapon4,
    PremiumPathWeapon5,
    GoldPack1,
    GoldPack2,
    GoldPack3,
    GoldPack4,
    LevelTicketPack1,
    LevelTicketPack2,
    LevelTicketPack3,
    LevelTicketPack4,
    StarterBoosterBundle,
    BigBoosterBundle,
    RareBoosterBundle,
    EpicBoosterBundle,
    LegendaryBoosterBundle,
    PremiumPathWeapon1Offer,
    NoAdsBundle,
    NoAdsBundleOffer,
    StarterBoosterBundleV2,
    PremiumPathWeapon2New,
    PremiumPathWeapon3New,
    PremiumPathWeapon4New,
    PremiumPathWeapon5New,
    PremiumPathWeapon4Offer,
    PremiumPathWeapon5Offer
};
ENUM_NAMES(ProductsIAP, PremiumBundle, NoAds, Flamethrower, PuncherGun, AssaultRifle, Revolver, LaserRifle,
           StarterBundle, PremiumBundleOffer, DessertEagle, TommyGun, PremiumPathWeapon1, PremiumPathWeapon2,
           PremiumPathWeapon3, PremiumPathWeapon4, PremiumPathWeapon5, GoldPack1, GoldPack2, GoldPack3, GoldPack4,
           LevelTicketPack1, LevelTicketPack2, LevelTicketPack3, LevelTicketPack4, StarterBoosterBundle,
           BigBoosterBundle, RareBoosterBundle, EpicBoosterBundle, LegendaryBoosterBundle, PremiumPathWeapon1Offer,
           NoAdsBundle, NoAdsBundleOffer, StarterBoosterBundleV2, PremiumPathWeapon2New, PremiumPathWeapon3New,
           PremiumPathWeapon4New, PremiumPathWeapon5New, PremiumPathWeapon4Offer, PremiumPathWeapon5Offer)

}  // namespace Zandrel

#pragma once

#include "core/Enumeration.h"

// The kinds of resources and items. Their numbers are those of the protocol's ItemTypeEnum, their names are
// not always: kinds are compared and converted by number. A number without a name is passed on as it is.
namespace Palvo::inline Api::inline Poco {

ENUMERATION(ResourceItemTypeEnum, None = 0, Gold = 1, Wood = 2, Stone = 3, Food = 4, Scholar = 5, Citizen = 6,
            LootCrate = 7, RareLootCrate = 8, LegendaryLootCrate = 9, Troop = 10, Rune = 101, Token = 103,
            ObjectivePoint = 800)

ENUMERATION(InventoryItemTypeEnum, None = 0, Axeman = 11, Archer = 12, Raider = 13, WarElephant = 14,
            BatteringRam = 15, Catapult = 16, Sorceress = 17, Healer = 18, Dragon = 19, EpicLootCrate = 21,
            PetAlpha = 27, TroopStats = 30, SpellStats = 31, RuneLootCrate = 40, CrystalHammer = 51,
            TrainingScroll = 52, FireWood = 58, MoonCleaver = 60, HealSpell = 71, FreezeSpell = 72,
            FireballSpell = 73, RageSpell = 74, MegaHealSpell = 75, MegaFreezeSpell = 76, LandClaim = 100,
            BaseSkin = 102, AvatarToken = 120, RechargeToken = 121, MagicalClock = 151,
            CardDealerCaller = 200, OutpostCommonCaller = 201, OutpostUncommonCaller = 202,
            OutpostRareCaller = 203, OutpostEpicCaller = 204, OutpostLegendaryCaller = 205,
            OutlawCaller = 206, PlayerRadiusBooster = 220, SpeedupTimerCommon = 221,
            SpeedupTimerUncommon = 222, SpeedupTimerRare = 223, SpeedupTimerEpic = 224,
            SpeedupTimerLegendary = 225, SpeedupTimerUltra = 226, SeasonalCommonCrate = 405,
            SeasonalThanksgivingCrate = 406, SeasonalChristmasCrate = 407, BuilderPass = 300, Dollar = 350,
            GenericGiftCard = 351, AmazonGiftCard = 352, AvatarSkin1 = 801, AvatarSkin2 = 802,
            AvatarSkin3 = 803, AvatarSkin4 = 804, AvatarSkin5 = 805, AvatarSkin6 = 806, AvatarSkin7 = 807,
            AvatarSkin8 = 808, AvatarSkin9 = 809, AvatarSkin10 = 810, AvatarSkin11 = 811, AvatarSkin12 = 812,
            AvatarSkin13 = 813, AvatarSkin14 = 814, AvatarSkin15 = 815)

} // namespace Palvo::inline Api::inline Poco

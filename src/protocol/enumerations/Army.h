/*
 * Names the numbers that stand for the fighting side of the game and its upgrades; there are lists
 * here and no logic. Each list counts for itself: 101 is DiscoverStone in ResearchTypeEnum but
 * ChestPayout in ResearchCategoryEnum, so a number says nothing without its type. Zero is mostly
 * None or Unknown, yet it is Hit in DamageClassTypeEnum and Ground in AttackTypeEnum, while
 * BuffOperatorEnum lists no zero. This matters where a value travels as a plain number: the writer
 * leaves out zeros, so Hit and a missing field look the same in a body.
 */
#pragma once

#include "core/Enumeration.h"

// Troops, spells, research and battles.
namespace Palvo::inline Communication::inline Protobuf {

// The numbers are part of the protocol, so a new entry needs a free one and the present ones must
// stay. Gaps are no mistake to be closed by renumbering: the troops go from 20 to 22.
// ResearchTypeEnum runs in four blocks, 101 to 118, 201 to 218, 301 to 318 and 1301 to 1331.
// Within a block the steps of one upgrade are scattered: TaxationLevel1 to TaxationLevel4 are 102,
// 106, 110 and 115. The next level therefore cannot be had by adding to the number; it has to be
// looked up by name.
ENUMERATION(TroopTypeEnum, None = 0, Axeman = 11, Archer = 12, Raider = 13, Golem = 14, Ram = 15,
            Catakiller = 16, Tempest = 17, Healer = 18, Dragon = 19, SentryUnit = 20, Eaglet = 22,
            Wartlock = 23, Glube = 24, Rouge = 25, Canoon = 26, PetAlpha = 27)

ENUMERATION(SpellTypeEnum, None = 0, HealSpell = 71, FreezeSpell = 72, FireballSpell = 73, RageSpell = 74,
            MegaHealSpell = 75, MegaFreezeSpell = 76)

ENUMERATION(ResearchTypeEnum, None = 0, DiscoverStone = 101, TaxationLevel1 = 102,
            LumberProductionLevel1 = 103, OutpostShieldLevel1 = 104, LandDiscountLevel1 = 105,
            TaxationLevel2 = 106, LumberProductionLevel2 = 107, LumberHoldingsLevel1 = 108,
            OutpostDefensesLevel1 = 109, TaxationLevel3 = 110, LumberProductionLevel3 = 111,
            OutpostShieldLevel2 = 112, LumberHoldingsLevel2 = 113, StoneProductionLevel1 = 114,
            TaxationLevel4 = 115, StoneHoldingsLevel1 = 116, OutpostDefensesLevel2 = 117,
            StoneProductionLevel2 = 118, TurretHealthLevel1 = 201, TurretAttackLevel1 = 202,
            TurretHealthLevel2 = 203, TurretAttackLevel2 = 204, MortarHealthLevel1 = 205,
            MortarAttackLevel1 = 206, SentryPostHealthLevel1 = 207, MortarHealthLevel2 = 208,
            BarrelRocketHealthLevel1 = 209, MortarAttackLevel2 = 210, MortarHealthLevel3 = 211,
            BarrelRocketHealthLevel2 = 212, BarrelRocketAttackLevel1 = 213, TurretAttackLevel3 = 214,
            MortarAttackLevel3 = 215, BarrelRocketHealthLevel3 = 216, BarrelRocketAttackLevel2 = 217,
            SentryPostHealthLevel2 = 218, TreasuryHealthLevel1 = 301, GreatHallHealthLevel1 = 302,
            HouseHealthLevel1 = 303, LumberYardHealthLevel1 = 304, FertilityLevel1 = 305,
            StoneStorageHealthLevel1 = 306, GreatHallHealthLevel2 = 307, TreasuryHealthLevel2 = 308,
            LumberYardHealthLevel2 = 309, StoneStorageHealthLevel2 = 310, FertilityLevel2 = 311,
            GreatHallHealthLevel3 = 312, TreasuryHealthLevel3 = 313, LumberYardHealthLevel3 = 314,
            StoneStorageHealthLevel3 = 315, HouseHealthLevel2 = 316, GreatHallHealthLevel4 = 317,
            TreasuryHealthLevel4 = 318, GoldenChestTier1 = 1301, SawBladeTier1 = 1302, TaxationTier1 = 1303,
            WoodenChestTier1 = 1304, StoneChestTier1 = 1305, DiscountCardsTier1 = 1306, TaxationTier2 = 1307,
            SawBladeTier2 = 1308, RuneChestTier1 = 1309, AxemanOfferingsTier1 = 1310,
            DiscountCardsTier2 = 1311, StoneChestTier2 = 1312, SkilledMinerTier1 = 1313,
            ArcherOfferingsTier1 = 1314, OutpostChestTier1 = 1315, HealOfferingsTier1 = 1316,
            GoldenChestTier2 = 1317, RuneChestTier2 = 1318, TaxationTier3 = 1319, WoodenChestTier2 = 1320,
            VeteranTurretsTier1 = 1321, FreezeOfferingsTier1 = 1322, OutpostChestTier2 = 1323,
            DiscountCardsTier3 = 1324, RaiderOfferingsTier1 = 1325, VeteranMortars = 1326,
            StoneChestTier3 = 1327, SawBladTier3 = 1328, SkilledMinerTier2 = 1329, RamOfferingsTier1 = 1330,
            VeteranBarrelRocketTier1 = 1331)

ENUMERATION(ResearchCategoryEnum, None = 0, Resource = 1, Defense = 2, Base = 3, ChestPayout = 101,
            ProductionRate = 102, CardDealerDrawCost = 103, TokenExchangeRate = 104, BuildingBuff = 105,
            TroopBuff = 106)

ENUMERATION(DamageClassTypeEnum, Hit = 0, DamageOverTime = 1, AreaOfEffect = 2, RangedAreaOfEffect = 3,
            AreaOfEffectDamageOverTime = 4, RangedAreaOfEffectDamageOverTime = 5, FreezeAreaOfEffect = 6,
            RangedFreezeAreaOfEffect = 7)

ENUMERATION(AttackTypeEnum, Ground = 0, Air = 1)

ENUMERATION(PreferredTargetEnum, None = 0, Nearest = 1, Resource = 2, Defense = 3, Walls = 4)

ENUMERATION(BuffTypeEnum, None = 0, Health = 1, Attack = 2, HitSpeed = 3, Speed = 4, Capacity = 5,
            WaitTime = 6, ProductionRate = 7, ShieldDuration = 8, Cost = 9, Discovery = 10, RaidDefense = 11)

ENUMERATION(BuffOperatorEnum, Addition = 1, Multiplier = 2)

ENUMERATION(ArmyFormationEnum, None = 0, LastFallenArmy = 1)

ENUMERATION(BattleOutcome, Unknown = 0, Defeat = 1, OneStarVictory = 2, TwoStarVictory = 3,
            ThreeStarVictory = 4)

ENUMERATION(BattleOrginTypeEnum, None = 0, Map = 1, Matchmaking = 2, Retaliation = 3, StrongholdWars = 4)

} // namespace Palvo::inline Communication::inline Protobuf

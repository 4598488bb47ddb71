/*
 * Names the numbers for what stands on the map and on a parcel, without any logic. Zero differs
 * from list to list: it is None in some, a real choice in ParcelSpawningTypeEnum (Standard) and
 * BuildingSkinEnum (Default), and not listed in ImperialBuildingTypeEnum, which starts at 101.
 */
#pragma once

#include "core/Enumeration.h"

// Buildings, map entities and land.
namespace Palvo::inline Communication::inline Protobuf {

// Order by number is not always order by rank: in TileEntityTypeEnum the LegendaryLootCrate is 9
// and the EpicLootCrate 21, while OutpostTierLevelEnum does rise from Common to Legendary.
// Entities 71 to 73 share their numbers with the heal, freeze and fireball spells of
// SpellTypeEnum.
ENUMERATION(ParcelBuildingTypeEnum, None = 0, CenterTower = 1, LumberYard = 2, House = 3, Barrack = 5,
            Turret = 6, University = 7, TrainingGround = 8, SentryPost = 9, StoneStorage = 10, Treasury = 11,
            Wall = 12, Mortar = 13, BarrelRocket = 14, BarbarianHouse = 15, BarbarianHut = 16,
            BuilderHut = 17, EagleTemple = 18, LumberMill = 19, StoneQuarry = 20, SniperCannon = 21, Lab = 22,
            Bonfire = 23, Lair = 24)

ENUMERATION(ParcelBuildingListEntryEnum, None = 0, Base = 1, Defense = 2, Resource = 3)

ENUMERATION(ParcelSpawningTypeEnum, Standard = 0, DoubleRare = 1)

ENUMERATION(BuildingSkinEnum, Default = 0, Barbarian = 1, Alpha = 2, Jungle = 3, Himalayan = 4, SkyIsland = 5)

ENUMERATION(TileEntityTypeEnum, None = 0, Base = 1, LumberMillOutpost = 2, StoneQuarryOutpost = 3,
            Vacancy = 4, CardDealer = 5, TradingPost = 6, CommonLootCrate = 7, RareLootCrate = 8,
            LegendaryLootCrate = 9, MerchantPOI = 10, Outpost = 15, MapVillage = 16, Outlaw = 17,
            EpicLootCrate = 21, CrystalHammer = 51, MysticShroom = 53, FrostPowder = 54, LionMane = 55,
            Magma = 56, DragonClaw = 57, FireWood = 58, HealSpellPotion = 71, FreezeSpellPotion = 72,
            FireballSpell = 73, AvatarToken = 120, MagicalClock = 151, RuneLootCrate = 400,
            StrongholdWarLoserCrate = 401, StrongholdWarWinnerCrate = 402, SeasonalCommonCrate = 405,
            SeasonalThanksgivingCrate = 406, SeasonalChristmasCrate = 407, RareShopCrate = 430,
            EpicShopCrate = 435)

ENUMERATION(OutpostTierLevelEnum, None = 0, Common = 10, Uncommon = 20, Rare = 30, Epic = 40, Legendary = 50)

ENUMERATION(ImperialBuildingTypeEnum, TradingHut = 101, SpellLab = 102, ImperialPort = 103,
            ImperialVillage = 104, SummoningTree = 105)

} // namespace Palvo::inline Communication::inline Protobuf

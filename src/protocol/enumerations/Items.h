/*
 * Assigns fixed numbers to items, rewards, ads, purchases and card presentation. Several enums
 * share numbers on purpose or by overlap, so a value means nothing without its enum: BuilderPass
 * is 300 as an item, reward and subscription, but 1 as a special offer. Ad types 700 to 710 line
 * up with the item types of the same numbers, while 711 to 713 have no item. In-app purchases and
 * purchase ids agree for 0 to 6, 300 and 301, yet number their bundles differently. Reward types 1
 * to 17 and 500 to 572 match AchievementTypeEnum in Notifications.h, so a change to one side must
 * be made in both.
 */
#pragma once

#include "core/Enumeration.h"

// Items, rewards, offers and purchases.
namespace Palvo::inline Communication::inline Protobuf {

// Outpost crates follow a pattern: each rarity takes five numbers from 460, first the plain crate
// and then tiers 1 to 4. Rare starts at 460 + 2 * 5 = 470, so its tier 3 is 473. The steps count
// Uncommon, which ItemRarityTypeEnum lacks: using that enum as the step works for Rare, Epic and
// Legendary, but Common (1) would land on 465, the uncommon crate. The entries from 1301 have no
// such pattern, as GoldenChestTier1 is 1301 and GoldenChestTier2 is 1317, so a tier there can't be
// computed. Gaps between blocks mean a range loop meets numbers without a name.
ENUMERATION(
    ItemTypeEnum, None = 0, Gold = 1, Wood = 2, Stone = 3, Food = 4, Scholar = 5, Citizen = 6, LootCrate = 7,
    RareLootCrate = 8, LegendaryLootCrate = 9, Troop = 10, Axeman = 11, Archer = 12, Raider = 13, Golem = 14,
    Ram = 15, Catakiller = 16, Tempest = 17, Healer = 18, Dragon = 19, SentryUnit = 20, EpicLootCrate = 21,
    Eaglet = 22, Wartlock = 23, Glube = 24, Rouge = 25, Canoon = 26, PetAlpha = 27, TroopStats = 30,
    SpellStats = 31, PlayerRadius = 40, CrystalHammer = 51, TrainingScroll = 52, MysticShroom = 53,
    FrostPowder = 54, LionMane = 55, Magma = 56, DragonClaw = 57, FireWood = 58, Kibble = 59,
    MoonCleaver = 60, HealSpell = 71, FreezeSpell = 72, FireballSpell = 73, RageSpell = 74,
    MegaHealSpell = 75, MegaFreezeSpell = 76, LandClaim = 100, Rune = 101, BaseSkin = 102, Token = 103,
    AvatarToken = 120, RechargeToken = 121, MagicalClock = 151, MapVillage = 152, CardDealerCaller = 200,
    OutpostCommonCaller = 201, OutpostUncommonCaller = 202, OutpostRareCaller = 203, OutpostEpicCaller = 204,
    OutpostLegendaryCaller = 205, OutlawCaller = 206, PlayerRadiusBooster = 220, SpeedupTimerCommon = 221,
    SpeedupTimerUncommon = 222, SpeedupTimerRare = 223, SpeedupTimerEpic = 224, SpeedupTimerLegendary = 225,
    SpeedupTimerUltra = 226, BuilderPass = 300, HandfulOfGold = 321, BucketOfGold = 322, ChestOfGold = 323,
    BundleOfWood = 324, PileOfWood = 325, HeapOfWood = 326, HandfulOfStone = 327, BagOfStone = 328,
    CrateOfStone = 329, SpeedupTier1Pack = 331, SpeedupTier2Pack = 332, SpeedupTier3Pack = 333, Dollar = 350,
    GenericGiftCard = 351, AmazonGiftCard = 352, RuneLootCrate = 400, StrongholdWarLoserCrate = 401,
    StrongholdWarWinnerCrate = 402, SeasonalCommonCrate = 405, SeasonalThanksgivingCrate = 406,
    SeasonalChristmasCrate = 407, RareShopCrate = 430, EpicShopCrate = 435, OutpostCommonCrate = 460,
    OutpostCommonTier1Crate = 461, OutpostCommonTier2Crate = 462, OutpostCommonTier3Crate = 463,
    OutpostCommonTier4Crate = 464, OutpostUncommonCrate = 465, OutpostUncommonTier1Crate = 466,
    OutpostUncommonTier2Crate = 467, OutpostUncommonTier3Crate = 468, OutpostUncommonTier4Crate = 469,
    OutpostRareCrate = 470, OutpostRareTier1Crate = 471, OutpostRareTier2Crate = 472,
    OutpostRareTier3Crate = 473, OutpostRareTier4Crate = 474, OutpostEpicCrate = 475,
    OutpostEpicTier1Crate = 476, OutpostEpicTier2Crate = 477, OutpostEpicTier3Crate = 478,
    OutpostEpicTier4Crate = 479, OutpostLegendaryCrate = 480, OutpostLegendaryTier1Crate = 481,
    OutpostLegendaryTier2Crate = 482, OutpostLegendaryTier3Crate = 483, OutpostLegendaryTier4Crate = 484,
    AdBoostTaxProduction = 700, AdBoostWoodProduction = 701, AdBoostStoneProduction = 702,
    AdBoostTokenCollection = 703, AdRewardGenerateTokens = 704, DailyDeal = 705, GenerateOutpostCard = 706,
    BoostCraftCollection = 707, BoostExchangeCollection = 708, BoostEmpireBattleStarShipment = 709,
    BoostImperialBuildingDonation = 710, ObjectivePoint = 800, AvatarSkin1 = 801, AvatarSkin2 = 802,
    AvatarSkin3 = 803, AvatarSkin4 = 804, AvatarSkin5 = 805, AvatarSkin6 = 806, AvatarSkin7 = 807,
    AvatarSkin8 = 808, AvatarSkin9 = 809, AvatarSkin10 = 810, AvatarSkin11 = 811, AvatarSkin12 = 812,
    AvatarSkin13 = 813, AvatarSkin14 = 814, AvatarSkin15 = 815, NpcAvatarSkin1 = 1201,
    GoldenChestTier1 = 1301, SawBladeTier1 = 1302, TaxationTier1 = 1303, WoodenChestTier1 = 1304,
    StoneChestTier1 = 1305, DiscountCardsTier1 = 1306, TaxationTier2 = 1307, SawBladeTier2 = 1308,
    RuneChestTier1 = 1309, AxemanOfferingsTier1 = 1310, DiscountCardsTier2 = 1311, StoneChestTier2 = 1312,
    SkilledMinerTier1 = 1313, ArcherOfferingsTier1 = 1314, OutpostChestTier1 = 1315,
    HealOfferingsTier1 = 1316, GoldenChestTier2 = 1317, RuneChestTier2 = 1318, TaxationTier3 = 1319,
    WoodenChestTier2 = 1320, VeteranTurretsTier1 = 1321, FreezeOfferingsTier1 = 1322,
    OutpostChestTier2 = 1323, DiscountCardsTier3 = 1324, RaiderOfferingsTier1 = 1325, VeteranMortars = 1326)

ENUMERATION(InventoryCategoryTypeEnum, None = 0, CallingCards = 1, Materials = 2, TroopCards = 3, Spells = 4,
            Boosts = 5, SpeedupTimers = 6, AvatarSkins = 7, Pets = 8)

ENUMERATION(RewardTypeEnum, None = 0, TreasureHunter = 1, EpicDefender = 2, Vanquisher = 3, TroopFinder = 4,
            VillageLeader = 5, TaxCollector = 6, LumberBandit = 7, CoinRobber = 8, StoneSwindler = 9,
            AxeGrinder = 10, EmpireBuilder = 11, Steamroller = 12, Rockstar = 13, ArmyCommander = 14,
            Streaking = 15, ResearchExpert = 16, CallingOut = 17, BuilderPass = 300, HumbleAbode = 500,
            FirstResident = 501, GoldCoffers = 502, GreaterHall1 = 503, GreaterHall2 = 504,
            LumberGatherer1 = 505, LumberStorage1 = 506, ShopDeals1 = 507, StoneQuarry1 = 508,
            StoneStorage1 = 509, BreakingGround = 510, CallingTheEagle = 511, QuarterMaster = 512,
            EyeOfTheTiger = 513, RaidCommander = 514, GreaterHall3 = 515, CityDefenders = 516,
            HammerTime = 517, AerialDefence = 518, ShopDeals2 = 519, TreasureFinder = 520, OutAndAbout = 521,
            FitAndReady = 522, ManAndEagle = 523, FasterThanEver = 524, Fortify = 525, CityCoffers = 526,
            SteamRoller = 527, BloodLust = 528, DealerCaller = 529, SecondWind = 530, AHelpingHand = 531,
            Demolition = 532, FaerieMagic = 533, DiamondInTheRough = 534, GoldenOasis = 535, ColdOne = 536,
            ConnectCard = 537, RaiderVictory = 538, GolemSlammer = 539, HealerRings = 540, LetItGo = 541,
            AxemanOverload = 542, ArcherMania = 543, MapEpicChestCollector = 544,
            MatchmakingBattleVictor = 545, TurretBuilder = 546, WallBuilder = 547, MapSpellCollector = 548,
            CatakillerBattleVictory = 549, AdvancedLumbermills = 550, GoldLootKing = 551, WoodLootKing = 552,
            StoneLootKing = 553, AdvancedTurrets = 554, RamBattleVictory = 555, DragonBattleVictory = 556,
            AdvancedGreatHall = 557, BlitzKing = 558, MapRuneChestCollector = 559, AdvancedBuildings = 560,
            TempestBattleVictory = 561, FreezeLancer = 562, OutpostContributor = 563, MortarBuilder = 564,
            AdvancedBarracks = 565, GenericTurretUpgrade = 566, GenericHouseUpgrade = 567,
            SniperCannonDestroyer = 568, MortarDestroyer = 569, TreasuryDestroyer = 570,
            StoneStorageDestroyer = 571, RogueMania = 572)

ENUMERATION(RewardSourceTypeEnum, None = 0, Achievement = 1, Subscription = 2)

ENUMERATION(GiftTypeEnum, FeedbackReward = 1, WelcomeBack = 2)

ENUMERATION(SpeedupTargetTypeEnum, None = 0, ParcelBuilding = 1, Troop = 2, Research = 3, Objectives = 4)

ENUMERATION(AdTypeEnum, None = 0, BoostTaxCollection_Deprecated = 1, BoostOutpostCollection_Deprecated = 2,
            BoostOutpostProduction_Deprecated = 3, BoostTaxProduction = 700, BoostWoodProduction = 701,
            BoostStoneProduction = 702, BoostTokenCollection = 703, GenerateTokens = 704, DailyDeal = 705,
            GenerateOutpostCard = 706, BoostCraftCollection = 707, BoostExchangeCollection = 708,
            BoostEmpireBattleStarShipment = 709, BoostImperialBuildingDonation = 710, EnableBonfire = 711,
            RechargePet = 712, BoostOutlawTrade = 713)

ENUMERATION(InAppPurchaseTypeEnum, None = 0, HandfulOfRunes = 1, BagOfRunes = 2, BucketOfRunes = 3,
            BoxOfRunes = 4, ChestOfRunes = 5, BankOfRunes = 6, BundleOne = 11, BundleTwo = 12,
            BundleThree = 13, BundleFour = 14, BundleFive = 15, BundleSix = 16, BundleSeven = 17,
            BundleEight = 18, BundleNine = 19, BundleTen = 20, BundleEleven = 21, BundleTwelve = 22,
            SubscriptionBuilder = 300, BuilderOffer = 301)

ENUMERATION(SpecialOfferTypeEnum, None = 0, BuilderPass = 1, SeasonalOffer = 2, ProgressionBasedOffer = 3,
            GenericOffer = 4, BundleBuilder = 5)

ENUMERATION(SubscriptionTypeEnum, None = 0, BuilderPass = 300)

ENUMERATION(ItemRarityTypeEnum, None = 0, Common = 1, Rare = 2, Epic = 3, Legendary = 4, Static = 5)

ENUMERATION(CardDrawTypeEnum, SingleDrawDefault = 0, MultiDrawDefault = 1)

ENUMERATION(TintEffectTypeEnum, Normal = 0, Special = 1, Gold = 2, Epic = 3)

ENUMERATION(LumoraCardTypeEnum, Unknown = 0, Visa = 1)

ENUMERATION(PurchaseIdEnum, None = 0, HandfulOfRunes = 1, BagOfRunes = 2, BucketOfRunes = 3, BoxOfRunes = 4,
            ChestOfRunes = 5, BankOfRunes = 6, SubscriptionBuilder = 300, BuilderOffer = 301,
            BundleGH3 = 1000, BundleGH4 = 1100, BundleGH5 = 1200, BundleGH6 = 1300, BundleGH7 = 1400,
            BundleGH8 = 1500, BundleGH9 = 1600, BundleGH10 = 1700, BundleGH11 = 1800, BundleBuilderOne = 2500,
            BundleKing = 3000, BundleMega = 3100, BundleLegend = 3200, BundleDragon = 4000,
            SeasonChristmas = 5000)

} // namespace Palvo::inline Communication::inline Protobuf

/*
 * Numbers what the player is told about and works towards: inbox notifications, alerts, banners,
 * achievements, quests and the menus a call to action can open. The enums are separate number
 * spaces, so the same name can have different values: AchievementUnlocked is 0 as an alert and 1
 * as a banner, and TaxCollector is 6 as an achievement and 1203 as a quest. Achievement and quest
 * numbers don't overlap, as the first end at 572 and the second start at 1201. New-feature values
 * 11 to 16 match BundleOne to BundleSix of InAppPurchaseTypeEnum. Includers also receive
 * LogTypeEnum.h through this header.
 */
#pragma once

#include "core/Enumeration.h"
#include "core/LogTypeEnum.h"

// Notifications, alerts, banners, achievements and quests.
namespace Palvo::inline Communication::inline Protobuf {

// Zero is a real notification here, PlayerBaseAttacked, not a "none" value, so a field left at
// zero reads as an attack on the player's base; absence has to be tracked some other way.
// AlertTypeEnum has the same trait, with zero meaning AchievementUnlocked. Values run without gaps
// from 0 to 30, so a new one can take 31 without disturbing the rest. Friend requests use 4 to 7
// and alliance requests 8 to 11 in the same order of sent, received, accepted and rejected:
// accepted is 6 for friends and 6 + 4 = 10 for alliances.
ENUMERATION(NotificationTypeEnum, PlayerBaseAttacked = 0, PlayerOutpostRaided = 1, SavedBaseRaid = 2,
            SharedBaseRaid = 3, FriendRequestSent = 4, FriendRequestRecieved = 5, FriendRequestAccepted = 6,
            FriendRequestRejected = 7, AllianceRequestSent = 8, AllianceRequestRecieved = 9,
            AllianceRequestAccepted = 10, AllianceRequestRejected = 11, NewFeature = 12, WelcomeToInbox = 13,
            ReferralCompleted = 14, UsernameRejected = 15, MerchantEventRewardRecieved = 16,
            ObjectiveComplete = 17, MerchantEventExpired = 18, EmpireInviteRecieved = 19,
            EmpireRequestAccepted = 20, SharedOutpost = 21, WelcomeToEmpires = 22, WelcomeToSpells = 23,
            WelcomeToCrystalHammers = 24, GettingStarted = 25, SeasonalContestRewardReceived = 26,
            MapVillageCaptured = 27, WelcomeBackGift = 28, TroopSummoningUpdated = 29,
            TroopSummoningCompleted = 30)

ENUMERATION(AlertTypeEnum, AchievementUnlocked = 0, DailyLootCrateAvailable = 1, CardDealerNearby = 2,
            NewTroopDiscovered = 3, CitizenAvailable = 4, BuildingConstructionComplete = 5,
            OutpostConstructionComplete = 6, OutpostAtMaximumCapacity = 7, TaxAtMaximumCapacity = 8,
            TreasuryUnlocked = 9, LumberYardUnlocked = 10, StoneStorageUnlocked = 11, HouseUnlocked = 12,
            BarracksUnlocked = 13, UniversityUnlocked = 14, TrainingGroundUnlocked = 15, WallUnlocked = 16,
            TurretUnlocked = 17, MortarUnlocked = 18, BarrelRocketUnlocked = 19, SentryPostUnlocked = 20,
            FirstOutpostBuilt = 21, LandClaimUnlocked = 22, FirstCitizenAvailable = 23,
            LandClaimAvailable = 24, UpgradeGreatHall = 25, BuildGoldStorage = 26,
            GuideToUpgradeGreatHall = 27, NewInboxMessages = 28, NewFriends = 29,
            MultiSelectWallsNewFeature = 30, ReferralRewardNewFeature = 31, CallingCardNewFeature = 32,
            TradingPostCallerNewFeature = 33, FirstTokenExchangeMiniTutorial = 34,
            RecievedLoyaltyRewards = 35, OutpostCompleted = 36, WoodProductionAtCapacity = 37,
            StoneProductionAtCapacity = 38, LumberMillUnlocked = 39, StoneQuarryUnlocked = 40,
            UpgradeTroopCardMiniTutorial = 41, BuildOutpostsMiniTutorial = 42,
            MaterialRequirementsMiniTutorial = 43, GreatHallFanfare = 44, EventsListUpdated = 45,
            FirstSpellMiniTutorial = 46, ObjectivePrizeUnlocked = 47, NewDailyDeals = 48,
            EmpireChatUpdated = 49, PendingEmpireRequests = 50, NewAvatarSkins = 51,
            SeasonalContestPopup = 52, ReferralPopup = 53, QuestPrizeUnlocked = 54,
            ImperialTradingHutUnlocked = 55, ImperialVillageUnlocked = 56, ImperialPortUnlocked = 57,
            ImperialSpellLabUnlocked = 58, ImperialSummoningTreeUnlocked = 59, KickedFromEmpire = 60,
            RejectedFromEmpire = 61, TroopUpgradeAvailable = 62, EmpireEventUpcoming = 63,
            EmpireEventActive = 64, EmpireEventBattleCompleted = 65, EmpireStarShipmentClaimable = 66,
            EmpireStarShipmentContributions = 67, PlayableRadiusIncrease = 68, LabResearchComplete = 69,
            LabResearchAvailable = 70, PassengerPopup = 71, PetUnlockAvailable = 72, PetUpgradeAvailable = 73,
            PetFeedAvailable = 74, EmpireRevoltActive = 75, EmpireScoutUpdated = 76,
            EmpireTroopSummoningUpdated = 77, TroopSummoningActive = 78, EmpireSummoningLedgerUpdated = 79,
            JoinEmpiresMiniTutorial = 80)

ENUMERATION(BannerTypeEnum, AchievementUnlocked = 1)

ENUMERATION(CallToActionTypeEnum, None = 0, RunesShopMenu = 1, BaseSkinsShopMenu = 2, PlayerSkinsShopMenu = 3,
            ItemsShopMenu = 4, RewardsProfileMenu = 5, FriendsProfileMenu = 6, InboxProfileMenu = 7,
            OutpostMenu = 8, DefenseBuildMenu = 9, ResourceBuildMenu = 10, BaseBuildMenu = 11,
            TileBuildMenu = 12, MapView = 13, BaseView = 14, ShowPopup = 15)

ENUMERATION(AchievementTypeEnum, TreasureHunter = 1, EpicDefender = 2, Vanquisher = 3, TroopFinder = 4,
            VillageLeader = 5, TaxCollector = 6, LumberBandit = 7, CoinRobber = 8, StoneSwindler = 9,
            AxeGrinder = 10, EmpireBuilder = 11, Steamroller = 12, Rockstar = 13, ArmyCommander = 14,
            Streaking = 15, ResearchExpert = 16, CallingOut = 17, HumbleAbode = 500, FirstResident = 501,
            GoldCoffers = 502, GreaterHall1 = 503, GreaterHall2 = 504, LumberGatherer1 = 505,
            LumberStorage1 = 506, ShopDeals1 = 507, StoneQuarry1 = 508, StoneStorage1 = 509,
            BreakingGround = 510, CallingTheEagle = 511, QuarterMaster = 512, EyeOfTheTiger = 513,
            RaidCommander = 514, GreaterHall3 = 515, CityDefenders = 516, HammerTime = 517,
            AerialDefence = 518, ShopDeals2 = 519, TreasureFinder = 520, OutAndAbout = 521, FitAndReady = 522,
            ManAndEagle = 523, FasterThanEver = 524, Fortify = 525, CityCoffers = 526, SteamRoller = 527,
            BloodLust = 528, DealerCaller = 529, SecondWind = 530, AHelpingHand = 531, Demolition = 532,
            FaerieMagic = 533, DiamondInTheRough = 534, GoldenOasis = 535, ColdOne = 536, ConnectCard = 537,
            RaiderVictory = 538, GolemSlammer = 539, HealerRings = 540, LetItGo = 541, AxemanOverload = 542,
            ArcherMania = 543, MapEpicChestCollector = 544, MatchmakingBattleVictor = 545,
            TurretBuilder = 546, WallBuilder = 547, MapSpellCollector = 548, CatakillerBattleVictory = 549,
            AdvancedLumbermills = 550, GoldLootKing = 551, WoodLootKing = 552, StoneLootKing = 553,
            AdvancedTurrets = 554, RamBattleVictory = 555, DragonBattleVictory = 556, AdvancedGreatHall = 557,
            BlitzKing = 558, MapRuneChestCollector = 559, AdvancedBuildings = 560, TempestBattleVictory = 561,
            FreezeLancer = 562, OutpostContributor = 563, MortarBuilder = 564, AdvancedBarracks = 565,
            GenericTurretUpgrade = 566, GenericHouseUpgrade = 567, SniperCannonDestroyer = 568,
            MortarDestroyer = 569, TreasuryDestroyer = 570, StoneStorageDestroyer = 571, RogueMania = 572)

ENUMERATION(QuestTypeEnum, TreasureHunter = 1201, BattleCommander = 1202, TaxCollector = 1203,
            OutpostMaster = 1204, EagleTokeneer = 1205, AxemanArmy = 1206, ArcherArmy = 1207,
            RaiderRumble = 1208, GolemRush = 1209, MerchantMaster = 1210, LumberHarvest = 1211,
            CallingOut = 1212, MortarKiller = 1213, TurretThrasaher = 1214, SniperSmasher = 1215,
            AirBender = 1216, WartlockWar = 1217)

ENUMERATION(ValueTextTypeEnum, Default = 0, Ordinal = 1)

ENUMERATION(NewFeatureTypeEnum, BattleReplay = 1, MultiSelectWalls = 2, ReferralReward = 3, CallingCard = 4,
            TradingPost = 5, IAPBundleOne = 11, IAPBundleTwo = 12, IAPBundleThree = 13, IAPBundleFour = 14,
            IAPBundleFive = 15, IAPBundleSix = 16)

} // namespace Palvo::inline Communication::inline Protobuf

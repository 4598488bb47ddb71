/*
 * Gives each screen of the base view a fixed number, from 0 to 134, and tells which of them show
 * an open chest. The numbers are written out because they are used outside the code as well:
 * changing one would make a stored number mean another screen. That is why the deprecated entries
 * keep their places, and why a new screen should take the next free number, 135, instead of an old
 * one. Zero is Init, while None is 24, so a state set to zero does not mean None.
 */
#pragma once

#include "core/Enumeration.h"

namespace Palvo {

// The screens of the base view. Tutorial flows name them by these numbers.
ENUMERATION(
    BaseViewState, Init = 0, PlayerBaseView = 1, EditingBase = 2, EnemyBaseView = 3, Battle = 4,
    BuildMenu = 5, Barracks = 6, University_DEPRECATED = 7, ResearchInfo_DEPRECATED = 8, BuildingInfo = 9,
    SoldierInfo = 10, TroopUpgrade = 11, Outposts_DEPRECATED = 12, OutpostsBuildMenu_DEPRECATED = 13,
    OutpostUpgrade_DEPRECATED = 14, OutpostInfo_DEPRECATED = 15, TownHall = 16, GreatHallAlert = 17,
    CitizenCollection = 18, TroopUpgrading = 19, TrainingGround = 20, Upgrade = 21, Victory = 22,
    InAppPurchaseShop = 23, None = 24, TutorialWorldButtonAppears = 25, TutorialBuildButtonAppears = 26,
    TutorialBarracksButtonAppears = 27, TutorialOutpostsButtonAppears = 28, TutorialWorldButtonAlert = 29,
    TutorialBuildButtonAlert = 30, TutorialOutpostsButtonAlert = 31, TutorialBarracksButtonAlert = 32,
    TutorialBuildMenuTurret = 33, TutorialBuildMenuBarracks = 34, TutorialBarbariansIncoming = 35,
    TutorialEmptyBarracksRecruit = 36, TutorialEmptyBarracksDismiss = 37, TutorialBarracksRecruitUnits = 38,
    TutorialBarracksWaitForRecruiting = 39, TutorialBarbarianAttackScene = 40, TutorialBaseHeal = 41,
    TutorialDynamic = 42, TutorialPromptRuneFinish = 43, TutorialWaitForRuneCompletion = 44,
    TutorialBarracksAvailableAxeman = 45, TutorialBarbarianRetaliationScout = 46,
    TutorialBarbarianRetaliationBattle = 47, TutorialBattleVictory = 48, TutorialEditingBase = 49,
    TutorialStandby = 50, TutorialResourceBarsAppear = 51, TutorialBlank = 52, ShowTaxCollectionAlert = 53,
    AskToRateGame = 54, TutorialBuildBarracksStandby = 55, TutorialEditingBaseBarracks = 56,
    TutorialBarbarianRetaliationStart = 57, ShopLootCrate = 58, PreviewSkin = 59, VisitBase = 60,
    MatchmakingInterstitial = 61, ProfileStats = 62, ForceBuildBuilderHut = 63, Inbox = 64, UserProfile = 65,
    UserSettings = 66, UserAvatarSelection = 67, Credits = 68, Leaderboards = 69, FriendsListPopup = 70,
    BattleReplay = 71, TutorialBarracksBuildButtonAlert = 72, PlayerInventory = 73, EagleTemple = 74,
    WebView = 75, TutorialBuildAHouseAvatarOnClick = 76, TutorialBuildAHouseAvatarArrowStandby = 77,
    TutorialBuildAHouseShowExitButtonArrow = 78, TutorialBuildAHouseBuildButtonArrow = 79,
    TutorialBuildAHouseOnBuildButtonOnClick = 80, TutorialBuildAHousePurchaseButtonOnClick = 81,
    TutorialBuildAHouseBuildingConfirmOnClick = 82, TutorialCitizenCollectionArrowAboveHouse = 83,
    TutorialCitizenCollectionArrowAboveCitizen = 84, TutorialCitizenCollectionBubbleArrowHide = 85,
    TutorialCitizenCollectionArrowAboveHouseStandby = 86, TutorialCitizenCollectionTransitionState = 87,
    TutorialCreateBuildTreasuryArrowOnBuild = 88, TutorialCreateBuildTreasuryArrowOnBuyConfirm = 89,
    TutorialCreateBuildTreasuryOnConfirmBuild = 90, SpellInfo = 91,
    TutorialGHUpgradeShowArrowBuildingAndButtons = 92, TutorialGHUpgradeSetUpUpgradeButton = 93,
    TutorialGHUpgradeFinalized = 94, TutorialMortarBuildArrows = 95, TutorialMortarBuildMenuArrows = 96,
    TutorialMortarBuildModeArrows = 97, TutorialWaitForGreatHallUpgradeFinish = 98,
    TutorialPostMortarPlacement = 99, TutorialPostMortarArrow = 100, BuilderPassInfo = 101,
    TutorialPostTreasuryClear = 102, LevelUp = 103, AddLumoraCard = 104, ObjectiveLootCrate = 105,
    ManageCreditCards = 106, AdBoostConfirmScreen = 107, HideCrystalHammerMinitutorialAnimation = 108,
    TutorialGreatHallPostState = 109, TutorialDeselectBuilding = 110, ApplySpeedUpTimer = 111,
    SeasonalContestDetails = 112, PrizePayoutDetails = 113, ReferralPopup = 114, SpellCrafting = 115,
    SeasonalContestRewardPopup = 116, Objectives = 117, BuildABundle = 118, MerchantLootCrate = 119,
    ScoutEmpireEventBattleBase = 120, AttackEmpireEventBattleBase = 121, EmpireEventBattle = 122,
    TerritoryWarsDetails = 123, Charmory = 124, CharmInfo = 125, WelcomeBackLootCrate = 126,
    ScorchTower = 127, SelectBuilding = 128, Matchmaking = 129, PetLairLocked = 130, PetAvailable = 131,
    PetInfo = 132, PetRecharge = 133, ShowPetEvolveCutscene = 134)

// Whoever gave it.
constexpr bool IsChestOpen(BaseViewState state) {
    using enum BaseViewState;
    // The four states are 58, 105, 119 and 126, with other screens between them, so they are
    // compared one by one; a range from 58 to 126 would also take in PreviewSkin at 59. Every
    // other state gives false, Init and None included. A new chest screen has to be added here
    // too, or it counts as not open.
    return state == ShopLootCrate || state == ObjectiveLootCrate || state == MerchantLootCrate ||
           state == WelcomeBackLootCrate;
}

} // namespace Palvo

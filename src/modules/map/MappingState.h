#pragma once

#include "core/Enumeration.h"
#include "core/StateSignal.h"

namespace Palvo {

// The screens of the map. Tutorial flows name them by these numbers.
ENUMERATION(
    MappingState, Init = 0, Default = 1, LandClaim = 2, Nearby = 3, Outposts = 4,
    PlayerOutpost_DEPRECATED = 5, OutpostUpgrade_DEPRECATED = 6, OutpostInfo_DEPRECATED = 7, UserProfile = 8,
    UserSettings = 9, UserAvatarSelection = 10, LootCrate = 11, MapBuildMenu_DEPRECATED = 12,
    BuildConfirmation = 13, LootLeague = 14, InAppPurchaseShop = 15, CardDealerSelection = 16, None = 17,
    TutorialDynamic = 18, TutorialLandClaimUIAppears_DEPRECATED = 19, TutorialNearbyButtonUIAppears = 20,
    TutorialBaseButtonUIAppears = 21, TutorialUserProfileButtonUIAppears = 22, TutorialLootCrateDiscover = 23,
    TutorialBarbarianBaseDiscover = 24, TutorialCardDealerDiscover = 25, TutorialBarbarianBaseDissapear = 26,
    TutorialCardDealerDissapear = 27, TutorialLootCrateDissapear = 28, TutorialResourceBarsAppear = 29,
    TutorialWaitForBarbarianClick = 30, TutorialStandby = 31, TutorialBlank = 32, BeforeLandClaim = 33,
    TutorialEndTutorial = 34, TutorialLandClaimUIAppearsClickedLandClaimButton = 35, TutorialLandClaim = 36,
    TutorialLandClaimWantsToClaimLand = 37, TutorialLandClaimFailedBuffer_DEPRECATED = 38,
    ShowOutpostCollectAlert_DEPRECATED = 39, Credits = 40, NewLandClaim = 41, Leaderboards = 42,
    FriendsListPopup = 43, Inbox = 44, ProfileStats = 45, Barracks = 46, SoldierInfo = 47,
    NewFeaturePopup = 48, ShopLootCrate = 49, PlayerInventory = 50, WebView = 51,
    OutpostLootCrateCollection = 52, TutorialShowArrowOnPlayerAvatar = 53,
    TutorialRemoveArrowOnPlayerAvatar = 54, Events = 55, SpellInfo = 56, EventPopup = 57,
    CardDealerCallingCardReceived = 58, CardDealerCallingCardIntoInventory = 59,
    TutorialShowArrowOnAvatar = 60, TutorialGoForthDialogPost = 61, BuilderPassInfo = 62, AddLumoraCard = 63,
    ObjectiveLootCrate = 64, ManageCreditCards = 65, ShowOutpostCutscene = 66, ShowBaseViewCutscene = 67,
    ShowCardDealerCutscene = 68, HideSummonCutscenes = 69, TutorialCreateBasePostCutscene = 70,
    ShowOutPostMiniTutorialAnimation = 71, HideOutpostMiniTutorialAnimation = 72, EmpiresView = 73,
    EmpiresDetailView = 74, EmpireFlagSelection = 75, EmpireFlagPostSelection = 76, ApplySpeedUpTimer = 77,
    UpcomingEmpireEvent = 78, EmpireEventDetails = 79, ShareOutpost = 80, SeasonalContestDetails = 81,
    PrizePayoutDetails = 82, RiRazeEventDetails = 83, AntiCheatPopup = 84, SpellCrafting = 85,
    TradingHutView = 86, SeasonalContestRewardPopup = 87, BattleStarShipments = 88, Objectives = 89,
    MapVillage = 90, BuildABundle = 91, MerchantLootCrate = 92, TerritoryWarsDetails = 93,
    RadiusExpansionCutscene = 94, UpgradedReachPopup = 95, MoveBaseLandClaim = 96,
    MoveBaseLandClaimCutscene = 97, StrongholdWarLearnMorePopup = 98, WelcomeBackLootCrate = 99,
    TutorialMatchmakingButtonAlert = 100, TutorialMatchmakingStandby = 101, OutlawTrade = 102,
    ShowOutlawTraderCutscene = 103, OutlawSelection = 104, ShowEmpireMiniTutorialAnimation = 105,
    HideEmpireMiniTutorialAnimation = 106, PetGoFetch = 107, PetFetchReward = 108, PetRecharge = 109)

// Asks for another screen of the map.
class MappingStateSignal : public StateSignal<MappingState> {};

} // namespace Palvo

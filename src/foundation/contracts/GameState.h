#pragma once

#include "core/Enumeration.h"
#include "core/StateSignal.h"

namespace Palvo {

// The modules of the game.
ENUMERATION(GameState, Init = 0, MappingView = 1, BaseView = 2, AuthenticationView = 3, CardDealerView = 4,
            EmpireCityView = 5)

// Asks for another module. CurrentState stays Init while the client starts. Here() is the screen of whichever
// module is on.
class GameStateSignal : public StateSignal<GameState> {};

// Which screen a module opens when it is entered. Whoever wants one fires the intent first, then the module's
// state.
ENUMERATION(MapEntryIntentEnum, Default = 0, ReturnToFriendsList = 1, GoToShop = 2,
            GoToBaseSkinShop_Deprecated = 3, GoToMatchmakingMenu = 4, GoToLeaderboardsMenu = 5,
            GoToUserProfile = 6, GoToInbox = 7, GoToPlayerSearch = 8, GoToCardDealerLandClaim = 9,
            GoToPlayerInventory = 10, GoToWebView = 11, GoToLandClaim = 12, GoToEmpires = 13,
            GoToOutposts = 14, GoToEvents = 15, GoToObjectivesMenu = 16, GoToMoveBaseLandClaim = 17,
            GoToOutlawTraderLandClaim = 18)
ENUMERATION(EmpireCityEntryIntentEnum, Default = 0, GoToEmpireDetailsView = 1, GoToEmpireEventDetails = 2,
            GoToUpcomingEmpireEvent = 3, GoToStrongholdWarEvent = 4, GoToEmpireDetailPlayerProfile = 5,
            GoToBattlestarShipmentView = 6)
ENUMERATION(CardDealerEntryIntentEnum, Default = 0, GoToBaseSkinShop = 1)

struct MapEntryIntentSignal : Signal<MapEntryIntentEnum> {};
struct EmpireCityEntryIntentSignal : Signal<EmpireCityEntryIntentEnum> {};
struct CardDealerEntryIntentSignal : Signal<CardDealerEntryIntentEnum> {};

} // namespace Palvo

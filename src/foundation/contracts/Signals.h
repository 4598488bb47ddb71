#pragma once

#include "core/Enumeration.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/StateSignal.h"
#include "core/Vector2.h"
#include "engine/contracts/IHttpTransport.h"

#include <cstdint>
#include <string>
#include <vector>

namespace Palvo::Communication::Protobuf {
enum class BuildingSkinEnum : int32_t;
enum class ImperialBuildingTypeEnum : int32_t;
enum class ItemTypeEnum : int32_t;
enum class ResearchTypeEnum : int32_t;
} // namespace Palvo::Communication::Protobuf

namespace Palvo::Api::Poco {
struct BaseInfo;
struct ParcelBuilding;
struct PetStatus;
struct Resource;
struct ResourceBoostItem;
struct ServerDowntimeInfo;
} // namespace Palvo::Api::Poco

// The messages between modules. The container holds one instance of each.
namespace Palvo {

using namespace Communication::Protobuf;
using namespace Api::Poco;

ENUMERATION(GameState, Init = 0, MappingView = 1, BaseView = 2, AuthenticationView = 3, CardDealerView = 4,
            EmpireCityView = 5)

// Asks for another module. CurrentState stays Init while the client starts.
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

// One finished request to the game server.
struct WebRequestInfo {
    std::string Url;
    HttpMethod Method = HttpMethod::Get;
    int64_t StartMs = 0; // when it was last sent, since the Unix epoch
    int64_t EndMs = 0;
    int32_t BytesIn = 0;
    int32_t BytesOut = 0;
    int32_t Code = 0;  // 504 without an answer
    std::string Error; // empty after a success
};

struct BaseInfoSignal : Signal<const Ref<BaseInfo>&> {}; // the base to show next
struct LogoutSignal : Signal<> {};                       // the player is signed out: stores clear themselves
struct LoginSignal : Signal<> {};                        // a game token was obtained
struct ResetSignal : Signal<> {};                        // restart the client
struct NoInternetConnectionSignal : Signal<> {};         // the device is offline or the base address is bad
struct RetaliationSignal : Signal<> {};                  // the retaliation is under way
struct MapEntryIntentSignal : Signal<MapEntryIntentEnum> {};
struct EmpireCityEntryIntentSignal : Signal<EmpireCityEntryIntentEnum> {};
struct CardDealerEntryIntentSignal : Signal<CardDealerEntryIntentEnum> {};
struct DisplayNextAlertSignal : Signal<> {};        // an alert has closed: show the next one
struct OnLoadingNewTileSignal : Signal<Vector2> {}; // a map tile is being loaded
struct UpdateOutpostCommandSignal : Signal<const std::string&> {};
struct ResetTextAssetBundleSignal : Signal<> {}; // load the text bundle again
struct UpdateEmpireCommandSignal : Signal<const std::string&> {};
struct ParcelBuildingUpdateSignal : Signal<const Ref<ParcelBuilding>&> {};
struct RefreshCurrentTileSignal : Signal<> {}; // fetch the player's map tile again
struct ResourcesCollectedSignal : Signal<ItemTypeEnum, const std::vector<Ref<ParcelBuilding>>&> {};
struct UpdatedActiveBoostsSignal : Signal<const std::vector<Ref<ResourceBoostItem>>&> {};
struct RefreshImperialBuildingCommandSignal : Signal<ImperialBuildingTypeEnum> {};
struct ServerDowntimeInfoSignal : Signal<const ServerDowntimeInfo*> {}; // none: no downtime is announced
struct RefreshCardDealerDataSignal : Signal<> {};
struct RefreshBaseBuildingSignal : Signal<> {};
struct ResearchCompletedSignal : Signal<ResearchTypeEnum> {};
struct WebRequestInfoSignal : Signal<const WebRequestInfo&> {};
struct UpdatePlayerInventoryETagSignal : Signal<const std::string&> {};
struct PetStatusUpdatedSignal : Signal<const Promise<Ref<PetStatus>>&> {}; // gives the new status
struct GoldValueSignal : Signal<const Resource&> {}; // the amount to show, as for the next three
struct StoneValueSignal : Signal<const Resource&> {};
struct WoodValueSignal : Signal<const Resource&> {};
struct RuneValueSignal : Signal<const Resource&> {};

} // namespace Palvo

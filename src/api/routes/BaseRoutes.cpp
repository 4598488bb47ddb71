#include "api/records/army/Army.h"
#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/player/Player.h"
#include "api/routes/HttpApiClient.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Map.h"

namespace Palvo {

void HttpApiClient::TieBaseRoutes() {
    ROUTE(Player.Base.Post, "api/player/base/lot/{lotId}", Paid(5, 0.5f),
          As<ParcelBuildingCreateProtoResponse>, In<ParcelBuildingCreateProtoRequest>)
    ROUTE(Player.Base.Put.Of<0>(), "api/player/base/building/{buildingId}", Paid(5, 0.5f),
          As<ParcelBuildingUpdateProtoResponse>, In<ParcelBuildingUpdateProtoRequest>)
    ROUTE(Player.Base.Put.Of<1>(), "api/player/base/location", Paid(5, 0.5f),
          As<UpdateBaseLocationProtoResponse>, In<UpdateBaseLocationProtoRequest>)
    ROUTE(Player.Base.Complete.Put, "api/player/base/building/{buildingId}/autoComplete", Paid(3, 0.2f),
          As<AppliedRunesParcelBulidingProtoResponse>)
    ROUTE(Player.Base.Resources.Put, "api/player/base/resources/{itemType}", {5, 0.5f},
          As<CollectResourcesProducedProtoResponse>)
    ROUTE(Player.Base.Walls.Put, "api/player/base/walls", Paid(5, 0.5f, WhenSettled),
          As<BulkWallUpdateProtoResponse>, In<BulkWallUpdateProtoRequest>)
    ROUTE(Player.Base.Skins.Put, "api/player/base/skins/{buildingSkin}", {2, 0.2f, WhenSettled},
          As<ApplyBaseSkinProtoResponse>)

    ROUTE(Player.Citizen.Put, "api/player/citizen", Paid(3, 0.5f), As<ClaimCitizenProtoResponse>)

    ROUTE(Player.Researches.Post, "api/player/researches/{researchType}", Paid(3, 1 / 3.f),
          As<StartLabResearchProtoResponse>)

    ROUTE(Player.Pets.Post, "api/player/pets/{petType}", Paid(2, 0, Never, 0.5f), As<UnlockPetProtoResponse>)
    ROUTE(Player.Pets.Fetch.Post, "api/player/pets/{petType}/fetch", Paid(2, 0, Never, 0.5f),
          As<StartFetchProtoResponse>)
    ROUTE(Player.Pets.Fetch.Get, "api/player/pets/{petType}/fetch", {5, 0.5f, WhenResolved},
          Needs(&GetFetchRewardsProtoResponse::Rewards))
    ROUTE(Player.Pets.Fetch.Put, "api/player/pets/{petType}/fetch", Paid(2, 0.5f),
          As<ClaimFetchRewardsProtoResponse>)
    ROUTE(Player.Pets.Recharge.Put, "api/player/pets/{petType}/recharge", Paid(2, 0.5f),
          As<RechargePetProtoResponse>)
    ROUTE(Player.Pets.Feed.Put, "api/player/pets/{petType}/feed", Paid(2, 0.5f), As<FeedPetProtoResponse>,
          &FeedPetProtoRequest::ItemsFed)
    ROUTE(Player.Pets.Upgrade.Put, "api/player/pets/{petType}/upgrade", Paid(2, 0.5f),
          As<UpgradePetProtoResponse>)
}

} // namespace Palvo

#include "world/PlayerRoutes.h"

namespace LocalServer {
namespace {

// The ad counts as watched when it is asked for.
void CreateAd(Call& call, CreateAdInstanceProtoResponse& response) {
    response.AdInstanceId = call.Game.NewId("ad");
    const auto kind = AdTypeEnum(call.From.Number("ad"));
    if (kind == AdTypeEnum::EnableBonfire)
        response.UpdatedBuildings = {
            DefendByAd(call, call.Body<CreateAdInstanceProtoRequest>().BuildingId.value_or(""))};
    const std::pair<AdTypeEnum, ItemTypeEnum> boosted[] = {
        {AdTypeEnum::BoostTaxProduction, ItemTypeEnum::Gold},
        {AdTypeEnum::BoostWoodProduction, ItemTypeEnum::Wood},
        {AdTypeEnum::BoostStoneProduction, ItemTypeEnum::Stone}};
    for (const auto& [ad, resource] : boosted) {
        if (ad != kind) continue;
        response.TaxBoostEndAt = call.Now + TimeSpan::FromMinutes(30);
        AddBoost(call.Player, resource, 2, response.TaxBoostEndAt, ItemTypeEnum(kind));
        response.UpdatedActiveBoosts = call.Player.Boosts;
        response.TaxBoostStartAt = response.TaxLastCollectedAt = call.Now;
        response.TaxBoostMultiplier = 2;
        response.TaxReserve = call.Player.TaxReserve;
    }
    if (kind == AdTypeEnum::RechargePet) call.Pet().ActiveAt = call.Now;
}

} // namespace

void AddAdRoutes(PlayerRoutes& routes) { routes.On("POST", "api/player/ads/{ad}", CreateAd); }

} // namespace LocalServer

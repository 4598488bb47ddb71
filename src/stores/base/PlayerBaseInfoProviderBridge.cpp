#include "stores/base/PlayerBaseInfoProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/contracts/IApiClientTile.h"
#include "api/records/map/MapEntity.h"
#include "api/records/player/Player.h"
#include "core/Errors.h"
#include "foundation/contracts/ApiExceptions.h"
#include "stores/Lists.h"
#include "stores/base/IGreatHallProvider.h"

namespace Palvo {
namespace {

// The names of the place are left out.
Ref<MapEntitySummary> Summary(const std::string& id, Vector2 location, uint32_t parcelId,
                              TileEntityTypeEnum type) {
    return std::make_shared<MapEntitySummary>(MapEntitySummary{id, location, parcelId, type});
}

} // namespace

void PlayerBaseInfoProviderBridge::Setup(const Ref<MapEntitySummary>& baseSummary) {
    _baseSummary = baseSummary;
    FinishSetup();
}

Promise<> PlayerBaseInfoProviderBridge::Setup() {
    return Reload([this] { return _api.Get(); },
                  [this](const Ref<PlayerRetrieve>& player) { Setup(player->PlayerBaseInfo); });
}

// Whoever has a base keeps it: the way home is open also while it is asked for anew.
Promise<Ref<MapEntitySummary>> PlayerBaseInfoProviderBridge::GetBaseSummary() {
    const auto summary = [this] {
        if (!_baseSummary) throw Error("Player has no base!");
        return Summary(_baseSummary->EntityId, _baseSummary->Location, _baseSummary->ParcelId,
                       _baseSummary->EntityType);
    };
    return _baseSummary ? WhenFilled(summary) : WhenSetup(summary);
}

Promise<bool> PlayerBaseInfoProviderBridge::HasBase() {
    const auto hasBase = [this] { return _baseSummary != nullptr; };
    return _baseSummary ? WhenFilled(hasBase) : WhenSetup(hasBase);
}

Promise<Ref<MapEntity>> PlayerBaseInfoProviderBridge::CreateBase(int32_t tileIdX, int32_t tileIdY,
                                                                 int32_t parcelId) {
    if (_baseSummary) return Promise<Ref<MapEntity>>::Rejected(Error("Player already has a base!"));
    const auto send = [=, this] {
        return _tileApi.Parcel
            .Post(uint32_t(tileIdX), uint32_t(tileIdY), uint32_t(parcelId), TileEntityTypeEnum::Base)
            .Then(this, [](const Ref<CreatedMapEntity>& created) {
                if (created->CreatedBuilding->EntityId.empty())
                    throw UnreadableAnswerException("The answer does not name the new base");
                return created;
            });
    };
    return _creation.Run(this, "", send, [this] { return FindBase(); })
        .Then(this, [this](const Ref<CreatedMapEntity>& created) {
            const MapEntity& base = *created->CreatedBuilding;
            _baseSummary = Summary(base.EntityId, base.Location, base.ParcelId, base.BuildingType);
            if (created->UpdatedNextCitizenAvailableAt != DateTime::MinValue())
                _greatHallProvider.SetNextCitizenAvailableAt(created->UpdatedNextCitizenAvailableAt);
            _greatHallProvider.SetNextCitizenStartAt(created->UpdatedNextCitizenStartAt);
            RaiseLogged("PlayerBaseInfoProviderBridge.OnBaseCreated event failed!", OnBaseCreated);
            return created->CreatedBuilding;
        });
}

Promise<std::optional<PlayerBaseInfoProviderBridge::Created>> PlayerBaseInfoProviderBridge::FindBase() {
    using Found = std::optional<Created>;
    return _api.Get().Then(this, [this](const Ref<PlayerRetrieve>& player) {
        const Ref<MapEntitySummary> base = player->PlayerBaseInfo;
        if (!base) return Promise<Found>::Resolved(Found());
        return _tileApi.Get(uint32_t(base->Location.X), uint32_t(base->Location.Y))
            .Then(this, [base](const Ref<TileRetrieve>& tile) -> Found {
                const Ref<MapEntity>* entity = FindBy(tile->Buildings, &MapEntity::EntityId, base->EntityId);
                if (!entity) return {};
                return std::make_shared<CreatedMapEntity>(CreatedMapEntity{.CreatedBuilding = *entity});
            });
    });
}

} // namespace Palvo

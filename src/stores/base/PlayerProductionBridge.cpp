#include "stores/base/PlayerProductionBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/inventory/ResourceBoostItem.h"
#include "api/records/player/Player.h"
#include "core/PromiseTimer.h"
#include "stores/Lists.h"
#include "stores/base/BaseSignals.h"

namespace Palvo {

PlayerProductionBridge::PlayerProductionBridge(IApiClientPlayer& api, PromiseTimerRunner& timers,
                                               UpdatedActiveBoostsSignal& updatedActiveBoostsSignal,
                                               ResourcesCollectedSignal& resourcesCollectedSignal)
    : Store(timers), _api(api), _resourcesCollectedSignal(resourcesCollectedSignal) {
    for (const ResourceItemTypeEnum type : {Gold, Wood, Stone})
        _production.push_back(std::make_shared<Info>(type, 0));
    updatedActiveBoostsSignal.Subscribe(this, &PlayerProductionBridge::UpdateActiveBoosts);
}

void PlayerProductionBridge::Setup(const PlayerProduction& playerProduction) {
    const uint32_t taxes = std::min(playerProduction.CitizenTaxProductionRate, uint32_t(INT32_MAX));
    _production = {std::make_shared<Info>(Gold, int32_t(taxes)),
                   std::make_shared<Info>(Wood, playerProduction.WoodProductionRate),
                   std::make_shared<Info>(Stone, playerProduction.StoneProductionRate)};
    UpdateActiveBoosts(playerProduction.ActiveResourceBoosts);
    FinishSetup();
}

Promise<> PlayerProductionBridge::Setup() {
    return Reload([this] { return _api.Get(); },
                  [this](const Ref<PlayerRetrieve>& player) { Setup(*player->PlayerProduction); });
}

Ref<ResourceProductionInfo> PlayerProductionBridge::Find(ResourceItemTypeEnum type) const {
    const Ref<Info>* info = FindBy(_production, &Info::ResourceType, type);
    return info ? *info : nullptr;
}

Promise<Ref<ResourceProductionInfo>> PlayerProductionBridge::FindOrComplain(ResourceItemTypeEnum type,
                                                                            const char* operation) {
    return WhenSetup([this, type, operation] {
        const Ref<Info> info = Find(type);
        if (info) return info;
        const std::string complaint = "ResourceType enum " + ToString(type) + " does not supported ad boost!";
        Log::Exception(complaint, operation);
        throw Error(complaint);
    });
}

Promise<bool> PlayerProductionBridge::GetIsResourceProductionAdBoosted(ResourceItemTypeEnum resourceType) {
    return FindOrComplain(resourceType, "PlayerProductionBridge.GetIsResourceProductionAdBoosted")
        .Then(this, [](const Ref<Info>& info) { return info->IsAdBoosted; });
}

Promise<Ref<ResourceProductionInfo>>
PlayerProductionBridge::GetProductionInfo(ResourceItemTypeEnum resourceType) {
    return FindOrComplain(resourceType, "PlayerProductionBridge.GetProductionInfo()");
}

Promise<> PlayerProductionBridge::CollectBuildingResources(ItemTypeEnum itemType) {
    return _api.Base.Resources.Put(itemType).Then(
        this, [this, itemType](const Ref<CollectResourcesProduced>& collected) {
            _resourcesCollectedSignal.Fire(itemType, collected->UpdatedBuildings);
        });
}

void PlayerProductionBridge::UpdateActiveBoosts(
    const std::vector<Ref<ResourceBoostItem>>& updatedActiveBoosts) {
    NoteChange();
    // The server lists the boosts of some resources; those of the others go on.
    for (const Ref<ResourceBoostItem>& boost : updatedActiveBoosts)
        if (const Ref<Info> info = Find(boost->ResourceType)) info->ClearBoosts();

    DateTime end = DateTime::MaxValue();
    for (const Ref<ResourceBoostItem>& boost : updatedActiveBoosts) {
        if (!boost->IsBoostActive()) continue;
        end = std::min(end, boost->BoostEndAt);
        if (const Ref<Info> info = Find(boost->ResourceType))
            info->AddBoost(boost);
        else
            Log::Exception("PlayerProductionBridge attempting to process a bad resource boost (unsupported?)",
                           "");
    }
    RecalculateAfter(end);
    Announce();
}

void PlayerProductionBridge::RecalculateAfter(DateTime end) {
    for (const Ref<Info>& info : _production)
        for (const Ref<ResourceBoostItem>& boost : info->ActiveBoosts())
            end = std::min(end, boost->BoostEndAt);
    _recalculation.Renew();
    if (end == DateTime::MaxValue()) return;
    _timers.Until(&_recalculation, end).Then(&_recalculation, [this] {
        for (Ref<Info>& info : _production) Renew(info, info->BaseRate);
        Setup().Catch(this, [this](const std::exception&) {
            // The old figures stay, less the boost.
            RecalculateAfter(DateTime::MaxValue());
            Announce();
        });
    });
}

void PlayerProductionBridge::Renew(Ref<Info>& info, int32_t baseRate) {
    const Ref<Info> old = std::exchange(info, std::make_shared<Info>(info->ResourceType, baseRate));
    for (const Ref<ResourceBoostItem>& boost : old->ActiveBoosts()) info->AddBoost(boost);
}

void PlayerProductionBridge::UpdateProductionRate(ResourceItemTypeEnum resourceType,
                                                  int32_t updatedProductionRate) {
    if (Ref<Info>* info = FindBy(_production, &Info::ResourceType, resourceType))
        Renew(*info, updatedProductionRate);
    else
        Log::Exception("Attempting to process a bad resource rate updated (unsupported?)", "");
    Announce();
}

void PlayerProductionBridge::ClearActiveBoosts() {
    for (const Ref<Info>& info : _production) info->ClearBoosts();
}

void PlayerProductionBridge::Announce() {
    RaiseLogged("PlayerProductionBridge.OnResourceProductionChanged Invoke Failed",
                OnResourceProductionChanged);
}

} // namespace Palvo

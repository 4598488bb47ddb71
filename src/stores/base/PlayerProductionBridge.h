#pragma once

#include "stores/Store.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/base/ResourceProductionInfo.h"

namespace Palvo {

struct IApiClientPlayer;
struct ResourcesCollectedSignal;
struct UpdatedActiveBoostsSignal;

// The server tells the rates without boosts. When a boost ends, it is asked for new ones.
class PlayerProductionBridge final : public IPlayerProduction, private Store {
public:
    PlayerProductionBridge(IApiClientPlayer& api, PromiseTimerRunner& timers,
                           UpdatedActiveBoostsSignal& updatedActiveBoostsSignal,
                           ResourcesCollectedSignal& resourcesCollectedSignal);

    Promise<int32_t> GetGoldProductionPerHour() override { return Ask(Gold, &Info::BoostedRate); }
    Promise<int32_t> GetGoldBaseProductionPerHour() override { return Ask(Gold, &Info::BaseRate); }
    Promise<bool> GetIsGoldProductionBoosted() override { return Ask(Gold, &Info::IsBoosted); }
    Promise<bool> GetIsGoldProductionAdBoosted() override { return Ask(Gold, &Info::IsAdBoosted); }
    Promise<int32_t> GetWoodProductionPerHour() override { return Ask(Wood, &Info::BoostedRate); }
    Promise<int32_t> GetWoodBaseProductionPerHour() override { return Ask(Wood, &Info::BaseRate); }
    Promise<bool> GetIsWoodProductionBoosted() override { return Ask(Wood, &Info::IsBoosted); }
    Promise<bool> GetIsWoodProductionAdBoosted() override { return Ask(Wood, &Info::IsAdBoosted); }
    Promise<int32_t> GetStoneProductionPerHour() override { return Ask(Stone, &Info::BoostedRate); }
    Promise<int32_t> GetStoneBaseProductionPerHour() override { return Ask(Stone, &Info::BaseRate); }
    Promise<bool> GetIsStoneProductionBoosted() override { return Ask(Stone, &Info::IsBoosted); }
    Promise<bool> GetIsStoneProductionAdBoosted() override { return Ask(Stone, &Info::IsAdBoosted); }
    Promise<bool> GetIsResourceProductionAdBoosted(ResourceItemTypeEnum resourceType) override;
    Promise<Ref<ResourceProductionInfo>> GetProductionInfo(ResourceItemTypeEnum resourceType) override;

    void Setup(const PlayerProduction& playerProduction) override;
    Promise<> Setup() override;
    Promise<> CollectBuildingResources(ItemTypeEnum itemType) override;
    void UpdateActiveBoosts(const std::vector<Ref<ResourceBoostItem>>& updatedActiveBoosts) override;
    void UpdateProductionRate(ResourceItemTypeEnum resourceType, int32_t updatedProductionRate) override;
    void ClearActiveBoosts() override;

private:
    using Info = ResourceProductionInfo;
    using enum ResourceItemTypeEnum;

    template <class Member, class T = std::remove_cvref_t<std::invoke_result_t<Member, Info&>>>
    Promise<T> Ask(ResourceItemTypeEnum type, Member member) {
        return WhenSetup([this, type, member] { return std::invoke(member, *Find(type)); });
    }
    // None for what is not produced.
    Ref<Info> Find(ResourceItemTypeEnum type) const;
    Promise<Ref<Info>> FindOrComplain(ResourceItemTypeEnum type, const char* operation);
    // Puts a new record in place of the old one, with those of its boosts that are still active.
    void Renew(Ref<Info>& info, int32_t baseRate);
    void RecalculateAfter(DateTime end);
    void Announce();

    IApiClientPlayer& _api;
    ResourcesCollectedSignal& _resourcesCollectedSignal;
    std::vector<Ref<Info>> _production;
    Scope _recalculation; // the wait for the first boost to end
};

} // namespace Palvo

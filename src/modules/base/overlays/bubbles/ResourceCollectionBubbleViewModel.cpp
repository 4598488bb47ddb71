#include "modules/base/overlays/bubbles/ResourceCollectionBubbleViewModel.h"

#include "api/records/RequestNumbers.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "stores/Lists.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "stores/base/ResourceProductionInfo.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr double WorthATap = 50;

// What the buildings hold of a resource, to give it back when the server refuses.
class Reserves {
public:
    Reserves(const IBase& base, ItemTypeEnum type) {
        for (const auto& [cell, building] : base.ParcelBuildings)
            if (int32_t(building->ResourceReserve.ResourceType) == int32_t(type))
                _kept.push_back(
                    {building->BuildingId, building->ResourceReserve, building->ReservesLastCalculatedAt});
    }
    void GiveBackTo(const IBase& base) const {
        for (const Kept& one : _kept)
            if (const Ref<ParcelBuilding> building = FindBuilding(base, one.BuildingId)) {
                building->ResourceReserve = one.Reserve;
                building->ReservesLastCalculatedAt = one.CalculatedAt;
            }
    }

private:
    struct Kept {
        std::string BuildingId;
        Resource Reserve;
        std::optional<DateTime> CalculatedAt;
    };
    std::vector<Kept> _kept;
};

std::string TellsThatFull(ItemTypeEnum type) {
    switch (type) {
    case ItemTypeEnum::Gold:
        return "Resources full. Upgrade your treasury to increase gold capacity.";
    case ItemTypeEnum::Wood:
        return "Resources full. Upgrade your Lumber Yard to increase wood capacity.";
    case ItemTypeEnum::Stone:
        return "Resources full. Upgrade your Stone Storage to increase stone capacity.";
    default:
        return "Resources full. Free up some space to claim this resource.";
    }
}

} // namespace

ResourceCollectionBubbleViewModel::ResourceCollectionBubbleViewModel(const Needs& needs)
    : BuildingBubbleViewModel(needs.Bubble), _needs(needs) {
    needs.Inventory.OnResourceItemsChanged.Subscribe(this,
                                                     &ResourceCollectionBubbleViewModel::OnResourcesChanged);
    needs.LocallyCollected.Subscribe(this, &ResourceCollectionBubbleViewModel::OnCollected);
    needs.GreatHall.OnCitizenTaxRateChanged.Subscribe(this,
                                                      [this](uint32_t rate) { _citizenTaxRate = rate; });
    needs.GreatHall.GetCitizenTaxRate().Then(this, [this](uint32_t rate) { _citizenTaxRate = rate; });
    needs.GreatHall.Payments.OnChanged.Subscribe(this, [this] {
        if (Building() && IsTaxes()) Watch();
    });
    needs.Production.OnResourceProductionChanged.Subscribe(this,
                                                           &ResourceCollectionBubbleViewModel::ReadBoost);
}

void ResourceCollectionBubbleViewModel::Setup(const Ref<ParcelBuilding>& building) {
    SetResourceType(int(building->GetProductionResourceItemType()));
    ReadBoost();
    _needs.Inventory.GetResourceItems().Then(
        this, [this](const std::vector<Resource>& resources) { OnResourcesChanged(resources); });
    BuildingBubbleViewModel::Setup(building);
}

void ResourceCollectionBubbleViewModel::ReadBoost() {
    _needs.Production.GetProductionInfo(ResourceItemTypeEnum(GetResourceType()))
        .Then(this, [this](const Ref<ResourceProductionInfo>& info) {
            _boost = info->BaseRate > 0 ? double(info->BoostedRate()) / info->BaseRate : 1;
        });
}

bool ResourceCollectionBubbleViewModel::IsTaxes() const {
    return Building()->ParcelBuildingType == ParcelBuildingTypeEnum::CenterTower;
}

double ResourceCollectionBubbleViewModel::HourlyRate() const {
    if (IsTaxes()) return _boost * _citizenTaxRate;
    const Resource* rate = Building()->ResourceProduction.Find(Building()->BuildingLevel);
    return rate ? _boost * rate->ResourceValue : 0;
}

double ResourceCollectionBubbleViewModel::Accrued() const {
    const DateTime now = PalvoTime::UtcNow();
    const DateTime since = std::min(now, Building()->ReservesLastCalculatedAt.value_or(now));
    return (now - since).TotalHours() * HourlyRate();
}

bool ResourceCollectionBubbleViewModel::IsDue() const {
    if (_needs.Tutorial.IsInTutorial() || (_waitsForRoom && GetIsPlayerCapacityFull())) return false;
    if (IsTaxes() && _needs.GreatHall.Payments.HasAny()) return false; // they were collected elsewhere
    return Building()->ResourceReserve.ResourceValue >= 1 || Accrued() >= WorthATap;
}

void ResourceCollectionBubbleViewModel::OnResourcesChanged(const std::vector<Resource>& resources) {
    const Resource* owned =
        FindBy(resources, &Resource::ResourceType, ResourceItemTypeEnum(GetResourceType()));
    if (!owned) return;
    _owned = *owned;
    SetIsPlayerCapacityFull(owned->ResourceValue >= owned->ResourceMaxCapacity);
    if (!GetIsPlayerCapacityFull()) _waitsForRoom = false;
}

void ResourceCollectionBubbleViewModel::OnCollectButtonPressed() {
    if (GetIsPlayerCapacityFull()) return TellThatStoreIsFull();
    const auto type = ItemTypeEnum(GetResourceType());
    const Reserves before(*_needs.BaseProvider.LoadedBase(), type);
    _needs.LocallyCollected.Fire(type);
    Collect().Catch(this, [this, before](const std::exception_ptr& error) {
        Log::Exception(error, "ResourceCollectionBubbleViewModel.OnCollectButtonPressed - Failed to collect "
                              "building resources!");
        if (const Ref<IBase> base = _needs.BaseProvider.LoadedBase())
            before.GiveBackTo(*base); // the bubbles see it
        _needs.Notices.ShowWhyNothingCame(error);
    });
}

// The great hall's page shows the taxes as well.
Promise<> ResourceCollectionBubbleViewModel::Collect() {
    return IsTaxes() ? _needs.GreatHall.CollectTax()
                     : _needs.Production.CollectBuildingResources(ItemTypeEnum(GetResourceType()));
}

void ResourceCollectionBubbleViewModel::TellThatStoreIsFull() {
    const auto type = ItemTypeEnum(GetResourceType());
    _needs.Notices.Show("ResourceCapacityFull." + ToString(type), TellsThatFull(type));
    _waitsForRoom = true;
    Watch();
}

void ResourceCollectionBubbleViewModel::OnCollected(ItemTypeEnum type) {
    const Ref<ParcelBuilding>& building = Building();
    if (!building || int32_t(building->ResourceReserve.ResourceType) != int32_t(type)) return;
    const int32_t kept = building->ResourceReserve.ResourceValue;
    int32_t amount = kept + (building->IsDoneBuilding() ? int32_t(Accrued()) : 0);
    // It stands still once it has no room for more, however long nobody comes.
    const Resource* production = building->ResourceProduction.Find(building->BuildingLevel);
    if (production && production->ResourceMaxCapacity > 0)
        amount = std::min(amount, std::max(production->ResourceMaxCapacity, kept));
    if (_owned) amount = std::min(amount, _owned->ResourceMaxCapacity - _owned->ResourceValue);
    SetCollectionAmount(amount);
    SetCollectionAmountTrigger(true);
    building->ResourceReserve.ResourceValue = 0;
    building->ReservesLastCalculatedAt = PalvoTime::UtcNow();
    building->RequestNumber = RequestNumbers::Next(); // no answer from before fills it again
    Watch();
    AttributionEvents::Log("Collected." + ToString(type));
}

} // namespace Palvo

#include "moc_ResourceCollectionBubbleViewModel.cpp"

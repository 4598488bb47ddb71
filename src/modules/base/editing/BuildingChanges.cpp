#include "modules/base/editing/BuildingChanges.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/ConstructionSound.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "stores/Lists.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

std::string Describe(const ParcelBuilding& building) {
    return "BuildingType: " + ToString(building.ParcelBuildingType) +
           "\n Lot ID: " + std::to_string(building.LotId);
}

} // namespace

void BuildingChanges::Commit(const std::vector<IBaseBuildingController*>& moved) {
    IBaseProvider::Buildings buildings;
    for (IBaseBuildingController* building : moved) buildings.push_back(building->ParcelBuilding());
    IBaseProvider& base = _needs.BaseProvider;
    const GridPosition first = base.PlaceOf(*buildings.front()), last = base.PlaceOf(*buildings.back());
    (moved.size() == 1 ? base.UpdateBuilding(buildings[0], first)
                       : base.UpdateBuildings(buildings, first, last))
        .Catch(this, [this](const std::exception_ptr& error) { _needs.Notices.ShowReason(error); });
}

Promise<> BuildingChanges::Build(IBaseBuildingController& preview) {
    const Ref<ParcelBuilding> building = preview.ParcelBuilding();
    _needs.UpdateMenuEntry.Fire(building->ParcelBuildingType);
    building->BuildingAvailableAt = DateTime::MaxValue();
    building->BuildingStartAt = PalvoTime::UtcNow();
    building->BuildingLevel = 1;
    preview.SetParcelBuilding(building);
    PlayConstructionSound(this, _needs.Sounds, _needs.SoundService);
    Log::Trace(Describe(*building), "New Building Attempt");

    return _needs.BaseProvider.AddNewBuilding(building)
        .Then(this, [building] { Log::Trace(Describe(*building), "New Building Success"); })
        .Catch(this, [this, building, here = _needs.StateSignal.Here()](const std::exception_ptr& error) {
            Log::Trace(Describe(*building) + "\n Reason: " + MessageOf(error), "New Building Failure");
            for (IBaseBuildingController* shown : _needs.BaseViewer.BaseBuildingControllers())
                if (shown->ParcelBuilding() == building) Discard(*shown); // also if they have come back
            _needs.StateSignal.FireFrom(here, BaseViewState::PlayerBaseView);
            _needs.Notices.ShowReason(error);
            std::rethrow_exception(error);
        });
}

void BuildingChanges::Discard(IBaseBuildingController& preview) {
    if (!preview.ParcelBuilding()) return;
    const ParcelBuildingTypeEnum type = preview.ParcelBuilding()->ParcelBuildingType;
    preview.RemoveBuilding();
    const auto buildings = _needs.BaseViewer.BaseBuildingControllers();
    if (const auto* entry =
            FindBy(_needs.BuildingTypes.BuildingTypes(), &ParcelBuildingTypeEntry::ParcelBuildingType, type))
        (*entry)->CurrentBuildingCount =
            int32_t(std::count_if(buildings.begin(), buildings.end(), [type](IBaseBuildingController* one) {
                return one->ParcelBuilding()->ParcelBuildingType == type;
            }));
    _needs.UpdateMenuEntry.Fire(type);
}

} // namespace Palvo

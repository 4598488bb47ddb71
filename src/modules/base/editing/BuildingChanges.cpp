#include "modules/base/editing/BuildingChanges.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/ConstructionSound.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "stores/Lists.h"
#include "stores/base/BuildingPlacement.h"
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

Ref<ParcelBuilding> BuildingChanges::Move::Record() const {
    return Building ? Building->ParcelBuilding() : nullptr;
}

bool BuildingChanges::Move::IsCurrent() const {
    const Ref<ParcelBuilding> building = Record();
    return building && GridPosition(building->GridPos()) == To && building->Rotation == Rotation;
}

BuildingChanges::BuildingChanges(const Needs& needs) : _needs(needs) {}

// Moves

bool BuildingChanges::IsPending(GridPosition cell) const {
    return FindBy(_pending, &Move::To, cell) != nullptr;
}

void BuildingChanges::EndPending(GridPosition cell) {
    std::erase_if(_pending, [cell](const Move& move) { return move.To == cell; });
}

GridPosition BuildingChanges::PlaceOf(IBaseBuildingController& building) {
    for (auto sent = _pending.rbegin(); sent != _pending.rend(); ++sent)
        if (sent->Building.Get() == &building) return sent->To;
    const Ref<ParcelBuilding> record = building.ParcelBuilding();
    const Ref<IBase> base = _needs.BaseProvider.LoadedBase();
    return (base ? CellOf(*base, record->BuildingId) : std::nullopt).value_or(record->GridPos());
}

void BuildingChanges::Commit(const std::vector<IBaseBuildingController*>& moved) {
    std::vector<Move> moves;
    for (IBaseBuildingController* building : moved) {
        const Ref<ParcelBuilding> record = building->ParcelBuilding();
        moves.push_back({*building, PlaceOf(*building), record->GridPos(), record->Rotation, record});
    }
    const auto mustWait = [this, moves] {
        return std::any_of(moves.begin(), moves.end(), [this](const Move& move) {
            const bool isBeingCreated = move.Moved->BuildingId.empty() && IsPending(move.From);
            return isBeingCreated || IsPending(move.To);
        });
    };
    if (!mustWait()) return Send(moves);
    const auto isAway = [this] { return !_needs.BaseProvider.ShowsOwnBase(); };
    _needs.Timers.While(this, [=] { return mustWait() || isAway(); }).Then(this, [this, moves] {
        std::vector<IBaseBuildingController*> current;
        for (const Move& move : moves)
            if (move.IsCurrent()) current.push_back(move.Building.Get());
        if (current.size() == moves.size()) return Commit(current);
        if (std::ranges::none_of(moves, [](const Move& move) { return bool(move.Building); }))
            SendFromAfar(moves);
    });
}

// The player has left the base meanwhile, and finds it as they have left it.
void BuildingChanges::SendFromAfar(const std::vector<Move>& moves) {
    IBaseProvider::Buildings buildings;
    const Ref<IBase> base = _needs.BaseProvider.LoadedBase();
    for (const Move& move : moves)
        if (const auto left = base ? FindBuilding(*base, move.Moved->BuildingId) : nullptr;
            left && GridPosition(left->GridPos()) == move.To && left->Rotation == move.Rotation)
            buildings.push_back(left);
    if (buildings.size() != moves.size()) return;
    const auto answer = moves.size() == 1 ? _needs.BaseProvider.UpdateBuilding(buildings[0], moves[0].From)
                                          : _needs.BaseProvider.UpdateBuildings(buildings, moves.front().From,
                                                                                moves.back().From);
    answer.Catch(this, [this](const std::exception_ptr& error) { _needs.Notices.ShowReason(error); });
}

void BuildingChanges::Send(const std::vector<Move>& moves) {
    IBaseProvider::Buildings buildings;
    for (const Move& move : moves) buildings.push_back(move.Building->ParcelBuilding());
    _pending.insert(_pending.end(), moves.begin(), moves.end());
    const auto answer = moves.size() == 1 ? _needs.BaseProvider.UpdateBuilding(buildings[0], moves[0].From)
                                          : _needs.BaseProvider.UpdateBuildings(buildings, moves.front().From,
                                                                                moves.back().From);
    answer
        .Finally(this,
                 [this, moves] {
                     for (const Move& move : moves) EndPending(move.To);
                 })
        .Catch(this, [this, moves](const std::exception_ptr& error) {
            for (const Move& move : moves) TakeBack(move);
            _needs.Notices.ShowReason(error);
        });
}

void BuildingChanges::TakeBack(const Move& move) {
    const Ref<ParcelBuilding> building = move.Record();
    if (!building) return;
    const GridPosition cell = building->GridPos();
    if (cell != move.To && cell != move.From) return; // the player has moved it on
    move.Building->MoveBuilding(PlaceOf(*move.Building), true);
    if (building->Rotation != move.Rotation) move.Building->SetRotation(building->Rotation);
}

// New buildings

Promise<> BuildingChanges::Build(IBaseBuildingController& preview) {
    const Ref<ParcelBuilding> building = preview.ParcelBuilding();
    _needs.UpdateMenuEntry.Fire(building->ParcelBuildingType);
    building->BuildingAvailableAt = DateTime::MaxValue();
    building->BuildingStartAt = PalvoTime::UtcNow();
    building->BuildingLevel = 1;
    preview.SetParcelBuilding(building);
    PlayConstructionSound(this, _needs.Sounds, _needs.SoundService);
    Log::Trace(Describe(*building), "New Building Attempt");

    const GridPosition cell = building->GridPos();
    if (IsPending(cell)) {
        Discard(preview);
        return Promise<>::Rejected(Error("Error..Failed to create building"));
    }
    _pending.push_back({preview, cell, cell, building->Rotation, building});
    return _needs.BaseProvider.AddNewBuilding(building)
        .Finally(this, [this, cell] { EndPending(cell); })
        .Then(this, [building] { Log::Trace(Describe(*building), "New Building Success"); })
        .Catch(this, [this, building, controller = SceneRef(preview),
                      here = _needs.StateSignal.Here()](const std::exception_ptr& error) {
            Log::Trace(Describe(*building) + "\n Reason: " + MessageOf(error), "New Building Failure");
            if (controller) Discard(*controller);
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

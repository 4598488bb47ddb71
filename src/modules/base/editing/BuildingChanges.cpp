#include "modules/base/editing/BuildingChanges.h"

#include "api/contracts/ApiExceptions.h"
#include "api/records/ParcelBase.h"
#include "api/records/ParcelBuilding.h"
#include "bridges/Lists.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/Signals.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseProvider.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/contracts/IBuildingTypeProvider.h"
#include "modules/base/data/BuildingPlacement.h"
#include "modules/base/editing/ErrorNotices.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"

#include <algorithm>

namespace Palvo {
namespace {

std::string Describe(const ParcelBuilding& building) {
    return "BuildingType: " + ToString(building.ParcelBuildingType) +
           "\n Lot ID: " + std::to_string(building.LotId);
}

} // namespace

bool BuildingChanges::Move::IsCurrent() const {
    const Ref<ParcelBuilding> building = Building ? Building->ParcelBuilding() : nullptr;
    return building && GridPosition(building->GridPos()) == To && building->Rotation == Rotation;
}

BuildingChanges::BuildingChanges(IBaseViewer& baseViewer, IBaseProvider& baseProvider,
                                 IBuildingTypeProvider& buildingTypes, BaseViewStateSignal& stateSignal,
                                 GameStateSignal& gameState, UpdateBuildMenuEntrySignal& updateMenuEntry,
                                 ISoundProvider& sounds, ISoundService& soundService, ErrorNotices& notices,
                                 PromiseTimerRunner& timers)
    : _baseViewer(baseViewer), _baseProvider(baseProvider), _buildingTypes(buildingTypes),
      _stateSignal(stateSignal), _gameState(gameState), _updateMenuEntry(updateMenuEntry), _sounds(sounds),
      _soundService(soundService), _notices(notices), _timers(timers) {}

// Moves

bool BuildingChanges::IsPending(GridPosition cell) const {
    return FindBy(_pending, &Move::To, cell) != nullptr;
}

GridPosition BuildingChanges::PlaceOf(const ParcelBuilding& building) {
    for (auto sent = _pending.rbegin(); sent != _pending.rend(); ++sent)
        if (sent->BuildingId == building.BuildingId) return sent->To;
    // The base knows each building under the cell at which the server has it.
    if (const Ref<IBase> base = _baseProvider.LoadedBase())
        for (const auto& [cell, known] : base->ParcelBuildings)
            if (known->BuildingId == building.BuildingId) return cell;
    return building.GridPos();
}

void BuildingChanges::Commit(const std::vector<IBaseBuildingController*>& moved) {
    std::vector<Move> moves;
    for (IBaseBuildingController* building : moved) {
        const ParcelBuilding& record = *building->ParcelBuilding();
        moves.push_back({*building, record.BuildingId, PlaceOf(record), record.GridPos(), record.Rotation});
    }
    const auto mustWait = [this, moves] {
        return std::any_of(moves.begin(), moves.end(),
                           [this](const Move& move) { return IsPending(move.To); });
    };
    if (!mustWait()) return Send(moves);
    _timers.While(this, mustWait).Then(this, [this, moves] {
        std::vector<IBaseBuildingController*> current;
        for (const Move& move : moves)
            if (move.IsCurrent()) current.push_back(move.Building.Get());
        if (current.size() == moves.size()) Commit(current);
    });
}

void BuildingChanges::Remove(const Move& answered) {
    const auto sent = std::find_if(_pending.begin(), _pending.end(), [&](const Move& one) {
        return one.BuildingId == answered.BuildingId && one.To == answered.To;
    });
    if (sent != _pending.end()) _pending.erase(sent);
}

void BuildingChanges::Send(const std::vector<Move>& moves) {
    IBaseProvider::Buildings buildings;
    for (const Move& move : moves) buildings.push_back(move.Building->ParcelBuilding());
    _pending.insert(_pending.end(), moves.begin(), moves.end());
    const auto answer = moves.size() == 1
                            ? _baseProvider.UpdateBuilding(buildings[0], moves[0].From)
                            : _baseProvider.UpdateBuildings(buildings, moves.front().From, moves.back().From);
    answer
        .Finally(this,
                 [this, moves] {
                     for (const Move& move : moves) Remove(move);
                 })
        .Then(this,
              [moves](const Ref<IBase>& base) {
                  for (const Move& move : moves)
                      if (const auto found = FindBuilding(*base, move.BuildingId); found && move.IsCurrent())
                          move.Building->SetParcelBuilding(found);
              })
        .Catch(this, [this, moves](const std::exception_ptr& error) {
            for (const Move& move : moves) TakeBack(move);
            ShowReason(error);
        });
}

void BuildingChanges::TakeBack(const Move& move) {
    const Ref<ParcelBuilding> building = move.Building ? move.Building->ParcelBuilding() : nullptr;
    if (!building) return;
    const GridPosition cell = building->GridPos();
    if (cell != move.To && cell != move.From) return; // the player has moved it on
    move.Building->MoveBuilding(PlaceOf(*building), true);
    if (building->Rotation != move.Rotation) move.Building->SetRotation(building->Rotation);
}

// New buildings

Promise<> BuildingChanges::Build(IBaseBuildingController& preview) {
    const Ref<ParcelBuilding> building = preview.ParcelBuilding();
    _updateMenuEntry.Fire(building->ParcelBuildingType);
    building->BuildingAvailableAt = DateTime::MaxValue();
    building->BuildingStartAt = PalvoTime::UtcNow();
    building->BuildingLevel = 1;
    preview.SetParcelBuilding(building);
    PlayConstructionSound();
    Log::Trace(Describe(*building), "New Building Attempt");

    const GridPosition cell = building->GridPos();
    if (IsPending(cell)) {
        Discard(preview);
        return Promise<>::Rejected(Error("Error..Failed to create building"));
    }
    const Move built{preview, building->BuildingId, cell, cell, building->Rotation};
    _pending.push_back(built);
    return _baseProvider.AddNewBuilding(building)
        .Finally(this, [this, built] { Remove(built); })
        .Then(this,
              [building, cell, controller = SceneRef(preview)](const Ref<IBase>& base) {
                  const Ref<ParcelBuilding>* built = base->ParcelBuildings.Find(cell);
                  if (!built)
                      Log::Exception("Could not find new building!",
                                     "BuildingControllerEditingBase.EditConfirmNewBuilding() Issue");
                  else if (controller && controller->ParcelBuilding())
                      controller->SetParcelBuilding(*built);
                  Log::Trace(Describe(*building), "New Building Success");
              })
        .Catch(this, [this, building, controller = SceneRef(preview)](const std::exception_ptr& error) {
            // The player may have left the base meanwhile.
            if (_gameState.CurrentState() == GameState::BaseView)
                _stateSignal.Fire(BaseViewState::PlayerBaseView);
            Log::Trace(Describe(*building) + "\n Reason: " + MessageOf(error), "New Building Failure");
            if (controller) Discard(*controller);
            ShowReason(error);
            std::rethrow_exception(error);
        });
}

void BuildingChanges::Discard(IBaseBuildingController& preview) {
    if (!preview.ParcelBuilding()) return;
    const ParcelBuildingTypeEnum type = preview.ParcelBuilding()->ParcelBuildingType;
    preview.RemoveBuilding();
    const auto buildings = _baseViewer.BaseBuildingControllers();
    if (const auto* entry =
            FindBy(_buildingTypes.BuildingTypes(), &ParcelBuildingTypeEntry::ParcelBuildingType, type))
        (*entry)->CurrentBuildingCount =
            int32_t(std::count_if(buildings.begin(), buildings.end(), [type](IBaseBuildingController* one) {
                return one->ParcelBuilding()->ParcelBuildingType == type;
            }));
    _updateMenuEntry.Fire(type);
}

void BuildingChanges::PlayConstructionSound() {
    _sounds.SoundsEffects()
        .Then(this,
              [this](const Ref<SoundsEffects>& sounds) {
                  return _soundService.PlayEffect(sounds->ConstructionSounds);
              })
        .Then(this, [this](const Sound& sound) { return _soundService.FadeOut(sound, 1, 2.5f); });
}

void BuildingChanges::ShowReason(const std::exception_ptr& error) {
    std::string key = "ChangeNotSaved";
    try {
        std::rethrow_exception(error);
    } catch (const ApiResponseException& refusal) {
        key = "ErrorTypeEnum." + std::to_string(int32_t(refusal.ApiErrorType));
    } catch (...) {
    }
    _notices.Show(key, "This could not be saved. Please try again.");
}

} // namespace Palvo

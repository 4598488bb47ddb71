#include "modules/map/entities/MapConstruction.h"

#include "api/records/map/MapEntity.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITextProvider.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/map/IOutpostService.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"
#include "ui/contracts/SoundTables.h"

namespace Palvo {
namespace {

const ApiResponseException* RefusalIn(const std::exception_ptr& error) {
    try {
        std::rethrow_exception(error);
    } catch (const ApiResponseException& refusal) {
        return &refusal; // the pointer keeps it
    } catch (...) {
        return nullptr;
    }
}

} // namespace

Promise<Ref<MapEntity>> MapConstruction::Build(const Vector2& tile, int parcelId,
                                               TileEntityTypeEnum buildingType) {
    const bool isBase = buildingType == TileEntityTypeEnum::Base;
    if (!isBase && buildingType != TileEntityTypeEnum::Outpost)
        return Promise<Ref<MapEntity>>::Rejected(
            Error("Cannot create building of type: " + ToString(buildingType)));
    const std::string name = isBase ? "Create Base " : "Create Outpost ";
    const std::string place = "TileId: (" + std::to_string(int(tile.X)) + ", " + std::to_string(int(tile.Y)) +
                              ")\n NodeID: " + std::to_string(parcelId);
    Log::Trace(place, name + "Attempt");
    PlayConstructionSounds();
    return (isBase ? _needs.Bases.CreateBase(int32_t(tile.X), int32_t(tile.Y), parcelId)
                   : _needs.Outposts.CreateOutpost(int32_t(tile.X), int32_t(tile.Y), parcelId))
        .Then(this,
              [this, name, place, isBase](const Ref<MapEntity>& entity) {
                  if (isBase)
                      _needs.GreatHall.SetGreatHallLevel(1, PalvoTime::UtcNow() - TimeSpan::FromMinutes(1));
                  Log::Trace(place, name + "Success");
                  return entity;
              })
        .Catch(this, [this, name, place](const std::exception_ptr& error) {
            Log::Trace(place + "\n Failure Reason: " + FullText(error), name + "Failed");
            if (const ApiResponseException* refusal = RefusalIn(error)) ShowRefusal(*refusal);
            return Promise<Ref<MapEntity>>::Rejected(error);
        });
}

bool MapConstruction::IsParcelTaken(const std::exception_ptr& error) {
    const ApiResponseException* refusal = RefusalIn(error);
    return refusal && refusal->ApiErrorType == ErrorTypeEnum::BuildOnUnavailableParcelException;
}

void MapConstruction::ShowRefusal(const ApiResponseException& refusal) {
    const std::string name = ToString(refusal.ApiErrorType);
    const std::string number = "ErrorTypeEnum." + std::to_string(int(refusal.ApiErrorType));
    const auto show = [this](const std::string& title, const std::string& message) {
        _needs.Dialogs.DisplayAlert(title, message, false, false);
    };
    _needs.Texts.GetText(std::vector<std::string>{name, name + ".Details"})
        .Then(this, [show](const std::vector<std::string>& texts) { show(texts[0], texts[1]); })
        .Catch(this, [this, show, number, reason = std::string(refusal.what())](const std::exception&) {
            _needs.Texts.GetText(number)
                .Catch(this, [reason](const std::exception&) { return reason; })
                .Then(this, [show](const std::string& text) { show("", text); });
        });
    if (refusal.ApiErrorType == ErrorTypeEnum::InsufficientResoucesForTileBuildingConstructionException)
        _needs.Inventory.Setup();
}

void MapConstruction::PlayConstructionSounds() {
    _needs.Sounds.SoundsEffects()
        .Then(this,
              [this](const Ref<SoundsEffects>& sounds) {
                  return _needs.SoundService.PlayEffect(sounds->ConstructionSounds);
              })
        .Then(this, [this](const Sound& sound) { return _needs.SoundService.FadeOut(sound, 1, 2); });
}

} // namespace Palvo

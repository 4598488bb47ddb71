#include "modules/map/entities/MapConstruction.h"

#include "api/records/map/MapEntity.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/map/IOutpostService.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"
#include "ui/contracts/SoundTables.h"

namespace Palvo {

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
            return Promise<Ref<MapEntity>>::Rejected(error);
        });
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

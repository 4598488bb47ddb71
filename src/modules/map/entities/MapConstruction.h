#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Vector2.h"

namespace Palvo::inline Communication::inline Protobuf {
enum class TileEntityTypeEnum : int32_t;
}
namespace Palvo::inline Api::inline Poco {
struct MapEntity;
}

namespace Palvo {

class IGreatHallProvider;
class IOutpostService;
class IPlayerBaseInfoProvider;
class ISoundProvider;
class ISoundService;

// Has the server put the player's own buildings on the map, with the noise that this makes.
class MapConstruction final : private Owner {
public:
    struct Needs {
        IPlayerBaseInfoProvider& Bases;
        IOutpostService& Outposts;
        IGreatHallProvider& GreatHall;
        ISoundProvider& Sounds;
        ISoundService& SoundService;
    };
    explicit MapConstruction(const Needs& needs) : _needs(needs) {}

    Promise<Ref<MapEntity>> Build(const Vector2& tile, int parcelId, TileEntityTypeEnum buildingType);

private:
    void PlayConstructionSounds();

    const Needs _needs;
};

} // namespace Palvo

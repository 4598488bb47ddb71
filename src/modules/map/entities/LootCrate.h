#pragma once

#include "core/Container.h"
#include "modules/map/entities/LootCrateProviders.h"
#include "modules/map/entities/MapBuilding.h"
#include "screens/loot_crate/LootCrateSequence.h"

#include <map>
#include <string>

namespace Palvo {

class ErrorNotices;
class ILocationService;
class ITutorialService;
class MappingStateSignal;

// Opens the crates that stand on the map. The map rests meanwhile, whoever else opens one.
class MapCrates final : private Owner {
public:
    struct Needs {
        LootCrateBridge& Server;
        TutorialLootCrateBridge& Tutorial;
        ITutorialService& TutorialService;
        LootCrateSequence& Sequence;
        MapItemCollector& Collector;
        MappingStateSignal& State;
        ILocationService& Location;
        ErrorNotices& Notices;
    };
    explicit MapCrates(const Needs& needs);

    void Open(const Ref<MapEntity>& crate);

private:
    void Rest(bool rests);
    Promise<LootCrateContents> ContentsOf(const Ref<MapEntity>& crate);

    const Needs _needs;
    std::map<std::string, Promise<LootCrateContents>> _asked; // of crates, while nobody has answered
    bool _rests = false;
};

// A crate that stands on the map.
class LootCrate final : public MapBuilding {
public:
    LootCrate(const Ref<MapEntity>& entity, MapBuildingServices& services, MapCrates& crates)
        : MapBuilding(entity, services), _crates(crates) {}

protected:
    void OnReached() override;
    void OnOutOfReach() override;

private:
    MapCrates& _crates;
};

} // namespace Palvo

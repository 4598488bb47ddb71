#pragma once

#include "modules/map/entities/MapBuilding.h"

namespace Palvo {

class IEventsProvider;
class MapItemCollector;
struct EventPopupSignal;

// Something that lies around. Who taps it picks it up.
class MapCollectible final : public MapBuilding {
public:
    MapCollectible(const Ref<MapEntity>& entity, MapBuildingServices& services, MapItemCollector& collector)
        : MapBuilding(entity, services), _collector(collector) {}

protected:
    void OnReached() override;
    void OnOutOfReach() override;

private:
    MapItemCollector& _collector;
    bool _isCollecting = false;
};

// The place of an event, which opens from anywhere. It stands above whatever else is there.
class MapPOIItem final : public MapBuilding {
public:
    MapPOIItem(const Ref<MapEntity>& entity, MapBuildingServices& services, IEventsProvider& eventsProvider,
               EventPopupSignal& eventPopupSignal);
    void OnClicked() override;

protected:
    void OnReached() override {}

private:
    IEventsProvider& _eventsProvider;
    EventPopupSignal& _eventPopupSignal;
};

} // namespace Palvo

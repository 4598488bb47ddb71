#include "modules/map/entities/MapCollectible.h"

#include "api/records/events/Events.h"
#include "core/PromiseTimer.h"
#include "engine/scene/SceneObject.h"
#include "foundation/AttributionEvents.h"
#include "modules/map/MappingState.h"
#include "modules/map/entities/MapBuildingServices.h"
#include "modules/map/entities/MapItemCollector.h"
#include "stores/events/EventPopupSignal.h"
#include "stores/events/IEventsProvider.h"
#include "ui/Texts.h"
#include "world/Figure.h"

#include <algorithm>

namespace Palvo {

void MapCollectible::OnReached() {
    if (std::exchange(_isCollecting, true)) return;
    AttributionEvents::Log("MapItemCollected." + ToString(Entity()->BuildingType));
    _collector.Collect(Entity());
    Figure* figure = Model() ? Model()->Find<Figure>() : nullptr;
    if (figure) figure->SetTrigger("Collect");
    _services.Timers.Wait(this, figure ? figure->GetFloat("CollectSeconds", 0) : 0).Then(this, [this] {
        _collector.Remove(*Entity(), ElevationLevel);
    });
}

void MapCollectible::OnOutOfReach() {
    if (_isCollecting) return;
    const std::string number = std::to_string(int(Entity()->BuildingType));
    GetTextOr(_services.Texts, this, "ItemTypeEnum." + number, "Item")
        .Then(this, [this](const std::string& item) {
            Tell(TextWithArgs("OutOfCollectionRange", {item}),
                 item + " is out of your reach. Walk closer to collect it!");
        });
}

MapPOIItem::MapPOIItem(const Ref<MapEntity>& entity, MapBuildingServices& services,
                       IEventsProvider& eventsProvider, EventPopupSignal& eventPopupSignal)
    : MapBuilding(entity, services), _eventsProvider(eventsProvider), _eventPopupSignal(eventPopupSignal) {
    ElevationLevel = 1;
}

void MapPOIItem::OnClicked() {
    AttributionEvents::Log("PointOfInterestPressed");
    _eventsProvider.GetEvents().Then(
        this, [this, here = _services.State.Here()](const std::vector<Ref<EventItem>>& events) {
            const auto event = std::ranges::find_if(events, [this](const Ref<EventItem>& one) {
                return one->ParcelId == Entity()->ParcelId && one->TileLocation == Entity()->Location;
            });
            if (event == events.end() || here.IsLeft()) return;
            _eventPopupSignal.Fire(*event);
            _services.State.Fire(MappingState::EventPopup);
        });
}

} // namespace Palvo

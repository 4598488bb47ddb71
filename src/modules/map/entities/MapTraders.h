#pragma once

#include "core/Signal.h"
#include "modules/map/MappingState.h"
#include "modules/map/entities/MapBuilding.h"

namespace Palvo {

class ILoadingScreenArt;
class MapPlayer;
class OutlawTradeViewModel;
struct BaseInfoSignal;

// A thing that a tutorial waits for has come into view.
struct BuildingWasRenderedSignal : Signal<MapBuilding&> {};

// Somebody who has set up shop on the map. A player can summon one, who stays for a while and then vanishes.
class MapTrader : public MapBuilding {
public:
    MapTrader(const Ref<MapEntity>& entity, MapBuildingServices& services,
              BuildingWasRenderedSignal& rendered)
        : MapBuilding(entity, services), _rendered(rendered) {}

    void DestroyMapBuilding() override;

protected:
    void OnModelSet() override;
    void OnOutOfReach() override;
    void Update() override;
    virtual void TellOutOfReach() = 0;
    // The camera goes there, and then the screen opens.
    void Approach(MappingState state);

private:
    BuildingWasRenderedSignal& _rendered;
    bool _hasBeenRendered = false;
    bool _wasSummoned = false;
};

// A tap leads into her shop, where cards are drawn.
class MapCardDealer final : public MapTrader {
public:
    MapCardDealer(const Ref<MapEntity>& entity, MapBuildingServices& services,
                  BuildingWasRenderedSignal& rendered, BaseInfoSignal& baseInfoSignal,
                  ILoadingScreenArt& loadingScreen)
        : MapTrader(entity, services, rendered), _baseInfoSignal(baseInfoSignal),
          _loadingScreen(loadingScreen) {}

protected:
    void OnReached() override;
    void TellOutOfReach() override;

private:
    BaseInfoSignal& _baseInfoSignal;
    ILoadingScreenArt& _loadingScreen;
};

// He keeps an eye on the player.
class MapOutlawTradeBuilding final : public MapTrader {
public:
    MapOutlawTradeBuilding(const Ref<MapEntity>& entity, MapBuildingServices& services,
                           BuildingWasRenderedSignal& rendered, MapPlayer& player,
                           OutlawTradeViewModel& shop)
        : MapTrader(entity, services, rendered), _player(player), _shop(shop) {}

protected:
    void Update() override;
    void OnReached() override;
    void TellOutOfReach() override;

private:
    MapPlayer& _player;
    OutlawTradeViewModel& _shop;
};

} // namespace Palvo

#pragma once

#include "modules/map/entities/MapBuilding.h"

namespace Palvo {

class IPlayerBaseInfoProvider;
struct BaseInfoSignal;

// The base of the barbarians, which a tutorial puts on the map. A tap from anywhere leads on.
class TutorialBaseBuilding final : public MapBuilding {
public:
    TutorialBaseBuilding(const Ref<MapEntity>& entity, MapBuildingServices& services,
                         IPlayerBaseInfoProvider& playerBaseInfoProvider, BaseInfoSignal& baseInfoSignal)
        : MapBuilding(entity, services), _playerBaseInfoProvider(playerBaseInfoProvider),
          _baseInfoSignal(baseInfoSignal) {}
    void OnClicked() override;

protected:
    void OnReached() override {}

private:
    IPlayerBaseInfoProvider& _playerBaseInfoProvider;
    BaseInfoSignal& _baseInfoSignal;
};

} // namespace Palvo

#pragma once

#include "modules/map/entities/MapBuilding.h"
#include "world/HeldEffect.h"

namespace Palvo {

class ISkinProvider;
class Travel;
struct BaseInfoSignal;
struct UpdateNextAvailableInteractionDateSignal;

// A player's base. A tap leads into it: home, or to a neighbour who can be scouted and attacked.
class BaseBuilding final : public MapBuilding {
public:
    BaseBuilding(const Ref<MapEntity>& entity, MapBuildingServices& services, ISkinProvider& skinProvider,
                 BaseInfoSignal& baseInfoSignal, Travel& travel,
                 UpdateNextAvailableInteractionDateSignal& interactionDateSignal);

protected:
    void OnModelSet() override;
    void OnReached() override;
    void OnOutOfReach() override;
    void Update() override;

private:
    bool HasShield() const; // nobody may attack it yet

    BaseInfoSignal& _baseInfoSignal;
    Travel& _travel;
    HeldEffect _shield;
};

} // namespace Palvo

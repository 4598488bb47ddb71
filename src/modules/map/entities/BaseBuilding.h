#pragma once

#include "modules/map/entities/MapBuilding.h"
#include "world/HeldEffect.h"

namespace Palvo {

class GameStateSignal;
class ILoadingScreenArt;
class ISkinProvider;
struct BaseInfoSignal;
struct UpdateNextAvailableInteractionDateSignal;

// A player's base. A tap leads into it: home, or to a neighbour who can be scouted and attacked.
class BaseBuilding final : public MapBuilding {
public:
    BaseBuilding(const Ref<MapEntity>& entity, MapBuildingServices& services, ISkinProvider& skinProvider,
                 BaseInfoSignal& baseInfoSignal, GameStateSignal& gameStateSignal,
                 ILoadingScreenArt& loadingScreen,
                 UpdateNextAvailableInteractionDateSignal& interactionDateSignal);

protected:
    void OnModelSet() override;
    void OnReached() override;
    void OnOutOfReach() override;
    void Update() override;

private:
    bool HasShield() const; // nobody may attack it yet

    BaseInfoSignal& _baseInfoSignal;
    GameStateSignal& _gameStateSignal;
    ILoadingScreenArt& _loadingScreen;
    HeldEffect _shield;
};

} // namespace Palvo

#pragma once

#include "core/Lifecycle.h"
#include "core/Owner.h"

namespace Palvo {

class GameStateSignal;
class IBaseProvider;
struct RefreshBaseBuildingSignal;

// Loads the player's buildings again when something has changed them behind the base view's back.
class BaseBuildingRefreshManager final : public IInitializable, private Owner {
public:
    BaseBuildingRefreshManager(IBaseProvider& baseProvider,
                               RefreshBaseBuildingSignal& refreshBaseBuildingSignal,
                               GameStateSignal& gameStateSignal)
        : _baseProvider(baseProvider), _refreshBaseBuildingSignal(refreshBaseBuildingSignal),
          _gameStateSignal(gameStateSignal) {}

    void Initialize() override;

private:
    bool IsHome() const;
    void RefreshBuildings();

    IBaseProvider& _baseProvider;
    RefreshBaseBuildingSignal& _refreshBaseBuildingSignal;
    GameStateSignal& _gameStateSignal;
};

} // namespace Palvo

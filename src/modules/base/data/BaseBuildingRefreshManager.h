#pragma once

#include "core/Container.h"
#include "core/Lifecycle.h"
#include "core/Owner.h"

namespace Palvo {

class GameStateSignal;
class IBaseProvider;
class IBaseViewer;
struct RefreshBaseBuildingSignal;

// Loads the player's buildings again when something has changed them behind the base view's back.
class BaseBuildingRefreshManager final : public IInitializable, private Owner {
public:
    BaseBuildingRefreshManager(IBaseProvider& baseProvider, Lazy<IBaseViewer> baseViewer,
                               RefreshBaseBuildingSignal& refreshBaseBuildingSignal,
                               GameStateSignal& gameStateSignal)
        : _baseProvider(baseProvider), _baseViewer(std::move(baseViewer)),
          _refreshBaseBuildingSignal(refreshBaseBuildingSignal), _gameStateSignal(gameStateSignal) {}

    void Initialize() override;

private:
    void RefreshBuildings();

    IBaseProvider& _baseProvider;
    Lazy<IBaseViewer> _baseViewer;
    RefreshBaseBuildingSignal& _refreshBaseBuildingSignal;
    GameStateSignal& _gameStateSignal;
};

} // namespace Palvo

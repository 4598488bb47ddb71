#pragma once

#include "core/Owner.h"

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
struct ParcelBuildingUpdateInfo;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class IArmyProvider;
class IGreatHallProvider;
class IPlayableRadius;
class ISettings;
class IShopProvider;

// Tells the stores of the player's state what a change of a building means for them.
class BuildingFollowUps final : private Owner {
public:
    BuildingFollowUps(IArmyProvider& armyProvider, IGreatHallProvider& greatHallProvider,
                      IPlayableRadius& playableRadius, ISettings& settings, IShopProvider& shopProvider)
        : _armyProvider(armyProvider), _greatHallProvider(greatHallProvider), _playableRadius(playableRadius),
          _settings(settings), _shopProvider(shopProvider) {}

    void OnChange(const ParcelBuildingUpdateInfo& info);
    void OnUpgrade(const ParcelBuildingUpdateInfo& info); // has started
    void OnFinish(const ParcelBuilding& building);

private:
    void PlanRatePrompt(const ParcelBuilding& building);

    IArmyProvider& _armyProvider;
    IGreatHallProvider& _greatHallProvider;
    IPlayableRadius& _playableRadius;
    ISettings& _settings;
    IShopProvider& _shopProvider;
};

} // namespace Palvo

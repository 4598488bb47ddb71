#pragma once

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
class BuildingFollowUps final {
public:
    BuildingFollowUps(IArmyProvider& armyProvider, IGreatHallProvider& greatHallProvider,
                      IPlayableRadius& playableRadius, ISettings& settings, IShopProvider& shopProvider)
        : _armyProvider(armyProvider), _greatHallProvider(greatHallProvider), _playableRadius(playableRadius),
          _settings(settings), _shopProvider(shopProvider) {}

    void OnChange(const ParcelBuildingUpdateInfo& info);

private:
    void TakeGreatHall(const ParcelBuildingUpdateInfo& info);
    void PlanRatePrompt(const ParcelBuilding& building);

    IArmyProvider& _armyProvider;
    IGreatHallProvider& _greatHallProvider;
    IPlayableRadius& _playableRadius;
    ISettings& _settings;
    IShopProvider& _shopProvider;
};

} // namespace Palvo

#pragma once

#include "modules/guides/ObjectiveGuide.h"

namespace Palvo {

class BaseHudViewModel;
class ErrorNotices;
class ILocationService;
class ITileEntityProvider;
class InAppPurchaseShopPopupSpecialOfferViewModel;
class InAppPurchaseShopViewModel;
class MapArrowPointerViewModel;
class MapBuilding;
class MapCamera;
class MatchmakingViewModel;
class NearbyButtonViewModel;
class PlayerInventoryButtonViewModel;
class PlayerInventoryEntryInfoPopupViewModel;
class PlayerInventoryViewModel;
class ShopButtonViewModel;

// To the nearest chest.
class TreasureFinderObjectiveGuide final : public ObjectiveGuide {
public:
    struct Needs {
        GuideServices& Services;
        ILocationService& Location;
        ITileEntityProvider& Entities;
        MapArrowPointerViewModel& Arrow;
        MapCamera& Camera;
        ErrorNotices& Notices;
    };
    explicit TreasureFinderObjectiveGuide(const Needs& needs)
        : ObjectiveGuide(needs.Services), _needs(needs) {}

protected:
    Routine Lead() override;

private:
    Promise<MapBuilding*> FindChest(); // none: the player has been told why

    const Needs _needs;
};

// To an opponent.
class MatchmakingBattleObjectiveGuide final : public ObjectiveGuide {
public:
    struct Needs {
        GuideServices& Services;
        NearbyButtonViewModel& BattleButton;
        MatchmakingViewModel& Matchmaking;
    };
    explicit MatchmakingBattleObjectiveGuide(const Needs& needs)
        : ObjectiveGuide(needs.Services), _needs(needs) {}

protected:
    Routine Lead() override;

private:
    const Needs _needs;
};

// To the card in the bag that calls a dealer.
class DealerCallerObjectiveGuide final : public ObjectiveGuide {
public:
    struct Needs {
        GuideServices& Services;
        PlayerInventoryButtonViewModel& BagOnMap;
        BaseHudViewModel& BagInBase;
        PlayerInventoryViewModel& Bag;
        PlayerInventoryEntryInfoPopupViewModel& Card;
    };
    explicit DealerCallerObjectiveGuide(const Needs& needs) : ObjectiveGuide(needs.Services), _needs(needs) {}

protected:
    Routine Lead() override;

private:
    const Needs _needs;
};

// To a deal of the day.
class CollectFreshDealObjectiveGuide final : public ObjectiveGuide {
public:
    struct Needs {
        GuideServices& Services;
        ShopButtonViewModel& ShopButton;
        InAppPurchaseShopViewModel& Shop;
        InAppPurchaseShopPopupSpecialOfferViewModel& Offer;
    };
    explicit CollectFreshDealObjectiveGuide(const Needs& needs)
        : ObjectiveGuide(needs.Services), _needs(needs) {}

protected:
    Routine Lead() override;

private:
    const Needs _needs;
};

} // namespace Palvo

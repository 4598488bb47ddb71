/*
 * Declares the service that shortens a construction or the training of troops with an inventory
 * item. Both public requests have the same shape apart from the building, so one private path can
 * serve them, with an empty building standing for troops. Whether the item can be afforded is
 * known only later, through a promise, which makes a request span more than one step.
 */
#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "modules/main/contracts/ISpeedUpService.h"

#include <map>

namespace Palvo::Communication::Protobuf {
// The fixed underlying type makes the enum usable without its enumerators; the definition has to
// name int32_t too, or it will not compile.
enum class SpeedupTargetTypeEnum : int32_t;
}

namespace Palvo::Api::Poco {
struct InventoryItemStats;
}

namespace Palvo {

using namespace Communication::Protobuf;

class BaseViewStateSignal;
class GameStateSignal;
class IArmyProvider;
class IBarracksHandler;
class IBaseBuildingController;
class IBaseProvider;
class IBaseViewer;
class IDialogService;
class IGreatHallProvider;
class IPlayerInventory;
class IShopProvider;
class ITextProvider;
class ITutorialService;
class MappingStateSignal;

// Owner is a private base: the service can use it for its own pending work, but nobody outside can
// treat the service as an Owner.
class SpeedUpService final : public ISpeedUpService, public IInitializable, private Owner {
public:
    SpeedUpService(IPlayerInventory& playerInventory, IShopProvider& shopProvider,
                   ITextProvider& textProvider, IDialogService& dialogService,
                   IGreatHallProvider& greatHallProvider, Lazy<IBaseViewer> baseViewer,
                   IArmyProvider& armyProvider, GameStateSignal& gameStateSignal,
                   MappingStateSignal& mappingStateSignal, BaseViewStateSignal& baseViewStateSignal,
                   ITutorialService& tutorialService, IBaseProvider& baseProvider,
                   Lazy<IBarracksHandler> barracksHandler);

    void Initialize() override;
    Answer SpeedUpBuildingUpgrade(bool isPurchasableForSingleUse, const Ref<ParcelBuilding>& parcelBuilding,
                                  InventoryItemTypeEnum itemType) override;
    Answer SpeedUpRecruitment(bool isPurchasableForSingleUse, InventoryItemTypeEnum itemType) override;

private:
    // The building is empty for troops.
    Answer SpeedUp(bool isPurchasableForSingleUse, const Ref<ParcelBuilding>& building,
                   InventoryItemTypeEnum itemType);
    // The result arrives in a continuation, so whatever depends on it belongs there and not after
    // the call.
    Promise<bool> CanAfford(bool isPurchasableForSingleUse, InventoryItemTypeEnum itemType) const;
    Answer Apply(bool isPurchasableForSingleUse, const Ref<ParcelBuilding>& building,
                 InventoryItemTypeEnum itemType);
    void OfferShop();
    void SetAvailableAt(const Ref<ParcelBuilding>& building, DateTime availableAt);
    IBaseBuildingController* ControllerOf(const ParcelBuilding& building) const; // or none
    void HandleAppliedInventoryItem(const AppliedInventoryItem& applied, const Ref<ParcelBuilding>& building);
    void TakeBuilding(const Ref<ParcelBuilding>& updated);
    void TakeTroops(const AppliedInventoryItem& applied);

    // These references are never null and cannot be rebound; what they refer to has to outlive the
    // service. Members are initialized in the order given here, whatever the order in the
    // constructor's list.
    IPlayerInventory& _playerInventory;
    IShopProvider& _shopProvider;
    ITextProvider& _textProvider;
    IDialogService& _dialogService;
    IGreatHallProvider& _greatHallProvider;
    Lazy<IBaseViewer> _baseViewer;
    IArmyProvider& _armyProvider;
    GameStateSignal& _gameStateSignal;
    MappingStateSignal& _mappingStateSignal;
    BaseViewStateSignal& _baseViewStateSignal;
    ITutorialService& _tutorialService;
    IBaseProvider& _baseProvider;
    Lazy<IBarracksHandler> _barracksHandler;

    // Holds at most one entry for each item type.
    std::map<InventoryItemTypeEnum, Ref<InventoryItemStats>> _items; // that take time off
    // One flag for the whole service, not one for each building.
    bool _isSpeedingUp = false;
    bool _alreadySpedUpBarracksInTutorial = false;
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "screens/speed_up/ISpeedUpService.h"

#include <map>

namespace Palvo::Communication::Protobuf {
enum class SpeedupTargetTypeEnum : int32_t;
}

namespace Palvo::Api::Poco {
struct InventoryItemStats;
}

namespace Palvo {

using namespace Communication::Protobuf;

class IArmyProvider;
class IBarracksHandler;
class IBaseProvider;
class IBuildingsOnShow;
class IDialogService;
class IGreatHallProvider;
class IPlayerInventory;
class IShopProvider;
class ITextProvider;
class ITutorialService;
class Navigator;

class SpeedUpService final : public ISpeedUpService, public IInitializable, private Owner {
public:
    SpeedUpService(IPlayerInventory& playerInventory, IShopProvider& shopProvider,
                   ITextProvider& textProvider, IDialogService& dialogService,
                   IGreatHallProvider& greatHallProvider, IArmyProvider& armyProvider, Navigator& navigator,
                   ITutorialService& tutorialService, IBaseProvider& baseProvider,
                   Lazy<IBuildingsOnShow> buildingsOnShow, Lazy<IBarracksHandler> barracksHandler);

    void Initialize() override;
    Answer SpeedUpBuildingUpgrade(bool isPurchasableForSingleUse, const Ref<ParcelBuilding>& parcelBuilding,
                                  InventoryItemTypeEnum itemType) override;
    Answer SpeedUpRecruitment(bool isPurchasableForSingleUse, InventoryItemTypeEnum itemType) override;

private:
    // The building is empty for troops.
    Answer SpeedUp(bool isPurchasableForSingleUse, const Ref<ParcelBuilding>& building,
                   InventoryItemTypeEnum itemType);
    Promise<bool> CanAfford(bool isPurchasableForSingleUse, InventoryItemTypeEnum itemType) const;
    Answer Apply(bool isPurchasableForSingleUse, const Ref<ParcelBuilding>& building,
                 InventoryItemTypeEnum itemType);
    void OfferShop();
    void SetAvailableAt(const Ref<ParcelBuilding>& building, DateTime availableAt);
    void HandleAppliedInventoryItem(const AppliedInventoryItem& applied, const Ref<ParcelBuilding>& building);
    void TakeBuilding(const Ref<ParcelBuilding>& updated);
    void TakeTroops(const AppliedInventoryItem& applied);

    IPlayerInventory& _playerInventory;
    IShopProvider& _shopProvider;
    ITextProvider& _textProvider;
    IDialogService& _dialogService;
    IGreatHallProvider& _greatHallProvider;
    IArmyProvider& _armyProvider;
    Navigator& _navigator;
    ITutorialService& _tutorialService;
    IBaseProvider& _baseProvider;
    Lazy<IBuildingsOnShow> _buildingsOnShow;
    Lazy<IBarracksHandler> _barracksHandler;

    std::map<InventoryItemTypeEnum, Ref<InventoryItemStats>> _items; // that take time off
    bool _isSpeedingUp = false;
    bool _alreadySpedUpBarracksInTutorial = false;
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "screens/shop/RuneOffer.h"
#include "screens/speed_up/ISpeedUpService.h"
#include "stores/PaidCommand.h"

#include <map>

namespace Palvo::inline Communication::inline Protobuf {
enum class SpeedupTargetTypeEnum : int32_t;
}

namespace Palvo::inline Api::inline Poco {
struct BarrackUnit;
struct BaseInfo;
struct InventoryItemStats;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class BaseTurns;
class IArmyProvider;
class IBarracksHandler;
class IBaseProvider;
class IGreatHallProvider;
class IPlayerInventory;
class IShopProvider;
class ITutorialService;
class PromiseTimerRunner;
struct IApiClientTile;

class SpeedUpService final : public ISpeedUpService, public IInitializable, private Owner {
public:
    struct Needs {
        IPlayerInventory& PlayerInventory;
        IShopProvider& ShopProvider;
        ITextProvider& TextProvider;
        IDialogService& DialogService;
        IGreatHallProvider& GreatHallProvider;
        IArmyProvider& ArmyProvider;
        Palvo::Navigator& Navigator;
        ITutorialService& TutorialService;
        IBaseProvider& BaseProvider;
        BaseTurns& Turns;
        PromiseTimerRunner& Timers;
        Lazy<IApiClientTile> TileApi;
        Lazy<IBarracksHandler> BarracksHandler;
    };
    explicit SpeedUpService(const Needs& needs);

    void Initialize() override;
    Answer SpeedUpBuildingUpgrade(bool isPurchasableForSingleUse, const Ref<ParcelBuilding>& parcelBuilding,
                                  InventoryItemTypeEnum itemType) override;
    Answer SpeedUpRecruitment(bool isPurchasableForSingleUse, InventoryItemTypeEnum itemType) override;
    Promise<bool> CanFinish(SpeedupTargetTypeEnum target, DateTime end,
                            InventoryItemTypeEnum itemType) override;

private:
    bool MaySpeedUpBuildings() const; // in a tutorial, only one
    // The building is empty for troops.
    Answer SpeedUp(bool isPurchasableForSingleUse, const Ref<ParcelBuilding>& building,
                   InventoryItemTypeEnum itemType);
    Promise<bool> CanAfford(bool isPurchasableForSingleUse, InventoryItemTypeEnum itemType) const;
    Answer Apply(bool isPurchasableForSingleUse, const Ref<ParcelBuilding>& building,
                 InventoryItemTypeEnum itemType);
    // What came of it, if it has served: otherwise the player would use another for nothing.
    using Found = std::optional<Ref<AppliedInventoryItem>>;
    using Question = std::function<Promise<Found>()>;
    Promise<Question> NoteEnds(const Ref<ParcelBuilding>& building); // of what is to be sped up
    Promise<Found> FindSpedUp(const BaseInfo& place, const std::string& buildingId, DateTime doneBefore);
    Promise<Found> FindSpedUpTroops(const std::vector<BarrackUnit>& before);
    Promise<> FetchArmy();
    void SetAvailableAt(const Ref<ParcelBuilding>& building, DateTime availableAt);
    void HandleAppliedInventoryItem(const AppliedInventoryItem& applied, const Ref<ParcelBuilding>& building);
    void TakeBuilding(const Ref<ParcelBuilding>& updated);
    void TakeTroops(const AppliedInventoryItem& applied);

    Needs _needs;
    RuneOffer _runes;

    std::map<InventoryItemTypeEnum, Ref<InventoryItemStats>> _items; // that take time off
    PaidCommand<Ref<AppliedInventoryItem>> _speedUps{Orders};
    bool _alreadySpedUpBarracksInTutorial = false;
};

} // namespace Palvo

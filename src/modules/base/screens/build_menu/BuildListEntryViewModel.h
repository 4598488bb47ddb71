#pragma once

#include "core/Container.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "ui/AlertIconViewModel.h"

#include <QVariant>

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class AlertTypeEnum : int32_t;
enum class ParcelBuildingListEntryEnum : int32_t;
enum class ParcelBuildingTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct ParcelBuildingTypeEntry;
struct Resource;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class BaseViewStateSignal;
class ErrorNotices;
class IBuildingTypeProvider;
class IConstructionService;
class IEditingBase;
class IGreatHallProvider;
class IPlayerInventory;
class ITextProvider;
class ITutorialService;
class IUpgradeProvider;
struct UpdateBuildMenuEntrySignal;

// One kind of building in the build menu: what it costs, whether it can be built now, and if not, why.
class BuildListEntryViewModel final : public ViewModel {
    Q_OBJECT
    COMPUTED(int, BuildingKind)
    PROPERTY(QString, EntryName)
    PROPERTY(QString, BuildingBlurbText)
    OWN_PROPERTY(int, BuildingAmount, 0)
    OWN_PROPERTY(int, BuildingLimit, 0) // at the present level of the great hall
    COMPUTED(QString, LimitText)
    QUIET_PROPERTY(bool, Unlocked, false)
    PROPERTY(QString, LevelUpText)              // why it is locked
    PROPERTY(int, RequiredGreatHall, 0)         // its level that ends that; 0 for another reason
    OWN_PROPERTY(bool, LockedByTutorial, false) // counts only while a tutorial runs
    PROPERTY(bool, Purchasable, false)
    PROPERTY(QString, PurchaseText)
    PROPERTY(QString, BuildTime)   // empty if it stands at once
    PROPERTY(QVariantList, Prices) // each {type, amount, affordable}; none if it is free
    PROPERTY(Palvo::AlertIconViewModel*, PurchaseButtonAlertIcon) // tutorials point at the button with it
public:
    struct Needs {
        Palvo::BaseViewStateSignal& BaseViewStateSignal;
        Lazy<IEditingBase> EditingBase;
        Palvo::UpdateBuildMenuEntrySignal& UpdateBuildMenuEntrySignal;
        IPlayerInventory& PlayerInventory;
        IBuildingTypeProvider& BuildingTypeProvider;
        ITextProvider& TextProvider;
        IGreatHallProvider& GreatHallProvider;
        Lazy<IUpgradeProvider> UpgradeProvider;
        ITutorialService& TutorialService;
        Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
        Lazy<IConstructionService> ConstructionService;
        ErrorNotices& Notices;
    };
    BuildListEntryViewModel(Ref<ParcelBuildingTypeEntry> buildingType, int count, int limit,
                            const Needs& needs);

    const ParcelBuildingTypeEntry& BuildingType() const { return *_buildingType; }
    ParcelBuildingListEntryEnum EntryType() const;
    int ResourceCost() const; // gold, wood and stone together

    // Asks the inventory again.
    void SetResourceAffordableTextColors();
    Promise<bool> CheckPurchasable();
    // Whether the player may have one more, and can pay for it; with a builder who is free for it now.
    // Neither counts what a tutorial locks.
    Promise<bool> CanHaveOneMore();
    Promise<bool> CanBuildNow();

    Q_INVOKABLE void OnPurchaseButtonPressed();
    Q_INVOKABLE void OnBuildingIconPressed();

private:
    std::vector<Resource> Cost() const;
    void RequestTexts();
    void UpdateUnlocked();
    void UpdateCost();
    void UpdateBuildTime();
    void OnUpdateBuildMenuEntry(ParcelBuildingTypeEnum type);
    void GreatHallProviderOnGreatHallLevelChanged(uint32_t level);
    bool IsLockedByTutorial() const;
    Promise<> Refuse(const std::string& key, const std::string& builtIn);
    Promise<> Construct();
    Promise<> Place();

    const Ref<ParcelBuildingTypeEntry> _buildingType;
    Needs _needs;
    Owned<AlertIconViewModel> _purchaseButtonAlertIcon;

    uint32_t _greatHallLevel = 0; // 0 until it is known
    bool _isPurchasing = false;
    Scope _latestPrices;
};

} // namespace Palvo

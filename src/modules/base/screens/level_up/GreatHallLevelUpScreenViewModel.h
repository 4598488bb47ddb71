#pragma once

#include "engine/views/ViewModel.h"
#include "modules/base/contracts/BaseViewState.h"
#include "ui/OwnedRows.h"

#include <cstdint>

namespace Palvo::inline Communication::inline Protobuf {
enum class ParcelBuildingTypeEnum : int32_t;
enum class TroopTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo {

class BaseViewStateSignal;
class IBaseProvider;
class IStorage;
class IUpgradedBuildingsProvider;

class UnlockedTroopViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, TroopType, 0)
public:
    explicit UnlockedTroopViewModel(TroopTypeEnum troopType) { SetTroopType(int(troopType)); }
};

class UnlockedBuildingViewModel : public ViewModel {
    Q_OBJECT
    PROPERTY(int, ParcelBuildingType, 0)
    PROPERTY(int, BuildingLevel, 1)
    PROPERTY(bool, IsNewBuilding, false)
public:
    UnlockedBuildingViewModel(ParcelBuildingTypeEnum type, uint32_t level) {
        SetParcelBuildingType(int(type));
        SetBuildingLevel(int(level));
    }
};

// So many more buildings of a kind.
class BuildingCountsAddedViewModel final : public UnlockedBuildingViewModel {
    Q_OBJECT
    PROPERTY(int, Count, 0)
public:
    BuildingCountsAddedViewModel(uint32_t count, ParcelBuildingTypeEnum type)
        : UnlockedBuildingViewModel(type, 1) {
        SetCount(int(count));
    }
};

// Celebrates a new level of the great hall, and all that it brings.
class GreatHallLevelUpScreenViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(int, GreatHallLevel, 1)
    OWNED_ROWS(UnlockedTroopViewModel, UnlockedTroopList)
    OWNED_ROWS(UnlockedBuildingViewModel, UnlockedBuildingList)
    OWNED_ROWS(BuildingCountsAddedViewModel, BuildingCountsAddedList)
public:
    GreatHallLevelUpScreenViewModel(BaseViewStateSignal& baseViewStateSignal, IBaseProvider& baseProvider,
                                    IUpgradedBuildingsProvider& upgradedBuildingsProvider, IStorage& storage)
        : _baseViewStateSignal(baseViewStateSignal), _baseProvider(baseProvider),
          _upgradedBuildingsProvider(upgradedBuildingsProvider), _storage(storage) {}

    void Setup(BaseViewState exitIntent); // where the player goes on
    Q_INVOKABLE void OnContinueButtonClicked();

private:
    BaseViewStateSignal& _baseViewStateSignal;
    IBaseProvider& _baseProvider;
    IUpgradedBuildingsProvider& _upgradedBuildingsProvider;
    IStorage& _storage;
    BaseViewState _exitIntent = BaseViewState::PlayerBaseView;
};

} // namespace Palvo

#pragma once

#include "core/DateTime.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"
#include "modules/base/contracts/BaseViewState.h"
#include "modules/base/contracts/IBuildingCompanions.h"

namespace Palvo::inline Api::inline Poco {
struct InventoryItem;
}

namespace Palvo {

class BaseViewStateSignal;
class ErrorNotices;
class IAdProvider;
class IBaseProvider;
class IPlayerInventory;

// The fire on the scorch tower: how long it still burns, and what keeps it burning.
class ScorchTowerViewModel final : public ViewModel, public IBuildingScreens {
    Q_OBJECT
    QUIET_PROPERTY(int, LogCount, 0)
    QUIET_PROPERTY(int, LogsNeededToActivate, 0)
    QUIET_PROPERTY(int, StandardDefenseHourCount, 0) // that the logs bring
    QUIET_PROPERTY(int, AdBoostHourCount, 0)
    QUIET_PROPERTY(bool, IsRefilling, false)
    COMPUTED(bool, IsActive)
    COMPUTED(double, SecondsLeft)
public:
    struct Needs {
        BaseViewStateSignal& StateSignal;
        IPlayerInventory& Inventory;
        IBaseProvider& BaseProvider;
        ErrorNotices& Notices;
        IAdProvider& Ads;
    };
    explicit ScorchTowerViewModel(const Needs& needs);

    void OnScorchTowerSelected(const Ref<ParcelBuilding>& building) override { _selected = building; }
    void OnOpened(std::string_view previous);
    Q_INVOKABLE void OnRefillButtonPressed();
    Q_INVOKABLE void OnAdButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    void Load();
    void ShowTower(const Ref<ParcelBuilding>& tower);
    void CountLogs(const std::vector<InventoryItem>& items);
    bool CanRefill();
    template <class Action> void RefillBy(Action action); // one at a time
    Promise<> Refill(bool withAd);

    const Needs _needs;
    Ref<ParcelBuilding> _selected;
    Ref<ParcelBuilding> _tower; // the same in the base that is loaded
    DateTime _burnsUntil;
    BaseViewState _exit = BaseViewState::PlayerBaseView;
};

} // namespace Palvo

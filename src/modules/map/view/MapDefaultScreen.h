#pragma once

#include "core/Container.h"
#include "engine/views/ViewModel.h"
#include "modules/map/IMapScreen.h"

namespace Palvo {

class AndroidBackButtonExitAppViewModel;
class BaseViewButtonViewModel;
class EmpireButtonViewModel;
class EventsButtonViewModel;
class MainUIViewModel;
class NearbyButtonViewModel;
class ObjectiveButtonViewModel;
class OutpostButtonViewModel;
class PlayerInventoryButtonViewModel;
class ResourceBarsViewModel;
class ShopButtonViewModel;
class UserProfileButtonViewModel;

// The plain map with its buttons.
class MapDefaultScreen final : public IMapScreen {
public:
    struct Needs {
        MainUIViewModel& Main;
        NearbyButtonViewModel& Nearby;
        BaseViewButtonViewModel& Base;
        ResourceBarsViewModel& Resources;
        UserProfileButtonViewModel& Profile;
        ShopButtonViewModel& Shop;
        PlayerInventoryButtonViewModel& Inventory;
        OutpostButtonViewModel& Outposts;
        EventsButtonViewModel& Events;
        EmpireButtonViewModel& Empires;
        ObjectiveButtonViewModel& Objectives;
        AndroidBackButtonExitAppViewModel& ExitQuestion;
    };
    explicit MapDefaultScreen(const Needs& needs) : _needs(needs) {}

    MappingState State() const override { return MappingState::Default; }
    void Enter(MappingState previous) override;

private:
    const Needs _needs;
};

} // namespace Palvo

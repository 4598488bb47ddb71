#pragma once

namespace Palvo {

class AndroidBackButtonExitAppViewModel;
class BaseViewButtonViewModel;
class EmpireButtonViewModel;
class EventsButtonViewModel;
class NearbyButtonViewModel;
class ObjectiveButtonViewModel;
class OutpostButtonViewModel;
class PlayerInventoryButtonViewModel;
class ResourceBarsViewModel;
class ShopButtonViewModel;
class UserProfileButtonViewModel;

// What surrounds the plain map.
struct MapHud {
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

} // namespace Palvo

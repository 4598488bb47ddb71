#pragma once

#include "engine/views/ViewModel.h"
#include "screens/inventory/PlayerInventoryEntryInfoPopupViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Communication::inline Protobuf {
enum class InventoryCategoryTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo {

class Armory;
class ErrorNotices;
class GameStateSignal;
class IPlayerInventory;
class ISkinProvider;
class ITutorialService;
class SkinFitting;
class SoldierInfoViewModel;
struct SpellInfoViewModelSetupSignal;

// What the cards of the bag need.
struct InventoryEntryServices {
    SkinFitting& Fitting;
    GameStateSignal& GameState;
    Palvo::Armory& Armory;
    ITutorialService& Tutorial;
    ErrorNotices& Notices;
    Palvo::Navigator& Navigator;
    SoldierInfoViewModel& SoldierInfo;
    SpellInfoViewModelSetupSignal& SpellInfo;
    PlayerInventoryEntryInfoPopupViewModel& Popup;
    Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
};

// A kind of thing that players can own, and how many of it the player has.
class PlayerInventoryEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, InventoryCategory, 0)
    QUIET_PROPERTY(int, ItemType, 0)
    QUIET_PROPERTY(int, Count, 0)
    QUIET_PROPERTY(bool, IsInteractable, false) // otherwise it is not discovered yet
    PROPERTY(Palvo::AlertIconViewModel*, InventoryEntryAlertIcon)
public:
    PlayerInventoryEntryViewModel(InventoryCategoryTypeEnum category, ItemTypeEnum item,
                                  InventoryEntryServices& services);

    void Refresh();
    Q_INVOKABLE void OnEntryPressed();
    Q_INVOKABLE void OnLockedItemPressed();

private:
    InventoryEntryServices& _services;
    Owned<AlertIconViewModel> _alertIcon;
};

// A skin that the player can put on their base.
class SkinEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, Skin, 0)
    QUIET_PROPERTY(bool, IsWorn, false)
public:
    explicit SkinEntryViewModel(InventoryEntryServices& services) : _services(services) {}
    Q_INVOKABLE void OnEntryPressed();

private:
    InventoryEntryServices& _services;
};

// The bag: all that the player owns or may come to own, in sections.
class PlayerInventoryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsKnown, false)
    OWNED_ROWS(PlayerInventoryEntryViewModel, CallingCardEntries)
    OWNED_ROWS(PlayerInventoryEntryViewModel, MaterialEntries)
    OWNED_ROWS(PlayerInventoryEntryViewModel, SpellEntries)
    OWNED_ROWS(PlayerInventoryEntryViewModel, UnitCardEntries)
    OWNED_ROWS(SkinEntryViewModel, SkinEntries) // none while there is but one to wear
    PROPERTY(Palvo::PlayerInventoryEntryInfoPopupViewModel*, EntryInfoPopupViewModel)
    PROPERTY(Palvo::AlertIconViewModel*, ExitButtonAlertIconViewModel)
public:
    PlayerInventoryViewModel(InventoryEntryServices& services, IPlayerInventory& inventory,
                             ISkinProvider& skins);

    void OnOpened();
    void OnClosed() { GetEntryInfoPopupViewModel()->SetIsActive(false); }
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    using Rows = OwnedRows<PlayerInventoryEntryViewModel>;
    void Fill(Rows& rows, InventoryCategoryTypeEnum category, const std::vector<ItemTypeEnum>& items);
    void Refresh();
    void ShowSkins();

    InventoryEntryServices& _services;
    IPlayerInventory& _inventory;
    ISkinProvider& _skins;
    Owned<AlertIconViewModel> _exitAlertIcon;
};

} // namespace Palvo

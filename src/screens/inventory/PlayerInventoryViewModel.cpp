#include "screens/inventory/PlayerInventoryViewModel.h"

#include "api/records/inventory/Inventory.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/ITutorialService.h"
#include "protocol/enumerations/Army.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/enumerations/Items.h"
#include "screens/Navigator.h"
#include "screens/army/Armory.h"
#include "screens/army/ArmySignals.h"
#include "screens/army/SoldierInfoViewModel.h"
#include "screens/shop/SkinFitting.h"
#include "stores/base/ISkinProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {
namespace {

using Category = InventoryCategoryTypeEnum;

bool IsUsedFromTheBag(Category category, ItemTypeEnum item) {
    return category == Category::CallingCards || item == ItemTypeEnum::AvatarToken;
}

} // namespace

PlayerInventoryEntryViewModel::PlayerInventoryEntryViewModel(Category category, ItemTypeEnum item,
                                                             InventoryEntryServices& services)
    : _valueInventoryCategory(int(category)), _valueItemType(int(item)), _services(services),
      _alertIcon(services.AlertIcons.Create({})) {
    _alertIcon->SetShowArrow(true);
    SetInventoryEntryAlertIcon(_alertIcon.get());
    Refresh();
}

// The card of a troop opens its page even when all cards were spent on its levels.
void PlayerInventoryEntryViewModel::Refresh() {
    SetCount(_services.Armory.CountOf(InventoryItemTypeEnum(GetItemType())));
    SetIsInteractable(Category(GetInventoryCategory()) == Category::TroopCards
                          ? _services.Armory.LevelOf(TroopTypeEnum(GetItemType())) > 0
                          : GetCount() > 0);
}

void PlayerInventoryEntryViewModel::OnEntryPressed() {
    if (_services.Tutorial.IsInTutorial()) return;
    AttributionEvents::Log("InventoryEntryPressed");
    const auto category = Category(GetInventoryCategory());
    const auto item = ItemTypeEnum(GetItemType());
    if (category == Category::TroopCards) {
        if (const TroopUnit* troop = _services.Armory.StatsOf(TroopTypeEnum(item)))
            _services.SoldierInfo.OpenPageOf(*troop);
    } else if (category == Category::Spells) {
        _services.SpellInfo.Fire(SpellTypeEnum(item));
        _services.Navigator.Open("SpellInfo");
    } else {
        if (item == ItemTypeEnum::CardDealerCaller)
            AttributionEvents::Log(_services.GameState.CurrentState() == GameState::BaseView
                                       ? "CardDealerCallingCardPressedInBase"
                                       : "CardDealerCallingCardPressedOnMap");
        _services.Popup.Show(item, GetCount(), IsUsedFromTheBag(category, item));
    }
}

void PlayerInventoryEntryViewModel::OnLockedItemPressed() {
    _services.Notices.Show("InventoryItemNotDiscovered", "Item not discovered");
}

void SkinEntryViewModel::OnEntryPressed() {
    if (!_services.Tutorial.IsInTutorial()) _services.Fitting.Offer(BuildingSkinEnum(GetSkin()));
}

PlayerInventoryViewModel::PlayerInventoryViewModel(InventoryEntryServices& services,
                                                   IPlayerInventory& inventory, ISkinProvider& skins)
    : _services(services), _inventory(inventory), _skins(skins),
      _exitAlertIcon(services.AlertIcons.Create({})) {
    SetEntryInfoPopupViewModel(&services.Popup);
    SetExitButtonAlertIconViewModel(_exitAlertIcon.get());
    services.Armory.OnChanged.Subscribe(this, &PlayerInventoryViewModel::Refresh);
    skins.OnOwnedSkinsChanged.Subscribe(this, &PlayerInventoryViewModel::ShowSkins);
    skins.OnCurrentAppliedSkinChanged.Subscribe(this, &PlayerInventoryViewModel::ShowSkins);
    inventory.GetAllInventoryItemStats().Then(
        this, [this](const std::vector<Ref<InventoryItemStats>>& catalogue) {
            const auto itemsOf = [&catalogue](Category category) {
                std::vector<ItemTypeEnum> items;
                for (const Ref<InventoryItemStats>& each : catalogue)
                    if (each && each->InventoryCategory == category)
                        items.push_back(ItemTypeEnum(each->ItemType));
                return items;
            };
            Fill(CallingCardEntries(), Category::CallingCards, itemsOf(Category::CallingCards));
            Fill(MaterialEntries(), Category::Materials, itemsOf(Category::Materials));
        });
    Refresh();
    ShowSkins();
}

void PlayerInventoryViewModel::OnOpened() {
    AttributionEvents::Log("InventoryOpened");
    _inventory.GetInventoryItems(); // whoever asks lets the store look whether the server knows of changes
}

void PlayerInventoryViewModel::Fill(Rows& rows, Category category, const std::vector<ItemTypeEnum>& items) {
    Rows::List made;
    for (const ItemTypeEnum item : items)
        made.push_back(MakeOwned<PlayerInventoryEntryViewModel>(category, item, _services));
    rows.Set(std::move(made));
}

void PlayerInventoryViewModel::Refresh() {
    if (!_services.Armory.IsKnown()) return;
    SetIsKnown(true);
    if (SpellEntries().Count() == 0) {
        std::vector<ItemTypeEnum> spells;
        for (const auto& [spell, levels] : _services.Armory.SpellStats())
            spells.push_back(ItemTypeEnum(spell));
        Fill(SpellEntries(), Category::Spells, spells);
    }
    if (UnitCardEntries().Count() == 0) {
        std::vector<ItemTypeEnum> troops;
        for (const TroopTypeEnum troop : _services.Armory.RecruitableTroops())
            troops.push_back(ItemTypeEnum(troop));
        Fill(UnitCardEntries(), Category::TroopCards, troops);
    }
    for (Rows* rows : {&CallingCardEntries(), &MaterialEntries(), &SpellEntries(), &UnitCardEntries()})
        for (const Owned<PlayerInventoryEntryViewModel>& entry : *rows) entry->Refresh();
    _services.Popup.SetCount(_services.Armory.CountOf(InventoryItemTypeEnum(_services.Popup.GetItemType())));
}

void PlayerInventoryViewModel::ShowSkins() {
    _skins.GetOwnedSkins().Then(this, [this](std::vector<BuildingSkinEnum> owned) {
        std::ranges::sort(owned);
        if (owned.size() < 2) owned.clear();
        SkinEntries().Resize(owned.size(), [this] { return MakeOwned<SkinEntryViewModel>(_services); });
        for (size_t i = 0; i < owned.size(); ++i) SkinEntries()[i].SetSkin(int(owned[i]));
    });
    _skins.GetCurrentAppliedSkin().Then(this, [this](BuildingSkinEnum worn) {
        for (const Owned<SkinEntryViewModel>& entry : SkinEntries())
            entry->SetIsWorn(entry->GetSkin() == int(worn));
    });
}

void PlayerInventoryViewModel::OnCloseButtonPressed() { _services.Navigator.Home(); }

} // namespace Palvo

#include "moc_PlayerInventoryViewModel.cpp"

#include "screens/player/AvatarSelectionViewModel.h"

#include "api/records/inventory/Inventory.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/IProfilePicSpriteProvider.h"
#include "foundation/contracts/ISettings.h"
#include "foundation/contracts/ITutorialService.h"
#include "protocol/enumerations/Items.h"
#include "screens/Navigator.h"
#include "stores/CommandNews.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/player/IPlayerProfile.h"
#include "ui/Texts.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr int FirstPicture = 1;

uint32_t CountIn(const std::vector<InventoryItem>& items, InventoryItemTypeEnum type) {
    const auto found = std::ranges::find(items, type, &InventoryItem::ItemType);
    return found == items.end() ? 0 : found->Count;
}

} // namespace

AvatarSelectionViewModel::AvatarSelectionViewModel(const Needs& needs)
    : GuidedViewModel(needs.Tutorial), _needs(needs) {
    needs.Inventory.OnInventoryItemsChanged.Subscribe(this, [this](const std::vector<InventoryItem>& items) {
        const auto tokens =
            std::ranges::find(items, InventoryItemTypeEnum::AvatarToken, &InventoryItem::ItemType);
        if (tokens != items.end()) SetAvatarTokensCount(int(tokens->Count));
    });
}

void AvatarSelectionViewModel::Open() {
    _opening.Renew();
    SetShouldShowAvatarTokens(!_needs.Tutorial.IsInTutorial());
    _lastVisit = _needs.Settings.AvatarScreenLastVisitedAt();
    _needs.Settings.SetAvatarScreenLastVisitedAt(PalvoTime::UtcNow());
    const auto catalogue = _needs.Inventory.GetAllInventoryItemStats().Catch(
        &_opening, [](const std::exception&) { return std::vector<Stats>(); });
    const auto items = _needs.Inventory.GetInventoryItems().Catch(
        &_opening, [](const std::exception&) { return std::vector<InventoryItem>(); });
    const auto present = _needs.Profile.GetProfilePic().Catch(
        &_opening, [](const std::exception&) { return std::pair<int32_t, Sprite>(FirstPicture, {}); });
    const Promise<> known = All({catalogue.WithoutValue(), items.WithoutValue(), present.WithoutValue()});
    if (_needs.Tutorial.IsInTutorial()) _needs.Navigator.KeepUntil(known);
    _needs.Pictures.GetProfilePicIds()
        .Catch(&_opening,
               [](const std::exception& error) {
                   Log::Exception(error, "AvatarSelectionViewModel.PopulatePortraitList");
                   return std::vector<int32_t>();
               })
        .Then(&_opening, [=, this, before = _portrait](const std::vector<int32_t>& pictures) {
            known.Then(&_opening, [=, this] {
                _present = present.Value().first;
                List(catalogue.Value(), pictures);
                Evaluate(items.Value());
                Select(_portrait == before ? _present : _portrait); // a quick player has chosen
            });
        });
}

// Those of the catalogue that have a picture; if there are none, the one that the player wears.
void AvatarSelectionViewModel::List(const std::vector<Stats>& catalogue,
                                    const std::vector<int32_t>& pictures) {
    _catalogue.Clear();
    for (const Stats& stats : catalogue)
        if (stats->InventoryCategory == InventoryCategoryTypeEnum::AvatarSkins &&
            (!stats->ExpiresAt || *stats->ExpiresAt > PalvoTime::UtcNow()))
            _catalogue.Set(stats->SkinType, stats);
    std::vector<int32_t> portraits;
    for (const auto& [portrait, stats] : _catalogue)
        if (std::ranges::find(pictures, portrait) != pictures.end()) portraits.push_back(portrait);
    std::ranges::sort(portraits);
    if (portraits.empty()) portraits = {_present};
    std::vector<int32_t> shown;
    for (const auto& entry : PortraitList()) shown.push_back(entry->GetPortraitID());
    std::ranges::sort(shown);
    if (shown == portraits) return; // made anew, they would blink
    OwnedRows<PortraitEntryViewModel>::List rows;
    for (const int32_t portrait : portraits) {
        rows.push_back(MakeOwned<PortraitEntryViewModel>(portrait));
        rows.back()->OnPressed.Subscribe(this, [this](PortraitEntryViewModel& entry) {
            if (std::exchange(CanSelect, false)) ChangeAvatar(entry.GetPortraitID());
        });
    }
    PortraitList().Set(std::move(rows));
}

void AvatarSelectionViewModel::Evaluate(const std::vector<InventoryItem>& items) {
    SetAvatarTokensCount(int(CountIn(items, InventoryItemTypeEnum::AvatarToken)));
    for (const auto& entry : PortraitList()) {
        const Stats* stats = _catalogue.Find(entry->GetPortraitID());
        if (!stats) continue;
        const InventoryItemTypeEnum type = (*stats)->ItemType;
        entry->SetIsNew(_lastVisit != DateTime() && (*stats)->ReleasedAt > _lastVisit);
        Evaluate(*entry, _worn.contains(type) || CountIn(items, type) > 0, CostOf(entry->GetPortraitID()));
    }
    Order();
}

void AvatarSelectionViewModel::Evaluate(PortraitEntryViewModel& entry, bool isOwned, int cost) {
    const bool isLearning = _needs.Tutorial.IsInTutorial();
    entry.SetIsLocked(isLearning && !isOwned && cost > 0);
    entry.SetShowPriceOverLay(!isLearning && !isOwned && cost > 0);
    entry.SetIsFree(!isLearning && !isOwned && cost == 0);
    entry.SetIsOwned(!isLearning && isOwned && cost > 0);
    entry.SetPrice(entry.GetShowPriceOverLay() ? cost : 0);
}

// The cheapest come first, and whatever a newcomer cannot have last.
void AvatarSelectionViewModel::Order() {
    PortraitList().Sort([](const PortraitEntryViewModel& a, const PortraitEntryViewModel& b) {
        return std::tuple(a.GetIsLocked(), a.GetPrice(), a.GetPortraitID()) <
               std::tuple(b.GetIsLocked(), b.GetPrice(), b.GetPortraitID());
    });
}

int AvatarSelectionViewModel::CostOf(int portrait) const {
    const Stats* stats = _catalogue.Find(portrait);
    return stats ? int(CountIn((*stats)->InventoryItemCost, InventoryItemTypeEnum::AvatarToken)) : 0;
}

void AvatarSelectionViewModel::Select(int portrait) {
    const auto& portraits = PortraitList();
    int index = 0;
    while (index < int(portraits.Count()) && portraits[size_t(index)].GetPortraitID() != portrait) ++index;
    SetIndex(index < int(portraits.Count()) ? index : 0);
    _portrait = portraits[size_t(GetIndex())].GetPortraitID();
    for (const auto& entry : portraits) entry->SetIsSelected(entry->GetPortraitID() == _portrait);
    SetScrollPositionByIndex();
    SetButtonTextAndPrice();
}

void AvatarSelectionViewModel::Move(int step) {
    const int next = GetIndex() + step;
    if (next < 0 || next >= int(PortraitList().Count()) || !std::exchange(CanSelect, false)) return;
    ChangeAvatar(PortraitList()[size_t(next)].GetPortraitID());
}

void AvatarSelectionViewModel::ChangeAvatar(int portrait) {
    Select(portrait);
    AvatarChangedEvent.Raise(portrait);
}

// Keeps the chosen one in sight, and moves the others no more than it must.
void AvatarSelectionViewModel::SetScrollPositionByIndex() {
    const int index = GetIndex(), count = int(PortraitList().Count());
    if (index < 2 || count <= 3) return SetScrollPosition(0);
    if (index >= count - 3) return SetScrollPosition(1);
    const double target = double(index - 1) / (count - 3), off = GetScrollPosition() - target;
    const bool isNear = std::abs(off) * (count - 3) < 1.5; // else it was chosen from afar
    if (isNear && (index % 2 == 0 ? off > 0 : off < 0)) return;
    SetScrollPosition(target);
}

void AvatarSelectionViewModel::SetButtonTextAndPrice() {
    const PortraitEntryViewModel& entry = PortraitList()[size_t(GetIndex())];
    SetIsOwned(!entry.GetShowPriceOverLay());
    const std::string price = std::to_string(entry.GetPrice());
    (GetIsOwned() ? GetTextOr(_needs.Texts, this, "Avatars.Continue", "CONTINUE")
                  : GetTextOr(_needs.Texts, this, TextWithArgs("Avatars.Unlock", {price}), price + " UNLOCK"))
        .Then(this, [this, portrait = _portrait](const std::string& text) {
            if (portrait == _portrait) SetButtonText(QString::fromStdString(text));
        });
}

void AvatarSelectionViewModel::Continue() {
    if (PortraitList().Count() == 0) return; // there is nothing to choose from yet
    const Stats* stats = _catalogue.Find(_portrait);
    if (!stats || _portrait == _present) return ContinueEvent.Raise();
    const PortraitEntryViewModel& entry = PortraitList()[size_t(GetIndex())];
    if (entry.GetIsLocked())
        return Notice("Avatars.Locked", "Locked", "Unlock this avatar at a higher level!");
    const int missing = entry.GetPrice() - GetAvatarTokensCount();
    if (missing > 0)
        return Notice("Avatars.CannotAfford", "Cannot afford avatar",
                      "You need {0} more Avatar Tokens to unlock this avatar. Find more by walking around!",
                      missing);
    const InventoryItemTypeEnum item = (*stats)->ItemType;
    _present = _portrait;
    _needs.Profile.SetProfilePic(_portrait)
        .Then(this, [this, item] { _worn.insert(item); })
        .Catch(this, [this](const std::exception& error) {
            Log::Trace(std::string("Failed to set profile pic: ") + error.what(),
                       "AvatarSelectionViewModel.Continue");
            if (dynamic_cast<const InDoubtException*>(&error))
                CommandNews::Instance().InDoubt.Raise();
            else
                Notice("Avatars.Failed", "Error", "There was a problem changing your avatar!");
            _needs.Profile.GetProfilePic().Then(
                this, [this](const std::pair<int32_t, Sprite>& worn) { _present = worn.first; });
        });
    ContinueEvent.Raise();
}

void AvatarSelectionViewModel::Notice(const std::string& key, const std::string& title,
                                      const std::string& text, int missing) {
    const std::string amount = std::to_string(missing);
    std::string builtIn = text;
    if (const size_t place = builtIn.find("{0}"); place != builtIn.npos) builtIn.replace(place, 3, amount);
    const std::vector<TextWithArgs> keys = {{key + ".Title"}, {key + ".Description", {amount}}};
    _needs.Texts.GetText(keys)
        .Catch(this,
               [title, builtIn](const std::exception&) {
                   return std::vector{title, builtIn};
               })
        .Then(this, [this](const std::vector<std::string>& texts) {
            _needs.Dialogs.DisplayAlert(texts[0], texts[1], false, false);
        });
}

} // namespace Palvo

#include "moc_AvatarSelectionViewModel.cpp"

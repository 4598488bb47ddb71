/*
 * Shows what a ruin has been given and by whom, including gifts that the server has not confirmed
 * yet. Setup fills both lists from the server's answer and refreshes a donation panel that is
 * open; Choose fills and opens that panel for one row. ShowGift, which the constructor hands to
 * the panel, changes the rows ahead of the answer and returns the undo. Clear and Setup both raise
 * _setups, by which an older undo knows that its rows are no longer the same. The building type
 * has to be set before Setup, which passes it on to the panel.
 */
#include "modules/empire/donations/ImperialCityRebuildViewModel.h"

#include "api/records/empire/ImperialCity.h"
#include "modules/empire/EmpireCityState.h"
#include "protocol/enumerations/Buildings.h"
#include "stores/player/IPlayerProfile.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

void ItemDonationEntryViewModel::Show(const DonationItem& item) {
    SetItemType(int(item.ItemType));
    SetCurrentDonationAmount(item.CurrentValue);
    SetMaxDonationAmount(item.MaxCapacity);
}

void DonatorDetailsViewModel::Show(const ContributorItem& contributor) {
    SetUserName(QString::fromStdString(contributor.UserName));
    SetTotalContribution(int(contributor.TotalContributed));
    SetContributedItemType(int(contributor.ContributedItemType));
}

ImperialCityRebuildViewModel::ImperialCityRebuildViewModel(const Needs& needs)
    : _valueDonateViewModel(&needs.Donate), _needs(needs) {
    // The panel calls this whenever it sends a gift. The lambda holds a bare pointer, so this view
    // model has to live as long as the panel may call it.
    needs.Donate.ShowGift = [this](ItemTypeEnum item, int amount) { return ShowGift(item, amount); };
}

void ImperialCityRebuildViewModel::SetImperialBuildingType(const int& type) {
    if (type == _valueImperialBuildingType) return;
    _valueImperialBuildingType = type;
    // The name is computed from the type, so it has to be announced along with it.
    OnPropertyChanged("BuildingName");
    OnPropertyChanged("ImperialBuildingType");
}

QString ImperialCityRebuildViewModel::GetBuildingName() const {
    return QString::fromStdString(ToString(ImperialBuildingTypeEnum(GetImperialBuildingType())));
}

void ImperialCityRebuildViewModel::Clear() {
    _needs.Donate.SetIsActive(false);
    // Raised before the rows go, so that an undo from the former building touches nothing in the
    // next.
    ++_setups;
    ItemDonationEntries().Clear();
    BuildingDonatorDetails().Clear();
    OnPropertyChanged("Progress");
    // The name is for the player's own line in ShowGift. Until it arrives, or if it fails, the
    // last one stays, which is "You" at first.
    _needs.Profile.GetDisplayName()
        .Then(this, [this](const std::string& name) { _playerName = name; })
        .Catch(this, [](const std::exception&) {});
}

void ImperialCityRebuildViewModel::Setup(const ImperialBuildingDonationsRetrieve& donations) {
    ++_setups;
    ItemDonationEntries().Resize(donations.ItemsDonated.size(), [this] {
        Owned<ItemDonationEntryViewModel> entry = MakeOwned<ItemDonationEntryViewModel>();
        // Subscribed as the row is made and not in the loop below, so a row that is used again
        // does not call Choose twice.
        entry->OnChosen.Subscribe(this, &ImperialCityRebuildViewModel::Choose);
        return entry;
    });
    for (size_t i = 0; i < donations.ItemsDonated.size(); ++i)
        ItemDonationEntries()[i].Show(donations.ItemsDonated[i]);
    BuildingDonatorDetails().Resize(donations.Contributions.size(), MakeOwned<DonatorDetailsViewModel>);
    for (size_t i = 0; i < donations.Contributions.size(); ++i)
        BuildingDonatorDetails()[i].Show(donations.Contributions[i]);
    OnPropertyChanged("Progress");
    ImperialCityRebuildDonateViewModel& panel = _needs.Donate;
    panel.SetImperialBuildingType(GetImperialBuildingType());
    panel.SetupAdWatchBonus();
    if (panel.GetIsActive())
        if (ItemDonationEntryViewModel* entry = EntryOf(panel.GetItemType())) {
            // Choose sets the amount back to 0, so the player's choice is kept here and put back,
            // cut to what is still missing. With 8 chosen and 95 of 100 given by now, 5 remain. If
            // others have filled the entry, Choose only shows its notice and the amount becomes 0.
            const int amount = panel.GetPlayerDonationAmount();
            Choose(*entry);
            const int missing = entry->GetMaxDonationAmount() - entry->GetCurrentDonationAmount();
            panel.SetPlayerDonationAmount(std::clamp(amount, 0, std::max(0, missing)));
        }
    SetIsLoading(false);
}

// The mean of all entries, each counted as 1 at most, so a surplus of one item does not hide the
// lack of another. 50 of 100 and 30 of 20 give (0.5 + 1) / 2 = 0.75. An entry that needs nothing
// counts as full; without entries the result is 0.
double ImperialCityRebuildViewModel::GetProgress() const {
    double sum = 0;
    for (const auto& entry : _rowsItemDonationEntries)
        sum += entry->GetMaxDonationAmount() > 0
                   ? std::min(1., double(entry->GetCurrentDonationAmount()) / entry->GetMaxDonationAmount())
                   : 1;
    return sum / double(std::max<size_t>(1, _rowsItemDonationEntries.Count()));
}

ItemDonationEntryViewModel* ImperialCityRebuildViewModel::EntryOf(int itemType) {
    for (const auto& entry : ItemDonationEntries())
        if (entry->GetItemType() == itemType) return entry.get();
    return nullptr;
}

void ImperialCityRebuildViewModel::Choose(ItemDonationEntryViewModel& entry) {
    // An entry whose maximum is 0 also counts as full.
    if (entry.GetCurrentDonationAmount() >= entry.GetMaxDonationAmount())
        return _needs.Notices.Show("RebuildDonationFull", "Resource has already been fully donated!");
    ImperialCityRebuildDonateViewModel& panel = _needs.Donate;
    panel.SetItemType(entry.GetItemType());
    panel.SetMaxDonationAmount(entry.GetMaxDonationAmount());
    panel.SetCurrentBuildingDonationAmount(entry.GetCurrentDonationAmount());
    panel.SetPlayerDonationAmount(0);
    panel.SetupPlayerItemInventoryCount();
    // Opened last, when limits, amount and held count already belong to this entry. On a panel
    // that is open this does nothing, so no second search for an ad starts.
    panel.SetIsActive(true);
}

// Rows are used again by what the server tells: after that, there is nothing to take back.
std::function<void()> ImperialCityRebuildViewModel::ShowGift(ItemTypeEnum item, int amount) {
    const int setups = _setups;
    // The undo puts this value back instead of subtracting the amount, because the cap may have
    // swallowed a part. From 95 of 100, a gift of 10 shows 100; subtracting 10 would leave 90.
    const int given = EntryOf(int(item)) ? EntryOf(int(item))->GetCurrentDonationAmount() : 0;
    if (ItemDonationEntryViewModel* entry = EntryOf(int(item)))
        entry->SetCurrentDonationAmount(std::min(given + amount, entry->GetMaxDonationAmount()));
    Owned<DonatorDetailsViewModel> own = MakeOwned<DonatorDetailsViewModel>();
    own->Show({_playerName, uint32_t(amount), item});
    // Serves only to find the line again by its address, and is never read through.
    const DonatorDetailsViewModel* const line = own.get();
    BuildingDonatorDetails().Insert(std::move(own), [](const DonatorDetailsViewModel&) { return true; });
    OnPropertyChanged("Progress");
    return [this, setups, item, given, line] {
        // After a Clear or Setup the rows hold other data, and the address may belong to another
        // donor's line.
        if (setups != _setups) return;
        if (ItemDonationEntryViewModel* entry = EntryOf(int(item))) entry->SetCurrentDonationAmount(given);
        BuildingDonatorDetails().RemoveIf(
            [line](const DonatorDetailsViewModel& row) { return &row == line; });
        OnPropertyChanged("Progress");
    };
}

void ImperialCityRebuildViewModel::OnCloseButtonPressed() { _needs.State.Fire(EmpireCityState::Default); }

} // namespace Palvo

#include "moc_ImperialCityRebuildViewModel.cpp"

#pragma once

#include "core/Container.h"
#include "core/Ref.h"
#include "modules/empire/donations/ImperialCityRebuildDonateViewModel.h"
#include "ui/OwnedRows.h"

namespace Palvo::inline Api::inline Poco {
struct ContributorItem;
struct DonationItem;
struct ImperialBuildingDonationsRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class EmpireCityStateSignal;
class IPlayerProfile;

// Something that a building still needs, or has got already.
class ItemDonationEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, ItemType, 0)
    QUIET_PROPERTY(int, CurrentDonationAmount, 0)
    QUIET_PROPERTY(int, MaxDonationAmount, 0)
public:
    Event<ItemDonationEntryViewModel&> OnChosen;

    void Show(const DonationItem& item);
    Q_INVOKABLE void OnDonationButtonPressed() { OnChosen.Raise(*this); }
};

// Who gave what.
class DonatorDetailsViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, UserName)
    QUIET_PROPERTY(int, TotalContribution, 0)
    QUIET_PROPERTY(int, ContributedItemType, 0)
public:
    void Show(const ContributorItem& contributor);
};

// A ruin of the city: what it takes to rebuild it, who has given, and what the player gives.
class ImperialCityRebuildViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(int, ImperialBuildingType, 0)
    COMPUTED(QString, BuildingName) // by which its pictures are known
    QUIET_PROPERTY(bool, IsLoading, false)
    QUIET_PROPERTY(bool, HasFailed, false) // ... to load
    OWNED_ROWS(ItemDonationEntryViewModel, ItemDonationEntries)
    OWNED_ROWS(DonatorDetailsViewModel, BuildingDonatorDetails)
    PROPERTY(Palvo::ImperialCityRebuildDonateViewModel*, DonateViewModel)
    COMPUTED(double, Progress) // of the whole building, from 0 to 1
public:
    struct Needs {
        EmpireCityStateSignal& State;
        ImperialCityRebuildDonateViewModel& Donate;
        IPlayerProfile& Profile;
        ErrorNotices& Notices;
    };
    explicit ImperialCityRebuildViewModel(const Needs& needs);

    Event<> OnRetried;

    // What the building has got by now, as the server tells it.
    void Setup(const ImperialBuildingDonationsRetrieve& donations);
    void Clear(); // for another building
    Q_INVOKABLE void OnRetryButtonPressed() { OnRetried.Raise(); }
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    void Choose(ItemDonationEntryViewModel& entry);
    ItemDonationEntryViewModel* EntryOf(int itemType); // or none
    std::function<void()> ShowGift(ItemTypeEnum item, int amount);

    const Needs _needs;
    std::string _playerName = "You";
    int _setups = 0;
};

} // namespace Palvo

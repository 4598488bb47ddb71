#pragma once

#include "api/records/empire/SummoningTree.h"
#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "engine/views/ViewModel.h"
#include "ui/OwnedRows.h"

#include <QVariantList>

namespace Palvo {

class Armory;
class ErrorNotices;
class IArmyProvider;
class ISummoningTreeService;
class ITextProvider;
class Navigator;

// A member's request for troops.
class SummoningTreeRequestEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsPlayer, false)
    QUIET_PROPERTY(int, Avatar, 0)
    QUIET_PROPERTY(QString, Username)
    QUIET_PROPERTY(int, CurrentArmySpace, 0) // filled so far
    QUIET_PROPERTY(int, MaxArmySpace, 0)
public:
    explicit SummoningTreeRequestEntryViewModel(const Ref<TroopSummonRequest>& request);

    Event<const Ref<TroopSummonRequest>&> OnPressed;
    Q_INVOKABLE void OnEntryPressed() { OnPressed.Raise(_request); }

private:
    const Ref<TroopSummonRequest> _request;
};

// The player gives troops to another member's request.
class SummoningTreeDonateViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsLoading, false)
    QUIET_PROPERTY(bool, IsSending, false)
    QUIET_PROPERTY(int, Avatar, 0)
    QUIET_PROPERTY(QString, Username)
    QUIET_PROPERTY(int, DonatedArmySpace, 0) // with what the player has picked
    QUIET_PROPERTY(int, MaxArmySpace, 0)
    QUIET_PROPERTY(QVariantList, AvailableTroops) // of each its kind and how many
    QUIET_PROPERTY(QVariantList, SelectedTroops)
public:
    struct Needs {
        ISummoningTreeService& Tree;
        IArmyProvider& Army;
        Palvo::Armory& Armory;
        ErrorNotices& Notices;
        ITextProvider& Texts;
        Palvo::Navigator& Navigator;
    };
    explicit SummoningTreeDonateViewModel(const Needs& needs);

    void Setup(const Ref<TroopSummonRequest>& request);
    void OnClosed();
    Q_INVOKABLE void SelectTroop(int troopType, bool isDonation); // or takes one back
    Q_INVOKABLE void OnDonateButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    using Troops = OrderedMap<TroopTypeEnum, int32_t>;

    void Count(const std::vector<Ref<BarrackUnit>>& units);
    void Add(TroopTypeEnum troop, int space);
    void ShowTroops();
    void Refresh(); // by what the server has now

    const Needs _needs;
    std::string _requestId;
    int32_t _given = 0; // before the player has picked any
    Troops _available, _selected;
    Scope _request; // the one on show
};

// What others have given to the player.
class SummoningTreeMyRequestViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, CurrentArmySpace, 0)
    QUIET_PROPERTY(int, MaxArmySpace, 0)
    QUIET_PROPERTY(QVariantList, DonatedTroopEntries) // of each its kind and how many
public:
    SummoningTreeMyRequestViewModel(ISummoningTreeService& tree, ErrorNotices& notices,
                                    Palvo::Navigator& navigator)
        : _tree(tree), _notices(notices), _navigator(navigator) {}

    void Setup(const TroopSummonRequest& request);
    void OnOpened(); // others may have given since the tree was shown
    void OnClosed() { _visit.Renew(); }
    Q_INVOKABLE void OnExitButtonPressed();

private:
    ISummoningTreeService& _tree;
    ErrorNotices& _notices;
    Palvo::Navigator& _navigator;
    Scope _visit;
};

// The tree on which members ask for troops before the empire goes to war.
class SummoningTreeViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(SummoningTreeRequestEntryViewModel, EmpireMemberEntries)
    QUIET_PROPERTY(bool, IsLoading, false)
    QUIET_PROPERTY(bool, HasUpcomingBattle, false)
    COMPUTED(double, SecondsLeft) // until the battle
public:
    struct Needs {
        ISummoningTreeService& Tree;
        SummoningTreeDonateViewModel& Donate;
        SummoningTreeMyRequestViewModel& MyRequest;
        ErrorNotices& Notices;
        Palvo::Navigator& Navigator;
    };
    explicit SummoningTreeViewModel(const Needs& needs) : _needs(needs) {}

    void OnOpened();
    void OnClosed() { _visit.Renew(); }
    Q_INVOKABLE void OnExitButtonPressed();

private:
    Promise<> Load();
    void Show(std::vector<Ref<TroopSummonRequest>> requests);

    const Needs _needs;
    DateTime _battleAt;
    Scope _visit;
};

} // namespace Palvo

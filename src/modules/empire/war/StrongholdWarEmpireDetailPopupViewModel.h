#pragma once

#include "api/records/empire/EmpireEvents.h"
#include "core/Owned.h"
#include "ui/LoadingViewModel.h"

#include <QVariantList>

namespace Palvo::inline Api::inline Poco {
struct EmpireMember;
}

namespace Palvo {

class ErrorNotices;
class IEmpireService;
class StrongholdWarAttackResultsPopupViewModel;
class Travel;
struct BattleReplayBackIntentSignal;
struct IApiClientEmpires;

// One empire of a war: what each of its members has done, and their battles to watch again.
class StrongholdWarEmpireDetailPopupViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(bool, IsReplayListActive, false)
    LOADED_BY(_loading) // of the members
    QUIET_PROPERTY(bool, HasReplays, false)
    QUIET_PROPERTY(bool, IsFetchingReplay, false)
    QUIET_PROPERTY(int, EmpireFlagId, 0)
    QUIET_PROPERTY(QString, EmpireName)
    QUIET_PROPERTY(double, TotalDestructionPercent, 0) // a sum: 5 is everything
    QUIET_PROPERTY(QVariantList, Participants) // an attack that is still to come has destroyed less than 0
    QUIET_PROPERTY(QVariantList, Replays)
    COMPUTED(double, Now) // in seconds, as the end of each battle
public:
    struct Needs {
        IEmpireService& Empires;
        IApiClientEmpires& Api;
        StrongholdWarAttackResultsPopupViewModel& Results;
        BattleReplayBackIntentSignal& WayBack;
        Palvo::Travel& Travel;
        ErrorNotices& Notices;
    };
    explicit StrongholdWarEmpireDetailPopupViewModel(const Needs& needs) : _needs(needs) {}

    void Setup(const EventDetails& war, bool isOpponent);
    void Refresh(const EventDetails& war); // the same empire, as it stands now
    Q_INVOKABLE void OnViewReplaysButtonPressed();
    Q_INVOKABLE void OnViewReplayButtonPressed(int index);
    Q_INVOKABLE void OnCloseReplaysButtonPressed();
    Q_INVOKABLE void OnCloseButtonPressed() { SetIsActive(false); }

private:
    void Show();
    void Watch(const EventBattleReplay& replay);

    const Needs _needs;
    EventDetails _war;
    bool _isOpponent = false;
    std::string _empireId;
    std::vector<Ref<EmpireMember>> _members;
    std::vector<EventBattleReplay> _battles; // of all who have fought
    std::vector<EventBattleReplay> _replays; // ... those in the list
    Scope _fetching;                         // a battle
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "core/DateTime.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"

#include <optional>

namespace Palvo::inline Communication::inline Protobuf {
enum class TileEntityTypeEnum : int32_t;
}

namespace Palvo::inline Api::inline Poco {
struct InboxItem;
}

namespace Palvo {

class ErrorNotices;
class GameStateSignal;
class IApplication;
class IDialogService;
class IEmpireDetails;
class IEmpireService;
class IFriendsProvider;
class IGreatHallProvider;
class IInboxProvider;
class INewFeaturePopupProvider;
class IOutpostService;
class ITextProvider;
class InboxViewModel;
class Navigator;
class ProfileStatsViewModel;
class SeasonalContestRewardCashPrizePopupViewModel;
class Travel;
class UserProfileViewModel;
struct BattleReplayBackIntentSignal;

// A message in the player's inbox. Each kind has a class and a view of its own.
class InboxEntryViewModel : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, UserName)     // the other player
    PROPERTY(QString, EventName)    // a title
    PROPERTY(QString, EventMessage) // a few lines
    QUIET_PROPERTY(int, AvatarID, 0)
    QUIET_PROPERTY(bool, CanBeSwipedAway, true)
    QUIET_PROPERTY(bool, HoldsCrate, false) // which opens when the entry is swiped away
    COMPUTED(double, TimeSinceNotification) // in seconds; negative if nobody knows
public:
    // What the entries of all kinds use.
    struct Needs {
        Lazy<InboxViewModel> List;
        Lazy<UserProfileViewModel> Profile;
        Lazy<ProfileStatsViewModel> Stats;
        Lazy<SeasonalContestRewardCashPrizePopupViewModel> CashPrize;
        Lazy<IEmpireDetails> EmpireDetails;
        IEmpireService& Empires;
        IInboxProvider& Inbox;
        IFriendsProvider& Friends;
        IGreatHallProvider& GreatHall;
        INewFeaturePopupProvider& NewFeatures;
        IOutpostService& Outposts;
        ITextProvider& Texts;
        IDialogService& Dialogs;
        ErrorNotices& Notices;
        IApplication& Application;
        GameStateSignal& GameState;
        BattleReplayBackIntentSignal& ReplayBackIntent;
        Palvo::Navigator& Navigator;
        Palvo::Travel& Travel;
    };
    InboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs);

    const Ref<InboxItem>& InboxEntryItem() const { return _item; }
    Q_INVOKABLE virtual void RemoveInboxItem();
    Q_INVOKABLE void OnViewProfilePressed();

protected:
    void SetNotifiedAt(std::optional<DateTime> time) { _notifiedAt = time; }

    const Needs& _needs;

private:
    const Ref<InboxItem> _item;
    std::optional<DateTime> _notifiedAt;
};

// What the entries of all kinds without one of their own show: a welcome.
class DefaultInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
public:
    using InboxEntryViewModel::InboxEntryViewModel;
};

} // namespace Palvo

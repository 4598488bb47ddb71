#pragma once

#include "core/Container.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct FriendItem;
}

namespace Palvo {

class GameStateSignal;
class ProfileStatsViewModel;
class Travel;
struct VisitBaseSetupSignal;

class FriendsListEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, UserName)
    QUIET_PROPERTY(int, AvatarID, 0)
    QUIET_PROPERTY(QString, LocationString)
    QUIET_PROPERTY(QString, FriendsSinceString)
public:
    struct Needs {
        Lazy<ProfileStatsViewModel> Stats;
        GameStateSignal& GameState;
        VisitBaseSetupSignal& Visit;
        Palvo::Travel& Travel;
    };
    FriendsListEntryViewModel(const Ref<FriendItem>& item, const Needs& needs);

    const Ref<FriendItem>& Friend() const { return _friend; }
    void SetFriend(const Ref<FriendItem>& item);
    Q_INVOKABLE void OnVisitBaseButtonPressed();
    Q_INVOKABLE void OnViewProfileButtonPressed();

private:
    const Needs& _needs;
    Ref<FriendItem> _friend;
};

} // namespace Palvo

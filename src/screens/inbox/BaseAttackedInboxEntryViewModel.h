#pragma once

#include "screens/inbox/InboxEntryViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct BattleInboxItem;
}

namespace Palvo {

// Somebody has attacked the player's base: the battle can be watched again, and the attacker struck back at.
class BaseAttackedInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, AttackerWon, false)
    QUIET_PROPERTY(int, Stars, 0) // of the attacker
    QUIET_PROPERTY(int, GoldResourceAmount, 0)
    QUIET_PROPERTY(int, WoodResourceAmount, 0)
    QUIET_PROPERTY(int, StoneResourceAmount, 0)
    QUIET_PROPERTY(int, PlayerEarnedCrowns, 0)
    QUIET_PROPERTY(int, RetaliationStreak, 0)
    COMPUTED(bool, UserRetaliated)
    QUIET_PROPERTY(bool, IsSeeking, false) // the attacker's base
public:
    BaseAttackedInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs);

    Q_INVOKABLE void OnReplayPressed();
    Q_INVOKABLE void OnRetaliatePressed();

private:
    BattleInboxItem& Battle() const;
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct EmpireMember;
struct EventParticipant;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class EmpireDetailsView;
class ErrorNotices;
class IEmpireService;
class IEmpireServiceEntry;
class Navigator;
class ProfileStatsViewModel;

struct EmpireMemberNeeds {
    IEmpireService& Empires;
    Lazy<ProfileStatsViewModel> Stats;
    Lazy<EmpireDetailsView> Details;
    ErrorNotices& Notices;
    Palvo::Navigator& Navigator;
};

// A member who has given something, which their card shows in place of the crowns. Who has left the empire
// since has no rank there.
EmpireMember GiverOf(const std::vector<Ref<EmpireMember>>& members, const EventParticipant& giver);

// A member of an empire, on any screen that lists them.
class EmpireMemberCardViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, LastActiveAt) // a date as the player writes it, if it is known
    QUIET_PROPERTY(int, EmpireRank, 0)    // EmpireRankTypeEnum
    QUIET_PROPERTY(QString, MemberName)
    QUIET_PROPERTY(int, CrownAmount, 0)
    QUIET_PROPERTY(int, PlayerAvatar, 0)
    QUIET_PROPERTY(bool, IsPlayer, false)
public:
    EmpireMemberCardViewModel(const EmpireMember& member, const EmpireMemberNeeds& needs);

    Q_INVOKABLE void OnAvatarClick();

private:
    const EmpireMemberNeeds& _needs;
};

// Somebody who may become a member.
class EmpirePendingEntryViewModel : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, AvatarSprite, 0)
    QUIET_PROPERTY(QString, UserName)
    QUIET_PROPERTY(QString, DateSent)
    QUIET_PROPERTY(bool, IsAnswering, false)
public:
    Q_INVOKABLE void OnAvatarClick();

protected:
    EmpirePendingEntryViewModel(const EmpireMember& member, const Ref<IEmpireServiceEntry>& empire,
                                const EmpireMemberNeeds& needs);
    // Whoever has got an answer leaves the list. When it was refused, they stay, and the player hears why.
    void Answer(bool isAccepted, void (EmpireDetailsView::*remove)(const std::string&));

private:
    const EmpireMemberNeeds& _needs;
    const Ref<IEmpireServiceEntry> _empire;
};

// The empire has invited them.
class EmpireInvitedMemberEntryViewModel final : public EmpirePendingEntryViewModel {
    Q_OBJECT
public:
    EmpireInvitedMemberEntryViewModel(const EmpireMember& member, const Ref<IEmpireServiceEntry>& empire,
                                      const EmpireMemberNeeds& needs)
        : EmpirePendingEntryViewModel(member, empire, needs) {}

    Q_INVOKABLE void OnCancelClick();
};

// They have asked to join.
class EmpireRequestingMemberEntryViewModel final : public EmpirePendingEntryViewModel {
    Q_OBJECT
public:
    EmpireRequestingMemberEntryViewModel(const EmpireMember& member, const Ref<IEmpireServiceEntry>& empire,
                                         const EmpireMemberNeeds& needs)
        : EmpirePendingEntryViewModel(member, empire, needs) {}

    Q_INVOKABLE void OnConfirmClick();
    Q_INVOKABLE void OnDenyClick();
};

} // namespace Palvo

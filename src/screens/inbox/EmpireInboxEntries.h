#pragma once

#include "screens/inbox/InboxEntryViewModel.h"

namespace Palvo {

// News from an empire. A tap on its flag shows it.
class EmpireInboxEntryViewModel : public InboxEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, FlagSprite, 0)
    QUIET_PROPERTY(QString, EmpireName)
public:
    EmpireInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs);

    Q_INVOKABLE void OnFlagClick();
};

// It invites the player.
class EmpireInboxInvitedViewModel final : public EmpireInboxEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, InviterUserName)
public:
    EmpireInboxInvitedViewModel(const Ref<InboxItem>& item, const Needs& needs);

    Q_INVOKABLE void OnClickAccept() { Answer(true); }
    Q_INVOKABLE void OnClickDeny() { Answer(false); }
    void RemoveInboxItem() override { Answer(false); }

private:
    void Answer(bool isAccepted);
};

// It has taken the player in.
class EmpireInboxRequestAcceptedViewModel final : public EmpireInboxEntryViewModel {
    Q_OBJECT
public:
    using EmpireInboxEntryViewModel::EmpireInboxEntryViewModel;

    Q_INVOKABLE void OnVisitPressed() { OnFlagClick(); }
};

// What an empire is.
class WelcomeToEmpiresInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, DisplayText)
public:
    WelcomeToEmpiresInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs);

    Q_INVOKABLE void OnMoreInfoButtonPressed();
};

} // namespace Palvo

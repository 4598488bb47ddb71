#pragma once

#include "screens/inbox/InboxEntryViewModel.h"

namespace Palvo {

// All prizes of a merchant are gone.
class QuestExpiredInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, MerchantName)
public:
    QuestExpiredInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs);
};

// The player's name was not acceptable.
class UsernameRejectedInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
public:
    UsernameRejectedInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs);

    Q_INVOKABLE void OnChangeNameButtonClicked();
};

// Another empire has taken a village.
class VillageLostInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, EmpireName)
    QUIET_PROPERTY(QString, CityName)
    QUIET_PROPERTY(int, EmpireFlagId, 0)
public:
    VillageLostInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs);
};

class GettingStartedInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
public:
    using InboxEntryViewModel::InboxEntryViewModel;

    Q_INVOKABLE void OnMoreInfoButtonPressed();
};

class WelcomeToSpellsInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
public:
    using InboxEntryViewModel::InboxEntryViewModel;

    Q_INVOKABLE void OnMoreInfoButtonPressed();
};

// A friend needs help with an outpost.
class SharedOutpostInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, SharerUsername)
    QUIET_PROPERTY(int, OutpostTierLevelEnum, 0)
    COMPUTED(bool, HasExpired)
public:
    SharedOutpostInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs);

    Q_INVOKABLE void OnViewOutpostPressed();
};

} // namespace Palvo

#pragma once

#include "screens/inbox/InboxEntryViewModel.h"

namespace Palvo {

// A prize of a seasonal contest: a crate, or money, which has a page of its own.
class SeasonalContestRewardInboxViewModel : public InboxEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, RewardItemType, 0) // ItemTypeEnum
    QUIET_PROPERTY(int, Placed, 0)
public:
    SeasonalContestRewardInboxViewModel(const Ref<InboxItem>& item, const Needs& needs);

    Q_INVOKABLE void OnClaimPrizeButtonPressed();
    void RemoveInboxItem() override;
};

class TerritoryWarsRewardInboxEntryViewModel final : public SeasonalContestRewardInboxViewModel {
    Q_OBJECT
public:
    using SeasonalContestRewardInboxViewModel::SeasonalContestRewardInboxViewModel;
};

class MerchantEventRewardInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, MerchantName)
public:
    MerchantEventRewardInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs);

    Q_INVOKABLE void OnCollectButtonClicked() { RemoveInboxItem(); }
    void RemoveInboxItem() override;
};

class WelcomeBackInboxItemViewModel final : public InboxEntryViewModel {
    Q_OBJECT
public:
    WelcomeBackInboxItemViewModel(const Ref<InboxItem>& item, const Needs& needs);

    Q_INVOKABLE void OnWelcomeButtonClicked() { RemoveInboxItem(); }
    void RemoveInboxItem() override;
};

// Runes for a player whom this one has invited.
class ReferralInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, CanCollect, true)
    QUIET_PROPERTY(int, RewardAmount, 0)
public:
    ReferralInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs);

    Q_INVOKABLE void OnCollectPressed();
};

} // namespace Palvo

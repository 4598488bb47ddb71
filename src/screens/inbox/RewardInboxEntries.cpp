#include "screens/inbox/RewardInboxEntries.h"

#include "api/records/inbox/Inbox.h"
#include "foundation/AttributionEvents.h"
#include "protocol/enumerations/Buildings.h"
#include "screens/Navigator.h"
#include "screens/events/SeasonalContestRewardCashPrizePopupViewModel.h"
#include "screens/inbox/InboxViewModel.h"
#include "stores/inbox/IInboxProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

SeasonalContestRewardInboxViewModel::SeasonalContestRewardInboxViewModel(const Ref<InboxItem>& item,
                                                                         const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    const SeasonalContestRewardInboxItem& reward = *item->SeasonalContestRewardInboxItem;
    SetRewardItemType(int(reward.RewardItemType()));
    SetPlaced(reward.Placed);
    SetHoldsCrate(!reward.IsCashPrize);
    SetCanBeSwipedAway(!reward.IsCashPrize); // nothing else holds its code
}

void SeasonalContestRewardInboxViewModel::OnClaimPrizeButtonPressed() {
    if (GetHoldsCrate()) return RemoveInboxItem();
    _needs.CashPrize->Show(InboxEntryItem()->SeasonalContestRewardInboxItem);
    _needs.Navigator.Open("SeasonalContestRewardPopup");
}

void SeasonalContestRewardInboxViewModel::RemoveInboxItem() {
    if (GetHoldsCrate())
        _needs.List->OpenCrate(*this, "ObjectiveLootCrate", TileEntityTypeEnum::EpicLootCrate);
}

MerchantEventRewardInboxEntryViewModel::MerchantEventRewardInboxEntryViewModel(const Ref<InboxItem>& item,
                                                                               const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    SetMerchantName(QString::fromStdString(item->MerchantEventInboxItem->MerchantName));
    SetHoldsCrate(true);
}

void MerchantEventRewardInboxEntryViewModel::RemoveInboxItem() {
    _needs.List->OpenCrate(*this, "MerchantLootCrate", TileEntityTypeEnum::EpicLootCrate);
}

WelcomeBackInboxItemViewModel::WelcomeBackInboxItemViewModel(const Ref<InboxItem>& item, const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    SetHoldsCrate(true);
}

void WelcomeBackInboxItemViewModel::RemoveInboxItem() {
    _needs.List->OpenCrate(*this, "WelcomeBackLootCrate", TileEntityTypeEnum::CommonLootCrate);
}

ReferralInboxEntryViewModel::ReferralInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    const ReferralCompletedInboxItem& referral = *item->ReferralCompletedInboxItem;
    SetUserName(QString::fromStdString(referral.ReferredUsername));
    SetAvatarID(int(referral.ReferredAvatar));
    SetNotifiedAt(referral.CompletedAt);
    SetRewardAmount(referral.ReferralReward.ResourceValue);
    SetCanCollect(!referral.IsCollected);
}

void ReferralInboxEntryViewModel::OnCollectPressed() {
    if (InboxEntryItem()->ReferralCompletedInboxItem->IsCollected)
        return _needs.Notices.Show("Inbox.Referral.AlreadyCollected", "Runes already collected!");
    SetCanCollect(false);
    _needs.Inbox.CollectReferral(InboxEntryItem()->ItemId)
        .Then(
            this,
            [this] {
                InboxEntryItem()->ReferralCompletedInboxItem->IsCollected = true;
                AttributionEvents::Log("Inbox.ReferralCollected");
            },
            [this](const std::exception_ptr& error) {
                if (IsStillUnderWay(error)) return;
                _needs.Notices.ShowReason(error);
                SetCanCollect(true);
            });
}

} // namespace Palvo

#include "moc_RewardInboxEntries.cpp"

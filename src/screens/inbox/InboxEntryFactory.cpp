#include "screens/inbox/InboxEntryFactory.h"

#include "api/records/inbox/Inbox.h"
#include "protocol/enumerations/Empires.h"
#include "screens/inbox/BaseAttackedInboxEntryViewModel.h"
#include "screens/inbox/EmpireInboxEntries.h"
#include "screens/inbox/FriendRequestInboxEntries.h"
#include "screens/inbox/InformationalInboxEntries.h"
#include "screens/inbox/NewFeatureInboxEntryViewModel.h"
#include "screens/inbox/RewardInboxEntries.h"

namespace Palvo {
namespace {

struct Maker {
    const Ref<InboxItem>& Item;
    const InboxEntryViewModel::Needs& Needs;

    template <class Entry> Owned<InboxEntryViewModel> Of(const std::shared_ptr<const void>& data) const {
        if (data) return MakeOwned<Entry>(Item, Needs);
        return MakeOwned<DefaultInboxEntryViewModel>(Item, Needs);
    }
};

} // namespace

Owned<InboxEntryViewModel> MakeInboxEntry(const Ref<InboxItem>& item,
                                          const InboxEntryViewModel::Needs& needs) {
    using Kind = NotificationTypeEnum;
    const Maker make{item, needs};
    switch (item->InboxItemType) {
    case Kind::PlayerBaseAttacked:
        return make.Of<BaseAttackedInboxEntryViewModel>(item->BattleData);
    case Kind::FriendRequestRecieved:
        return make.Of<FriendRequestInboxEntryViewModel>(item->FriendRequestData);
    case Kind::FriendRequestAccepted:
        return make.Of<FriendRequestAcceptedInboxEntryViewModel>(item->FriendRequestData);
    case Kind::NewFeature:
        return make.Of<NewFeatureInboxEntryViewModel>(item->NewFeatureData);
    case Kind::ReferralCompleted:
        return make.Of<ReferralInboxEntryViewModel>(item->ReferralCompletedInboxItem);
    case Kind::UsernameRejected:
        return make.Of<UsernameRejectedInboxEntryViewModel>(item->UsernameRejectedInboxItem);
    case Kind::MerchantEventRewardRecieved:
        return make.Of<MerchantEventRewardInboxEntryViewModel>(item->MerchantEventInboxItem);
    case Kind::MerchantEventExpired:
        return make.Of<QuestExpiredInboxEntryViewModel>(item->MerchantEventInboxItem);
    case Kind::EmpireInviteRecieved:
        return make.Of<EmpireInboxInvitedViewModel>(item->EmpireInboxItemData);
    case Kind::EmpireRequestAccepted:
        return make.Of<EmpireInboxRequestAcceptedViewModel>(item->EmpireInboxItemData);
    case Kind::WelcomeToEmpires:
        return make.Of<WelcomeToEmpiresInboxEntryViewModel>(item->EmpireInboxItemData);
    case Kind::SharedOutpost:
        return make.Of<SharedOutpostInboxEntryViewModel>(item->SharedOutpostInboxItem);
    case Kind::WelcomeToSpells:
        return make.Of<WelcomeToSpellsInboxEntryViewModel>(item);
    case Kind::GettingStarted:
        return make.Of<GettingStartedInboxEntryViewModel>(item);
    case Kind::SeasonalContestRewardReceived: {
        const auto& reward = item->SeasonalContestRewardInboxItem;
        const bool isOfWars = reward && reward->EventType == EventTypeEnum::SEASONAL_CONTEST_TERRITORY_WARS;
        return isOfWars ? make.Of<TerritoryWarsRewardInboxEntryViewModel>(reward)
                        : make.Of<SeasonalContestRewardInboxViewModel>(reward);
    }
    case Kind::MapVillageCaptured:
        return make.Of<VillageLostInboxEntryViewModel>(item->VillageLostInboxItem);
    case Kind::WelcomeBackGift:
        return make.Of<WelcomeBackInboxItemViewModel>(item);
    default:
        return make.Of<DefaultInboxEntryViewModel>(item);
    }
}

} // namespace Palvo

/*
 * Turns server messages about empires, their events, revolts, shipments, donations and chat, and
 * about friends, into records, and three kinds of empire request back into messages. Where names
 * match or differ in spelling, a COPY line is enough. The conversions written by hand serve
 * messages that keep a part somewhere other than the record does. They copy what matches first and
 * then fill in or append the rest, an order that matters where the later lines work on what the
 * copy produced.
 */
#include "protocol/messages/Empire.h"
#include "api/records/Conversions.h"
#include "api/records/Copy.h"
#include "api/records/army/Army.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/empire/Chat.h"
#include "api/records/empire/Empire.h"
#include "api/records/empire/EmpireEvents.h"
#include "api/records/empire/ImperialCity.h"
#include "api/records/events/Events.h"
#include "api/records/social/Friends.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shared.h"

namespace Palvo::inline Api::inline Poco {

void Convert(const EventItemProto& message, EventItem& record) {
    // Distance is left out and keeps the value it had. MerchantLocation is left out because it has
    // to be parsed from text, which the next line does.
    Copy<"-MerchantLocation, MerchantName = MerchantText, -Distance">(message, record);
    record.MerchantLocation = StringExtensions::LatLongToVector2(message.POICoordinates.value_or(""));
}

COPY(EventsRetrieve, EventsRetrieveProtoResponse,
     "Events = EventItems, IsPlayerCreditCardConnected = HasCardsActivated")

COPY(EventDetails, EventDetailsProto)
COPY(EventParticipant, EventParticipentProto)
COPY(EventBattleAttempt, EventBattleAttemptProto)
COPY(EventBattleReplay, EventBattleReplayProto)
COPY(EmpireEventBaseStats, EmpireEventBaseStatsProto)
COPY(EmpireEventDonationRetrieve, EmpireEventDonationProtoResponse)
COPY(CreateEmpireEventBattleRetrieve, CreateEmpireEventBattleProtoResponse)
COPY(ValidateEmpireEventBattleRetrieve, ValidateEmpireEventBattleProtoResponse, "UpdatedEvent!")
COPY(ScoutEmpireEventBaseRetrieve, ScoutEmpireEventBaseProtoResponse)

void Convert(const ClaimEventPrizeProtoResponse& message, ClaimEventPrize& record) {
    Copy(message, record);
    // The inventory sits beside the rewards in the message but inside them in the record. It can
    // be assigned only after the copy has filled PrizeRewardsCollected, and is skipped when there
    // are no rewards.
    if (record.PrizeRewardsCollected)
        Assign(message.OriginalPlayerInventory, record.PrizeRewardsCollected->OriginalPlayerInventory);
}

// Names keep the spelling of their own side: UpdatedActiveMemebers in the record is filled from
// UpdatedActiveMembers in the message. Of the three messages that fill an EmpireRetrieve further
// down, those for joining and for accepting an invite leave IsEventEligible and IsPrizeClaimable
// as they were.
COPY(RevoltDetails, RevoltDetailsProto)
COPY(RevoltVoteItem, RevoltVoteItemProto)
COPY(EmpireRevoltResponse, CastRevoltVoteProtoResponse,
     "UpdatedRevolt!, UpdatedActiveMemebers = UpdatedActiveMembers")

COPY(Empire, EmpireProto, "EmpireRankCapacities = EmpireRankCapcities, -RevoltToUpdate")
COPY(EmpireMember, EmpireMemberProto)
COPY(EmpireRetrieve, EmpireRetrieveProtoResponse, "Empire?")
COPY(EmpireRetrieve, JoinEmpireProtoResponse, "Empire?, -IsEventEligible, -IsPrizeClaimable")
COPY(EmpireRetrieve, AcceptEmpireInviteProtoResponse, "Empire?, -IsEventEligible, -IsPrizeClaimable")
COPY(EmpireSettings, EmpireSettingsProto)
COPY(EmpireRecommendationsRetrieve, EmpireRecommendationsRetrieveProtoResponse, "EmpireSettings?")
COPY(EmpireSearchItem, EmpireSearchProtoItem)
COPY(PlayerEmpireInfo, PlayerRetrieveProtoResponse)

COPY_BACK(CreateEmpireArgs, CreateEmpireProtoRequest)
COPY_BACK(UpdateEmpireArgs, UpdateEmpireDetailsProtoRequest, "EmpireName = Name")
COPY_BACK(UpdateEmpireMemberArgs, UpdateEmpireMemberProtoRequest)

COPY(BattleStarShipment, BattleStarShipmentProto, "-HasClaimableReward, -PrizeWheel")

void Convert(const EmpireBattleStarShipmentRetrieveProtoResponse& message, BattleStarShipment& record) {
    // CurrentShipment has to be present. Its own conversion leaves out PrizeWheel and
    // HasClaimableReward, which stand beside it in this response, so the two lines below supply
    // them.
    Assign(Required(message.CurrentShipment, "CurrentShipment"), record);
    Assign(message.PrizeWheel, record.PrizeWheel);
    record.HasClaimableReward = message.IsShipmentRewardClaimable;
}

COPY(PrizeWheelItem, PrizeWheelItemProto)
COPY(PrizeWheelTransaction, SpinBattleStarShipmentPrizeWheelProtoResponse, "CurrentShipment!")

COPY(DonationItem, ResourceProto,
     "ItemType = ResourceType, CurrentValue = ResourceValue, MaxCapacity = MaxCapacityValue")

void Convert(const ImperialBuildingDonationsRetrieveProtoResponse& message,
             ImperialBuildingDonationsRetrieve& record) {
    // The copy has to come first, since it fills the list that the loop appends to. On a fresh
    // record two ResourcesDonated and three ItemsDonated give five entries, the resources first.
    Copy<"ItemsDonated = ResourcesDonated">(message, record);
    for (const ResourceProto& item : message.ItemsDonated)
        record.ItemsDonated.push_back(To<DonationItem>(item));
}

// In the chat lines below, TopEmpireChatMessagesRetrieveProtoResponse fills the chat, scout and
// ledger records, with different fields of it for each. TopChatMessagesRetrieve then gathers the
// three by passing them that same whole message.
COPY(ImperialBuildingDonation, ImperialBuildingDonationProtoResponse)

COPY(ChatMessageItem, ChatMessageItemProto)
COPY(ChatMessagesRetrieve, EmpireChatMessagesRetrieveProtoResponse)
COPY(ChatMessagesRetrieve, TopEmpireChatMessagesRetrieveProtoResponse, "ChatMessages = TopMessages")
COPY(ScoutMessagesRetrieve, EmpireScoutMessagesRetrieveProtoResponse, "ChatMessages = ScoutMessages")
COPY(ScoutMessagesRetrieve, TopEmpireChatMessagesRetrieveProtoResponse,
     "ChatMessages = TopScoutMessages, IsAllMessagesLoaded = IsAllScoutMessagesLoaded")
COPY(EmpireSummoningLedgerRetrieve, EmpireSummoningLedgerRetrieveProtoResponse)
COPY(EmpireSummoningLedgerRetrieve, TopEmpireChatMessagesRetrieveProtoResponse,
     "SummoningMessages = TopSummoningMessages, IsLedgerFullyLoaded = IsSummoningLedgerFullyLoaded")
COPY(TopChatMessagesRetrieve, TopEmpireChatMessagesRetrieveProtoResponse,
     "TopSummoningLedgerMessageId = TopSummoningLedgerEntryId, ChatMessagesRetrieve = *, "
     "ScoutMessagesRetrieve = *, SummoningLedgerMessagesRetrieve = *")

COPY(FriendItem, FriendItemProto)
COPY(FriendsRetrieve, FriendsRetrieveProtoResponse)
COPY(SearchedPlayerItem, SearchedPlayerProtoItem)
COPY(InitiateFriendRequest, InitiateFriendRequestProtoResponse)
COPY(ReferralLinkRetrieve, ReferralLinkRetrieveProtoResponse)

} // namespace Palvo::inline Api::inline Poco

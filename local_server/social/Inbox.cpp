#include "social/Inbox.h"
#include "empire/Empires.h"
#include "map/TileSignals.h"
#include "shop/Shop.h"
#include "social/Friends.h"
#include "social/Leaderboards.h"
#include "social/Notifications.h"

#include "battle/BattleFactory.h"
#include "protocol/enumerations/Empires.h"

namespace LocalServer {
namespace {

using Kind = NotificationTypeEnum;

constexpr size_t MailsInPage = 10;
constexpr i32 ReferralRunes = 20;

// The newest first, page by page. The token is how many are left: whoever throws some away meanwhile misses
// none of the others.
void RetrieveInbox(Call& call, InboxRetrieveProtoResponse& response) {
    const auto& inbox = call.Player.Inbox;
    const auto token = call.Body<InboxRetrieveProtoRequest>().ContinuationToken;
    const size_t told = size_t(std::max(0, std::atoi(token.value_or("").c_str())));
    size_t left = token ? std::min(inbox.size(), told) : inbox.size();
    for (size_t i = 0; i < MailsInPage && left > 0; ++i) response.InboxItems.push_back(inbox[--left]);
    if (left > 0) response.ContinuationToken = std::to_string(left);
}

// A crate in the message is opened, and runes that wait in it are paid.
void RemoveFromInbox(Call& call, RemoveFromInboxProtoResponse& response) {
    const std::string id = call.From.Capture("item");
    const InboxItemProto mail = TakeMail(call.Player, id);
    const auto& prize = mail.SeasonalContestRewardData;
    const auto& referral = mail.ReferralCompletedInboxItemProto;
    if (referral && !referral->IsCollected) {
        Give(call.Player, ItemTypeEnum::Rune, ReferralRunes);
        response.UpdatedPlayerInventory = ResourcesOf(call.Player);
    }
    const bool isCrate = mail.WelcomeBackGiftData || (prize && !prize->IsCashPrize) ||
                         mail.InboxItemType == u32(Kind::MerchantEventRewardRecieved);
    if (!isCrate) return;
    response.OriginalPlayerInventory = ResourcesOf(call.Player);
    call.Game.Tell("Crate: " + call.Player.NickName);
    const auto* promised = call.Player.Crates.Find(id);
    response.CollectedLoot =
        promised ? *promised : FillCrate(call.Player, ItemTypeEnum::EpicLootCrate, call.Now);
    Unpack(call.Player, *response.CollectedLoot, promised ? GiveAll : Give);
    call.Player.Crates.Remove(id);
    response.UpdatedPlayerInventory = ResourcesOf(call.Player);
    response.UpdatedInventoryItems = call.Player.Items;
}

void MarkAsRead(Call& call, ProtoResponseBase&) {
    const auto read = call.Body<InboxItemUpdateProtoRequest>().InboxItemIds;
    for (InboxItemProto& mail : call.Player.Inbox)
        if (std::ranges::count(read, mail.ItemId.value_or(""))) mail.ReadFromInboxAt = call.Now;
}

void CollectReferral(Call& call, CollectReferralRewardProtoResponse& response) {
    auto& referral = MailOf(call.Player, call.From.Capture("item")).ReferralCompletedInboxItemProto;
    if (!referral) throw Refusal(ErrorTypeEnum::CollectingRewardFromInvalidNotificationTypeException);
    if (std::exchange(referral->IsCollected, true))
        throw Refusal(ErrorTypeEnum::ReferralRewardAlreadyCollectedException);
    response.OriginalPlayerInventory = ResourcesOf(call.Player);
    Give(call.Player, ItemTypeEnum::Rune, ReferralRunes);
    response.UpdatedPlayerInventory = ResourcesOf(call.Player);
}

void RetrieveAttackersBase(Call& call, BaseRetrieveProtoResponse& response) {
    const auto& battle = MailOf(call.Player, call.From.Capture("item")).BattleData;
    if (!battle) throw Refusal(ErrorTypeEnum::RetaliateFromInvalidNotificationTypeException);
    const SavedPlayer* raider = FindByName(call.Game, battle->RaiderUserName.value_or(""));
    if (!raider) throw Refusal(ErrorTypeEnum::PlayerMetaNotFoundException);
    response.BaseId = raider->BaseId;
    response.BaseLocation = std::to_string(raider->TileX) + "," + std::to_string(raider->TileY);
    response.ParcelId = raider->ParcelId;
}

void WriteForMerchant(const std::string& merchant, i32 runes, InboxItemProto& mail,
                      NotificationDataProto& news) {
    mail.MerchantEventData = MerchantEventInboxItemProto{0, merchant};
    news.MerchantEventRewardDataProto = MerchantEventRewardDataProto{0, merchant};
    if (runes) news.MerchantEventRewardDataProto->ResourceRewards = {{u32(ItemTypeEnum::Rune), runes, 0}};
}

void WriteForContest(const EventItemProto& contest, i32 place, InboxItemProto& mail,
                     NotificationDataProto& news) {
    SeasonalContestRewardItemProto prize;
    prize.Placed = place;
    prize.EventType = contest.EventType;
    for (const ContestPrizeItemProto& each : contest.ContestPrizes)
        if (each.TopPlace <= place && place <= each.BottomPlace) {
            prize.ResourceRewards = each.Resources;
            prize.ItemRewards = each.Items;
        }
    prize.IsCashPrize = !prize.ItemRewards.empty();
    if (prize.IsCashPrize) prize.RewardCode = "VEYRA-7K2M-31QX";
    mail.SeasonalContestRewardData = prize;
    news.SeasonalContestRewardDataProto = SeasonalContestRewardDataProto{prize.ResourceRewards,
                                                                         prize.ItemRewards,
                                                                         prize.Placed,
                                                                         prize.IsCashPrize,
                                                                         prize.RewardCode,
                                                                         prize.EventType,
                                                                         0};
}

// What a message of each kind says, in the inbox and as news.
void Write(World& world, Kind kind, const SavedPlayer& from, const Arguments& wishes, InboxItemProto& mail,
           NotificationDataProto& news) {
    const DateTime now = world.Now();
    switch (kind) {
    case Kind::PlayerBaseAttacked: {
        BattleInboxItemProto battle;
        battle.RaiderUserName = from.NickName;
        battle.RaiderAvatar = u32(from.Avatar);
        battle.RaidedAt = now;
        battle.BattleOutcome = u32(Palvo::BattleOutcome::TwoStarVictory);
        battle.ResourcesRaided = {{u32(ItemTypeEnum::Gold), 1200, 0}, {u32(ItemTypeEnum::Wood), 300, 0}};
        battle.RetaliationStreak = 2;
        battle.BattleVersion = Palvo::Battle::BattleEngine::Version().ToString();
        mail.BattleData = battle;
        news.BattleNotificationDataProto = NewsOf(battle);
        return;
    }
    case Kind::NewFeature: {
        const auto action = Palvo::Parse<CallToActionTypeEnum>(ValueOf(wishes, "action"));
        mail.NewFeatureData = NewFeatureInboxItemProto{};
        mail.NewFeatureData->FeatureTitle = "Something new";
        mail.NewFeatureData->FeatureDescription = "Have a look!";
        const auto feature = Palvo::Parse<NewFeatureTypeEnum>(ValueOf(wishes, "feature"));
        mail.NewFeatureData->NewFeatureType = u32(feature.value_or(NewFeatureTypeEnum::MultiSelectWalls));
        mail.NewFeatureData->CallToAction = u32(action.value_or(CallToActionTypeEnum::DefenseBuildMenu));
        mail.NewFeatureData->StartAt = now;
        mail.NewFeatureData->EndAt = now + TimeSpan::FromDays(7);
        return;
    }
    case Kind::ReferralCompleted:
        mail.ReferralCompletedInboxItemProto = ReferralCompletedInboxItemProto{
            from.NickName, u32(from.Avatar), now, ResourceProto{u32(ItemTypeEnum::Rune), ReferralRunes, 0}};
        news.ReferralCompletedDataProto = ReferralCompletedNotificationDataProto{
            from.NickName, u32(from.Avatar), now, ResourceProto{u32(ItemTypeEnum::Rune), ReferralRunes, 0}};
        return;
    case Kind::UsernameRejected:
        mail.UsernameRejectedDataProto = news.UsernameRejectedDataProto =
            UsernameRejectedDataProto{from.NickName};
        return;
    case Kind::MerchantEventRewardRecieved:
    case Kind::MerchantEventExpired:
        return WriteForMerchant("Corner Bakery", std::atoi(ValueOf(wishes, "runes").c_str()), mail, news);
    case Kind::SeasonalContestRewardReceived: {
        const int place = std::atoi(ValueOf(wishes, "place").c_str());
        SavedPlayer winner;
        if (!ValueOf(wishes, "war").empty())
            winner.Contest = u32(EventTypeEnum::SEASONAL_CONTEST_TERRITORY_WARS);
        return WriteForContest(ContestOf(world, winner), place ? place : 7, mail, news);
    }
    case Kind::MapVillageCaptured:
        mail.MapVillageCapturedData = MapVillageCapturedInboxItemProto{"", "The Rooks", 3, now, "Millbrook"};
        news.MapVillageCapaturedDataProto =
            MapVillageCapaturedNotificationDataProto{"", "The Rooks", 3, now, "Millbrook"};
        return;
    case Kind::EmpireInviteRecieved:
    case Kind::EmpireRequestAccepted:
    case Kind::WelcomeToEmpires:
        mail.EmpireData =
            EmpireInboxItemProto{"empire-1", "Northwatch", 2, from.NickName, GreatHallLevelForEmpires()};
        news.EmpireDataProto = EmpireNotificationDataProto{"empire-1", "Northwatch", 2, from.NickName,
                                                           GreatHallLevelForEmpires()};
        return;
    case Kind::WelcomeBackGift:
        mail.WelcomeBackGiftData = WelcomeBackGiftInboxItemProto{};
        return;
    default:
        return;
    }
}

// The first outpost on the map, as if a friend had shared it.
void ShareOutpost(World& world, const SavedPlayer& from, InboxItemProto& mail, NotificationDataProto& news) {
    for (const SavedTile& tile : world.Tiles())
        for (const SavedThing& thing : tile.Things) {
            if (thing.Type != u32(TileEntityTypeEnum::Outpost) || !thing.ExpiresAt) continue;
            const std::string place = std::to_string(tile.X) + "," + std::to_string(tile.Y);
            mail.SharedOutpostData = SharedOutpostInboxItemProto{
                thing.Id, place, thing.ParcelId, u32(thing.Level), *thing.ExpiresAt, from.NickName};
            news.SharedOutpostDataProto = SharedOutpostNotificationDataProto{
                thing.Id, place, thing.ParcelId, u32(thing.Level), *thing.ExpiresAt, from.NickName};
            return;
        }
}

std::vector<ResourceProto> PromisedBy(const NotificationDataProto& news) {
    if (news.MerchantEventRewardDataProto) return news.MerchantEventRewardDataProto->ResourceRewards;
    if (news.SeasonalContestRewardDataProto) return news.SeasonalContestRewardDataProto->ResourceRewards;
    return {};
}

// What it promises waits for the player.
void Send(World& world, SavedPlayer& player, Kind kind, InboxItemProto mail, NotificationDataProto news,
          bool isTold = true) {
    mail.InboxItemType = u32(kind);
    Deliver(world, player, mail);
    news.Identifier = player.Inbox.back().ItemId;
    if (const std::vector<ResourceProto> promised = PromisedBy(news); !promised.empty())
        player.Crates[*news.Identifier].emplace().Resources = promised;
    if (!isTold) return;
    Notify(world, player, kind, news);
    SignalTile(world, player.TileX, player.TileY); // the next answer lights the badge
}

} // namespace

void SendMerchantReward(World& world, SavedPlayer& player, const std::string& merchant, i32 runes) {
    InboxItemProto mail;
    NotificationDataProto news;
    WriteForMerchant(merchant, runes, mail, news);
    Send(world, player, Kind::MerchantEventRewardRecieved, mail, news);
}

void SendContestPrize(World& world, SavedPlayer& player, i32 place) {
    InboxItemProto mail;
    NotificationDataProto news;
    WriteForContest(ContestOf(world, SavedPlayer()), place, mail, news);
    Send(world, player, Kind::SeasonalContestRewardReceived, mail, news);
}

void SendCrate(World& world, SavedPlayer& player, const std::string& from,
               const GeneratedLootCrateItemProto& crate) {
    InboxItemProto mail;
    mail.InboxItemType = u32(Kind::MerchantEventRewardRecieved);
    mail.MerchantEventData = MerchantEventInboxItemProto{0, from};
    Deliver(world, player, mail);
    player.Crates.Set(player.Inbox.back().ItemId.value_or(""), crate);
}

void AddInboxRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/player/inbox", RetrieveInbox);
    routes.On("DELETE", "api/player/inbox/{item}", RemoveFromInbox);
    routes.On("PUT", "api/player/inbox", MarkAsRead);
    routes.On("PUT", "api/player/inbox/referral/{item}", CollectReferral);
    routes.On("GET", "api/player/inbox/{item}/base", RetrieveAttackersBase);
}

void NoteRetaliation(World& world, SavedPlayer& player, const std::string& mailId, DateTime now) {
    auto& battle = MailOf(player, mailId).BattleData;
    if (!battle) throw Refusal(ErrorTypeEnum::RetaliateFromInvalidNotificationTypeException);
    // Whoever has not heard that the battle began asks for it once more.
    const auto isUnfought = [&](const SavedBattle& begun) {
        return begun.AttackerId == player.Id && begun.StartedAt == battle->RetaliatedAt && !begun.Verdict;
    };
    if (battle->RetaliatedAt && std::ranges::none_of(world.Battles(), isUnfought))
        throw Refusal(ErrorTypeEnum::RetaliatedFromSameNotificationException);
    battle->RetaliatedAt = now;
}

void ControlInbox(World& world, SavedPlayer& player, const Arguments& wishes) {
    const auto kind = Palvo::Parse<Kind>(ValueOf(wishes, "mail"));
    if (!kind) return;
    const SavedPlayer* from = world.FindPlayer(ValueOf(wishes, "from"));
    for (int left = std::max(1, std::atoi(ValueOf(wishes, "times").c_str())); left > 0; --left) {
        InboxItemProto mail;
        NotificationDataProto news;
        const SavedPlayer& sender = from ? *from : world.Players()[1];
        Write(world, *kind, sender, wishes, mail, news);
        if (*kind == Kind::SharedOutpost) ShareOutpost(world, sender, mail, news);
        if (*kind == Kind::UsernameRejected) player.HasOwnName = false; // another one is free
        Send(world, player, *kind, mail, news, left == 1);
    }
}

} // namespace LocalServer

#include "empire/EmpireEvents.h"
#include "empire/EmpireRules.h"
#include "empire/Empires.h"
#include "empire/Strongholds.h"
#include "inventory/TradeBonus.h"
#include "social/Friends.h"
#include "social/Inbox.h"
#include "world/Figures.h"

#include "protocol/enumerations/Empires.h"

#include <algorithm>

namespace LocalServer {
namespace {

i32 SumOf(const SavedGathering& gathering) {
    i32 sum = 0;
    for (const auto& [player, tokens] : gathering.Given) sum += tokens;
    return sum;
}

// How many tiers the tokens have reached.
u32 TierOf(const SavedGathering& gathering) {
    const auto& tiers = FiguresOfEvents().Donation.Tiers;
    return u32(std::ranges::count_if(tiers, [sum = SumOf(gathering)](i32 tier) { return sum >= tier; }));
}

bool MayClaim(World& world, const SavedGathering& gathering, const SavedEmpire& empire,
              const SavedPlayer& player) {
    return gathering.EndsAt <= world.Now() && TierOf(gathering) > 0 &&
           MayTakePart(empire, player, gathering.StartsAt) &&
           !std::ranges::count(gathering.Claimed, player.Id);
}

EventDetailsProto Shown(World& world, const SavedEmpire& empire, const SavedPlayer& player) {
    const SavedGathering& gathering = *empire.Gathering;
    const auto& figures = FiguresOfEvents().Donation;
    EventDetailsProto event;
    event.EventId = gathering.Id;
    event.EventType = u32(EventTypeEnum::EMPIRE_TOKEN_CHEST);
    event.EventCategory = u32(EventCategoryTypeEnum::EmpireItemDonation);
    event.StartAt = gathering.StartsAt;
    event.EndAt = gathering.EndsAt;
    event.DonationItemTypeRequired = u32(ItemTypeEnum::Token);
    event.PlayerMaxDonation = figures.MostOfEach;
    event.TotalDonationAmount = SumOf(gathering);
    event.EmpireId = empire.Id;
    event.EmpireName = empire.Name;
    event.EmpireFlagId = empire.FlagId;
    event.IsPrizeClaimable = MayClaim(world, gathering, empire, player);
    for (u32 tier = 1; tier <= figures.Tiers.size(); ++tier) {
        event.DonationChestTiers.Set(tier, figures.Tiers[tier - 1]);
        auto& prizes = event.EventPrizes[tier];
        for (const auto& thing : figures.Prizes[tier - 1])
            prizes.Set(u32(prizes.Count()) + 1, CrateOf({thing}));
    }
    for (const auto& [id, tokens] : gathering.Given)
        if (const SavedPlayer* giver = world.FindPlayer(id)) {
            EventParticipentProto& line = event.Participants.emplace_back();
            line.Username = giver->NickName;
            line.Avatar = giver->Avatar;
            line.TotalDonationAmount = tokens;
            line.IsPlayer = giver->Id == player.Id;
        }
    return event;
}

SavedGathering& GatheringIn(const Call& call) {
    SavedEmpire* empire = EmpireOf(call.Game, call.Player);
    if (!empire || !empire->Gathering || empire->Gathering->Id != call.From.Capture("event"))
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    return *empire->Gathering;
}

void Donate(Call& call, EmpireEventDonationProtoResponse& response) {
    SavedGathering& gathering = GatheringIn(call);
    const SavedEmpire& empire = *EmpireOf(call.Game, call.Player);
    if (!MayTakePart(empire, call.Player, gathering.StartsAt))
        throw Refusal(ErrorTypeEnum::DonatingToEmpireEventWhileNotEligibleException);
    const i32 amount = call.Body<EmpireEventDonationProtoRequest>().DonationAmount;
    const i32 left = FiguresOfEvents().Donation.MostOfEach - gathering.Given[call.Player.Id];
    if (gathering.StartsAt > call.Now || gathering.EndsAt <= call.Now || amount < 1 || amount > left)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    Pay(call.Player, {{u32(ItemTypeEnum::Token), amount, 0}}, ErrorTypeEnum::InvalidRequestException);
    gathering.Given[call.Player.Id] += amount;
    response.IsPrizeClaimable = MayClaim(call.Game, gathering, empire, call.Player);
}

// Of the event's prizes, which one the empire has earned: that of a winner or a loser, or of a tier.
u32 TierIn(const EventDetailsProto& event, const SavedEmpire& empire) {
    return event.EventType == u32(EventTypeEnum::EMPIRE_WARS_ONE) ? u32(event.LeadingEmpireId == empire.Id)
                                                                  : TierOf(*empire.Gathering);
}

// As it stands: the war, or else the gathering.
std::optional<EventDetailsProto> EventOf(World& world, SavedEmpire& empire, const SavedPlayer& player) {
    if (const auto war = WarOf(world, empire, player)) return war;
    if (!empire.Gathering) return {};
    return Shown(world, empire, player);
}

// The members see badges until they look at it.
void Announce(World& world, SavedEmpire& empire, DateTime begins) {
    for (const SavedMember& member : empire.Members)
        RemoveBadges(*world.FindPlayer(member.PlayerId),
                     {AlertTypeEnum::EmpireEventUpcoming, AlertTypeEnum::EmpireEventActive});
    if (begins > world.Now()) AddBadges(world, empire, AlertTypeEnum::EmpireEventUpcoming, false);
    AddBadges(world, empire, AlertTypeEnum::EmpireEventActive, false, begins);
}

void BeginGathering(World& world, SavedEmpire& empire, const Dates& dates) {
    Conclude(world, empire);
    SavedGathering& gathering = empire.Gathering.emplace();
    gathering.Id = world.NewId("chest");
    gathering.StartsAt = dates.Begins;
    gathering.EndsAt = dates.Ends;
    Announce(world, empire, gathering.StartsAt);
}

void BeginWar(World& world, SavedEmpire& empire, const Dates& dates, const std::string& against) {
    StartWar(world, empire, dates, against);
    for (const SavedWarSide& side : empire.War->Sides)
        Announce(world, *FindEmpire(world, side.EmpireId), dates.Begins);
}

} // namespace

const EventFigures& FiguresOfEvents() {
    static const auto figures = ReadFigures<EventFigures>("EmpireEvents");
    return figures;
}

PrizeCrateItemProto CrateOf(const EventFigures::Things& things) {
    PrizeCrateItemProto crate;
    for (const auto& [type, count] : things)
        if (IsResource(type))
            crate.Resources.push_back({u32(type), count, 0});
        else
            crate.Items.push_back(ItemsOf(type, u32(count)));
    return crate;
}

// Who came later waits for the next event.
bool MayTakePart(const SavedEmpire& empire, const SavedPlayer& player, DateTime startedAt) {
    return std::ranges::any_of(empire.Members, [&](const SavedMember& member) {
        return member.PlayerId == player.Id && IsActive(member) && member.JoinedAt <= startedAt;
    });
}

DateTime EventsEndAt(World& world, const SavedEmpire& empire) {
    const SavedWar* war = FindWar(world, empire.Id);
    return std::max(war ? war->EndsAt : DateTime(), empire.Gathering ? empire.Gathering->EndsAt : DateTime());
}

void SettleEventBadges(World& world, SavedPlayer& player) {
    const SavedEmpire* empire = EmpireOf(world, player);
    if (!empire) return;
    constexpr auto active = AlertTypeEnum::EmpireEventActive, upcoming = AlertTypeEnum::EmpireEventUpcoming;
    const auto badge = std::ranges::find(player.Badges, u32(active), &AlertIconProto::AlertType);
    if (EventsEndAt(world, *empire) <= world.Now())
        RemoveBadges(player, {active, upcoming});
    else if (badge != player.Badges.end() && !badge->ActiveAt.empty() &&
             badge->ActiveAt.front() <= world.Now())
        RemoveBadges(player, {upcoming});
}

void Conclude(World& world, SavedEmpire& empire) {
    const SavedWar* war = FindWar(world, empire.Id);
    for (SavedEmpire& one : world.Empires())
        if (&one == &empire || (war && FindWar(world, one.Id) == war)) {
            for (const SavedMember& member : one.Members)
                SendPrizes(world, one, *world.FindPlayer(member.PlayerId));
            one.Gathering.reset();
        }
    CallOffWar(world, empire.Id);
}

void SendPrizes(World& world, SavedEmpire& empire, SavedPlayer& player) {
    if (player.IsNpc) return;
    const auto send = [&](const EventDetailsProto& event) {
        if (!event.IsPrizeClaimable) return;
        const PrizeCrateItemProto& prize = *event.EventPrizes.At(TierIn(event, empire)).begin()->second;
        GeneratedLootCrateItemProto crate;
        crate.Resources = prize.Resources;
        crate.Items = prize.Items;
        SendCrate(world, player, empire.Name, crate);
        // It was due then, also if nobody has looked since.
        const TimeSpan rest = TimeSpan::FromHours(FiguresOfEvents().HoursOfRest);
        player.Inbox.back().SentToInboxAt = std::min(world.Now(), event.EndAt + rest);
    };
    if (const auto war = WarOf(world, empire, player)) send(*war);
    if (empire.Gathering) send(Shown(world, empire, player));
}

void AnnounceNext(World& world, SavedEmpire& empire, const SavedPlayer& player) {
    const EventFigures& figures = FiguresOfEvents();
    if (EventsEndAt(world, empire) + TimeSpan::FromHours(figures.HoursOfRest) > world.Now()) return;
    const auto next = [&](const Rhythm& when) {
        const Dates dates = DatesOf(world, when, world.Now());
        return MayTakePart(empire, player, dates.Begins) ? dates : DatesOf(world, when, dates.Ends);
    };
    const Dates war = next(figures.War.When), gathering = next(figures.Donation.When);
    if (war.Begins < gathering.Begins)
        BeginWar(world, empire, war, "");
    else
        BeginGathering(world, empire, gathering);
    world.Save();
}

std::optional<EventDetailsProto> ActiveEventOf(World& world, SavedEmpire& empire, const SavedPlayer& player) {
    if (EmpireOf(world, player) == &empire) AnnounceNext(world, empire, player);
    return EventOf(world, empire, player);
}

// Who sees an event takes its prize, also if the next one is due by now.
bool ClaimEmpirePrize(Call& call, ClaimEventPrizeProtoResponse& response) {
    SavedEmpire* empire = EmpireOf(call.Game, call.Player);
    const auto event = empire ? EventOf(call.Game, *empire, call.Player) : std::nullopt;
    if (!event || event->EventId != call.From.Capture("event")) return false;
    const u32 tier = TierIn(*event, *empire);
    const auto* prizes = event->EventPrizes.Find(tier);
    const auto* prize = prizes ? prizes->Find(u32(call.From.Number("prize"))) : nullptr;
    if (!event->IsPrizeClaimable || !prize || tier != u32(call.From.Number("tier")))
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    response.PrizeRewardsCollected.emplace();
    response.PrizeRewardsCollected->Resources = (*prize)->Resources;
    response.PrizeRewardsCollected->Items = (*prize)->Items;
    for (const ResourceProto& resource : (*prize)->Resources)
        GiveAll(call.Player, ItemTypeEnum(resource.ResourceType), resource.ResourceValue);
    for (const InventoryItemProto& item : (*prize)->Items)
        ItemOf(call.Player, ItemTypeEnum(item.ItemType)).Count += item.Count;
    if (event->EventType == u32(EventTypeEnum::EMPIRE_WARS_ONE))
        TakeWarPrize(call.Game, *empire, call.Player);
    else
        empire->Gathering->Claimed.push_back(call.Player.Id);
    return true;
}

void AddEmpireEventRoutes(PlayerRoutes& routes) {
    AddStrongholdRoutes(routes);
    routes.On("PUT", "api/empires/{empire}/events/{event}/donations", Donate);
}

void ControlEmpireEvents(World& world, SavedPlayer& player, const Arguments& wishes) {
    SavedEmpire* empire = EmpireOf(world, player);
    if (!empire) return;
    const auto number = [&](const char* name) { return std::atoi(ValueOf(wishes, name).c_str()); };
    const DateTime begins = world.Now() + TimeSpan::FromSeconds(number("begins"));
    if (const int seconds = number("gather"))
        BeginGathering(world, *empire, {begins, begins + TimeSpan::FromSeconds(seconds)});
    if (const int tokens = number("tokens"); tokens && empire->Gathering) {
        i32& given = empire->Gathering->Given[player.Id];
        given = std::min(given + tokens, FiguresOfEvents().Donation.MostOfEach);
    }
    if (const int seconds = number("war"))
        BeginWar(world, *empire,
                 {begins, begins + (seconds > 1 ? TimeSpan::FromSeconds(seconds) : TimeSpan::FromDays(1))},
                 ValueOf(wishes, "against"));
    if (const int strength = number("storm")) Storm(world, *empire, player, strength);
    if (const std::string end = ValueOf(wishes, "end"); !end.empty()) {
        if (empire->Gathering) empire->Gathering->EndsAt = world.Now();
        EndWar(world, *empire, end);
    }
}

} // namespace LocalServer

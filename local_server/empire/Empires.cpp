#include "empire/Empires.h"
#include "army/Battles.h"
#include "empire/EmpireEvents.h"
#include "empire/EmpireRules.h"
#include "empire/Houses.h"
#include "empire/ImperialCity.h"
#include "social/Friends.h"
#include "social/Notifications.h"
#include "world/Figures.h"

#include "protocol/messages/Inbox.h"

namespace LocalServer {
namespace {

using Rank = EmpireRankTypeEnum;

i32 CrownsOf(const Call& call, const SavedMember& member) {
    return FightsOf(*call.Game.FindPlayer(member.PlayerId)).Crowns;
}

// The player whom the path names.
SavedPlayer& NamedPlayer(const Call& call) {
    if (SavedPlayer* player = FindByName(call.Game, call.From.Capture("user"))) return *player;
    throw Refusal(ErrorTypeEnum::PlayerMetaNotFoundException);
}

// Emperors and kings decide about others.
void CheckRules(SavedEmpire& empire, const SavedPlayer& player, ErrorTypeEnum refusal) {
    const Rank rank = RankIn(empire, player);
    if (rank != Rank::Emperor && rank != Rank::King) throw Refusal(refusal);
}

// What the player sees of an empire, also after a command that may have changed their rank.
template <class Response> void ShowStanding(Call& call, SavedEmpire& empire, Response& response) {
    response.Empire = Shown(call, empire);
    response.PlayerRank = u32(RankIn(empire, call.Player));
    response.ActiveRevolt = RevoltOf(empire, call.Player, call.Now);
    response.ImperialBuildingsUnlocked = RebuiltIn(empire);
    response.ActiveEvent = ActiveEventOf(call.Game, empire, call.Player);
    if (!response.ActiveEvent) return;
    response.IsEventEligible = MayTakePart(empire, call.Player, response.ActiveEvent->StartAt);
    response.IsPrizeClaimable = response.ActiveEvent->IsPrizeClaimable;
}

// Nobody belongs to two empires, or waits at another one after joining.
void Enter(World& world, SavedEmpire& empire, const SavedPlayer& player, Rank rank) {
    if (EmpireOf(world, player)) throw Refusal(ErrorTypeEnum::JoiningEmpireWhileInAnotherEmpireException);
    if (rank < Rank::PendingInvite && std::ranges::count_if(empire.Members, IsActive) >= CapacityOf(empire))
        throw Refusal(ErrorTypeEnum::JoiningFullEmpireException);
    for (SavedEmpire& other : world.Empires())
        if (&other == &empire || rank < Rank::PendingInvite)
            std::erase_if(other.Members,
                          [&](const SavedMember& member) { return member.PlayerId == player.Id; });
    empire.Members.push_back({player.Id, u32(rank), world.Now()});
    if (rank == Rank::PendingRequest) AddBadges(world, empire, AlertTypeEnum::PendingEmpireRequests, true);
    if (rank >= Rank::PendingInvite) return;
    Report(empire, FiguresOfEmpires().Reports.Joined, player.NickName, world.Now());
    AnnounceNext(world, empire, player); // with a badge, which the answer tells of
}

void Join(World& world, SavedEmpire& empire, SavedPlayer& player) {
    const bool isInvited = RankIn(empire, player) == Rank::PendingInvite;
    if (GreatHallLevel(player, world.Now()) < empire.GhLevelRequired)
        throw Refusal(ErrorTypeEnum::JoiningEmpireWhileNotAtEmpireGhRequiredException);
    if (FightsOf(player).Crowns < empire.CrownCountRequired)
        throw Refusal(ErrorTypeEnum::JoiningEmpireWhileNotAtEmpireCrownsRequiredException);
    if (!isInvited && empire.InviteType == u32(EmpireInviteTypeEnum::InviteOnly))
        throw Refusal(ErrorTypeEnum::JoiningInviteOnlyEmpireExcetpion);
    const bool mustWait = !isInvited && empire.InviteType == u32(EmpireInviteTypeEnum::Private);
    Enter(world, empire, player, mustWait ? Rank::PendingRequest : Rank::Lord);
}

// The list of empires

EmpireSearchProtoItem Listed(const Call& call, const SavedEmpire& empire) {
    i32 crowns = 0;
    for (const SavedMember& member : empire.Members)
        if (IsActive(member)) crowns += CrownsOf(call, member);
    return {empire.Id,
            empire.Name,
            empire.FlagId,
            empire.InviteType,
            crowns,
            i32(std::ranges::count_if(empire.Members, IsActive)),
            i32(CapacityOf(empire))};
}

void Recommend(Call& call, EmpireRecommendationsRetrieveProtoResponse& response) {
    for (const SavedEmpire& empire : call.Game.Empires())
        response.RecommendedEmpires.push_back(Listed(call, empire));
    EmpireSettingsProto settings;
    settings.MinGhLevelRequired = i32(GreatHallLevelForEmpires());
    settings.MaxGhLevelRequired = i32(HighestLevel);
    settings.MaxCrownCountRequired = 1000;
    settings.CrownCountIncrementer = 50;
    settings.CreationCost = ResourcesFrom(FiguresOfEmpires().FoundingCost);
    settings.AvailableFlags = FiguresOfEmpires().Flags;
    settings.ValidInviteTypes = {1, 2, 3};
    settings.RegionState = "Westmark";
    settings.RegionCountry = settings.RegionState;
    response.EmpireSettings = settings;
}

void Search(Call& call, EmpireSearchProtoResponse& response) {
    const std::string wanted = ValueOf(call.From.Query, "name");
    for (const SavedEmpire& empire : call.Game.Empires())
        if (Contains(empire.Name, wanted)) response.SearchResult.push_back(Listed(call, empire));
}

// A name has 3 to 24 letters. It is taken if another empire than their own has it.
void CheckName(World& world, const std::string& name, const SavedEmpire* own, ErrorTypeEnum tooShort,
               ErrorTypeEnum tooLong) {
    if (LettersIn(name) < 3) throw Refusal(tooShort);
    if (LettersIn(name) > 24) throw Refusal(tooLong);
    for (const SavedEmpire& empire : world.Empires())
        if (&empire != own && IsSameName(empire.Name, name))
            throw Refusal(ErrorTypeEnum::EmpireNameAlreadyTakenException);
}

void Found(Call& call, CreateEmpireProtoResponse& response) {
    const auto body = call.Body<CreateEmpireProtoRequest>();
    const std::string name = body.EmpireName.value_or("");
    CheckName(call.Game, name, nullptr, ErrorTypeEnum::CreatingEmpireWithTooShortNameException,
              ErrorTypeEnum::CreatingEmpireWithTooLongNameException);
    if (EmpireOf(call.Game, call.Player))
        throw Refusal(ErrorTypeEnum::CreatingEmpireWhileAlreadyInEmpireException);
    Pay(call.Player, ResourcesFrom(FiguresOfEmpires().FoundingCost),
        ErrorTypeEnum::CreatingEmpireWithInsufficientResourcesException);
    SavedEmpire& empire = call.Game.Empires().emplace_back();
    empire.Id = call.Game.NewId("empire");
    empire.IsFounded = true;
    empire.Name = name;
    empire.FlagId = body.FlagId;
    empire.InviteType = body.InviteType;
    empire.GhLevelRequired = u32(body.GhLevelRequired);
    empire.CrownCountRequired = body.CrownCountRequired;
    Enter(call.Game, empire, call.Player, Rank::Emperor);
    response.CreatedEmpire = Shown(call, empire);
}

void Retrieve(Call& call, EmpireRetrieveProtoResponse& response) {
    SavedEmpire* empire = FindEmpire(call.Game, call.From.Capture("empire"));
    if (!empire) throw Refusal(ErrorTypeEnum::RetrievingDeletedEmpireDetailsException);
    ShowStanding(call, *empire, response);
}

// The villages that it holds tell whose they are.
void ChangeBanners(World& world, const SavedEmpire& empire) {
    for (SavedTile& tile : world.Tiles())
        for (const SavedThing& thing : tile.Things) tile.Changes += thing.EmpireId == empire.Id;
}

void Update(Call& call, UpdateEmpireDetailsProtoRepsonse& response) {
    SavedEmpire& empire = EmpireIn(call);
    CheckRules(empire, call.Player, ErrorTypeEnum::UpdatingEmpireWithoutRequiredRoleException);
    const auto body = call.Body<UpdateEmpireDetailsProtoRequest>();
    const std::string name = body.Name.value_or(empire.Name);
    CheckName(call.Game, name, &empire, ErrorTypeEnum::UpdatingEmpireWithTooShortNameException,
              ErrorTypeEnum::UpdatingEmpireWithTooLongNameException);
    Pay(call.Player, ResourcesFrom(FiguresOfEmpires().EditingCost),
        ErrorTypeEnum::EditingEmpireWithInsufficientResourcesException);
    empire.Name = name;
    empire.FlagId = body.FlagId.value_or(empire.FlagId);
    empire.InviteType = body.InviteType.value_or(empire.InviteType);
    empire.GhLevelRequired = u32(body.GhLevelRequired.value_or(i32(empire.GhLevelRequired)));
    empire.CrownCountRequired = body.CrownCountRequired.value_or(empire.CrownCountRequired);
    response.UpdatedEmpire = Shown(call, empire);
    ChangeBanners(call.Game, empire);
}

// Members

// A letter to a player, who hears of it at once.
void WriteTo(World& world, SavedPlayer& player, const SavedEmpire& empire, const SavedPlayer& writer,
             NotificationTypeEnum kind) {
    InboxItemProto mail;
    mail.InboxItemType = u32(kind);
    mail.EmpireData =
        EmpireInboxItemProto{empire.Id, empire.Name, empire.FlagId, writer.NickName, empire.GhLevelRequired};
    Deliver(world, player, mail);
    NotificationDataProto news;
    news.Identifier = player.Inbox.back().ItemId;
    news.EmpireDataProto = EmpireNotificationDataProto{empire.Id, empire.Name, empire.FlagId, writer.NickName,
                                                       empire.GhLevelRequired};
    Notify(world, player, kind, news);
}

void RequestToJoin(Call& call, JoinEmpireProtoResponse& response) {
    Join(call.Game, EmpireIn(call), call.Player);
    ShowStanding(call, EmpireIn(call), response);
}

void AcceptInvite(Call& call, AcceptEmpireInviteProtoResponse& response) {
    if (RankIn(EmpireIn(call), call.Player) != Rank::PendingInvite)
        throw Refusal(ErrorTypeEnum::AcceptingNonExistingEmpireInviteException);
    Join(call.Game, EmpireIn(call), call.Player);
    ShowStanding(call, EmpireIn(call), response);
}

void Invite(Call& call, EmpirePlayerInviteProtoResponse& response) {
    SavedEmpire& empire = EmpireIn(call);
    CheckRules(empire, call.Player, ErrorTypeEnum::SendingEmpireInviteWithoutRequiredRoleException);
    SavedPlayer& invited = NamedPlayer(call);
    Enter(call.Game, empire, invited, Rank::PendingInvite);
    WriteTo(call.Game, invited, empire, call.Player, NotificationTypeEnum::EmpireInviteRecieved);
    response.Empire = Shown(call, empire);
}

void AnswerInvite(Call& call, HandleEmpireInviteInboxProtoResponse&) {
    const auto from = MailOf(call.Player, call.From.Capture("item")).EmpireData; // players throw it away
    SavedEmpire* empire = from ? FindEmpire(call.Game, from->EmpireId.value_or("")) : nullptr;
    const bool holds = empire && RankIn(*empire, call.Player) == Rank::PendingInvite;
    const bool isAccepted = call.Body<HandleEmpireInviteInboxProtoRequest>().IsAccepted;
    if (from && isAccepted && EmpireOf(call.Game, call.Player))
        throw Refusal(ErrorTypeEnum::JoiningEmpireWhileAtMaxJoinedEmpiresException);
    if (!from || (isAccepted && !holds))
        throw Refusal(ErrorTypeEnum::EmpireInviteInboxAlreadyHandledException);
    if (isAccepted)
        Join(call.Game, *empire, call.Player); // or the invitation stays, if they are full
    else if (holds)
        std::erase_if(empire->Members, [&](const SavedMember& m) { return m.PlayerId == call.Player.Id; });
}

void AcceptRequest(Call& call, AcceptPendingEmpireMemberProtoResponse& response) {
    SavedEmpire& empire = EmpireIn(call);
    CheckRules(empire, call.Player, ErrorTypeEnum::AcceptingEmpirePendingRequestWithoutRequiredRoleException);
    SavedPlayer& player = NamedPlayer(call);
    if (RankIn(empire, player) != Rank::PendingRequest)
        throw Refusal(ErrorTypeEnum::PendingMemberNotFoundWhileAcceptingEmpireRequestException);
    Enter(call.Game, empire, player, Rank::Lord);
    WriteTo(call.Game, player, empire, call.Player, NotificationTypeEnum::EmpireRequestAccepted);
    response.Empire = Shown(call, empire);
}

void RejectRequest(Call& call, RejectPendingEmpireMemberProtoResponse& response) {
    SavedEmpire& empire = EmpireIn(call);
    SavedPlayer& player = NamedPlayer(call);
    if (player.Id != call.Player.Id) {
        CheckRules(empire, call.Player,
                   ErrorTypeEnum::RejectingPendingEmpireMemberWithoutRequiredRoleException);
        if (RankIn(empire, player) == Rank::PendingRequest)
            AddBadge(player, AlertTypeEnum::RejectedFromEmpire, call.Now);
    }
    const auto isIt = [&](const SavedMember& m) { return m.PlayerId == player.Id && !IsActive(m); };
    if (!std::erase_if(empire.Members, isIt))
        throw Refusal(ErrorTypeEnum::RemovingNonExistingPendingMemberFromEmpireException);
    response.Empire = Shown(call, empire);
}

void ChangeRank(Call& call, UpdateEmpireMemberProtoRepsonse&) {
    SavedEmpire& empire = EmpireIn(call);
    CheckRules(empire, call.Player, ErrorTypeEnum::UpdatingEmpireMemberWithoutRequiredRoleException);
    SavedMember* member = FindMember(empire, NamedPlayer(call).Id);
    if (!member || !IsActive(*member))
        throw Refusal(ErrorTypeEnum::UpdatingNonExistingEmpireMemberRankException);
    const u32 rank = call.Body<UpdateEmpireMemberProtoRequest>().Rank.value_or(member->Rank);
    if (rank < u32(Rank::Emperor) || rank > u32(Rank::Lord))
        throw Refusal(ErrorTypeEnum::UpdatingEmpireMemberToInvalidRankException);
    if (rank == u32(Rank::Emperor)) {
        // An empire has one emperor, who names the next.
        if (RankIn(empire, call.Player) != Rank::Emperor)
            throw Refusal(ErrorTypeEnum::UpdatingEmpireMemberWithoutRequiredRoleException);
        FindMember(empire, call.Player.Id)->Rank = u32(Rank::King);
    }
    member->Rank = rank;
}

// The first king follows an emperor who leaves.
void Succeed(SavedEmpire& empire) {
    const auto next = std::ranges::find(empire.Members, u32(Rank::King), &SavedMember::Rank);
    if (next == empire.Members.end()) throw Refusal(ErrorTypeEnum::EmperorLeavingNonEmptyEmpireException);
    next->Rank = u32(Rank::Emperor);
}

void Remove(World& world, SavedEmpire& empire, SavedPlayer& player, bool isKicked) {
    const Rank rank = RankIn(empire, player);
    if (rank == Rank::Unknown) throw Refusal(ErrorTypeEnum::RemovingNonExistingEmpireMemberException);
    if (rank == Rank::Emperor && std::ranges::count_if(empire.Members, IsActive) > 1) Succeed(empire);
    SendPrizes(world, empire, player);
    std::erase_if(empire.Members, [&](const SavedMember& member) { return member.PlayerId == player.Id; });
    if (rank >= Rank::PendingInvite) return;
    const auto& reports = FiguresOfEmpires().Reports;
    Report(empire, isKicked ? reports.Kicked : reports.Left, player.NickName, world.Now());
    using Badge = AlertTypeEnum;
    RemoveBadges(player, {Badge::PendingEmpireRequests, Badge::EmpireEventUpcoming, Badge::EmpireEventActive,
                          Badge::EmpireEventBattleCompleted, Badge::EmpireRevoltActive,
                          Badge::EmpireStarShipmentClaimable, Badge::EmpireStarShipmentContributions});
    if (isKicked) AddBadge(player, Badge::KickedFromEmpire, world.Now());
}

void RemoveMember(Call& call, RemoveEmpireMemberProtoResponse& response) {
    SavedEmpire& empire = EmpireIn(call);
    SavedPlayer& player = NamedPlayer(call);
    const bool isKicked = player.Id != call.Player.Id;
    if (isKicked)
        CheckRules(empire, call.Player, ErrorTypeEnum::RemovingEmpireMemberWithoutRequiredRoleException);
    Remove(call.Game, empire, player, isKicked);
    if (std::ranges::count_if(empire.Members, IsActive)) {
        response.Empire = Shown(call, empire);
        response.ActiveRevolt = RevoltOf(empire, call.Player, call.Now);
        return;
    }
    // An empire ends with its last member: the answer has none.
    ChangeBanners(call.Game, empire);
    std::erase_if(call.Game.Empires(), [&](const SavedEmpire& other) { return &other == &empire; });
}

} // namespace

const EmpireFigures& FiguresOfEmpires() {
    static const auto figures = ReadFigures<EmpireFigures>("Empires");
    return figures;
}

u32 CapacityOf(const SavedEmpire& empire) {
    return empire.Capacity ? empire.Capacity : FiguresOfEmpires().Capacity;
}

SavedMember* FindMember(SavedEmpire& empire, const std::string& playerId) {
    for (SavedMember& member : empire.Members)
        if (member.PlayerId == playerId) return &member;
    return nullptr;
}

bool IsActive(const SavedMember& member) { return member.Rank < u32(Rank::PendingInvite); }

Rank RankIn(SavedEmpire& empire, const SavedPlayer& player) {
    const SavedMember* member = FindMember(empire, player.Id);
    return member ? Rank(member->Rank) : Rank::Unknown;
}

SavedEmpire& EmpireIn(const Call& call) {
    if (SavedEmpire* empire = FindEmpire(call.Game, call.From.Capture("empire"))) return *empire;
    throw Refusal(ErrorTypeEnum::InteractingWithDeletedEmpireException);
}

EmpireProto Shown(const Call& call, SavedEmpire& empire) {
    EmpireProto shown;
    shown.EmpireId = empire.Id;
    shown.Name = empire.Name;
    shown.EmpireFlagId = empire.FlagId;
    shown.InviteType = empire.InviteType;
    shown.GhLevelRequired = std::max(empire.GhLevelRequired, GreatHallLevelForEmpires());
    shown.CrownCountRequired = empire.CrownCountRequired;
    shown.MemberCapacity = i32(CapacityOf(empire));
    shown.RegionState = "Westmark";
    shown.RegionCountry = shown.RegionState;
    shown.EmpireEditResourceCost = ResourcesFrom(FiguresOfEmpires().EditingCost);
    std::vector<u32> allRoles;
    for (const auto& role : Palvo::TableOf<EmpireRoleTypeEnum>().Members())
        allRoles.push_back(u32(role.Value));
    shown.RankRolesGranted = {
        {u32(Rank::Emperor), allRoles},
        {u32(Rank::King), allRoles},
        {u32(Rank::Lord), {u32(EmpireRoleTypeEnum::ViewChat), u32(EmpireRoleTypeEnum::AddChatMessages)}}};
    shown.EmpireRankCapcities = {
        {u32(Rank::Emperor), 1}, {u32(Rank::King), 3}, {u32(Rank::Lord), CapacityOf(empire)}};
    shown.EmpireRankWeights = {{u32(Rank::Emperor), 3}, {u32(Rank::King), 2}, {u32(Rank::Lord), 1}};
    for (const SavedMember& member : empire.Members) {
        const SavedPlayer* player = call.Game.FindPlayer(member.PlayerId);
        EmpireMemberProto line;
        line.UserName = player->NickName;
        line.Avatar = u32(player->Avatar);
        line.EmpireRank = member.Rank;
        line.IsPlayer = player->Id == call.Player.Id;
        line.JoinedAt = member.JoinedAt;
        line.LastActiveAt = call.Now;
        line.TotalCrowns = CrownsOf(call, member);
        if (IsActive(member)) shown.TotalCrowns += line.TotalCrowns;
        (IsActive(member) ? shown.ActiveMembers : shown.PendingMembers).push_back(line);
    }
    shown.TotalMemberCount = i32(shown.ActiveMembers.size());
    return shown;
}

void AddBadges(World& world, SavedEmpire& empire, AlertTypeEnum badge, bool onlyRulers, DateTime from) {
    for (const SavedMember& member : empire.Members)
        if (member.Rank <= u32(onlyRulers ? Rank::King : Rank::Lord))
            AddBadge(*world.FindPlayer(member.PlayerId), badge, std::max(from, world.Now()));
}

SavedEmpire* FindEmpire(World& world, const std::string& id) {
    for (SavedEmpire& empire : world.Empires())
        if (empire.Id == id) return &empire;
    return nullptr;
}

void AddEmpireRoutes(PlayerRoutes& routes) {
    AddEmpireEventRoutes(routes);
    AddChatRoutes(routes);
    AddRevoltRoutes(routes);
    AddHouseRoutes(routes);
    AddImperialCityRoutes(routes);
    routes.On("GET", "api/empires/recommendations", Recommend);
    routes.On("GET", "api/empires/search", Search);
    routes.On("POST", "api/empires", Found);
    routes.On("GET", "api/empires/{empire}", Retrieve);
    routes.On("PUT", "api/empires/{empire}", Update);
    routes.On("POST", "api/empires/{empire}/pendingMembers", RequestToJoin);
    routes.On("PUT", "api/empires/{empire}/pendingMembers/invite", AcceptInvite);
    routes.On("POST", "api/empires/{empire}/pendingMembers/{user}", Invite);
    routes.On("PUT", "api/empires/{empire}/pendingMembers/{user}", AcceptRequest);
    routes.On("DELETE", "api/empires/{empire}/pendingMembers/{user}", RejectRequest);
    routes.On("PUT", "api/empires/{empire}/members/{user}", ChangeRank);
    routes.On("DELETE", "api/empires/{empire}/members/{user}", RemoveMember);
    routes.On("PUT", "api/player/inbox/empireInvite/{item}", AnswerInvite);
}

SavedEmpire* EmpireOf(World& world, const SavedPlayer& player) {
    for (SavedEmpire& empire : world.Empires()) {
        const SavedMember* member = FindMember(empire, player.Id);
        if (member && IsActive(*member)) return &empire;
    }
    return nullptr;
}

SavedEmpire& OwnEmpire(const Call& call, ErrorTypeEnum refusal) {
    SavedEmpire* own = EmpireOf(call.Game, call.Player);
    if (!own || own->Id != call.From.Capture("empire")) throw Refusal(refusal);
    return *own;
}

SavedEmpire* EmpireInRecordOf(World& world, const SavedPlayer& player) {
    if (SavedEmpire* own = EmpireOf(world, player)) return own;
    for (SavedEmpire& empire : world.Empires())
        if (RankIn(empire, player) == Rank::PendingRequest) return &empire;
    return nullptr;
}

std::vector<u32> FlagsOfEmpires() { return FiguresOfEmpires().Flags; }
u32 GreatHallLevelForEmpires() { return FiguresOfEmpires().GreatHallLevel; }

void MakeOtherEmpires(World& world) {
    for (const StartingEmpire& start : FiguresOfEmpires().Empires) {
        SavedEmpire empire;
        empire.Id = "empire-" + std::to_string(world.Empires().size() + 1);
        empire.Name = start.Name;
        empire.FlagId = start.Flag;
        empire.InviteType = u32(start.InviteType);
        empire.GhLevelRequired = start.GreatHallLevel;
        empire.Capacity = start.Capacity;
        world.Empires().push_back(std::move(empire));
    }
}

SavedEmpire MakeStartingEmpire(World& world) {
    SavedEmpire empire;
    empire.Id = "empire-1";
    empire.Name = "Northwatch";
    empire.FlagId = 2;
    empire.InviteType = u32(EmpireInviteTypeEnum::Open);
    const char* const lines[] = {"Who keeps the bridge tonight?", "I do.",     "Larkrise has wood to spare.",
                                 "Raiders at Kettle Rock!",       "Seen off.", "Well fought."};
    // The chat is longer than one page.
    const std::vector<SavedPlayer>& players = world.Players();
    std::vector<const SavedPlayer*> members;
    for (const SavedPlayer& player : players)
        if (player.IsNpc) members.push_back(&player);
    for (const SavedPlayer* player : members)
        empire.Members.push_back(
            {player->Id, u32(empire.Members.empty() ? Rank::Emperor : Rank::Lord), world.Now()});
    for (size_t i = 0; i < 45; ++i)
        Say(empire, *members[i % members.size()], lines[i % std::size(lines)],
            world.Now() - TimeSpan::FromMinutes(double(7 * (45 - i))));
    BeginCity(world, empire);
    return empire;
}

void ControlEmpires(World& world, SavedPlayer& player, const Arguments& wishes) {
    const auto rank = Palvo::Parse<Rank>(ValueOf(wishes, "rank"));
    const std::string wanted = ValueOf(wishes, "join");
    const auto named = std::ranges::find(world.Empires(), wanted, &SavedEmpire::Name);
    if (SavedEmpire* empire = named == world.Empires().end() ? FindEmpire(world, wanted) : &*named) {
        rank ? Enter(world, *empire, player, *rank) : Join(world, *empire, player);
        if (rank == Rank::PendingInvite)
            WriteTo(world, player, *empire, *world.FindPlayer(empire->Members.at(0).PlayerId),
                    NotificationTypeEnum::EmpireInviteRecieved);
    }
    SavedEmpire* empire = EmpireOf(world, player);
    if (!empire) return;
    if (rank) FindMember(*empire, player.Id)->Rank = u32(*rank);
    if (SavedPlayer* other = world.FindPlayer(ValueOf(wishes, "kick"))) Remove(world, *empire, *other, true);
    ControlChat(world, player, *empire, wishes);
    ControlRevolt(world, player, *empire, wishes);
}

} // namespace LocalServer

#include "empire/Empires.h"
#include "empire/EmpireEvents.h"
#include "empire/Houses.h"
#include "empire/ImperialCity.h"
#include "social/Friends.h"

#include "protocol/enumerations/Empires.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Inbox.h"

namespace LocalServer {
namespace {

using Rank = EmpireRankTypeEnum;

constexpr u32 MemberCapacity = 20;
constexpr int32_t MessagesInPage = 20;
const std::vector<u32> Flags = {1, 2, 3, 4, 5, 6};
const std::vector<ResourceProto> FoundingCost = {{u32(ItemTypeEnum::Gold), 1000, 0}};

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

EmpireProto Shown(const Call& call, SavedEmpire& empire) {
    EmpireProto shown;
    shown.EmpireId = empire.Id;
    shown.Name = empire.Name;
    shown.EmpireFlagId = empire.FlagId;
    shown.InviteType = empire.InviteType;
    shown.GhLevelRequired = empire.GhLevelRequired;
    shown.CrownCountRequired = empire.CrownCountRequired;
    shown.MemberCapacity = i32(MemberCapacity);
    shown.RegionState = "Westmark";
    shown.RegionCountry = "Veyra";
    shown.EmpireEditResourceCost = {{u32(ItemTypeEnum::Gold), 100, 0}};
    std::vector<u32> allRoles;
    for (const auto& role : Palvo::TableOf<EmpireRoleTypeEnum>().Members())
        allRoles.push_back(u32(role.Value));
    shown.RankRolesGranted = {
        {u32(Rank::Emperor), allRoles},
        {u32(Rank::King), allRoles},
        {u32(Rank::Lord), {u32(EmpireRoleTypeEnum::ViewChat), u32(EmpireRoleTypeEnum::AddChatMessages)}}};
    shown.EmpireRankCapcities = {
        {u32(Rank::Emperor), 1}, {u32(Rank::King), 3}, {u32(Rank::Lord), MemberCapacity}};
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
        (IsActive(member) ? shown.ActiveMembers : shown.PendingMembers).push_back(line);
    }
    shown.TotalMemberCount = i32(shown.ActiveMembers.size());
    return shown;
}

// What the player sees of an empire after a command that may have changed their rank.
template <class Response> void ShowStanding(Call& call, SavedEmpire& empire, Response& response) {
    response.Empire = Shown(call, empire);
    response.PlayerRank = u32(RankIn(empire, call.Player));
    response.ImperialBuildingsUnlocked = RebuiltIn(empire);
}

void Say(SavedEmpire& empire, const SavedPlayer& player, const std::string& text, DateTime now) {
    ChatMessageItemProto message;
    message.Id = empire.Messages.empty() ? 1 : empire.Messages.back().Id + 1;
    message.Username = player.NickName;
    message.Avatar = player.Avatar;
    message.Message = text;
    message.SentAt = now;
    empire.Messages.push_back(message);
}

// Nobody belongs to two empires, or waits at another one after joining.
void Enter(World& world, SavedEmpire& empire, const SavedPlayer& player, Rank rank) {
    if (EmpireOf(world, player)) throw Refusal(ErrorTypeEnum::JoiningEmpireWhileInAnotherEmpireException);
    if (rank < Rank::PendingInvite && std::ranges::count_if(empire.Members, IsActive) >= MemberCapacity)
        throw Refusal(ErrorTypeEnum::JoiningFullEmpireException);
    for (SavedEmpire& other : world.Empires())
        if (&other == &empire || rank < Rank::PendingInvite)
            std::erase_if(other.Members,
                          [&](const SavedMember& member) { return member.PlayerId == player.Id; });
    empire.Members.push_back({player.Id, u32(rank), world.Now()});
}

void Join(World& world, SavedEmpire& empire, const SavedPlayer& player) {
    const bool isInvited = RankIn(empire, player) == Rank::PendingInvite;
    if (!isInvited && empire.InviteType == u32(EmpireInviteTypeEnum::InviteOnly))
        throw Refusal(ErrorTypeEnum::JoiningInviteOnlyEmpireExcetpion);
    const bool mustWait = !isInvited && empire.InviteType == u32(EmpireInviteTypeEnum::Private);
    Enter(world, empire, player, mustWait ? Rank::PendingRequest : Rank::Lord);
}

// The list of empires

EmpireSearchProtoItem Listed(const SavedEmpire& empire) {
    return {empire.Id,          empire.Name, empire.FlagId,
            empire.InviteType,  0,           i32(std::ranges::count_if(empire.Members, IsActive)),
            i32(MemberCapacity)};
}

void Recommend(Call& call, EmpireRecommendationsRetrieveProtoResponse& response) {
    for (const SavedEmpire& empire : call.Game.Empires())
        response.RecommendedEmpires.push_back(Listed(empire));
    EmpireSettingsProto settings;
    settings.MinGhLevelRequired = 1;
    settings.MaxGhLevelRequired = i32(HighestLevel);
    settings.MaxCrownCountRequired = 1000;
    settings.CrownCountIncrementer = 50;
    settings.CreationCost = FoundingCost;
    settings.AvailableFlags = Flags;
    settings.ValidInviteTypes = {1, 2, 3};
    settings.RegionState = "Westmark";
    settings.RegionCountry = "Veyra";
    response.EmpireSettings = settings;
}

void Search(Call& call, EmpireSearchProtoResponse& response) {
    const std::string wanted = ValueOf(call.From.Query, "name");
    for (const SavedEmpire& empire : call.Game.Empires())
        if (Contains(empire.Name, wanted)) response.SearchResult.push_back(Listed(empire));
}

void Found(Call& call, CreateEmpireProtoResponse& response) {
    const auto body = call.Body<CreateEmpireProtoRequest>();
    const std::string name = body.EmpireName.value_or("");
    if (name.size() < 3) throw Refusal(ErrorTypeEnum::CreatingEmpireWithTooShortNameException);
    if (name.size() > 24) throw Refusal(ErrorTypeEnum::CreatingEmpireWithTooLongNameException);
    if (std::ranges::count(call.Game.Empires(), name, &SavedEmpire::Name))
        throw Refusal(ErrorTypeEnum::EmpireNameAlreadyTakenException);
    if (EmpireOf(call.Game, call.Player))
        throw Refusal(ErrorTypeEnum::CreatingEmpireWhileAlreadyInEmpireException);
    Pay(call.Player, FoundingCost, ErrorTypeEnum::CreatingEmpireWithInsufficientResourcesException);
    SavedEmpire& empire = call.Game.Empires().emplace_back();
    empire.Id = call.Game.NewId("empire");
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
    if (!empire) return;
    ShowStanding(call, *empire, response);
    response.ActiveEvent = ActiveEventOf(call.Game, *empire, call.Player);
    response.IsEventEligible = IsEligible(call.Game, *empire, call.Player);
    response.IsPrizeClaimable = response.ActiveEvent && response.ActiveEvent->IsPrizeClaimable;
}

void Update(Call& call, UpdateEmpireDetailsProtoRepsonse& response) {
    SavedEmpire& empire = EmpireIn(call);
    CheckRules(empire, call.Player, ErrorTypeEnum::UpdatingEmpireWithoutRequiredRoleException);
    const auto body = call.Body<UpdateEmpireDetailsProtoRequest>();
    if (!body.Name.value_or("").empty()) empire.Name = *body.Name;
    empire.FlagId = body.FlagId.value_or(empire.FlagId);
    empire.InviteType = body.InviteType.value_or(empire.InviteType);
    empire.GhLevelRequired = u32(body.GhLevelRequired.value_or(i32(empire.GhLevelRequired)));
    empire.CrownCountRequired = body.CrownCountRequired.value_or(empire.CrownCountRequired);
    response.UpdatedEmpire = Shown(call, empire);
}

// Members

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
    InboxItemProto mail;
    mail.InboxItemType = u32(NotificationTypeEnum::EmpireInviteRecieved);
    mail.EmpireData = EmpireInboxItemProto{empire.Id, empire.Name, empire.FlagId, call.Player.NickName,
                                           empire.GhLevelRequired};
    Deliver(call.Game, invited, mail);
    response.Empire = Shown(call, empire);
}

void AnswerInvite(Call& call, HandleEmpireInviteInboxProtoResponse&) {
    const InboxItemProto mail = TakeMail(call.Player, call.From.Capture("item"));
    SavedEmpire* empire =
        mail.EmpireData ? FindEmpire(call.Game, mail.EmpireData->EmpireId.value_or("")) : nullptr;
    if (!empire || RankIn(*empire, call.Player) != Rank::PendingInvite)
        throw Refusal(ErrorTypeEnum::EmpireInviteInboxAlreadyHandledException);
    if (call.Body<HandleEmpireInviteInboxProtoRequest>().IsAccepted)
        Join(call.Game, *empire, call.Player);
    else
        std::erase_if(empire->Members, [&](const SavedMember& m) { return m.PlayerId == call.Player.Id; });
}

void AcceptRequest(Call& call, AcceptPendingEmpireMemberProtoResponse& response) {
    SavedEmpire& empire = EmpireIn(call);
    CheckRules(empire, call.Player, ErrorTypeEnum::AcceptingEmpirePendingRequestWithoutRequiredRoleException);
    const SavedPlayer& player = NamedPlayer(call);
    if (RankIn(empire, player) != Rank::PendingRequest)
        throw Refusal(ErrorTypeEnum::PendingMemberNotFoundWhileAcceptingEmpireRequestException);
    Enter(call.Game, empire, player, Rank::Lord);
    response.Empire = Shown(call, empire);
}

void RejectRequest(Call& call, RejectPendingEmpireMemberProtoResponse& response) {
    SavedEmpire& empire = EmpireIn(call);
    const SavedPlayer& player = NamedPlayer(call);
    if (player.Id != call.Player.Id)
        CheckRules(empire, call.Player,
                   ErrorTypeEnum::RejectingPendingEmpireMemberWithoutRequiredRoleException);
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

void RemoveMember(Call& call, RemoveEmpireMemberProtoResponse& response) {
    SavedEmpire& empire = EmpireIn(call);
    const SavedPlayer& player = NamedPlayer(call);
    if (player.Id != call.Player.Id)
        CheckRules(empire, call.Player, ErrorTypeEnum::RemovingEmpireMemberWithoutRequiredRoleException);
    else if (RankIn(empire, player) == Rank::Emperor && std::ranges::count_if(empire.Members, IsActive) > 1)
        throw Refusal(ErrorTypeEnum::EmperorLeavingNonEmptyEmpireException);
    if (!std::erase_if(empire.Members, [&](const SavedMember& m) { return m.PlayerId == player.Id; }))
        throw Refusal(ErrorTypeEnum::RemovingNonExistingEmpireMemberException);
    if (std::ranges::count_if(empire.Members, IsActive)) {
        response.Empire = Shown(call, empire);
        return;
    }
    // An empire ends with its last member: the answer has none.
    std::erase_if(call.Game.Empires(), [&](const SavedEmpire& other) { return &other == &empire; });
}

// The chat

SavedEmpire& ChatIn(const Call& call) {
    SavedEmpire& empire = EmpireIn(call);
    if (EmpireOf(call.Game, call.Player) != &empire)
        throw Refusal(ErrorTypeEnum::RetrievingMessagesWithoutValidPermissionFromEmpireException);
    return empire;
}

void RetrieveTop(Call& call, TopEmpireChatMessagesRetrieveProtoResponse& response) {
    const auto& messages = ChatIn(call).Messages;
    if (!messages.empty()) response.TopMessageId = messages.back().Id;
    if (ValueOf(call.From.Query, "includeMessages") != "True") return;
    const size_t count = std::min<size_t>(messages.size(), MessagesInPage);
    response.TopMessages.assign(messages.end() - ptrdiff_t(count), messages.end());
    response.IsAllMessagesLoaded = count == messages.size();
    response.IsAllScoutMessagesLoaded = response.IsSummoningLedgerFullyLoaded = true;
}

void RetrieveMessages(Call& call, EmpireChatMessagesRetrieveProtoResponse& response) {
    const auto& messages = ChatIn(call).Messages;
    const auto number = [&](const char* name) { return std::atoi(ValueOf(call.From.Query, name).c_str()); };
    const int32_t first = number("start"), last = number("end");
    for (const ChatMessageItemProto& message : messages)
        if (message.Id >= first && message.Id <= last) response.ChatMessages.push_back(message);
    response.IsAllMessagesLoaded = messages.empty() || first <= messages.front().Id;
}

void AddMessage(Call& call, AddEmpireChatMessageProtoResponse& response) {
    const std::string text = call.Body<AddEmpireChatMessageProtoRequest>().Message.value_or("");
    if (text.empty() || text.size() > 500) throw Refusal(ErrorTypeEnum::AddingRejectedMessageToChatException);
    SavedEmpire& empire = ChatIn(call);
    Say(empire, call.Player, text, call.Now);
    response.CreatedMessage = empire.Messages.back();
}

} // namespace

SavedEmpire* FindEmpire(World& world, const std::string& id) {
    for (SavedEmpire& empire : world.Empires())
        if (empire.Id == id) return &empire;
    return nullptr;
}

void AddEmpireRoutes(PlayerRoutes& routes) {
    AddEmpireEventRoutes(routes);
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
    routes.On("GET", "api/empires/{empire}/chat/messages/top", RetrieveTop);
    routes.On("GET", "api/empires/{empire}/chat/messages", RetrieveMessages);
    routes.On("POST", "api/empires/{empire}/chat/messages", AddMessage);
    routes.On("PUT", "api/player/inbox/empireInvite/{item}", AnswerInvite);
}

SavedEmpire* EmpireOf(World& world, const SavedPlayer& player) {
    for (SavedEmpire& empire : world.Empires()) {
        const SavedMember* member = FindMember(empire, player.Id);
        if (member && IsActive(*member)) return &empire;
    }
    return nullptr;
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
    for (size_t i = 3; i < players.size(); ++i)
        empire.Members.push_back({players[i].Id, u32(i == 3 ? Rank::Emperor : Rank::Lord), world.Now()});
    for (size_t i = 0; i < 45; ++i)
        Say(empire, players[3 + i % (players.size() - 3)], lines[i % std::size(lines)],
            world.Now() - TimeSpan::FromMinutes(double(7 * (45 - i))));
    BeginCity(world, empire);
    return empire;
}

void ControlEmpires(World& world, SavedPlayer& player, const Arguments& wishes) {
    if (SavedEmpire* empire = FindEmpire(world, ValueOf(wishes, "join"))) Join(world, *empire, player);
    if (const auto rank = Palvo::Parse<Rank>(ValueOf(wishes, "rank")))
        if (SavedEmpire* empire = EmpireOf(world, player)) FindMember(*empire, player.Id)->Rank = u32(*rank);
    if (const std::string text = ValueOf(wishes, "say"); !text.empty())
        if (SavedEmpire* empire = EmpireOf(world, player)) Say(*empire, player, text, world.Now());
}

} // namespace LocalServer

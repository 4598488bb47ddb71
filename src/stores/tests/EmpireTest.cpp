#include "stores/empire/EmpireServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/empire/EmpireEvents.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/player/Player.h"
#include "foundation/contracts/ApiExceptions.h"
#include "stores/empire/EmpireExceptions.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/tests/FakePlayerProfile.h"
#include "stores/tests/StoreFixture.h"

namespace Palvo {
namespace {

Ref<EmpireMember> Member(const std::string& name, int32_t crowns = 0) {
    const auto member = std::make_shared<EmpireMember>();
    member->UserName = name;
    member->TotalCrowns = crowns;
    return member;
}

struct EmpireTest : StoreFixture {
    IApiClientEmpires Empires;
    FakePlayerProfile Profile;
    EmpireServiceBridge Service{Empires, Api, Profile, Timers, Logout};
    PlayerRetrieve Player;
    std::string Heard;

    EmpireTest() {
        Player.PlayerEmpireInfo = std::make_shared<PlayerEmpireInfo>();
        Api.Get = [this] { return Answered(Player); };
        Service.OnPlayerEmpireIdChanged.Subscribe(
            nullptr, [this](const std::string& id) { Heard += "id:" + id + " "; });
        Service.OnActiveEventUpdated.Subscribe(nullptr, [this](const Ref<EventDetails>& event) {
            Heard += "event:" + (event ? event->EventId : "none") + " ";
        });
        Service.OnActiveRevoltUpdated.Subscribe(nullptr, [this](const Ref<RevoltDetails>& revolt) {
            Heard += revolt ? "revolt " : "no-revolt ";
        });
    }
    std::string TakeHeard() { return std::exchange(Heard, ""); }
    void Belong(const std::string& empireId) {
        Player.PlayerEmpireInfo->EmpireId = empireId;
        Service.Setup(*Player.PlayerEmpireInfo);
    }
    static Ref<Empire> Home(std::vector<Ref<EmpireMember>> members) {
        const auto empire = std::make_shared<Empire>();
        empire->EmpireId = "home";
        empire->Name = "Hill";
        empire->ActiveMembers = std::move(members);
        return empire;
    }
    Ref<IEmpireServiceEntry> Entry(const EmpireRetrieve& standing) {
        Empires.Get = [&](const std::string&) { return Answered(standing); };
        return Service.GetEmpire("home").Value();
    }
};

TEST_F(EmpireTest, KnowsThePlayersEmpire) {
    const auto id = Service.GetPlayerEmpireId();
    Belong("");
    EXPECT_EQ(id.Value(), "");
    Belong("  ");
    EXPECT_FALSE(Service.IsPlayerInEmpire().Value());
    Belong("home");
    Belong("home");
    EXPECT_TRUE(Service.IsPlayerInEmpire().Value());
    EXPECT_EQ(TakeHeard(), "id:   id:home ");

    Empires.Get = [](const std::string&) { return Answered(EmpireRetrieve()); };
    EXPECT_EQ(Complaint(Service.GetEmpire("gone")), "Empire with id \"gone\" does not exist!");
    Empires.Post = [](const CreateEmpireArgs&) { return Promise<Ref<Empire>>::Resolved(nullptr); };
    EXPECT_TRUE(Service.CreateEmpire({}).IsRejected());
    EXPECT_EQ(Service.GetPlayerEmpireId().Value(), "home");
    Empires.Post = [](const CreateEmpireArgs&) { return Promise<Ref<Empire>>::Resolved(Home({})); };
    Belong("");
    EXPECT_EQ(Service.CreateEmpire({}).Value()->PlayerRank(), EmpireRankTypeEnum::Emperor);
    EXPECT_EQ(TakeHeard(), "id: id:home no-revolt ");
}

TEST_F(EmpireTest, BringsAnEmpireUpToDateInPlace) {
    Belong("home");
    const auto first = Home({Member("Alice", 1), Member("Bob")});
    first->EmpireRankCapacities = {{EmpireRankTypeEnum::King, 2}, {EmpireRankTypeEnum::Lord, 5}};
    const auto revolt = std::make_shared<RevoltDetails>();
    const auto entry = Entry({.Empire = first, .ActiveRevolt = revolt});
    const auto& members = entry->ActiveMembers();
    const Ref<EmpireMember> alice = members[0];
    TakeHeard();

    const auto answer = Home({Member("Cleo"), Member("alice", 9)});
    answer->EmpireRankCapacities = {{EmpireRankTypeEnum::Lord, 7}};
    Empires.PendingMembers.Post.Of<1>() = [&](const std::string&, const std::string&) {
        return Promise<Ref<Empire>>::Resolved(answer);
    };
    entry->SendInvite("Dora");
    ASSERT_EQ(members.size(), 2u);
    EXPECT_EQ(members[0], alice);
    EXPECT_EQ(alice->TotalCrowns, 9);
    EXPECT_EQ(members[1]->UserName, "Cleo");
    EXPECT_EQ(entry->EmpireRankCapacities(),
              (OrderedMap<EmpireRankTypeEnum, uint32_t>{{EmpireRankTypeEnum::King, 2},
                                                        {EmpireRankTypeEnum::Lord, 7}}));
    // An answer that cannot tell of the revolt ends none.
    EXPECT_EQ(entry->ActiveRevolt(), revolt);
    EXPECT_EQ(TakeHeard(), "");

    Empires.PendingMembers.Post.Of<1>() = [](const std::string&, const std::string&) {
        return Promise<Ref<Empire>>::Resolved(nullptr);
    };
    entry->SendInvite("Dora");
    EXPECT_EQ(entry->EmpireId(), "home");
    EXPECT_TRUE(members.empty());
    const auto refused = entry->Donate(10);
    EXPECT_THROW(std::rethrow_exception(refused.Failure()), EmpireDoesNotExistException);
    refused.Catch(nullptr, [](const std::exception&) {});
}

TEST_F(EmpireTest, FollowsThePlayerInAndOut) {
    Belong("");
    auto entry = Entry({.Empire = Home({Member("Bob")})});
    EXPECT_EQ(TakeHeard(), "");
    Player.PlayerEmpireInfo->EmpireId = "home";
    Empires.PendingMembers.Post.Of<0>() = [](const std::string&) {
        return Answered(EmpireRetrieve{.Empire = Home({Member("Bob"), Member("Ada")}),
                                       .PlayerRank = EmpireRankTypeEnum::Lord});
    };
    entry->RequestToJoin();
    EXPECT_TRUE(entry->IsPlayerInEmpire());
    EXPECT_EQ(TakeHeard(), "id:home ");

    Player.PlayerEmpireInfo->EmpireId = "";
    Empires.Members.Delete = [](const std::string&, const std::string&) {
        return Promise<Ref<Empire>>::Resolved(Home({Member("Ada")}));
    };
    entry->RemoveMember("Bob");
    EXPECT_TRUE(entry->IsPlayerInEmpire());
    entry->RemoveMember("ADA");
    EXPECT_FALSE(entry->IsPlayerInEmpire());
    EXPECT_EQ(Service.GetPlayerEmpireId().Value(), "");

    // The player has come to belong to another one.
    Player.PlayerEmpireInfo->EmpireId = "abroad";
    EmpireRetrieve standing{.Empire = Home({Member("Bob")})};
    Empires.Get = [&](const std::string&) { return Answered(standing); };
    Empires.PendingMembers.Post.Of<0>() = [](const std::string&) {
        return Promise<Ref<EmpireRetrieve>>::Rejected(
            ApiResponseException(ErrorTypeEnum::JoiningEmpireWhileInAnotherEmpireException));
    };
    EXPECT_TRUE(entry->RequestToJoin().IsRejected());
    EXPECT_EQ(Service.GetPlayerEmpireId().Value(), "abroad");
}

// Each time the server does what it is told, and its answer gets lost.
TEST_F(EmpireTest, KnowsWhatWasDoneWhenNoAnswerComes) {
    Belong("");
    EmpireRetrieve standing{.Empire = Home({Member("Ada")})};
    Empires.Get = [&](const std::string&) { return Answered(standing); };
    Empires.Post = [&](const CreateEmpireArgs& args) {
        if (args.EmpireName == "Hill") Player.PlayerEmpireInfo->EmpireId = "home";
        return Promise<Ref<Empire>>::Rejected(HTTPErrorException(0, "No answer"));
    };
    EXPECT_EQ(Complaint(Service.CreateEmpire({.EmpireName = "Dale"})), "No answer");
    EXPECT_EQ(Service.CreateEmpire({.EmpireName = "Hill"}).Value()->EmpireId(), "home");

    Player.PlayerEmpireInfo->EmpireId = "";
    Service.Setup();
    const auto entry = Service.GetEmpire("home").Value();
    const auto lose = [](const std::string&) {
        return Promise<Ref<EmpireRetrieve>>::Rejected(HTTPErrorException(0, "No answer"));
    };
    Empires.PendingMembers.Post.Of<0>() = lose;
    Empires.PendingMembers.Invite.Put = lose;
    EXPECT_EQ(Complaint(entry->RequestToJoin()), "No answer");
    // An empire that keeps newcomers waiting, and a player whom it has invited.
    standing.PlayerRank = EmpireRankTypeEnum::PendingRequest;
    EXPECT_EQ(Complaint(entry->RequestToJoin()), "resolved");
    standing.PlayerRank = EmpireRankTypeEnum::PendingInvite;
    EXPECT_EQ(Complaint(entry->AcceptInvite()), "No answer");
    standing.PlayerRank = EmpireRankTypeEnum::Lord;
    EXPECT_EQ(Complaint(entry->AcceptInvite()), "resolved");
    EXPECT_TRUE(entry->IsPlayerInEmpire());

    Empires.Members.Delete = [](const std::string&, const std::string&) {
        return Promise<Ref<Empire>>::Rejected(HTTPErrorException(0, "No answer"));
    };
    EXPECT_EQ(Complaint(entry->RemoveMember("Ada")), "No answer");
    EXPECT_TRUE(entry->IsPlayerInEmpire());
    standing.Empire = Home({});
    EXPECT_EQ(Complaint(entry->RemoveMember("Ada")), "resolved");
    EXPECT_FALSE(entry->IsPlayerInEmpire());
}

// The letter is gone with the first answer: asked again, the server knows nothing of it.
TEST_F(EmpireTest, KnowsWhereAnInvitationHasLed) {
    Belong("");
    Player.PlayerEmpireInfo->EmpireId = "home";
    bool isLost = true;
    Api.Inbox.EmpireInvite.Put = [&](const std::string&, bool) {
        if (std::exchange(isLost, false)) return Promise<>::Rejected(HTTPErrorException(502, "No answer"));
        return Promise<>::Rejected(
            ApiResponseException(ErrorTypeEnum::NotificationDataDocumentNotFoundException));
    };
    Api.Inbox.Delete = [&](const std::string& id) { return Heard += id, Answered(RemoveFromInboxData()); };
    EXPECT_EQ(Complaint(Service.AnswerInvite("letter", true)), "resolved");
    EXPECT_EQ(TakeHeard(), "id:home letter"); // thrown away
    EXPECT_TRUE(Service.IsPlayerInEmpire().Value());
    EXPECT_TRUE(Service.AnswerInvite("letter", true).IsRejected()); // there is no other empire to be in
    EXPECT_EQ(Complaint(Service.AnswerInvite("letter", false)), "resolved");
}

TEST_F(EmpireTest, KnowsWhatBecameOfDonationsAndPrizes) {
    Belong("home");
    const auto event = std::make_shared<EventDetails>();
    event->EventId = "feast";
    event->Participants = {{.IsPlayer = true}};
    event->EventPrizes = {{1, {{2, {.Resources = {{ResourceItemTypeEnum::Rune, 5}}}}}}};
    EmpireRetrieve standing{.Empire = Home({}), .IsPrizeClaimable = true, .ActiveEvent = event};
    const auto entry = Entry(standing);
    Empires.Get = [&](const std::string&) { return Answered(standing); };
    int given = 10; // before the connection breaks
    Empires.Events.Donate.Put = [&](const std::string&, const std::string&, int32_t) {
        standing.ActiveEvent = std::make_shared<EventDetails>(*standing.ActiveEvent);
        standing.ActiveEvent->Participants[0].TotalDonationAmount += given;
        return Promise<Ref<EmpireEventDonationRetrieve>>::Rejected(HTTPErrorException(0, "No answer"));
    };
    EXPECT_EQ(Complaint(entry->Donate(10)), "resolved");
    given = 0;
    EXPECT_EQ(Complaint(entry->Donate(10)), "No answer");

    // Each visit to a page gets the empire anew, but nothing is given twice.
    const Promise<Ref<EmpireEventDonationRetrieve>> late;
    int gifts = 0;
    Empires.Events.Donate.Put = [&](const std::string&, const std::string&, int32_t) {
        return ++gifts, late;
    };
    entry->Donate(10);
    EXPECT_TRUE(Service.TokenGifts.Has("feast"));
    EXPECT_TRUE(IsStillUnderWay(Service.GetEmpire("home").Value()->Donate(10).Failure()));
    EXPECT_EQ(gifts, 1);
    late.Resolve(std::make_shared<EmpireEventDonationRetrieve>(true));
    EXPECT_FALSE(Service.TokenGifts.HasAny());

    Empires.Events.CollectEventTierReward.Put = [](auto...) {
        return Promise<Ref<ClaimEventPrize>>::Rejected(HTTPErrorException(0, "No answer"));
    };
    EXPECT_EQ(Complaint(entry->CollectEventTierReward("feast", "1", "2")), "No answer");
    standing.IsPrizeClaimable = false;
    const auto prize = entry->CollectEventTierReward("feast", "1", "2");
    EXPECT_EQ(prize.Value()->PrizeRewardsCollected->Resources[0].ResourceValue, 5);

    // Who joined too late gets none, whatever the refusal looks like.
    Empires.Events.CollectEventTierReward.Put = [](auto...) {
        return Promise<Ref<ClaimEventPrize>>::Rejected(
            ApiResponseException(ErrorTypeEnum::InvalidRequestException));
    };
    const auto latecomers = Service.GetEmpire("home").Value();
    EXPECT_TRUE(latecomers->CollectEventTierReward("feast", "1", "2").IsRejected());
}

TEST_F(EmpireTest, TellsOfEventsOfThePlayersEmpireAlone) {
    Belong("home");
    const auto event = std::make_shared<EventDetails>();
    event->EventId = "war";
    Entry({.Empire = Home({}), .ActiveEvent = event});
    EXPECT_EQ(TakeHeard(), "id:home event:war no-revolt ");
    const auto foreign = Home({});
    foreign->EmpireId = "abroad";
    const auto entry = Entry({.Empire = foreign, .ActiveEvent = event});
    EXPECT_EQ(TakeHeard(), "");

    Empires.Revolt.Put = [](const std::string&, bool) {
        return Promise<Ref<EmpireRevoltResponse>>::Rejected(Error("offline"));
    };
    EXPECT_EQ(Complaint(entry->RevoltVote(true)), "offline");
}

} // namespace
} // namespace Palvo

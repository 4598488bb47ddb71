#include "world/PlainAnswers.h"

#include "protocol/MessageJson.h"
#include "protocol/Schema.h"
#include "protocol/Serializer.h"

namespace LocalServer {
namespace {

struct PlainAnswer {
    const char* Method;
    const char* Pattern;
    const char* Message; // one that is no message is JSON
};

const PlainAnswer answers[] = {
    {"POST", "analytics/v0/events", "EmptyBody"},
    {"GET", "health", "BackendHealth"},
    {"POST", "api/log", "LogProtoResponse"},
    {"POST", "api/log/attributions", "TrackAttributionsProtoResponse"},
    {"GET", "api/empires/{empireId}/summoningTree/LEDGER", "EmpireSummoningLedgerRetrieveProtoResponse"},
    {"GET", "leaderboard.json", "LeaderboardDto"},
    {"HEAD", "leaderboard.json", "EmptyBody"},
    {"GET", "empire-leaderboard.json", "EmpireLeaderboardDto"},
    {"HEAD", "empire-leaderboard.json", "EmptyBody"},
    {"GET", "seasonal-leaderboard.json", "SeasonalLeaderboardDto"},
    {"HEAD", "seasonal-leaderboard.json", "EmptyBody"},
    {"GET", "territory-wars-leaderboard.json", "TerritoryWarsLeaderboardDto"},
    {"HEAD", "territory-wars-leaderboard.json", "EmptyBody"},
    {"PUT", "api/player/inbox/merchantEvent/{itemId}", "CollectMerchantEventRewardProtoResponse"},
    {"PUT", "api/player/inbox/rewards/{itemId}", "CollectInboxRewardProtoResponse"},
    {"PUT", "api/player/referral", "CompleteReferralProtoResponse"},
    {"PUT", "api/player/profile/avatar/{newAvatar}", "PlayerUpdateProtoResponse"},
    {"PUT", "api/player/banners/showAt", "UpdateBannerShownProtoResponse"},
};

Response Answer(const std::string& name) {
    const Palvo::Communication::MessageSchema* schema = Palvo::Serializer::Find(name);
    if (!schema) return Response::Json("{}");
    const std::shared_ptr<void> message = schema->Make();
    if (schema->Find("Success"))
        Palvo::Communication::FromJson(*schema, message.get(), R"({"Success": true})");
    return {200, Palvo::Serializer::Write(*schema, message.get()), "application/protobuf", {}};
}

} // namespace

void AddPlainAnswers(Router& router, Faults& faults, World& world) {
    for (const PlainAnswer& answer : answers)
        router.On(answer.Method, answer.Pattern,
                  [&faults, &world, name = std::string(answer.Message)](const Request& request) -> Response {
                      if (const auto status = faults.Refusal(request.Path))
                          return {*status, "", "text/plain", {}};
                      if (request.Path.starts_with("api/") && !world.FindByToken(request.BearerToken()))
                          return {401, "", "text/plain", {}};
                      return Answer(name);
                  });
}

} // namespace LocalServer

#include "world/PlayerRoutes.h"

#include "player/Objectives.h"
#include "player/Rewards.h"
#include "protocol/Responses.h"
#include "social/Leaderboards.h"
#include "social/Notifications.h"

namespace LocalServer {
namespace {

using Palvo::Communication::FieldSchema;
using Palvo::Communication::MessageSchema;
using Text = std::optional<std::string>;

// Sets a field that many answers have, all of the same type.
template <class T> void Set(const MessageSchema& schema, void* message, std::string_view field, T value) {
    if (const FieldSchema* found = schema.Find(field))
        *reinterpret_cast<T*>(static_cast<char*>(message) + found->Offset) = std::move(value);
}

// What every answer carries beside its own result.
void FillHeader(const MessageSchema& schema, void* answer, const Call& call) {
    const SavedPlayer& player = call.Player;
    Set(schema, answer, "Success", true);
    Set(schema, answer, "CorrelationId", Text("local"));
    Set(schema, answer, "UpdatedPlayerInventory", ResourcesOf(player));
    Set(schema, answer, "InventoryQueue", RoomToCome(player, call.Now));
    Set(schema, answer, "UpdatedInventoryItems", player.Items);
    Set(schema, answer, "AlertIcons", player.Badges);
    Set(schema, answer, "PendingPushNotifications", HasNewsToAskFor(player));
    Set(schema, answer, "InventoryEtag", Text(InventoryTag(player)));
    Set(schema, answer, "AvailableTroopUnits", player.AvailableTroops);
    Set(schema, answer, "TrainingTroopUnits", player.TrainingTroops);
    if (schema.Find("Banners")) Set(schema, answer, "Banners", TakeBanners(call));
}

Response Written(const MessageSchema& schema, const void* answer) {
    return {200, Serializer::Write(schema, answer), "application/protobuf", {}};
}

Response Refuse(const MessageSchema& schema, ErrorTypeEnum type, const std::string& details) {
    const std::shared_ptr<void> answer = schema.Make();
    Set(schema, answer.get(), "ErrorType", u32(type));
    Set(schema, answer.get(), "ErrorDetails", Text(details));
    Set(schema, answer.get(), "CorrelationId", Text("local"));
    return Written(schema, answer.get());
}

} // namespace

std::vector<ResourceProto> ResourcesOf(const SavedPlayer& player) {
    std::vector<ResourceProto> resources;
    for (const TransactionProto& resource : player.Resources)
        resources.push_back({resource.ResourceType, resource.ResourceValue, resource.MaxCapacityValue});
    return resources;
}

std::string InventoryTag(const SavedPlayer& player) {
    return "\"" + std::to_string(player.InventoryVersion) + "\"";
}

void PlayerRoutes::OnSignedIn(const char* method, const char* pattern,
                              std::function<Response(Call&)> answer) {
    _router.On(method, pattern, [this, answer = std::move(answer)](const Request& request) -> Response {
        if (const auto status = _faults.Refusal(request.Path)) return {*status, "", "text/plain", {}};
        SavedPlayer* player = _world.FindByToken(request.BearerToken());
        if (!player) return {401, "", "text/plain", {}};
        Call call{_world, *player, request, _world.Now()};
        const Response response = answer(call);
        if (_faults.IsOverloaded) return {200, "<html>Too many players</html>", "text/html", {}};
        if (const auto status = _faults.AnswerOfGateway(request.Path)) return {*status, "", "text/plain", {}};
        return response;
    });
}

void PlayerRoutes::Add(const char* method, const char* pattern, const MessageSchema& schema,
                       std::function<void(Call&, void*)> answer) {
    OnSignedIn(method, pattern, [=, this, &schema](Call& call) -> Response {
        if (_faults.Unreadable) return {200, "<html>Welcome to the hotel</html>", "text/html", {}};
        SavedPlayer& player = call.Player;
        EndSeason(call.Game);
        CatchUp(player, call.Now);
        const SavedPlayer before = player;
        try {
            std::shared_ptr<void> message = schema.Make();
            answer(call, message.get());
            if (call.From.Method != "GET" && _faults.IsBare(call.From.Path)) message = schema.Make();
            CatchUp(player, call.Now);
            SettleResearches(player, call.Now);
            SettleReach(player, call.Now);
            SettleQuests(player, call.Now);
            if (call.From.Method != "GET") {
                ++player.InventoryVersion;
                _world.Save();
                _faults.Sent.NoteDone(call.From);
            }
            CountObjectivePoints(call);
            FillHeader(schema, message.get(), call);
            Set(schema, message.get(), "UpdatedAchievements", GrownObjectives(before, player, call.Now));
            const int32_t had = AmountOf(before, ItemTypeEnum::Rune);
            const int32_t has = AmountOf(player, ItemTypeEnum::Rune);
            if (had != has)
                _world.Tell(player.NickName + " had " + std::to_string(had) + " runes and has " +
                            std::to_string(has));
            Response response = Written(schema, message.get());
            const auto tag = _tags.find(pattern);
            if (tag != _tags.end() && call.From.Method == "GET") tag->second(call, response);
            return response;
        } catch (const Refusal& refusal) {
            player = before;
            return Refuse(schema, refusal.Type, refusal.what());
        } catch (const ProtocolError& error) {
            return {400, error.what(), "text/plain", {}};
        } catch (const std::exception&) {
            player = before;
            throw;
        }
    });
}

void PlayerRoutes::OnTag(const char* pattern, const char* header, std::string (*tag)(const Call&)) {
    const auto& add = _tags[pattern] = [header, tag](const Call& call, Response& response) {
        response.Headers[header] = tag(call);
    };
    OnSignedIn("HEAD", pattern, [&add](Call& call) {
        Response response{200, "", "application/protobuf", {}};
        add(call, response);
        return response;
    });
}

void PlayerRoutes::OnSignIn(const char* pattern, std::string (*token)(const Request&)) {
    _router.On("POST", pattern, [this, token](const Request& request) -> Response {
        if (const auto status = _faults.Refusal(request.Path)) return {*status, "", "text/plain", {}};
        GenerateJwtFromFbProtoResponse answer;
        SavedPlayer* player = _world.FindPlayer(token(request));
        if (!player || player->IsNpc)
            return Refuse(answer.Schema, ErrorTypeEnum::PlayerIdNotFoundException,
                          "Nobody signs in with this token");
        const SavedSession& session = _world.SignIn(*player);
        answer.Success = true;
        answer.Jwt = session.Jwt;
        answer.RefreshToken = session.RefreshToken;
        return Written(answer.Schema, &answer);
    });
}

Response PlayerRoutes::Refresh(const Request& request) {
    if (const auto status = _faults.Refusal(request.Path)) return {*status, "", "text/plain", {}};
    const auto body = Serializer::Deserialize<GenerateJwtFromRefreshTokenProtoRequest>(request.Body);
    for (SavedPlayer& player : _world.Players()) {
        const bool isTheirs = std::ranges::any_of(player.Sessions, [&](const SavedSession& session) {
            return session.Jwt == body.Jwt && session.RefreshToken == body.RefreshToken;
        });
        if (!isTheirs) continue;
        SavedSession& next = _world.SignIn(player);
        next.Replaces = body.Jwt.value_or(""); // which works until the answer has arrived
        GenerateJwtFromRefreshTokenProtoResponse answer;
        answer.Success = true;
        answer.Jwt = next.Jwt;
        answer.RefreshToken = next.RefreshToken;
        return Written(answer.Schema, &answer);
    }
    return {401, "", "text/plain", {}};
}

} // namespace LocalServer

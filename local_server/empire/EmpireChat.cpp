#include "empire/EmpireRules.h"
#include "empire/Empires.h"
#include "social/Friends.h"

#include <algorithm>

namespace LocalServer {
namespace {

using Messages = std::vector<ChatMessageItemProto>;

constexpr size_t MessagesInPage = 20;
constexpr size_t LongestMessage = 500;

void Add(Messages& messages, ChatMessageItemProto message) {
    message.Id = messages.empty() ? 1 : messages.back().Id + 1;
    messages.push_back(std::move(message));
}

// The newest ones, and whether there are others.
std::pair<Messages, bool> Top(const Messages& messages) {
    const size_t count = std::min(messages.size(), MessagesInPage);
    return {Messages(messages.end() - ptrdiff_t(count), messages.end()), count == messages.size()};
}

SavedEmpire& ChatIn(const Call& call) {
    SavedEmpire& empire = EmpireIn(call);
    if (EmpireOf(call.Game, call.Player) != &empire)
        throw Refusal(ErrorTypeEnum::RetrievingMessagesWithoutValidPermissionFromEmpireException);
    return empire;
}

void RetrieveTop(Call& call, TopEmpireChatMessagesRetrieveProtoResponse& response) {
    const SavedEmpire& empire = ChatIn(call);
    if (!empire.Messages.empty()) response.TopMessageId = empire.Messages.back().Id;
    if (!empire.Reports.empty()) response.TopScoutMessageId = empire.Reports.back().Id;
    if (ValueOf(call.From.Query, "includeMessages") != "True") return;
    std::tie(response.TopMessages, response.IsAllMessagesLoaded) = Top(empire.Messages);
    std::tie(response.TopScoutMessages, response.IsAllScoutMessagesLoaded) = Top(empire.Reports);
    response.IsSummoningLedgerFullyLoaded = true;
}

// Those that the request names, and whether there are none before them.
bool Retrieve(const Call& call, const Messages& messages, Messages& found) {
    const auto number = [&](const char* name) { return std::atoi(ValueOf(call.From.Query, name).c_str()); };
    const i32 first = number("start"), last = number("end");
    for (const ChatMessageItemProto& message : messages)
        if (message.Id >= first && message.Id <= last) found.push_back(message);
    return messages.empty() || first <= messages.front().Id;
}

void RetrieveMessages(Call& call, EmpireChatMessagesRetrieveProtoResponse& response) {
    response.IsAllMessagesLoaded = Retrieve(call, ChatIn(call).Messages, response.ChatMessages);
}

void RetrieveReports(Call& call, EmpireScoutMessagesRetrieveProtoResponse& response) {
    response.IsAllMessagesLoaded = Retrieve(call, ChatIn(call).Reports, response.ScoutMessages);
}

void AddMessage(Call& call, AddEmpireChatMessageProtoResponse& response) {
    const std::string text = call.Body<AddEmpireChatMessageProtoRequest>().Message.value_or("");
    if (text.empty() || LettersIn(text) > LongestMessage)
        throw Refusal(ErrorTypeEnum::AddingRejectedMessageToChatException);
    SavedEmpire& empire = ChatIn(call);
    Say(empire, call.Player, text, call.Now);
    response.CreatedMessage = empire.Messages.back();
}

} // namespace

void AddChatRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/empires/{empire}/chat/messages/top", RetrieveTop);
    routes.On("GET", "api/empires/{empire}/chat/messages", RetrieveMessages);
    routes.On("POST", "api/empires/{empire}/chat/messages", AddMessage);
    routes.On("GET", "api/empires/{empire}/scout/messages", RetrieveReports);
}

void Say(SavedEmpire& empire, const SavedPlayer& player, const std::string& text, DateTime now, bool isBot) {
    ChatMessageItemProto message;
    message.Username = player.NickName;
    message.Avatar = player.Avatar;
    message.Message = text;
    message.SentAt = now;
    message.IsBot = isBot;
    Add(empire.Messages, message);
}

void Report(SavedEmpire& empire, std::string text, const std::string& about, DateTime now) {
    if (const size_t place = text.find("{0}"); place != text.npos) text.replace(place, 3, about);
    ChatMessageItemProto message;
    message.Username = "Scouts";
    message.Avatar = 1;
    message.Message = text;
    message.SentAt = now;
    message.IsBot = true;
    Add(empire.Reports, message);
}

void ControlChat(World& world, SavedPlayer& player, SavedEmpire& empire, const Arguments& wishes) {
    const std::string text = ValueOf(wishes, "say");
    const int times = std::max(1, std::atoi(ValueOf(wishes, "times").c_str()));
    const int bots = std::atoi(ValueOf(wishes, "bots").c_str());
    for (int i = 1; i <= times && !text.empty(); ++i)
        Say(empire, player, times > 1 ? text + " " + std::to_string(i) : text, world.Now(),
            bots > 0 && i % bots == 0);
    if (const std::string report = ValueOf(wishes, "report"); !report.empty())
        Report(empire, report, player.NickName, world.Now());
}

} // namespace LocalServer

#include "stores/empire/EmpireChatServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientPlayer.h"
#include "api/records/empire/Chat.h"
#include "api/records/empire/Empire.h"
#include "api/records/player/Player.h"
#include "foundation/StringExtensions.h"
#include "foundation/contracts/ClientExceptions.h"
#include "stores/empire/IEmpireService.h"
#include "stores/player/IPlayerProfile.h"

namespace Palvo {
namespace {

// The ledger's pages use other names for the same things.
auto& MessagesOf(auto& page) {
    if constexpr (requires { page.SummoningMessages; })
        return page.SummoningMessages;
    else
        return page.ChatMessages;
}
auto& IsAllLoadedOf(auto& page) {
    if constexpr (requires { page.IsLedgerFullyLoaded; })
        return page.IsLedgerFullyLoaded;
    else
        return page.IsAllMessagesLoaded;
}

} // namespace

EmpireChatServiceBridge::EmpireChatServiceBridge(IApiClientEmpires& api, IApiClientPlayer& playerApi,
                                                 IEmpireService& empireService, IPlayerProfile& playerProfile,
                                                 PromiseTimerRunner& timers, LogoutSignal& logoutSignal)
    : Store(timers), _api(api), _playerApi(playerApi), _empireService(empireService),
      _playerProfile(playerProfile) {
    ForgetSetupAfter(logoutSignal);
}

Promise<> EmpireChatServiceBridge::Setup() {
    return Reload([this] { return _playerApi.Get(); },
                  [this](const Ref<PlayerRetrieve>& player) { Setup(*player->PlayerEmpireInfo); })
        .Then(this, [this] { return WhenSetup([] {}); });
}

Promise<> EmpireChatServiceBridge::Setup(const PlayerEmpireInfo& playerEmpireInfo) {
    auto& changed = _empireService.OnPlayerEmpireIdChanged;
    if (!changed.IsSubscribed(this, &EmpireChatServiceBridge::OnPlayerEmpireIdChanged))
        changed.Subscribe(this, &EmpireChatServiceBridge::OnPlayerEmpireIdChanged);

    if (playerEmpireInfo.EmpireId != _empireId) {
        // Nothing of another empire may show, not even when it comes late.
        ForgetSetup();
        ForgetMessages();
        _empireId = playerEmpireInfo.EmpireId;
    }
    if (StringExtensions::IsBlank(_empireId) || !playerEmpireInfo.IsEmpireChatViewable) {
        ForgetMessages();
        FinishSetup();
        return Promise<>::Resolved();
    }
    return Reload([this] { return _api.Chat.Messages.Top.Get(_empireId, true); },
                  [this](const Ref<TopChatMessagesRetrieve>& top) {
                      ForgetMessages();
                      UseTop(*top);
                      FinishSetup();
                  })
        // Questions are answered all the same: each fetches what it needs.
        .Catch(this, [this](const std::exception&) { MakeDo(); });
}

void EmpireChatServiceBridge::OnPlayerEmpireIdChanged(const std::string& newEmpireId) {
    PlayerEmpireInfo info;
    info.EmpireId = newEmpireId;
    info.IsEmpireChatViewable = true;
    Setup(info);
}

void EmpireChatServiceBridge::ForgetMessages() {
    ++_setups;
    for (Stream* stream : {&_chat, &_scouts, &_ledger}) stream->Messages.clear();
}

template <class Page> void EmpireChatServiceBridge::Keep(Stream& stream, const Page& page) {
    stream.IsAllLoaded = IsAllLoadedOf(page);
    for (const Ref<ChatMessageItem>& message : MessagesOf(page))
        if (&stream != &_chat || !message->IsBot) stream.Messages[message->Id] = message;
}

void EmpireChatServiceBridge::UseTop(const TopChatMessagesRetrieve& top) {
    _chat.TopId = top.TopMessageId;
    _scouts.TopId = top.TopScoutMessageId;
    _ledger.TopId = top.TopSummoningLedgerMessageId;
    if (top.ChatMessagesRetrieve) Keep(_chat, *top.ChatMessagesRetrieve);
    if (top.ScoutMessagesRetrieve) Keep(_scouts, *top.ScoutMessagesRetrieve);
    if (top.SummoningLedgerMessagesRetrieve) Keep(_ledger, *top.SummoningLedgerMessagesRetrieve);
}

template <class F> auto EmpireChatServiceBridge::InEmpire(F answer) {
    return WhenSetup([this, answer = std::move(answer)] {
        if (StringExtensions::IsBlank(_empireId)) throw NotInEmpireException();
        return answer();
    });
}

Promise<std::vector<int32_t>> EmpireChatServiceBridge::GetMessageIds() { return IdsOf(_chat); }
Promise<std::vector<int32_t>> EmpireChatServiceBridge::GetScoutMessageIds() { return IdsOf(_scouts); }
Promise<std::vector<int32_t>> EmpireChatServiceBridge::GetSummoningTreeLedgerMessageIds() {
    return IdsOf(_ledger);
}

Promise<std::vector<int32_t>> EmpireChatServiceBridge::IdsOf(const Stream& stream) {
    return InEmpire([&stream] {
        std::vector<int32_t> ids;
        for (const auto& [id, message] : stream.Messages) ids.push_back(id);
        if (ids.empty()) ids.push_back(stream.TopId);
        return ids;
    });
}

template <class Page, class Request>
Promise<Ref<Page>> EmpireChatServiceBridge::GetPage(Stream& stream, int32_t startId, int32_t endId,
                                                    Request request) {
    return InEmpire([=, this, &stream] {
        const auto page = std::make_shared<Page>();
        IsAllLoadedOf(*page) = stream.IsAllLoaded;
        int64_t id = startId;
        for (; id <= endId; ++id) {
            const auto known = stream.Messages.find(int32_t(id));
            if (known == stream.Messages.end()) break;
            MessagesOf(*page).push_back(known->second);
        }
        if (id > endId) return Promise<Ref<Page>>::Resolved(page);
        // All from the first unknown one on.
        return request(int32_t(id)).Then(this, [=, this, &stream, setup = _setups](const Ref<Page>& rest) {
            if (setup == _setups) Keep(stream, *rest);
            IsAllLoadedOf(*page) = IsAllLoadedOf(*rest);
            auto& messages = MessagesOf(*page);
            messages.insert(messages.end(), MessagesOf(*rest).begin(), MessagesOf(*rest).end());
            return page;
        });
    });
}

Promise<Ref<ChatMessagesRetrieve>> EmpireChatServiceBridge::GetMessages(int32_t startId, int32_t endId) {
    return GetPage<ChatMessagesRetrieve>(_chat, startId, endId, [this, endId](int32_t firstId) {
        return _api.Chat.Messages.Get(_empireId, firstId, endId);
    });
}

Promise<Ref<ScoutMessagesRetrieve>> EmpireChatServiceBridge::GetScoutMessages(int32_t startId,
                                                                              int32_t endId) {
    return GetPage<ScoutMessagesRetrieve>(_scouts, startId, endId, [this, endId](int32_t firstId) {
        return _api.Chat.ScoutMessages.Get(_empireId, std::to_string(firstId), std::to_string(endId));
    });
}

Promise<Ref<EmpireSummoningLedgerRetrieve>> EmpireChatServiceBridge::GetSummoningTreeMessages(int32_t startId,
                                                                                              int32_t endId) {
    return GetPage<EmpireSummoningLedgerRetrieve>(_ledger, startId, endId, [this, endId](int32_t firstId) {
        return _api.ImperialCity.SummoningTree.Ledger.Get(_empireId, std::to_string(firstId),
                                                          std::to_string(endId));
    });
}

Promise<Ref<TopChatMessagesRetrieve>> EmpireChatServiceBridge::GetTopMessages(bool includeMessages) {
    return InEmpire([this, includeMessages] {
        return _api.Chat.Messages.Top.Get(_empireId, includeMessages)
            .Then(this, [this, setup = _setups](const Ref<TopChatMessagesRetrieve>& top) {
                if (setup == _setups) UseTop(*top);
                return top;
            });
    });
}

Promise<Ref<ChatMessageItem>> EmpireChatServiceBridge::AddNewMessage(const std::string& message) {
    const auto findLast = [this] {
        return InEmpire([this] {
            return _chat.Messages.empty() ? _chat.TopId
                                          : std::max(_chat.TopId, _chat.Messages.rbegin()->first);
        });
    };
    return _saying
        .RunNoting(
            this, message, findLast,
            [this, message](int32_t) { return _api.Chat.Messages.Post(_empireId, message); },
            [this, message](int32_t lastId) { return FindOwn(message, lastId); })
        .Then(this, [this, message, empire = _empireId](const Ref<ChatMessageItem>& added) {
            if (StringExtensions::IsBlank(added->Message)) added->Message = message;
            if (empire == _empireId) _chat.Messages[added->Id] = added;
            return added;
        });
}

Promise<std::optional<Ref<ChatMessageItem>>> EmpireChatServiceBridge::FindOwn(const std::string& message,
                                                                              int32_t lastId) {
    return _playerProfile.GetDisplayName().Then(this, [=, this](const std::string& player) {
        return GetTopMessages(true).Then(
            this, [=](const Ref<TopChatMessagesRetrieve>& top) -> std::optional<Ref<ChatMessageItem>> {
                if (top->ChatMessagesRetrieve)
                    for (const Ref<ChatMessageItem>& each : top->ChatMessagesRetrieve->ChatMessages)
                        if (each->Id > lastId && each->Message == message &&
                            StringExtensions::IsSameName(each->Username, player))
                            return each;
                return {};
            });
    });
}

} // namespace Palvo

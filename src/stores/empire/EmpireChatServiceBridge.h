#pragma once

#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/empire/IEmpireChatService.h"

#include <map>

namespace Palvo {

class IEmpireService;
class IPlayerProfile;
struct IApiClientEmpires;
struct IApiClientPlayer;

class EmpireChatServiceBridge final : public IEmpireChatService, private Store {
public:
    EmpireChatServiceBridge(IApiClientEmpires& api, IApiClientPlayer& playerApi,
                            IEmpireService& empireService, IPlayerProfile& playerProfile,
                            PromiseTimerRunner& timers, LogoutSignal& logoutSignal);

    Promise<> Setup() override;
    Promise<> Setup(const PlayerEmpireInfo& playerEmpireInfo) override;
    Promise<std::vector<int32_t>> GetMessageIds() override;
    Promise<std::vector<int32_t>> GetScoutMessageIds() override;
    Promise<std::vector<int32_t>> GetSummoningTreeLedgerMessageIds() override;
    Promise<Ref<ChatMessagesRetrieve>> GetMessages(int32_t startId, int32_t endId) override;
    Promise<Ref<TopChatMessagesRetrieve>> GetTopMessages(bool includeMessages) override;
    Promise<Ref<ChatMessageItem>> AddNewMessage(const std::string& message) override;
    Promise<Ref<ScoutMessagesRetrieve>> GetScoutMessages(int32_t startId, int32_t endId) override;
    Promise<Ref<EmpireSummoningLedgerRetrieve>> GetSummoningTreeMessages(int32_t startId,
                                                                         int32_t endId) override;

private:
    // One row of numbered messages, as far as it is known.
    struct Stream {
        std::map<int32_t, Ref<ChatMessageItem>> Messages;
        int32_t TopId = 0;
        bool IsAllLoaded = false; // the oldest is known
    };
    void OnPlayerEmpireIdChanged(const std::string& newEmpireId);
    void ForgetMessages();
    void UseTop(const TopChatMessagesRetrieve& top);
    // Keeps a page, unless the messages have been forgotten since it was asked for.
    template <class Page> void Keep(Stream& stream, const Page& page);
    // Everything but the set-up waits for it, and is for members of an empire.
    template <class F> auto InEmpire(F answer);
    // What the player has said since this message, if it was this.
    Promise<std::optional<Ref<ChatMessageItem>>> FindOwn(const std::string& message, int32_t lastId);
    Promise<std::vector<int32_t>> IdsOf(const Stream& stream);
    template <class Page, class Request>
    Promise<Ref<Page>> GetPage(Stream& stream, int32_t startId, int32_t endId, Request request);

    IApiClientEmpires& _api;
    IApiClientPlayer& _playerApi;
    IEmpireService& _empireService;
    IPlayerProfile& _playerProfile;
    PaidCommand<Ref<ChatMessageItem>> _saying;
    std::string _empireId;
    unsigned _setups = 0; // so that answers from before the last one are known
    Stream _chat, _scouts, _ledger;
};

} // namespace Palvo

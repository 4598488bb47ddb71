#pragma once

#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientPlayer.h"
#include "api/records/empire/Chat.h"
#include "api/records/empire/Empire.h"
#include "api/records/empire/EmpireEvents.h"
#include "api/records/player/Player.h"
#include "stores/StandIn.h"
#include "stores/empire/IEmpireChatService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"

namespace Palvo {

class EmpireStandIn final : public IEmpireService, private Store {
public:
    EmpireStandIn(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    Promise<> Setup() override {
        return Reload([this] { return _api.Get(); },
                      [this](const Ref<PlayerRetrieve>& player) { Setup(*player->PlayerEmpireInfo); });
    }
    void Setup(const PlayerEmpireInfo& playerEmpireInfo) override {
        _info = playerEmpireInfo;
        OnPlayerEmpireIdChanged.Raise(_info.EmpireId);
        FinishSetup();
    }
    Promise<std::vector<uint32_t>> GetAvailableEmpireBanners() override {
        return WhenSetup([this] { return _info.AvailableEmpireBanners; });
    }
    Promise<uint32_t> GetEmpireGhLevelRequired() override {
        return WhenSetup([this] { return _info.EmpireGhLevelRequired; });
    }
    Promise<bool> IsPlayerInEmpire() override {
        return WhenSetup([this] { return !_info.EmpireId.empty(); });
    }
    Promise<std::string> GetPlayerEmpireId() override {
        return WhenSetup([this] { return _info.EmpireId; });
    }
    Promise<Ref<EmpireRecommendationsRetrieve>> GetNotInEmpireInfo() override { return NotAvailable(); }
    Promise<std::vector<Ref<EmpireSearchItem>>> SearchEmpire(const std::string&) override {
        return NotAvailable();
    }
    Promise<Ref<IEmpireServiceEntry>> GetEmpire(const std::string&) override { return NotAvailable(); }
    Promise<Ref<IEmpireServiceEntry>> CreateEmpire(const CreateEmpireArgs&) override {
        return NotAvailable();
    }
    void NotifyActiveEventUpdated(const Ref<EventDetails>& activeEvent,
                                  const std::string& empireId) override {
        if (empireId == _info.EmpireId) OnActiveEventUpdated.Raise(activeEvent);
    }
    void NotifyActiveRevoltUpdated(const Ref<RevoltDetails>& activeRevolt,
                                   const std::string& empireId) override {
        if (empireId == _info.EmpireId) OnActiveRevoltUpdated.Raise(activeRevolt);
    }

private:
    IApiClientPlayer& _api;
    PlayerEmpireInfo _info;
};

// Has no messages.
class EmpireChatStandIn final : public IEmpireChatService {
public:
    Promise<> Setup() override { return Promise<>::Resolved(); }
    Promise<> Setup(const PlayerEmpireInfo&) override { return Promise<>::Resolved(); }
    Promise<std::vector<int32_t>> GetMessageIds() override { return NotAvailable(); }
    Promise<std::vector<int32_t>> GetScoutMessageIds() override { return NotAvailable(); }
    Promise<std::vector<int32_t>> GetSummoningTreeLedgerMessageIds() override { return NotAvailable(); }
    Promise<Ref<ChatMessagesRetrieve>> GetMessages(int32_t, int32_t) override { return NotAvailable(); }
    Promise<Ref<TopChatMessagesRetrieve>> GetTopMessages(bool) override { return NotAvailable(); }
    Promise<Ref<ChatMessageItem>> AddNewMessage(const std::string&) override { return NotAvailable(); }
    Promise<Ref<ScoutMessagesRetrieve>> GetScoutMessages(int32_t, int32_t) override { return NotAvailable(); }
    Promise<Ref<EmpireSummoningLedgerRetrieve>> GetSummoningTreeMessages(int32_t, int32_t) override {
        return NotAvailable();
    }
};

} // namespace Palvo

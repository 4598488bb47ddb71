#pragma once

#include "api/records/empire/Empire.h"
#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/empire/EmpireServiceEntryBridge.h"
#include "stores/empire/IEmpireService.h"

namespace Palvo {

class IPlayerProfile;
struct IApiClientEmpires;
struct IApiClientPlayer;

class EmpireServiceBridge final : public IEmpireService, private Store {
public:
    EmpireServiceBridge(IApiClientEmpires& api, IApiClientPlayer& playerApi, IPlayerProfile& playerProfile,
                        PromiseTimerRunner& timers, LogoutSignal& logoutSignal);

    Promise<> Setup() override;
    void Setup(const PlayerEmpireInfo& playerEmpireInfo) override;
    Promise<std::vector<uint32_t>> GetAvailableEmpireBanners() override;
    Promise<uint32_t> GetEmpireGhLevelRequired() override;
    Promise<bool> IsPlayerInEmpire() override;
    Promise<std::string> GetPlayerEmpireId() override;
    Promise<Ref<EmpireRecommendationsRetrieve>> GetNotInEmpireInfo() override;
    Promise<std::vector<Ref<EmpireSearchItem>>> SearchEmpire(const std::string& searchKey) override;
    Promise<Ref<IEmpireServiceEntry>> GetEmpire(const std::string& empireId) override;
    Promise<Ref<IEmpireServiceEntry>> CreateEmpire(const CreateEmpireArgs& args) override;
    Promise<> AnswerInvite(const std::string& inboxItemId, bool isAccepted) override;
    void NotifyActiveEventUpdated(const Ref<EventDetails>& activeEvent, const std::string& empireId) override;
    void NotifyActiveRevoltUpdated(const Ref<RevoltDetails>& activeRevolt,
                                   const std::string& empireId) override;

private:
    void SetPlayerEmpireId(const std::string& empireId);
    // The player's empire, if it has this name.
    Promise<std::optional<Ref<IEmpireServiceEntry>>> FindOwn(const std::string& name);
    Ref<IEmpireServiceEntry> MakeEntry(const EmpireRetrieve& standing);

    IApiClientEmpires& _api;
    IApiClientPlayer& _playerApi;
    IPlayerProfile& _playerProfile;
    PlayerEmpireInfo _info;
    PaidCommand<Ref<IEmpireServiceEntry>> _founding{Changes};
    PaidCommand<> _answering;
    EmpireCommands _commands{*this};
};

} // namespace Palvo

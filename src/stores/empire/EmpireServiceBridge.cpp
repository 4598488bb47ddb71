#include "stores/empire/EmpireServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientPlayer.h"
#include "api/records/empire/EmpireEvents.h"
#include "api/records/player/Player.h"
#include "foundation/StringExtensions.h"
#include "foundation/contracts/ApiExceptions.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "stores/empire/EmpireExceptions.h"

namespace Palvo {

EmpireServiceBridge::EmpireServiceBridge(IApiClientEmpires& api, IApiClientPlayer& playerApi,
                                         IPlayerProfile& playerProfile, PromiseTimerRunner& timers,
                                         LogoutSignal& logoutSignal)
    : Store(timers), _api(api), _playerApi(playerApi), _playerProfile(playerProfile) {
    ForgetSetupAfter(logoutSignal);
}

Promise<> EmpireServiceBridge::Setup() {
    return Reload([this] { return _playerApi.Get(); },
                  [this](const Ref<PlayerRetrieve>& player) { Setup(*player->PlayerEmpireInfo); });
}

void EmpireServiceBridge::Setup(const PlayerEmpireInfo& playerEmpireInfo) {
    _info.EmpireGhLevelRequired = playerEmpireInfo.EmpireGhLevelRequired;
    _info.AvailableEmpireBanners = playerEmpireInfo.AvailableEmpireBanners;
    SetPlayerEmpireId(playerEmpireInfo.EmpireId);
    FinishSetup();
}

void EmpireServiceBridge::SetPlayerEmpireId(const std::string& empireId) {
    if (empireId == _info.EmpireId) return;
    _info.EmpireId = empireId;
    RaiseLogged("EmpireServiceBridge.OnPlayerEmpireIdChanged failed!", OnPlayerEmpireIdChanged, empireId);
}

Promise<std::vector<uint32_t>> EmpireServiceBridge::GetAvailableEmpireBanners() {
    return WhenSetup([this] { return _info.AvailableEmpireBanners; });
}

Promise<uint32_t> EmpireServiceBridge::GetEmpireGhLevelRequired() {
    return WhenSetup([this] { return _info.EmpireGhLevelRequired; });
}

Promise<bool> EmpireServiceBridge::IsPlayerInEmpire() {
    return WhenSetup([this] { return !StringExtensions::IsBlank(_info.EmpireId); });
}

Promise<std::string> EmpireServiceBridge::GetPlayerEmpireId() {
    return WhenSetup([this] { return _info.EmpireId; });
}

Promise<Ref<EmpireRecommendationsRetrieve>> EmpireServiceBridge::GetNotInEmpireInfo() {
    return _api.Recommendations.Get();
}

Promise<std::vector<Ref<EmpireSearchItem>>> EmpireServiceBridge::SearchEmpire(const std::string& searchKey) {
    return _api.Search.Get(searchKey);
}

Promise<Ref<IEmpireServiceEntry>> EmpireServiceBridge::GetEmpire(const std::string& empireId) {
    return _api.Get(empireId).Then(this, [this, empireId](const Ref<EmpireRetrieve>& standing) {
        if (!IsNamed(standing->Empire)) throw EmpireDoesNotExistException(empireId);
        return MakeEntry(*standing);
    });
}

Promise<Ref<IEmpireServiceEntry>> EmpireServiceBridge::CreateEmpire(const CreateEmpireArgs& args) {
    return _founding.Run(
        this, "", // one at a time, whatever its name
        [this, args] {
            return Changing(_api.Post(args)).Then(this, [this](const Ref<Empire>& founded) {
                if (!founded) throw UnreadableAnswerException("The answer does not name the new empire");
                SetPlayerEmpireId(founded->EmpireId);
                return MakeEntry({.Empire = founded, .PlayerRank = EmpireRankTypeEnum::Emperor});
            });
        },
        [this, name = args.EmpireName] { return Setup().Then(this, [this, name] { return FindOwn(name); }); },
        args.EmpireName);
}

Promise<std::optional<Ref<IEmpireServiceEntry>>> EmpireServiceBridge::FindOwn(const std::string& name) {
    using Found = std::optional<Ref<IEmpireServiceEntry>>;
    if (StringExtensions::IsBlank(_info.EmpireId)) return Promise<Found>::Resolved(Found());
    return GetEmpire(_info.EmpireId).Then(this, [name](const Ref<IEmpireServiceEntry>& own) {
        return StringExtensions::IsSameName(own->Name(), name) ? Found(own) : Found();
    });
}

Promise<> EmpireServiceBridge::AnswerInvite(const std::string& inboxItemId, bool isAccepted) {
    const auto send = [this, inboxItemId, isAccepted] {
        return _playerApi.Inbox.EmpireInvite.Put(inboxItemId, isAccepted).WithoutValue();
    };
    // Whoever was let in belongs to another empire than before. Of a refusal the server tells when it is
    // asked again that it has an answer. That does no harm, unless the player wants the opposite by then.
    const auto findOut = [=, this, before = _info.EmpireId, isAsked = std::make_shared<bool>()] {
        if (isAccepted)
            return Setup().Then(this, [=, this] {
                if (StringExtensions::IsBlank(_info.EmpireId) || _info.EmpireId == before)
                    return Promise<bool>::Resolved(false);
                // Whoever was told that this had failed has the letter still.
                return _playerApi.Inbox.Delete(inboxItemId)
                    .WithoutValue()
                    .Catch(this, [](const std::exception&) {})
                    .Then(this, [] { return true; });
            });
        if (std::exchange(*isAsked, true)) return Promise<bool>::Resolved(false);
        return send().Then(this, [] { return true; }).Catch(this, [](const ApiResponseException& refusal) {
            return refusal.ApiErrorType == ErrorTypeEnum::EmpireInviteInboxAlreadyHandledException ||
                   refusal.ApiErrorType == ErrorTypeEnum::NotificationDataDocumentNotFoundException;
        });
    };
    return _answering.Run(this, inboxItemId, send, findOut, isAccepted ? "yes" : "no").Then(this, [this] {
        Setup();
    });
}

Ref<IEmpireServiceEntry> EmpireServiceBridge::MakeEntry(const EmpireRetrieve& standing) {
    Owner& owner = *this;
    const auto entry = std::make_shared<EmpireServiceEntryBridge>(owner, *this, _api, _playerProfile,
                                                                  _commands, *standing.Empire);
    entry->UseStanding(standing);
    return entry;
}

void EmpireServiceBridge::NotifyActiveEventUpdated(const Ref<EventDetails>& activeEvent,
                                                   const std::string& empireId) {
    if (_info.EmpireId.empty() || empireId != _info.EmpireId) return;
    RaiseLogged("EmpireServiceBridge.NotifyActiveEventUpdated failed!", OnActiveEventUpdated, activeEvent);
}

void EmpireServiceBridge::NotifyActiveRevoltUpdated(const Ref<RevoltDetails>& activeRevolt,
                                                    const std::string& empireId) {
    if (_info.EmpireId.empty() || empireId != _info.EmpireId) return;
    RaiseLogged("EmpireServiceBridge.NotifyActiveRevoltUpdated failed!", OnActiveRevoltUpdated, activeRevolt);
}

} // namespace Palvo

#include "stores/empire/EmpireEventBattleServiceBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/records/empire/EmpireEvents.h"
#include "foundation/contracts/ApiExceptions.h"
#include "protocol/messages/Empire.h"
#include "stores/empire/EmpireExceptions.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireServiceEntry.h"

namespace Palvo {

template <class Ask> auto EmpireEventBattleServiceBridge::InEvent(Ask ask) {
    return _empireCityService.GetEmpire().Then(
        this, [ask = std::move(ask)](const Ref<IEmpireServiceEntry>& empire) {
            const Ref<EventDetails> event = empire->ActiveEvent();
            if (!event) throw ActiveEventDoesNotExistException(empire->EmpireId());
            return ask(empire->EmpireId(), *event);
        });
}

Promise<Ref<ScoutEmpireEventBaseRetrieve>> EmpireEventBattleServiceBridge::ScoutBase(int32_t tier) {
    return InEvent([this, tier](const std::string& empireId, const EventDetails& event) {
        return _api.Events.ScoutEmpireEventBase.Get(empireId, event.EventId, uint32_t(tier));
    });
}

Promise<Ref<ScoutEmpireEventBaseRetrieve>> EmpireEventBattleServiceBridge::ScoutEnemyBase(int32_t tier) {
    return InEvent([this, tier](const std::string&, const EventDetails& event) {
        return _api.Events.ScoutEmpireEventBase.Get(event.OpponentEmpireId, event.EventId, uint32_t(tier));
    });
}

Promise<Ref<CreateEmpireEventBattleRetrieve>> EmpireEventBattleServiceBridge::StartBattle(int32_t tier) {
    return InEvent([this, tier](const std::string& empireId, const EventDetails& event) {
        const uint32_t next = event.GetStrongholdWarCurrentTier();
        if (next != uint32_t(tier))
            throw ApiResponseException(ErrorTypeEnum::StartingEmpireEventBattleOnDestroyedBaseException);
        return _api.Events.StartEmpireEventBaseBattle.Post(empireId, event.EventId, next);
    });
}

Promise<Ref<ValidateEmpireEventBattleRetrieve>>
EmpireEventBattleServiceBridge::ValidateBattle(const std::string& battleId,
                                               const ValidateEmpireEventBattleProtoRequest& requestDto) {
    return InEvent([=, this](const std::string& empireId, const EventDetails& event) {
        return _api.Events.ValidateEmpireEventBaseBattle.Put(empireId, event.EventId, battleId, requestDto);
    });
}

} // namespace Palvo

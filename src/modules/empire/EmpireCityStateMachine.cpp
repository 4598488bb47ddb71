#include "modules/empire/EmpireCityStateMachine.h"

#include "api/records/empire/Empire.h"
#include "api/records/empire/EmpireEvents.h"
#include "foundation/contracts/IChannelEventService.h"
#include "modules/empire/EmpireCitySignals.h"
#include "modules/empire/buildings/ImperialBuildings.h"
#include "modules/empire/city/CityHudViewModel.h"
#include "modules/empire/city/EmpireCityService.h"
#include "protocol/enumerations/Empires.h"
#include "screens/Travel.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "ui/Texts.h"
#include "ui/contracts/ILoadingScreenService.h"

namespace Palvo {
namespace {

using State = EmpireCityState;
using Intent = EmpireCityEntryIntentEnum;

// What each intent opens, unless the empire's event has another state by now. The others open the plain city.
const struct {
    Intent From;
    State Screen;
    bool (EventDetails::*IsStillSo)() const = nullptr;
} entrances[] = {
    {Intent::GoToEmpireDetailsView, State::EmpireDetail},
    {Intent::GoToEmpireEventDetails, State::EmpireEventDetails, &EventDetails::IsHappeningNow},
    {Intent::GoToUpcomingEmpireEvent, State::UpcomingEmpireEvent, &EventDetails::IsUpcoming},
    {Intent::GoToStrongholdWarEvent, State::StrongholdWar},
    {Intent::GoToEmpireDetailPlayerProfile, State::EmpireDetailPlayerProfile},
    {Intent::GoToBattlestarShipmentView, State::BattleStarShipments},
};

const std::string empireTask = "EmpireCityInitGetEmpireLoadingScreen",
                  cityTask = "EmpireCityInitGetCityLoadingScreen";

} // namespace

EmpireCityStateMachine::EmpireCityStateMachine(const Needs& needs)
    : ModuleMachine(GameState::EmpireCityView, State::Default, needs.State, needs.Module), _needs(needs) {
    needs.Intent.Subscribe(this, [this](Intent intent) { _intent = intent; });
}

void EmpireCityStateMachine::OnEntered() {
    const auto watch = [this](const auto& loading, const std::string& task) {
        _needs.Loading.Create(task);
        loading.Progress(
            Visit(), [this, task](float progress) { _needs.Loading.ReportProgress(task, progress * 0.5f); });
        return loading.WithoutValue();
    };
    const Promise<Ref<IEmpireServiceEntry>> empire = _needs.City.GetEmpire();
    const Promise<> city = watch(_needs.City.GetCity(), cityTask);
    All({watch(empire, empireTask), city})
        .Then(Visit(),
              [this, empire] {
                  if (!empire.Value()->IsPlayerInEmpire()) return LeadAway();
                  Admit(empire.Value());
                  FinishLoading();
              })
        .Catch(Visit(), [this](const std::exception_ptr& error) { OnFailed(error); });
}

void EmpireCityStateMachine::Admit(const Ref<IEmpireServiceEntry>& empire) {
    _admittedBy = empire;
    _needs.Buildings.SetActiveBuildings(empire->ImperialBuildingsUnlocked());
    _needs.Channels.SubscribeEmpireChannel(empire->EmpireId());
    _needs.DetailsButton.SetEmpireFlagId(int(empire->FlagId()));
    OpenFor(*empire);
}

void EmpireCityStateMachine::OpenFor(IEmpireServiceEntry& empire) {
    if (!IsMember(empire.PlayerRank())) return _needs.State.Fire(State::EmpireDetail);
    const Intent intent = std::exchange(_intent, Intent::Default);
    const Ref<EventDetails> event = empire.ActiveEvent();
    for (const auto& [from, screen, isStillSo] : entrances)
        if (from == intent && (!isStillSo || (event && (*event.*isStillSo)())))
            return _needs.State.Fire(screen);
    _needs.State.Fire(State::Default);
}

void EmpireCityStateMachine::OpenWantedScreen() {
    const Promise<Ref<IEmpireServiceEntry>> news = _needs.City.GetEmpire();
    // A member who closes a page does not wait for them.
    if (news.IsPending() && _admittedBy && IsMember(_admittedBy->PlayerRank())) return OpenFor(*_admittedBy);
    news.Then(
        Visit(), [this](const Ref<IEmpireServiceEntry>& empire) { OpenFor(*empire); },
        [this](const std::exception_ptr& error) { OnFailed(error); });
}

// The server has sent the player away. The map tells why, and shows other empires. While their own record
// still names this one, it would lead them back here.
void EmpireCityStateMachine::LeadAway() {
    _needs.Empires.Setup()
        .Then(Visit(), [this] { return _needs.Empires.IsPlayerInEmpire(); })
        .Then(
            Visit(),
            [this](bool isStillNamed) {
                _needs.Travel.ToMap(isStillNamed ? MapEntryIntentEnum::Default
                                                 : MapEntryIntentEnum::GoToEmpires);
            },
            [this](const std::exception_ptr& error) { OnFailed(error); });
}

void EmpireCityStateMachine::OnFailed(const std::exception_ptr& error) {
    Log::Exception(error, "EmpireCityStateMachine.Init_Enter Failed!");
    GetTextOr(_needs.Texts, this, "UnableToViewBase", "Unable to view base")
        .Then(this, [this](const std::string& text) {
            _needs.Dialogs.ShowText(text, 3.5f, Color{0.9f, 0.22f, 0.23f, 1}, true, NoticeHeight);
        });
    _needs.Empires.Setup().Catch(this, [](const std::exception&) {}); // the empire may be gone
    _needs.Travel.ToMap();
}

void EmpireCityStateMachine::OnLeft() {
    FinishLoading(); // of a visit that ends before it began
    _admittedBy = nullptr;
    _needs.SetEmpire.Fire(nullptr);
    _needs.Channels.StopEmpireChannel();
}

void EmpireCityStateMachine::FinishLoading() {
    for (const std::string& task : {empireTask, cityTask}) _needs.Loading.ReportProgress(task, 1);
}

} // namespace Palvo

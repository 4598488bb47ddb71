#include "modules/base/battle/attack/AttackScreens.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBase.h"
#include "api/records/empire/EmpireEvents.h"
#include "core/Log.h"
#include "foundation/contracts/ApiExceptions.h"
#include "foundation/contracts/IBannerService.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITextProvider.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/base/battle/BattleMusic.h"
#include "modules/base/battle/IBattleHandler.h"
#include "modules/base/battle/attack/BattleViewModel.h"
#include "modules/base/battle/attack/EnemyBaseViewModel.h"
#include "modules/base/battle/attack/IScoutInfoProvider.h"
#include "modules/base/battle/hud/BattleStarsViewModel.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/scouting/ScoutButtonViewModel.h"
#include "stores/base/IBaseProvider.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "ui/ErrorNotices.h"
#include "ui/MainCanvases.h"
#include "ui/contracts/ILoadingScreenService.h"

namespace Palvo {
namespace {

const std::string scoutingTask = "LoadingBaseView";

ErrorTypeEnum ErrorTypeOf(const std::exception_ptr& error) {
    const ApiResponseException* refusal = RefusalIn(error);
    return refusal ? refusal->ApiErrorType : ErrorTypeEnum{};
}

} // namespace

void EnemyBaseScreen::Enter(BaseViewState previous) {
    _needs.Banners.SetCanShowBanners(false);
    _needs.EditingBase->SubscribeEvents(BaseViewState::EnemyBaseView);
    if (previous != BaseViewState::SelectBuilding) Scout();
    _needs.Main.SetActiveViews({&_needs.EnemyBase});
    const EntryIntentEnum intent = _needs.BaseProvider.LoadedBaseInfo()->EntryIntent;
    // Whoever strikes back has come from the message of an attack.
    _needs.EnemyBase.GetWorldButton()->OverrideExitIntent = intent == EntryIntentEnum::Retaliation
                                                                ? WorldButtonReturnOverride::Inbox
                                                                : WorldButtonReturnOverride::None;
    _wasFound = intent == EntryIntentEnum::Matchmaking;
    if (!_wasFound) return;
    _needs.ScoutButton->SetShowButton(true);
    _needs.Main.AddView(*_needs.ScoutButton);
}

void EnemyBaseScreen::Scout() {
    const auto whole = [this] { _needs.Loading.ReportProgress(scoutingTask, 1); };
    _needs.ScoutInfo.Setup(_needs.BaseProvider.LoadedBase()->ScoutRetrieve)
        .Catch(this,
               [](const std::exception_ptr& error) {
                   Log::Exception(
                       error,
                       "BaseViewStateMachine.EnemyBaseView_Enter() _battleInfoProvider.SetupScoutInfo()");
               })
        .Then(this, whole);
}

void EnemyBaseScreen::Exit(BaseViewState next) {
    _needs.EnemyBase.GetWorldButton()->OverrideExitIntent = WorldButtonReturnOverride::None;
    _needs.ScoutInfo.StopScouting();
    if (_wasFound && next != BaseViewState::Matchmaking) _needs.ScoutButton->Stop();
}

BattleScreen::BattleScreen(const Needs& needs) : _needs(needs) {
    needs.Battle.StoppedWaiting.Subscribe(this, [this] {
        if (_needs.Battle.GetIsBeginning() && _needs.States.CurrentState() == State())
            _needs.States.Fire(BeforeTheBattle());
    });
}

void BattleScreen::Enter(BaseViewState) {
    _needs.EditingBase->UnsubscribeEvents();
    if (_needs.Tutorial.IsInTutorial()) return; // it stages the battle
    _needs.Battle.SetShowPlayerData(true);
    _needs.Main.SetActiveViews({&_needs.Battle, &_needs.Stars});
    _needs.BattleEnter.Fire();
    Start();
}

void BattleScreen::Start() {
    _needs.Battle.SetIsWaiting(false);
    PlayBattleMusic(this, _needs.SoundProvider, _needs.SoundService);
    _needs.Battle.SetIsBeginning(true);
    const Promise<> start = _needs.BattleHandler.InitializeBattle();
    start.Then(this, [this] { _needs.Battle.SetIsBeginning(false); });
    start.Catch(this, [this, here = _needs.States.Here()](const std::exception_ptr& error) {
        if (here.IsLeft()) return;
        _needs.Battle.SetIsBeginning(false);
        _needs.Battle.SetShowPlayerData(true);
        _needs.States.Fire(BeforeTheBattle());
        TellWhyNot(error);
    });
}

void BattleScreen::TellWhyNot(const std::exception_ptr& error) {
    const ErrorTypeEnum type = ErrorTypeOf(error);
    if (type == ErrorTypeEnum::AttackingNpcBaseStillUnderBattleCooldownException ||
        type == ErrorTypeEnum::AttackingPlayerBaseStillUnderBattleCooldownException) {
        _needs.Notices.Show("CannotAttackBaseUnderCooldown",
                            "Cannot attack base, player was attacked too recently.");
    } else if (type == ErrorTypeEnum{}) { // any other refusal passes in silence
        ShowFailure("Battle_Enter.Fail.Message", "Sorry for the inconvenience, we couldnt start your battle");
    }
}

void BattleScreen::ShowFailure(const std::string& key, const std::string& builtIn,
                               const std::vector<std::string>& args) {
    _needs.Texts.GetText(std::vector<TextWithArgs>{{"Battle_Enter.Fail.Title"}, {key, args}})
        .Catch(this,
               [builtIn](const std::exception&) {
                   return std::vector<std::string>{"Could not start battle", builtIn};
               })
        .Then(this, [this](const std::vector<std::string>& texts) {
            _needs.Dialogs.DisplayAlert(texts[0], texts[1], false, false);
        });
}

// However the player leaves, nothing fights on behind the next screen.
void BattleScreen::Exit(BaseViewState next) {
    _needs.Battle.SetIsBeginning(false);
    if (next != BaseViewState::Victory) _needs.BattleHandler.DeinitializeBattle();
}

void EmpireEventBattleScreen::Enter(BaseViewState) {
    _needs.Battle.SetShowPlayerData(false);
    _needs.EditingBase->UnsubscribeEvents();
    _needs.Main.SetActiveViews({&_needs.Battle});
    Start();
}

void EmpireEventBattleScreen::TellWhyNot(const std::exception_ptr& error) {
    switch (ErrorTypeOf(error)) {
    case ErrorTypeEnum::StartingEmpireEventBattleWhileNotAnActiveMemberException:
        return ShowFailure("CannotAttackStrongholdIfNotActiveMember",
                           "You joined this Empire after the event started. You can participate in the next "
                           "Stronghold Wars.");
    case ErrorTypeEnum::StartingEmpireEventBattleWhileAnotherMemberBattlingException:
        return ShowFailure("Events.StrongholdWars.AnotherMemberBattling",
                           "An Empire mate is currently attacking this base! Try again after their battle "
                           "completes.");
    case ErrorTypeEnum::StartingEmpireEventBattleOnDestroyedBaseException:
        return ShowFailure("Events.StrongholdWars.HasFallen",
                           "Your Empire has destroyed this stronghold. Go back to scout the next one!");
    case ErrorTypeEnum::StartingEmpireEventBattleBeyondMaxAttemptsAllowedException:
        return ShowFailure("Events.StrongholdWars.ExceededMaxAttempts",
                           "You have already used both your attacks for this event!");
    default:
        return TellWhatIsLeft();
    }
}

// Whether a battle counts whose beginning the player has not heard of is up to the server.
void EmpireEventBattleScreen::TellWhatIsLeft() {
    const std::string sorry = "Sorry for the inconvenience, we couldnt start your battle";
    _city.GetEmpire()
        .Then(this, [](const Ref<IEmpireServiceEntry>& empire) { return empire->ActiveEvent(); })
        .Catch(this, [](const std::exception&) { return Ref<EventDetails>(); })
        .Then(this, [this, sorry](const Ref<EventDetails>& war) {
            if (!war) return ShowFailure("Battle_Enter.Fail.Message", sorry);
            if (war->IsEventOver())
                return ShowFailure("Events.StrongholdWars.EventDataNull", "This event has concluded!");
            const std::string left = std::to_string(war->BattleAttemptsLeft()),
                              all = std::to_string(war->MaxBattleAttempts);
            ShowFailure("Events.StrongholdWars.NotStarted",
                        sorry + ". " + left + " of " + all + " attacks left.", {left, all});
        });
}

} // namespace Palvo

#include "modules/base/view/BaseViewStateMachine.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBase.h"
#include "core/ITime.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IBannerService.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ITextProvider.h"
#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/SessionSignals.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseScreen.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/contracts/IBuildMenu.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/contracts/ISkinPreviewService.h"
#include "modules/base/tutorial/BaseTutorial.h"
#include "modules/base/view/BaseViewCamera.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/player/UserProfileEntryIntentSignal.h"
#include "stores/base/IBaseProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/MainCanvases.h"
#include "ui/Texts.h"
#include "ui/contracts/ILoadingScreenArt.h"
#include "ui/contracts/ILoadingScreenService.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"
#include "ui/contracts/SoundTables.h"

namespace Palvo {
namespace {

using State = BaseViewState;
using Intent = EntryIntentEnum;

// What each intent opens in the player's own base. The others open the plain base.
const struct {
    Intent From;
    State Screen;
    UserProfileEntryIntent Tab = UserProfileEntryIntent::None;
    void (IBuildMenu::*BuildTab)() = nullptr;
} entrances[] = {
    {Intent::FriendsList, State::UserProfile, UserProfileEntryIntent::Friends},
    {Intent::UserProfile, State::UserProfile},
    {Intent::Inbox, State::UserProfile, UserProfileEntryIntent::Inbox},
    {Intent::Leaderboard, State::Leaderboards},
    {Intent::PlayerSearch, State::FriendsListPopup},
    {Intent::BuildMenuDefense, State::BuildMenu, {}, &IBuildMenu::DefenseTabPressed},
    {Intent::BuildMenuResource, State::BuildMenu, {}, &IBuildMenu::ResourceTabPressed},
    {Intent::BuildMenuBase, State::BuildMenu, {}, &IBuildMenu::BaseTabPressed},
    {Intent::WebView, State::WebView},
};

const std::string loadingTask = "LoadingBaseView";
const std::string leavingTask = "LeavingBaseView";

} // namespace

BaseViewStateMachine::BaseViewStateMachine(BaseViewServices& services, Every<IBaseScreen> screens,
                                           SharedScreens& sharedScreens)
    : _services(services),
      _machine(GameState::BaseView, State::PlayerBaseView, services.StateSignal, screens, sharedScreens),
      _guide(_machine, services.StateSignal, services.Tutorial, services.Dialogs, services.Timers) {
    _machine.On(State::Init, {.Enter = [this] { Init_Enter(); }, .Exit = [this] { Init_Exit(); }});
    _machine.On(State::None, {.Enter = [this] { None_Enter(); }});
    _machine.On(State::TutorialDynamic, {.Enter = [this] { _services.Main.RemoveAllViews(); }});
    _machine.On(State::TutorialBlank, {});
    for (BaseTutorial* tutorial : services.Tutorials) tutorial->AddTo(_machine, [this] { _guide.Finish(); });

    _services.StateSignal.Subscribe(this, &BaseViewStateMachine::ChangeState);
    _services.Banners.OnBannerButtonPressed.Subscribe(this, [this] {
        const bool isVisited = _machine.HasState() && _machine.CurrentState() != State::None;
        if (isVisited && !_services.Tutorial.IsInTutorial()) _services.StateSignal.Fire(State::Objectives);
    });
}

void BaseViewStateMachine::OnDestroy() { _visit.EndOwned(); }

void BaseViewStateMachine::SetToInit() { _machine.StartAt(State::Init); }

void BaseViewStateMachine::SetToNone() {
    _machine.StartAt(State::None);
    _services.EditingBase->EndEditingNewBuilding(false); // it may still look for its place
    _services.BaseViewer.Deinitialize();
}

// Whoever loads the base anew empties it first.
void BaseViewStateMachine::ChangeState(State state) {
    const bool isEmpty = _machine.HasState() && _machine.CurrentState() == State::None;
    if (state == State::Init && isEmpty && _services.GameState.CurrentState() == GameState::BaseView)
        return SetToInit();
    if (_machine.HasState() && _machine.CurrentState() == State::TutorialStandby)
        _guide.ChangeStateWithTutorialLimits(state);
    else
        _machine.ChangeState(state);
}

void BaseViewStateMachine::Init_Enter() {
    EndVisit();
    _machine.ForgetWay(); // they showed another base
    ShowWhereItLeads();
    _services.Loading.Create(loadingTask);
    _services.BaseViewer.Deinitialize();
    const Promise<> loading = _services.BaseViewer.Initialize();
    loading.Progress(
        &_visit, [this](float progress) { _services.Loading.ReportProgress(loadingTask, progress * 0.9f); });
    loading.Then(&_visit, [this] { OnInitSucceeded(); })
        .Catch(&_visit, [this](const std::exception_ptr& error) { OnInitFailed(error); });
}

void BaseViewStateMachine::ShowWhereItLeads() {
    const Ref<BaseInfo> info = _services.BaseProvider.LoadedBaseInfo();
    const EntryIntentEnum intent = info ? info->EntryIntent : EntryIntentEnum::PlayerBaseView;
    const bool isBattle =
        intent == EntryIntentEnum::BattleReplay || intent == EntryIntentEnum::StrongHoldWarsBattleReplay;
    const bool isFriendly = !info || info->IsPlayers || intent == EntryIntentEnum::VisitBase;
    _services.LoadingArt.ShowArt(isBattle     ? LoadingScreenArtType::Battle
                                 : isFriendly ? LoadingScreenArtType::BaseView
                                              : LoadingScreenArtType::EnemyBase);
}

void BaseViewStateMachine::EndVisit() {
    _visit.Renew();
    for (BaseTutorial* tutorial : _services.Tutorials) tutorial->Leave();
}

void BaseViewStateMachine::OnInitSucceeded() {
    const Ref<BaseInfo> info = _services.BaseProvider.LoadedBaseInfo();
    if (info->EntryIntent == EntryIntentEnum::SkinPreview) {
        _services.Camera.ResetCameraToGreatHall();
        _services.SkinPreview.PreviewSkin().Catch(&_visit, [this](const std::exception_ptr& error) {
            Log::Exception(error,
                           "BaseViewStateMachine.Init_Enter() - SkinPreviewService.PreviewSkin() Failed!");
            _services.GameState.Fire(GameState::MappingView);
        });
    } else if (info->IsPlayers) {
        EnterOwnBase();
    } else {
        EnterForeignBase();
        if (_services.StateSignal.CurrentState() == State::EnemyBaseView) return; // it is still being scouted
    }
    _services.Loading.ReportProgress(loadingTask, 1);
}

void BaseViewStateMachine::EnterOwnBase() {
    _services.Camera.ResetCameraToGreatHall();
    _services.AlertIcons.AddToDismissOnActivation({AlertTypeEnum::BuildingConstructionComplete});
    _services.AlertIcons.DismissAlertIcons(
        {AlertTypeEnum::BuildingConstructionComplete, AlertTypeEnum::MultiSelectWallsNewFeature});
    PlayMusic(true);
    if (!_services.Tutorial.IsInTutorial()) return FireFirstScreen();
    _services.StateSignal.Fire(State::TutorialDynamic);
    _guide.Finish();
}

void BaseViewStateMachine::EnterForeignBase() {
    _services.Camera.ResetCamera();
    PlayMusic(false);
    if (_services.Tutorial.IsInTutorial()) return _services.StateSignal.Fire(State::TutorialDynamic);
    const Ref<BaseInfo> info = _services.BaseProvider.LoadedBaseInfo();
    switch (info->EntryIntent) {
    case EntryIntentEnum::VisitBase:
        _services.Camera.ResetCameraToGreatHall();
        return _services.StateSignal.Fire(State::VisitBase);
    case EntryIntentEnum::BattleReplay:
    case EntryIntentEnum::StrongHoldWarsBattleReplay:
        return _services.StateSignal.Fire(State::BattleReplay);
    case EntryIntentEnum::ScoutEmpireEventBattleBase:
        return _services.StateSignal.Fire(info->StrongholdWarsOptions.CanAttack
                                              ? State::AttackEmpireEventBattleBase
                                              : State::ScoutEmpireEventBattleBase);
    default:
        return _services.StateSignal.Fire(State::EnemyBaseView);
    }
}

void BaseViewStateMachine::FireFirstScreen() {
    const Intent intent = _services.BaseProvider.LoadedBaseInfo()->EntryIntent;
    for (const auto& [from, screen, tab, buildTab] : entrances) {
        if (from != intent) continue;
        if (tab != UserProfileEntryIntent::None) _services.ProfileTab.Fire(tab);
        if (buildTab) (*_services.BuildMenu.*buildTab)();
        return _services.StateSignal.Fire(screen);
    }
    try {
        _services.StateSignal.Fire(State::PlayerBaseView);
    } catch (const std::exception& error) {
        Log::Exception(error, "BaseViewStateMachine.Init_Enter() - Failed to enter PlayerVaseView");
    }
}

// Another base has to be loaded first.
void BaseViewStateMachine::OpenWantedScreen() {
    const Ref<IBase> shown = _services.BaseProvider.LoadedBase();
    if (shown && shown->IsPlayers && _services.BaseProvider.LoadedBaseInfo()->IsPlayers &&
        !_services.Tutorial.IsInTutorial())
        return FireFirstScreen();
    _services.StateSignal.Fire(State::None);
    _services.StateSignal.Fire(State::Init);
}

void BaseViewStateMachine::PlayMusic(bool isOwnBase) {
    _services.Sounds.SoundsMusic().Then(&_visit, [this, isOwnBase](const Ref<SoundsMusic>& music) {
        _services.SoundService.SetMusic(isOwnBase ? music->PlayerBaseMusic : music->ScoutMusic, 0, 1.25f,
                                        isOwnBase);
    });
}

void BaseViewStateMachine::OnInitFailed(const std::exception_ptr& error) {
    Log::Exception(error, "BaseViewStateMachine.Init_Enter");
    _services.Loading.ReportProgress(loadingTask, 1);
    if (_services.Tutorial.IsInTutorial()) return _services.Reset.Fire();
    GetTextOr(_services.Texts, this, "UnableToViewBase", "Unable to view base")
        .Then(this, [this](const std::string& text) {
            ShowStandardErrorText(_services.Dialogs, text, 3.5f, true);
        });
    _services.GameState.Fire(GameState::MappingView);
}

void BaseViewStateMachine::Init_Exit() {
    if (_services.StateSignal.CurrentState() != State::None) _services.Camera.EntryZoom();
}

void BaseViewStateMachine::None_Enter() {
    EndVisit();
    _services.AlertIcons.RemoveFromDismissOnActivation({AlertTypeEnum::BuildingConstructionComplete});
    _services.Main.RemoveAllViews();
    _services.Loading.ReportProgress(loadingTask, 1); // a visit that ends before it began
    _services.Loading.Create(leavingTask);
    _services.Timers.Until(this, [this, start = _services.Time.Time()] {
        const float elapsed = _services.Time.Time() - start;
        _services.Loading.ReportProgress(leavingTask, elapsed * 4);
        return elapsed >= 0.25f;
    });
    _services.Banners.SetCanShowBanners(true);
}

} // namespace Palvo

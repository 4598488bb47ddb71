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
#include "modules/base/battle/IBattleHandler.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/contracts/IBuildMenu.h"
#include "modules/base/contracts/IEditingBase.h"
#include "modules/base/contracts/ISkinPreviewService.h"
#include "modules/base/view/BaseViewCamera.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/player/UserProfileEntryIntentSignal.h"
#include "stores/base/IBaseProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/MainCanvases.h"
#include "ui/Texts.h"
#include "ui/contracts/ILoadingScreenArt.h"
#include "ui/contracts/ILoadingScreenService.h"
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

BaseViewStateMachine::BaseViewStateMachine(BaseViewServices& services, Parts& parts)
    : ModuleMachine(GameState::BaseView, State::PlayerBaseView, services.StateSignal, parts),
      _services(services) {}

void BaseViewStateMachine::OnEntered() {
    ShowWhereItLeads();
    _services.Loading.Create(loadingTask);
    _services.EditingBase->EndEditingNewBuilding(false); // its price may have come after the player had left
    _services.BaseViewer.Deinitialize();
    const Promise<> loading = _services.BaseViewer.Initialize();
    loading.Progress(
        Visit(), [this](float progress) { _services.Loading.ReportProgress(loadingTask, progress * 0.9f); });
    loading.Then(Visit(), [this] { OnInitSucceeded(); })
        .Catch(Visit(), [this](const std::exception_ptr& error) { OnInitFailed(error); });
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

void BaseViewStateMachine::OnInitSucceeded() {
    const Ref<BaseInfo> info = _services.BaseProvider.LoadedBaseInfo();
    if (info->EntryIntent == EntryIntentEnum::SkinPreview) {
        _services.Camera.ResetCameraToGreatHall();
        _services.SkinPreview.PreviewSkin().Catch(Visit(), [this](const std::exception_ptr& error) {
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
    PlayMusic(&SoundsMusic::PlayerBaseMusic);
    if (!_services.Tutorial.IsInTutorial()) return OpenScreenOfOwnBase();
    _services.StateSignal.Fire(State::TutorialDynamic);
    FinishTutorialStep();
}

void BaseViewStateMachine::EnterForeignBase() {
    _services.Camera.ResetCamera();
    PlayMusic(&SoundsMusic::ScoutMusic, false);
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

void BaseViewStateMachine::OpenWantedScreen() {
    const Ref<IBase> shown = _services.BaseProvider.LoadedBase();
    if (shown && shown->IsPlayers && _services.BaseProvider.LoadedBaseInfo()->IsPlayers &&
        !_services.Tutorial.IsInTutorial())
        return OpenScreenOfOwnBase();
    _services.StateSignal.Fire(State::None); // another base has to be loaded first
    _services.StateSignal.Fire(State::Init);
}

bool BaseViewStateMachine::HoldsSomething() const { return _services.EditingBase->IsHoldingBuilding(); }

bool BaseViewStateMachine::IsFighting() const {
    return _services.BattleHandler->IsFighting() && CurrentState() != State::BattleReplay;
}

void BaseViewStateMachine::OpenScreenOfOwnBase() {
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

void BaseViewStateMachine::OnInitFailed(const std::exception_ptr& error) {
    Log::Exception(error, "BaseViewStateMachine.Init_Enter");
    _services.Loading.ReportProgress(loadingTask, 1);
    if (_services.Tutorial.IsInTutorial()) return _services.Reset.Fire();
    GetTextOr(_services.Texts, this, "UnableToViewBase", "Unable to view base")
        .Then(this, [this](const std::string& text) {
            _services.Dialogs.ShowText(text, 3.5f, true, NoticeHeight);
        });
    _services.GameState.Fire(GameState::MappingView);
}

void BaseViewStateMachine::OnOpened() { _services.Camera.EntryZoom(); }

void BaseViewStateMachine::OnLeft() {
    _services.EditingBase->EndEditingNewBuilding(false); // it may still look for its place
    _services.BaseViewer.Deinitialize();
    _services.AlertIcons.RemoveFromDismissOnActivation({AlertTypeEnum::BuildingConstructionComplete});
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

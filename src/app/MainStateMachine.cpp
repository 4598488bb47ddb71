#include "app/MainStateMachine.h"

#include "core/Errors.h"
#include "core/Log.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "ui/contracts/IDialogService.h"

namespace Palvo {
namespace {

template <class T> T* FindModule(SceneObject* object) {
    T* module = object->Find<T>();
    if (!module) throw Error("The object \"" + object->Name() + "\" carries no module");
    return module;
}

} // namespace

MainStateMachine::MainStateMachine(const ModuleObjects& objects, GameStateSignal& changeGameStateSignal,
                                   IDialogService& dialogService, ResetSignal& resetSignal)
    : _objects(objects), _changeGameStateSignal(changeGameStateSignal), _dialogService(dialogService),
      _resetSignal(resetSignal) {
    _machine.On(GameState::Init, {.Enter = [this] { Init_Enter(); }});
    _machine.On(GameState::MappingView,
                {.Enter = [this] { Enter(_mapper->MapperObject(), _mapper->ModuleStateMachine()); },
                 .Exit = [this] { Exit(_mapper->MapperObject(), _mapper->ModuleStateMachine()); }});
    _machine.On(GameState::BaseView,
                {.Enter = [this] { Enter(*_objects.BaseViewer, _baseViewer->ModuleStateMachine()); },
                 .Exit =
                     [this] {
                         _baseViewer->ModuleStateMachine().SetToNone();
                         _baseViewer->Deinitialize();
                         _objects.BaseViewer->SetActive(false);
                     }});
    _machine.On(GameState::AuthenticationView,
                {.Enter = [this] { AuthenticationView_Enter(); },
                 .Exit = [this] { Exit(*_objects.Authentication, _authenticator->ModuleStateMachine()); }});
    _machine.On(GameState::CardDealerView,
                {.Enter = [this] { Enter(*_objects.CardDealer, _cardDealer->ModuleStateMachine()); },
                 .Exit = [this] { Exit(*_objects.CardDealer, _cardDealer->ModuleStateMachine()); }});
    _machine.On(GameState::EmpireCityView,
                {.Enter = [this] { Enter(*_objects.EmpireCity, _empireCity->ModuleStateMachine()); },
                 .Exit = [this] { Exit(*_objects.EmpireCity, _empireCity->ModuleStateMachine()); }});
}

void MainStateMachine::Awake() {
    _mapper = FindModule<IMapper>(_objects.Mapper);
    _baseViewer = FindModule<IBaseViewer>(_objects.BaseViewer);
    _authenticator = FindModule<IAuthenticator>(_objects.Authentication);
    _cardDealer = FindModule<ICardDealerModule>(_objects.CardDealer);
    _empireCity = FindModule<IEmpireCityService>(_objects.EmpireCity);
    _machine.ChangeState(GameState::Init);
}

void MainStateMachine::BindSignals() {
    // Init may be entered again; a second subscription would undo changes that happen inside others.
    if (!_changeGameStateSignal.IsSubscribed(this, &MainStateMachine::ChangeState))
        _changeGameStateSignal.Subscribe(this, &MainStateMachine::ChangeState);
}

void MainStateMachine::DisableAllModuleObjects() {
    for (SceneObject* object : {_objects.Mapper, _objects.BaseViewer, _objects.CardDealer,
                                _objects.Authentication, _objects.EmpireCity})
        object->SetActive(false);
}

void MainStateMachine::SetToInit() { _changeGameStateSignal.Fire(GameState::Init); }

void MainStateMachine::SetToNone() {
    _dialogService.DisplayAlert("Error", "Somehow main game state is none!", false, false);
}

template <class F> void MainStateMachine::ResetOnFailure(const std::string& name, F&& step) {
    try {
        step();
    } catch (...) {
        Log::LogMessage(FullText(std::current_exception()), LogTypeEnum::Exception,
                        "MainStateMachine." + name + "() Failed!");
        _resetSignal.Fire();
    }
}

void MainStateMachine::Init_Enter() {
    ResetOnFailure("Init_Enter", [this] {
        BindSignals();
        DisableAllModuleObjects();
        _machine.ChangeState(GameState::AuthenticationView);
    });
}

void MainStateMachine::AuthenticationView_Enter() {
    ResetOnFailure("AuthenticationView_Enter",
                   [this] { Enter(*_objects.Authentication, _authenticator->ModuleStateMachine()); });
}

void MainStateMachine::Enter(SceneObject& object, IStateMachineBase& machine) {
    object.SetActive(true);
    machine.SetToInit();
}

void MainStateMachine::Exit(SceneObject& object, IStateMachineBase& machine) {
    machine.SetToNone();
    object.SetActive(false);
}

} // namespace Palvo

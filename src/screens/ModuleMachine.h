#pragma once

#include "core/Container.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "core/StateMachine.h"
#include "core/StateSignal.h"
#include "engine/scene/Component.h"
#include "engine/scene/Scene.h"
#include "foundation/contracts/IBannerService.h"
#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/ITutorialStage.h"
#include "screens/IGameModule.h"
#include "screens/IModuleScreen.h"
#include "screens/IScreen.h"
#include "screens/Navigator.h"
#include "screens/PlainScreenViewModel.h"
#include "screens/TutorialSteps.h"
#include "ui/ErrorNotices.h"
#include "ui/MainCanvases.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"
#include "ui/contracts/SoundTables.h"

#include <algorithm>
#include <set>
#include <vector>

namespace Palvo {

// What all modules have in common.
struct ModuleServices {
    Every<IScreen> Screens;
    PlainScreenViewModel& Plain;
    MainUIViewModel& Main;
    Palvo::Navigator& Navigator;
    GameStateSignal& GameState;
    ITutorialService& Tutorial;
    ErrorNotices& Notices;
    IBannerService& Banners;
    ISoundProvider& Sounds;
    ISoundService& SoundService;
    PromiseTimerRunner& Timers;
    Palvo::Frames& Frames;
};

// What a module has of its own.
template <Enumeration State> struct ModuleParts {
    Every<IModuleScreen<State>> Screens;
    Every<TutorialSteps<State>> Tutorials;
    ModuleServices& Services;
};

// A module of the game. It leads through its screens, those of the game, and a plain page for each that there
// is not. State names them all; Init loads the module, None is where it rests.
//
// Tutorials lead through it as well, if it has a state TutorialDynamic: a stage asks for a step by its
// number, and gets it once the module rests there or in TutorialBlank.
template <Enumeration State> class ModuleMachine : public Component, public IGameModule, public IScreenHost {
public:
    using Parts = ModuleParts<State>;

    ~ModuleMachine() override { _services.Navigator.Remove(*this); }

    GameState ModuleState() const final { return _module; }
    SceneObject& ModuleObject() final { return Object(); }
    void SetToInit() final { StartAt(State::Init); }
    void SetToNone() final {
        _signal.SetCurrentState(State::None);
        StartAt(State::None);
    }
    void OpenWantedScreen() override { _signal.Fire(_home); }

    State CurrentState() const { return _machine.CurrentState(); }
    State LastState() const { return _machine.LastState(); }

    // What is no screen, such as a step of a tutorial: the way back never leads there.
    void On(State state, typename StateMachine<State>::Operations operations) {
        _plain.erase(state);
        _machine.On(state, std::move(operations));
    }
    // Whoever has shown what a stage of a tutorial asked for says so.
    void FinishTutorialStep() {
        if (_watcher) _watcher->Finish();
    }

    GameState Module() const final { return _module; }
    bool Open(std::string_view screen) final {
        const std::optional<State> state = Parse<State>(screen);
        if (state) _signal.Fire(*state);
        return state.has_value();
    }
    void GoBack() final { _signal.Fire(_way.size() > 1 ? _way[_way.size() - 2] : _home); }
    void ReturnTo(std::string_view screen) final {
        const std::optional<State> state = Parse<State>(screen);
        if (!state) return;
        if (!_way.empty() && std::find(_way.begin(), _way.end(), *state) == _way.end()) _way.pop_back();
        _signal.Fire(*state);
    }
    void GoHome() final { _signal.Fire(_home); }
    bool HasWayBack() const final { return _way.size() > 1; }
    std::string CurrentScreen() const final { return ToString(_signal.CurrentState()); }
    bool MayLeave() const final {
        const std::string now = CurrentScreen();
        const auto isFree = [&now](const auto* screen) {
            return NameOf(*screen) != now || screen->MayLeave();
        };
        return std::ranges::all_of(_parts.Screens, isFree) &&
               std::ranges::all_of(_services.Screens, isFree) &&
               std::ranges::all_of(_parts.Tutorials, &TutorialSteps<State>::MayLeave);
    }

protected:
    ModuleMachine(GameState module, State home, StateSignal<State>& signal, Parts& parts)
        : _module(module), _home(home), _signal(signal), _parts(parts), _services(parts.Services),
          _machine(&parts.Services.Frames) {
        AddScreens();
        AddTutorials();
        On(State::Init, {.Enter = [this] { Begin(); },
                         .Exit =
                             [this] {
                                 if (_signal.CurrentState() != State::None) OnOpened();
                             }});
        On(State::None, {.Enter = [this] { End(); }});
        _services.Navigator.Add(*this);
        _signal.Subscribe(this, [this](State state) { ChangeState(state); });
        if (const std::optional<State> objectives = Parse<State>("Objectives"))
            _services.Banners.OnBannerButtonPressed.Subscribe(this, [this, objectives] {
                if (IsOn() && !_services.Tutorial.IsInTutorial() && MayLeave()) _signal.Fire(*objectives);
            });
    }

    // The module is entered, or loaded anew. One that has something to load opens its first screen later.
    virtual void OnEntered() { OpenFirstScreen(); }
    virtual void OnOpened() {} // by its first screen
    virtual void OnLeft() {}

    // A tutorial begins with an empty screen.
    void OpenFirstScreen() {
        if (_dynamic && _services.Tutorial.IsInTutorial())
            _signal.Fire(*_dynamic);
        else
            OpenWantedScreen();
    }
    void PlayMusic(Ref<AudioClip> SoundsMusic::*track, bool cutsOffTheLast = true) {
        _services.Sounds.SoundsMusic()
            .Then(&_visit,
                  [this, track, cutsOffTheLast](const Ref<SoundsMusic>& music) {
                      _services.SoundService.SetMusic((*music).*track, 0, 1.25f, cutsOffTheLast)
                          .Catch(&_visit, [](const std::exception&) {}); // another one was asked for
                  })
            .Catch(&_visit, [](const std::exception& error) {
                Log::Exception(error, "ModuleMachine - There is no music");
            });
    }
    bool IsOn() const { return _machine.HasState() && _machine.CurrentState() != State::None; }
    // What waits for one visit ends with it.
    Owner* Visit() { return &_visit; }

    void OnDestroy() override { _visit.EndOwned(); }
    void Update() override { _machine.Update(); }

private:
    static std::string_view NameOf(const IScreen& screen) { return screen.Name(); }
    static std::string NameOf(const IModuleScreen<State>& screen) { return ToString(screen.State()); }

    void AddScreens() {
        for (const EnumerationTable::Member& member : TableOf<State>().Members()) {
            AddScreen(State(member.Value), [this, name = member.Name] { ShowPlainScreen(name); });
            _plain.insert(State(member.Value));
        }
        for (IScreen* screen : _services.Screens)
            if (const std::optional<State> state = Parse<State>(screen->Name()))
                AddScreen(
                    *state, [this, screen] { screen->Enter(ToString(_machine.LastState())); },
                    [this, screen] { screen->Exit(ToString(_signal.CurrentState())); });
        for (auto* screen : _parts.Screens) {
            const auto enter = [this, screen] { screen->Enter(_machine.LastState()); };
            const auto exit = [this, screen] { screen->Exit(_signal.CurrentState()); };
            if (screen->IsPassing())
                On(screen->State(), {.Enter = enter, .Exit = exit});
            else
                AddScreen(screen->State(), enter, exit);
        }
    }
    void AddScreen(
        State state, std::function<void()> enter, std::function<void()> exit = [] {}) {
        On(state, {.Enter =
                       [this, state, enter = std::move(enter)] {
                           // Whoever comes back to a screen has undone the steps since.
                           _way.erase(std::find(_way.begin(), _way.end(), state), _way.end());
                           _way.push_back(state);
                           enter();
                       },
                   .Exit = std::move(exit)});
    }
    void ShowPlainScreen(const std::string& name) {
        _services.Plain.SetTitle(QString::fromStdString(name));
        _services.Main.SetActiveViews({&_services.Plain});
    }

    // The visit

    void StartAt(State state) {
        _way.clear();
        _machine.ChangeState(state, StateTransition::Overwrite);
    }
    void Begin() {
        RenewVisit();
        _way.clear(); // it showed something else
        OnEntered();
    }
    void End() {
        RenewVisit();
        _services.Main.RemoveAllViews();
        OnLeft();
    }
    void RenewVisit() {
        _visit.Renew();
        for (auto* tutorial : _parts.Tutorials) tutorial->Leave();
    }
    // Somebody asks for a screen. Whatever a module that was left still waited for opens none, and a screen
    // or a tutorial may keep the player.
    void ChangeState(State state) {
        const State now = _machine.CurrentState();
        if (!IsOn()) {
            // Whoever loads the module anew empties it first.
            const bool isHere = _services.GameState.CurrentState() == _module;
            if (_machine.HasState() && state == State::Init && isHere) return SetToInit();
            return _signal.SetCurrentState(State::None);
        }
        if (!MayLeaveTutorial(now, state)) return _signal.SetCurrentState(now);
        for (auto* screen : _parts.Screens)
            if (screen->State() == now && !screen->LetsGo(state)) return;
        for (auto* tutorial : _parts.Tutorials)
            if (!tutorial->LetsGo(now, state)) return;
        if (state != now) _services.GameState.LeaveHere();
        _machine.ChangeState(state);
    }

    // Tutorials

    void AddTutorials() {
        if (!_dynamic) return;
        On(*_dynamic, {.Enter = [this] { _services.Main.RemoveAllViews(); }});
        if (_blank) On(*_blank, {});
        _steps = {*_dynamic, _blank.value_or(*_dynamic), State::Init, State::None};
        for (const std::optional<State>& standby : _standbys)
            if (standby) _steps.insert(*standby);
        for (auto* tutorial : _parts.Tutorials) {
            tutorial->OnMeansChanged.Subscribe(this, [this] { _haveMeansChanged = true; });
            tutorial->AddTo(
                [this](State state, auto step) {
                    _steps.insert(state);
                    On(state, std::move(step));
                },
                [this] { FinishTutorialStep(); },
                [this] {
                    _task = [] { return Promise<bool>::Resolved(false); };
                    _haveMeansChanged = true;
                });
        }
        _services.Tutorial.OnTutorialWantsSubState.Subscribe(
            this, [this](const Ref<TutorialWantSubStateWatcher>& watcher) { OnStepWanted(watcher); });
    }
    void OnStepWanted(const Ref<TutorialWantSubStateWatcher>& watcher) {
        const Ref<ITutorialStage> stage = _services.Tutorial.CurrentStage();
        if (!stage || stage->MainGameState() != _module) return;
        _wanted.Renew();
        // A quick player may have gone on already: the tutorial follows them.
        const auto isElsewhere = [this] { return !IsOn() && _services.GameState.CurrentState() != _module; };
        _services.Timers
            .Until(&_wanted,
                   [this, isElsewhere] {
                       const State now = _machine.CurrentState();
                       return isElsewhere() ||
                              ((now == _dynamic || now == _blank) && !_machine.IsInTransition());
                   })
            .Then(&_wanted, [this, watcher, isElsewhere] {
                if (isElsewhere()) return watcher->Finish();
                _watcher = watcher;
                const auto step = State(_services.Tutorial.WantedSubState());
                if (IsDefined(step) && !_plain.contains(step)) return Take(step);
                Log::Exception("There is no step " + ToString(step), "ModuleMachine");
                _services.Timers.Wait(this, 0).Then(this, [this] { FinishTutorialStep(); });
            });
    }
    // A standby waits for what the step before it has asked of the player.
    void Take(State step) {
        if (IsStandby(step)) {
            _signal.Fire(step);
            return StayWhilePossible(step);
        }
        _task = nullptr;
        for (auto* tutorial : _parts.Tutorials)
            if (auto task = tutorial->TaskOf(step)) _task = std::move(task);
        CanDoTask().Then(&_wanted, [this, step](bool canBeDone) {
            if (!canBeDone || !IsOn()) return FinishTutorialStep();
            _signal.Fire(step);
            StayWhilePossible(step);
        });
    }
    void StayWhilePossible(State step) {
        if (!_task) return;
        _haveMeansChanged = false;
        CanDoTask().Then(&_wanted, [this, step](bool canBeDone) {
            if (_machine.CurrentState() != step) return;
            if (!canBeDone) return _signal.Fire(_blank.value_or(*_dynamic));
            _services.Timers.Until(&_wanted, [this] { return _haveMeansChanged; })
                .Then(&_wanted, [this] { return _services.Timers.Wait(&_wanted, 1); })
                .Then(&_wanted, [this, step] { StayWhilePossible(step); });
        });
    }
    Promise<bool> CanDoTask() {
        if (!_task) return Promise<bool>::Resolved(true);
        return _task()
            .Catch(&_wanted, [](const std::exception&) { return false; })
            .Then(&_wanted, [](bool canBeDone) {
                if (!canBeDone) Log::Trace("The player cannot do what comes next", "ModuleMachine");
                return canBeDone;
            });
    }
    bool IsStandby(State step) const { return step == _standbys[0] || step == _standbys[1]; }
    // A tutorial opens its steps one by one. The player goes only where a step invites them or, while it
    // waits for them, where the stage expects them.
    bool MayLeaveTutorial(State now, State requested) {
        if (_steps.contains(requested) || !_standbys[0] || !_services.Tutorial.IsInTutorial()) return true;
        if (IsStandby(now)) return IsExpected(requested);
        return !_steps.contains(now) || now == State::Init ||
               std::ranges::any_of(_parts.Tutorials,
                                   [&](auto* tutorial) { return tutorial->Invites(now, requested); });
    }
    bool IsExpected(State requested) {
        const Ref<ITutorialStage> stage = _services.Tutorial.CurrentStage();
        const auto expected = State(stage->ExpectedNextLocalState());
        if (requested == expected) return true;
        if (const std::string words = stage->UserWarningDialog(); !words.empty())
            _services.Notices.Show(words);
        Log::Trace("User attempting to enter the wrong state: " + ToString(requested) +
                       "\n Expected State: " + ToString(expected),
                   "");
        return false;
    }

    const GameState _module;
    const State _home;
    StateSignal<State>& _signal;
    Parts& _parts;
    ModuleServices& _services;
    StateMachine<State> _machine;
    std::vector<State> _way; // from the first screen to the one on show
    std::set<State> _plain;  // the screens that there are not
    std::set<State> _steps;  // of tutorials
    Scope _visit;
    Ref<TutorialWantSubStateWatcher> _watcher;
    Scope _wanted;                                 // the step that the tutorial waits for
    typename TutorialSteps<State>::Question _task; // what it needs the player to do, or none
    bool _haveMeansChanged = false;                // since they were last asked whether they can
    static std::optional<State> FirstOf(const char* name, const char* other) {
        const std::optional<State> state = Parse<State>(name);
        return state ? state : Parse<State>(other);
    }

    const std::optional<State> _dynamic = Parse<State>("TutorialDynamic"),
                               _blank =
                                   FirstOf("TutorialBlank", "TutorailBlank"), // the card dealer's name for it
        _standbys[2] = {Parse<State>("TutorialStandby"), Parse<State>("TutorialBuildBarracksStandby")};
};

// Makes a module of the game of a machine. Its object is active while the module is.
template <class Machine> SceneObject& BindModule(Container& container, Scene& scene, const char* name) {
    SceneObject& object = scene.Add(name, false);
    container.BindSelf<typename Machine::Parts>();
    container.Bind<Machine, IGameModule>().template ToMethod<Machine>(AddedTo<Machine>(object));
    return object;
}

} // namespace Palvo

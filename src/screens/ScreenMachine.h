#pragma once

#include "core/Container.h"
#include "core/StateMachine.h"
#include "core/StateSignal.h"
#include "screens/IScreen.h"
#include "screens/Navigator.h"
#include "screens/PlainScreenViewModel.h"
#include "ui/MainCanvases.h"

#include <algorithm>
#include <vector>

namespace Palvo {

// What the screens of all modules have in common.
struct SharedScreens {
    Every<IScreen> Screens;
    PlainScreenViewModel& Plain;
    MainUIViewModel& Main;
    Palvo::Navigator& Navigator;
    Palvo::Frames& Frames;
};

// Leads through the screens of a module: its own, those of the game, and a plain page for each that there is
// not. State names the screens, Own is the module's kind of screen: State() says where it belongs,
// Enter(from) and Exit(to) show and leave it.
template <Enumeration State, class Own> class ScreenMachine final : public IScreenHost {
public:
    ScreenMachine(GameState module, State home, StateSignal<State>& signal, const Every<Own>& own,
                  SharedScreens& shared)
        : _module(module), _home(home), _signal(signal), _own(own), _shared(shared),
          _machine(&shared.Frames) {
        for (const EnumerationTable::Member& member : TableOf<State>().Members())
            OnScreen(State(member.Value), [this, name = member.Name] { ShowPlainScreen(name); });
        for (IScreen* screen : shared.Screens)
            if (const std::optional<State> state = Parse<State>(screen->Name()))
                OnScreen(
                    *state, [this, screen] { screen->Enter(ToString(_machine.LastState())); },
                    [this, screen] { screen->Exit(ToString(_signal.CurrentState())); });
        for (Own* screen : own) {
            const auto enter = [this, screen] { screen->Enter(_machine.LastState()); };
            const auto exit = [this, screen] { screen->Exit(_signal.CurrentState()); };
            OnScreen(screen->State(), enter, exit);
            if constexpr (requires { screen->IsPassing(); })
                if (screen->IsPassing()) On(screen->State(), {.Enter = enter, .Exit = exit});
        }
        _shared.Navigator.Add(*this);
    }
    ~ScreenMachine() override { _shared.Navigator.Remove(*this); }
    ScreenMachine(const ScreenMachine&) = delete;

    // What is no screen, such as loading: the way back never leads there.
    void On(State state, typename StateMachine<State>::Operations operations) {
        _machine.On(state, std::move(operations));
    }
    // Somebody asks for a screen. Whatever a module that was left still waited for opens none, and a screen
    // of the module's own may keep the player.
    void ChangeState(State state) {
        if (!HasState() || CurrentState() == State::None) return;
        if constexpr (requires(Own & screen) { screen.LetsGo(state); })
            for (Own* screen : _own)
                if (screen->State() == CurrentState() && !screen->LetsGo(state)) return;
        _machine.ChangeState(state);
    }
    // The module is entered or left: what was open before is forgotten.
    void StartAt(State state) {
        _way.clear();
        _machine.ChangeState(state, StateTransition::Overwrite);
    }
    // The way back leads to no screen that was open so far.
    void ForgetWay() { _way.clear(); }
    void Update() { _machine.Update(); }
    bool HasState() const { return _machine.HasState(); }
    State CurrentState() const { return _machine.CurrentState(); }
    State LastState() const { return _machine.LastState(); }
    bool IsInTransition() const { return _machine.IsInTransition(); }

    GameState Module() const override { return _module; }
    bool Open(std::string_view screen) override {
        const std::optional<State> state = Parse<State>(screen);
        if (state) _signal.Fire(*state);
        return state.has_value();
    }
    void GoBack() override { _signal.Fire(_way.size() > 1 ? _way[_way.size() - 2] : _home); }
    void GoHome() override { _signal.Fire(_home); }
    std::string CurrentScreen() const override { return ToString(_signal.CurrentState()); }

private:
    void OnScreen(State state, std::function<void()> enter, std::function<void()> exit = nullptr) {
        _machine.On(state, {.Enter =
                                [this, state, enter = std::move(enter)] {
                                    // Whoever comes back to a screen has undone the steps since.
                                    _way.erase(std::find(_way.begin(), _way.end(), state), _way.end());
                                    _way.push_back(state);
                                    enter();
                                },
                            .Exit =
                                [exit = std::move(exit)] {
                                    if (exit) exit();
                                }});
    }
    void ShowPlainScreen(const std::string& name) {
        _shared.Plain.SetTitle(QString::fromStdString(name));
        _shared.Main.SetActiveViews({&_shared.Plain});
    }

    GameState _module;
    State _home;
    StateSignal<State>& _signal;
    const Every<Own> _own;
    SharedScreens& _shared;
    StateMachine<State> _machine;
    std::vector<State> _way; // from the first screen to the one on show
};

} // namespace Palvo

#include "script/HurriedPlayer.h"

#include "app/Client.h"
#include "core/Errors.h"
#include "core/Frames.h"
#include "engine/GameWindow.h"
#include "engine/views/ViewModel.h"
#include "foundation/contracts/GameState.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "script/ShownViews.h"

#include <QQuickItem>
#include <QQuickWindow>

#include <algorithm>
#include <set>

namespace Palvo {
namespace {

constexpr size_t LongestWay = 3;
constexpr double LongestLoading = 60; // seconds
constexpr auto Late = "fault?latency=2500", AtOnce = "fault?latency=0";

} // namespace

Routine HurriedPlayer::Play(std::function<Routine()> toPage, std::string elsewhere) {
    const GameState module = _client.Services().Resolve<GameStateSignal>().CurrentState();
    std::vector<Way> ways(1); // the first presses nothing
    std::set<std::string> known;
    int presses = 0;
    _faults.clear();
    while (!ways.empty()) {
        const Way way = ways.back();
        ways.pop_back();
        co_await Return(module);
        co_await toPage();
        co_await Rest();
        const std::string page = Place();
        for (size_t i = 0; i + 1 < way.size(); ++i) {
            co_await Press(way[i]);
            co_await Rest();
        }
        if (!way.empty()) {
            co_await _callServer(Late);
            co_await Press(way.back());
            co_await Seconds{0.2f};
            co_await _callServer(AtOnce);
            ++presses;
        }
        const std::vector<std::string> buttons = Buttons();
        for (auto button = buttons.rbegin();
             way.size() < LongestWay && Place() == page && button != buttons.rend(); ++button) {
            if (!known.insert(*button).second) continue;
            ways.push_back(way);
            ways.back().push_back(*button);
        }
        if (way.empty()) continue;
        std::string pressed = page + ":";
        for (const std::string& button : way) pressed += " \"" + button + "\"";
        co_await Leave(elsewhere);
        co_await Watch(pressed);
    }
    std::printf("%d buttons were pressed and left\n", presses);
    std::fflush(stdout);
    if (!_faults.empty()) throw Error("An answer that came late led the player away:" + _faults);
}

Routine HurriedPlayer::Return(GameState module) {
    const Container& services = _client.Services();
    if (services.Resolve<GameStateSignal>().CurrentState() == module) {
        services.Resolve<Navigator>().Home();
        co_return;
    }
    Travel& travel = services.Resolve<Travel>();
    if (module == GameState::BaseView)
        travel.ToOwnBase();
    else if (module == GameState::EmpireCityView)
        travel.ToCity();
    else if (module == GameState::CardDealerView)
        travel.ToDealer();
    else
        travel.ToMap();
    co_await Rest();
}

Routine HurriedPlayer::Press(std::string name) {
    const QQuickItem* button = FindButton(_window.Window(), name);
    if (!button) co_return; // what was pressed before has changed the page
    const QPointF place = button->mapToScene(button->boundingRect().center());
    co_await _hands.Tap(place);
}

Routine HurriedPlayer::Leave(std::string elsewhere) {
    for (const char* dialog : {"Alert", "ActionSheet"}) // nobody gets past these
        if (FindShown(_window.Window(), dialog)) {
            co_await _hands.PressBack();
        }
    if (const auto module = Parse<GameState>(elsewhere))
        co_await Return(*module);
    else
        _client.Services().Resolve<Navigator>().Open(elsewhere);
    co_await Rest();
}

Routine HurriedPlayer::Watch(std::string pressed) {
    const std::string place = Place(), shown = ShownNames(_window.Window());
    const Promise<> answered = _callServer("late");
    for (double end = 0; end == 0 || _frames.UnscaledTime() < end;) {
        if (end == 0 && !answered.IsPending()) end = _frames.UnscaledTime() + 0.8;
        if (Place() != place) {
            _faults += "\n" + pressed + " from " + place + " to " + Place();
            std::printf("%s from %s to %s\n", pressed.c_str(), place.c_str(), Place().c_str());
            co_return;
        }
        co_await NextFrame{};
    }
    if (ShownNames(_window.Window()) != shown)
        std::printf("%s: %s, before: %s\n", pressed.c_str(), ShownNames(_window.Window()).c_str(),
                    shown.c_str());
    std::fflush(stdout);
}

// Until the screen is there and nothing on it moves.
Routine HurriedPlayer::Rest() {
    co_await Seconds{0.1f};
    const double end = _frames.UnscaledTime() + LongestLoading;
    while (IsLoading(_window.Window())) {
        if (_frames.UnscaledTime() > end) throw Error("The loading screen stays");
        co_await NextFrame{};
    }
    _window.FinishViews();
    co_await Seconds{0.6f};
}

std::string HurriedPlayer::Place() const {
    const Container& services = _client.Services();
    return ToString(services.Resolve<GameStateSignal>().CurrentState()) + "." +
           services.Resolve<Navigator>().CurrentScreen();
}

std::vector<std::string> HurriedPlayer::Buttons() const {
    std::vector<std::string> labels;
    for (const QQuickItem* button : FindButtons(_window.Window())) {
        const std::string label = LabelOf(*button);
        if (label != "Log out" && std::ranges::find(labels, label) == labels.end()) labels.push_back(label);
    }
    return labels;
}

} // namespace Palvo

#include "script/HurriedPlayer.h"

#include "app/Client.h"
#include "core/Errors.h"
#include "engine/GameWindow.h"
#include "engine/views/ViewModel.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/SessionSignals.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "script/ShownViews.h"

#include <QQuickItem>
#include <QQuickWindow>

#include <algorithm>
#include <cmath>
#include <map>
#include <utility>

namespace Palvo {
namespace {

constexpr size_t LongestWay = 2;
// In seconds:
constexpr double LongestLoading = 60;
constexpr double LongestAfterthought = 0.5; // after the last answer
constexpr double Patience = 15;             // before the way out opens
constexpr double LongestHold = Patience + 3;
constexpr double LongestPatience = 9; // of a client that hears nothing of its request
constexpr float LongestQuestion = 1;  // about a command whose answer was lost

// What the local server is told:
constexpr const char* Well = "fault?latency=0&holds=0&overload=0";
constexpr const char* Dead = "fault?dead=2000"; // the press comes within this time
constexpr const char* Silent = "fault?path=api&mute=1000";
constexpr const char* Speaking = "fault?path=&mute=0";

// Maintenance, which leads out of the game, and what is celebrated.
bool MayInterrupt(const std::string& place) {
    const auto isThere = [&place](const char* name) { return place.find(name) != place.npos; };
    return isThere("AuthenticationView") || isThere("LevelUp") || isThere("AchievementView");
}

bool SpeaksOfFailure(const std::string& notice) {
    const QString text = QString::fromStdString(notice);
    return std::ranges::any_of(
        QStringList{"could not", "couldn't", "cannot", "can't", "fail", "unable", "oops", "try again",
                    "sorry", "went wrong", "error"},
        [&](const QString& words) { return text.contains(words, Qt::CaseInsensitive); });
}

bool TellsOfLateSuccess(const std::string& notice) { return notice.find("after all") != notice.npos; }

} // namespace

Routine HurriedPlayer::Play(std::function<Routine()> toPage, std::string elsewhere, Trouble trouble) {
    const GameState start = Module();
    std::vector<Way> ways(1); // the first presses nothing
    std::string page;
    int presses = 0;
    while (!ways.empty()) {
        const Way way = ways.back();
        ways.pop_back();
        co_await Return(start);
        try {
            co_await toPage();
        } catch (const std::exception&) {
            if (page.empty()) throw;
            break; // the building is at work
        }
        co_await Rest();
        if (page.empty()) page = Place();
        if (Place() != page) break; // the player has left the empire
        const GameState module = Module();
        Haste haste{page + ":", elsewhere, trouble};
        for (const Button& button : way) haste.Name += " \"" + button.Label + "\"";
        haste.ToButton = [this, &toPage, &way]() -> Routine {
            co_await toPage();
            co_await Rest();
            co_await PressBefore(way);
        };
        haste.Press = [this, &way] { return Press(way.back()); };
        if (!way.empty()) {
            co_await PressBefore(way);
            co_await PressInTrouble(haste);
        }
        if (way.size() < LongestWay && Place() == page)
            for (const Button& button : NewButtons()) {
                ways.push_back(way);
                ways.back().push_back(button);
            }
        if (way.empty()) continue;
        ++presses;
        co_await GoOn(haste, start, module);
    }
    std::printf("%d buttons were pressed and left\n", presses);
    std::fflush(stdout);
    co_await CompareAfterLoss(page, trouble);
    co_await Return(start);
}

Routine HurriedPlayer::PlayOnce(std::function<Routine()> toButton, std::function<Routine()> press,
                                std::string button, std::string elsewhere, Trouble trouble) {
    const GameState start = Module();
    co_await toButton();
    co_await Rest();
    const GameState module = Module();
    const Haste haste{Place() + ": " + button, elsewhere, trouble, toButton, press, true};
    co_await PressInTrouble(haste);
    if (trouble != Trouble::LateAnswer && _tally.Sent().empty()) throw Error("It pays for nothing");
    co_await GoOn(haste, start, module);
    co_await CompareAfterLoss(haste.Name, trouble);
    co_await Return(start);
}

Routine HurriedPlayer::GoOn(const Haste& haste, GameState start, GameState module) {
    std::printf("%s\n", haste.Name.c_str());
    std::fflush(stdout);
    const bool comesBack = haste.What != Trouble::LateAnswer;
    const bool isKept = FrontView() == " with InAppPurchaseValidatingSubView"; // by the phone's store
    const bool isFighting = _client.Services().Resolve<Travel>().IsHeld();
    const bool isHarmless = comesBack && _tally.Sent().empty();
    if (isKept || isFighting || isHarmless || Module() != module || IsLoading(_window.Window())) {
        co_await _callServer("release"); // it led there at once, or paid for nothing
        co_return;
    }
    co_await Leave(haste.Elsewhere);
    if (comesBack) {
        co_await Return(start);
        try {
            co_await PressAgain(haste);
        } catch (const std::exception& error) { // such as that the building is at work
            std::printf("    It is closed: %s\n", error.what());
        }
        co_await Leave(haste.Elsewhere);
    }
    const bool isInTime = haste.What != Trouble::LateRequest || SecondsSincePress() < LongestPatience;
    co_await _callServer("release");
    co_await Watch(haste.Name, haste.Elsewhere);
    co_await CountCommands();
    if (haste.What == Trouble::LostAnswer && !_isBack) _notices.clear();
    if (isInTime) Judge(haste.Name);
    _reading.Renew();
}

Routine HurriedPlayer::CompareAfterLoss(std::string page, Trouble trouble) {
    if (trouble != Trouble::LostAnswer) co_return;
    try {
        co_await _compare();
    } catch (const std::exception& error) {
        Note(page + ": " + error.what());
    }
}

Routine HurriedPlayer::PlayThroughGap(std::function<Routine()> action, std::function<bool()> isShown) {
    co_await _callServer(Dead);
    co_await action();
    const double start = _frames.UnscaledTime();
    while (IsLoading(_window.Window()) || !isShown()) {
        if (_frames.UnscaledTime() - start > LongestHold) throw Error("The player is held in " + Place());
        co_await Seconds{0.5f};
    }
    TellOfHold(Place(), start);
}

Routine HurriedPlayer::PlayInSilence(std::function<Routine()> action) {
    co_await _callServer(Silent);
    co_await action();
    const double start = _frames.UnscaledTime();
    co_await Seconds{1}; // a page or a crate appears
    const std::string place = Place();
    const auto beginsAnew = std::make_shared<bool>(false);
    _client.Services().Resolve<PlannedResetSignal>().Subscribe(this, [beginsAnew] { *beginsAnew = true; });
    // Whoever is asked something, such as whether they want to quit, is free.
    const auto isFree = [&] {
        return *beginsAnew || Place() != place || FindShown(_window.Window(), "Alert");
    };
    bool hasButton = false;
    while (!isFree()) {
        const double held = _frames.UnscaledTime() - start;
        if (held > LongestHold) throw Error("The player is held in " + place);
        hasButton |= FindButton(_window.Window(), "Back") || FindButton(_window.Window(), "Try again");
        if (hasButton || std::abs(held - Patience) > 1.5) { // it comes a moment after the way out has opened
            co_await _hands.PressBack();
        }
        co_await Seconds{0.5f};
    }
    TellOfHold(place, start);
    if (_frames.UnscaledTime() - start > Patience && !hasButton)
        throw Error("Who has a phone without a back button is held in " + place);
    if (FindShown(_window.Window(), "Alert")) {
        co_await _hands.PressBack();
    }
    co_await _callServer(Speaking);
    co_await Rest();
}

void HurriedPlayer::TellOfHold(const std::string& place, double start) const {
    std::printf("%s: free after %.0f s\n", place.c_str(), _frames.UnscaledTime() - start);
    std::fflush(stdout);
}

Routine HurriedPlayer::PressBefore(Way way) {
    for (size_t i = 0; i + 1 < way.size(); ++i) {
        const Button& next = way[i];
        co_await Press(next);
        co_await Rest();
        co_await Seconds{0.5f}; // sooner it would be the second of two taps, which buys nothing
    }
}

Routine HurriedPlayer::PressInTrouble(const Haste& haste) {
    const std::map<Trouble, const char*> faults{{Trouble::LateAnswer, "fault?latency=2500"},
                                                {Trouble::LateRequest, "fault?holds=1"},
                                                {Trouble::LostAnswer, "fault?overload=1"}};
    co_await CountCommands();
    _tally.Clear();
    _notices.clear();
    _isBack = false;
    _reading.Renew();
    _frames.Run(&_reading, ReadNotices());
    co_await _callServer(faults.at(haste.What));
    _pressedAt = _frames.RealtimeSinceStartup();
    co_await haste.Press();
    const int looks = haste.What == Trouble::LateAnswer ? 2 : haste.MustPay ? 30 : 5;
    for (int i = 0; i < looks && _tally.Sent().empty(); ++i) {
        co_await Seconds{0.1f};
        co_await CountCommands();
    }
    if (haste.What == Trouble::LostAnswer && !_tally.Sent().empty()) {
        co_await Seconds{LongestQuestion};
    }
    co_await _callServer(Well);
    _window.FinishViews();
}

// ... unless the first time is over by now, after which another one pays anew.
Routine HurriedPlayer::PressAgain(const Haste& haste) {
    Scope way;
    const Promise<> there = _frames.Run(&way, haste.ToButton());
    while (there.IsPending() && SecondsSincePress() < LongestPatience + LongestQuestion) {
        co_await NextFrame{};
    }
    if (there.IsPending()) throw Error("The button is not there any more");
    co_await there;
    co_await Rest();
    if (haste.What == Trouble::LateRequest ? SecondsSincePress() > LongestPatience - 1 : WasDoneAfterAll()) {
        std::printf("    The player comes back too late\n");
        co_return;
    }
    for (const std::string& command : _tally.Sent()) std::printf("    again: %s\n", command.c_str());
    _isBack = true;
    if (haste.What == Trouble::LostAnswer) _notices.clear(); // until now nobody could know better
    co_await haste.Press();
    co_await Seconds{0.5f};
}

// Nothing else leads out of a fight.
Routine HurriedPlayer::Retreat() {
    const Travel& travel = _client.Services().Resolve<Travel>();
    const double end = _frames.UnscaledTime() + LongestLoading;
    while (travel.IsHeld() && _frames.UnscaledTime() < end) {
        if (ViewModel* battle = FindBattleToLeave(_window.Window()))
            QMetaObject::invokeMethod(battle, "SurrenderFromBattle");
        co_await NextFrame{};
    }
    co_await Rest();
}

Routine HurriedPlayer::Return(GameState module) {
    const Container& services = _client.Services();
    if (services.Resolve<Travel>().IsHeld()) {
        co_await Retreat();
    }
    if (Module() == module) {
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
    const double end = _frames.UnscaledTime() + LongestLoading;
    while (Module() != module && _frames.UnscaledTime() < end) {
        co_await NextFrame{};
    }
    co_await Rest();
}

// The nearest of this name: a page need not stand where it stood the last time.
Routine HurriedPlayer::Press(Button button) {
    const auto middleOf = [](const QQuickItem* item) {
        return item->mapToScene(item->boundingRect().center());
    };
    QList<QQuickItem*> alike = FindButtons(_window.Window());
    alike.removeIf([&](const QQuickItem* one) { return LabelOf(*one) != button.Label; });
    if (alike.isEmpty()) co_return; // what was pressed before has changed the page
    const QQuickItem* nearest = std::ranges::min(
        alike, {}, [&](const QQuickItem* one) { return (middleOf(one) - button.Place).manhattanLength(); });
    co_await _hands.Tap(middleOf(nearest));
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

Routine HurriedPlayer::Watch(std::string pressed, std::string elsewhere) {
    const auto module = Parse<GameState>(elsewhere);
    const bool isThere =
        module ? Module() == *module : _client.Services().Resolve<Navigator>().IsOn(elsewhere);
    const std::string place = isThere ? Place() + FrontView() : elsewhere;
    const Promise<std::string> answered = _callServer("late");
    for (double end = 0; end == 0 || _frames.UnscaledTime() < end;) {
        if (end == 0 && !answered.IsPending()) end = _frames.UnscaledTime() + LongestAfterthought;
        if (const std::string now = Place() + FrontView(); now != place) {
            if (MayInterrupt(now)) co_return;
            Note(pressed + " led from " + place + " to " + now);
            co_return;
        }
        co_await NextFrame{};
    }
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
    co_await Seconds{0.4f};
}

Routine HurriedPlayer::CountCommands() {
    const auto told = co_await _callServer("commands");
    _tally.Add(_client.Services(), told);
}

Routine HurriedPlayer::ReadNotices() {
    std::string notice, question; // that were seen last
    const auto read = [this](const ViewModel* view, const char* property, std::string& last) {
        const std::string seen = view ? view->property(property).toString().toStdString() : "";
        if (std::exchange(last, seen) == seen || seen.empty()) return;
        std::printf("    \"%s\"\n", seen.c_str());
        _notices.push_back(seen);
    };
    for (;;) {
        const ViewModel* text = FindShown(_window.Window(), "PopupText");
        read(text && text->property("IsActive").toBool() ? text : nullptr, "Text", notice);
        read(FindShown(_window.Window(), "Alert"), "Message", question);
        co_await Seconds{0.1f};
    }
}

bool HurriedPlayer::WasDoneAfterAll() const { return std::ranges::any_of(_notices, TellsOfLateSuccess); }

void HurriedPlayer::Judge(const std::string& pressed) {
    const int allowed = WasDoneAfterAll() ? 2 : 1; // whoever has read that pays anew
    bool isDone = false;
    for (const std::string& command : _tally.Sent()) {
        const int times = _tally.CountDone(command);
        isDone |= times > 0;
        if (times > allowed)
            Note(pressed + " was carried out " + std::to_string(times) + " times: " + command);
    }
    for (const std::string& notice : _notices) {
        if (TellsOfLateSuccess(notice)) break; // what follows is about the next press
        if (isDone && SpeaksOfFailure(notice))
            Note(pressed + " was carried out, and the player read: " + notice);
    }
}

void HurriedPlayer::Note(const std::string& fault) {
    std::printf("FAULT %s\n", fault.c_str());
    std::fflush(stdout);
    _faults += "\n" + fault;
}

GameState HurriedPlayer::Module() const {
    return _client.Services().Resolve<GameStateSignal>().CurrentState();
}

std::string HurriedPlayer::FrontView() const {
    const QQuickWindow& window = _window.Window();
    const std::string view = FindTaker(window, {window.width() / 2., window.height() / 2.});
    return view.empty() ? "" : " with " + view;
}

std::string HurriedPlayer::Place() const {
    return ToString(Module()) + "." + _client.Services().Resolve<Navigator>().CurrentScreen();
}

// Those that stood at their place on no page before.
std::vector<HurriedPlayer::Button> HurriedPlayer::NewButtons() {
    std::vector<Button> found;
    for (const QQuickItem* button : FindButtons(_window.Window())) {
        const std::string label = LabelOf(*button);
        const QPointF place = button->mapToScene(button->boundingRect().center());
        const bool endsAll = label == "Log out" || label == "Leave"; // an empire
        if (!endsAll && _known.emplace(label, int(place.x()), int(place.y())).second)
            found.push_back({label, place});
    }
    return found;
}

} // namespace Palvo

#include "script/RandomPlayer.h"

#include "api/contracts/IApiClient.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/inventory/Resource.h"
#include "app/Client.h"
#include "core/Errors.h"
#include "core/Frames.h"
#include "core/Log.h"
#include "engine/GameWindow.h"
#include "engine/views/ViewModel.h"
#include "foundation/contracts/GameState.h"
#include "modules/map/claim/ParcelMap.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "script/ShownViews.h"
#include "stores/base/IPlayerBaseInfoProvider.h"
#include "stores/inventory/IPlayerInventory.h"

#include <QQuickItem>
#include <QQuickWindow>

#include <algorithm>

namespace Palvo {
namespace {

constexpr double LongestLoading = 60; // seconds
constexpr int MostScreens = 30;       // one above the other
constexpr size_t LongestWay = 20;     // that it remembers

int32_t RunesOf(const std::vector<Resource>& resources) {
    for (const Resource& resource : resources)
        if (resource.ResourceType == ResourceItemTypeEnum::Rune) return resource.ResourceValue;
    return 0;
}

QRectF PlaceOf(const QQuickItem& item) { return item.mapRectToScene(item.boundingRect()); }

// Signing in again would take most of the time.
bool SignsOut(const QQuickItem& button) { return button.parentItem()->property("text") == "Log out"; }

} // namespace

Routine RandomPlayer::Play(float seconds, uint32_t seed) {
    _random.seed(seed);
    _firstError.clear();
    _way.clear();
    const double end = _frames.UnscaledTime() + double(seconds);
    while (_frames.UnscaledTime() < end) {
        ListenToLog();
        co_await WaitForLoading();
        co_await Act();
        co_await Seconds{float(Choose(3)) * 0.1f};
    }
    co_await LeaveAll();
    co_await CompareRunes();
    if (!_firstError.empty()) throw Error("The client has logged an error: " + _firstError);
}

Routine RandomPlayer::Act() {
    const int choice = Choose(20);
    if (choice < 1 || IsAskedToQuit()) {
        Note("back");
        co_await _hands.PressBack();
    } else if (choice < 9) {
        co_await _hands.Tap(Noted(AnyButton()));
    } else if (choice < 13) {
        co_await _hands.Tap(Noted(AnyPlace()));
    } else if (choice < 15) {
        const QPointF place = AnyButton();
        co_await TapOneAfterTheOther(place, place);
    } else if (choice < 16) {
        const QPointF place = AnyButton();
        co_await TapOneAfterTheOther(place, AnyPlace());
    } else if (choice < 19) {
        const std::vector<QPointF> way = AnyWay();
        Note("drag");
        co_await _hands.Drag(way);
    } else {
        const QPointF middle = AnyPlace();
        Note("pinch");
        co_await _hands.Pinch(middle, float(50 + Choose(300)), float(50 + Choose(300)), float(Choose(90)));
    }
}

Routine RandomPlayer::TapOneAfterTheOther(QPointF first, QPointF second) {
    co_await _hands.Tap(Noted(first));
    if (!IsAskedToQuit()) {
        co_await _hands.Tap(Noted(second));
    }
}

// The back button leads out of everything; at last the game asks whether the player wants to quit. Only who
// has no base yet stays where they can choose land for it.
Routine RandomPlayer::LeaveAll() {
    for (int screens = 0; !IsAskedToQuit(); ++screens) {
        if (CanChooseFirstLand()) co_return;
        if (screens == MostScreens) {
            Note("nothing leads out");
            for (const std::string& action : _way) std::printf("%s\n", action.c_str());
            throw Error("No way leads out of what the player sees");
        }
        const auto is = [](const ViewModel* shown, const char* property) {
            return shown && shown->property(property).toBool();
        };
        // A page may ask whether the player really wants to leave it, again and again.
        ViewModel* question = FindShown(_window.Window(), "Alert");
        // Out of these only their own buttons lead. On a busy machine the connection may seem lost for a
        // while.
        ViewModel* connection = FindShown(_window.Window(), "InternetConnectivity");
        ViewModel* battle = FindBattleToLeave(_window.Window());
        ViewModel* banner = FindShown(_window.Window(), "SummonBuildingBanner");
        if (is(connection, "ButtonIsActive")) {
            QMetaObject::invokeMethod(connection, "OnRetryButtonPressed");
        } else if (!question && battle) {
            QMetaObject::invokeMethod(battle, "SurrenderFromBattle");
        } else if (is(banner, "ShouldShowEndOfCutsceneButton")) {
            QMetaObject::invokeMethod(banner, "OnClickFinished");
        } else if (question && screens > MostScreens / 2) {
            QMetaObject::invokeMethod(question, "OnAcceptClicked");
        } else {
            co_await _hands.PressBack();
        }
        co_await Seconds{0.6f};
        co_await WaitForLoading();
    }
    co_await _hands.PressBack();
}

Routine RandomPlayer::WaitForLoading() {
    const double end = _frames.UnscaledTime() + LongestLoading;
    while (IsLoading(_window.Window())) {
        if (_frames.UnscaledTime() > end) throw Error("The loading screen stays");
        co_await NextFrame{};
    }
}

Routine RandomPlayer::CompareRunes() {
    Container& services = _client.Services();
    if (services.Resolve<GameStateSignal>().CurrentState() != GameState::MappingView) co_return; // signed out
    const Resource seen =
        co_await services.Resolve<IPlayerInventory>().GetResourceItem(ResourceItemTypeEnum::Rune);
    const auto kept = co_await services.Resolve<IApiClient>().Player.Inventory.Get();
    const int32_t runes = RunesOf(kept->Inventory->Resources);
    std::printf("The player has %d runes\n", seen.ResourceValue);
    if (seen.ResourceValue != runes)
        throw Error("The player sees " + std::to_string(seen.ResourceValue) + " runes and has " +
                    std::to_string(runes));
}

void RandomPlayer::Note(const std::string& action) {
    _way.push_back(ShownNames(_window.Window()) + ": " + action);
    if (_way.size() > LongestWay) _way.pop_front();
}

QPointF RandomPlayer::Noted(QPointF place) {
    Note("tap " + std::to_string(int(place.x())) + "," + std::to_string(int(place.y())));
    return place;
}

bool RandomPlayer::IsAskedToQuit() const {
    const ViewModel* alert = FindShown(_window.Window(), "Alert");
    return alert && alert->property("Title") == "Exit";
}

bool RandomPlayer::CanChooseFirstLand() const {
    if (!FindShown(_window.Window(), "LandClaim")) return false;
    const Container& services = _client.Services();
    const auto hasBase = services.Resolve<IPlayerBaseInfoProvider>().HasBase();
    return hasBase.IsResolved() && !hasBase.Value() && !services.Resolve<ParcelMap>().FreeParcels().empty();
}

// A reset brings a log of its own.
void RandomPlayer::ListenToLog() {
    auto& errors = _client.Services().Resolve<ILoggingSystemHandler>().OnExceptionLogged;
    if (!errors.IsSubscribed(this, &RandomPlayer::OnError)) errors.Subscribe(this, &RandomPlayer::OnError);
}

void RandomPlayer::OnError(const std::string& name, const std::string& message) {
    // The log tells of a boost that no resource has, as that of the player's reach.
    if (message.find("bad resource boost") != std::string::npos) return;
    // ... and of what the server has left out.
    if (message.find("answer lacks") != std::string::npos) return;
    // ... and of answers that a rough connection has lost: what became of those, a comparison shows.
    if (message.find("Exception: An error  has") != std::string::npos ||
        message.find("Exception: An error 502 has") != std::string::npos)
        return;
    // ... and that a dismissal is refused because it had happened when its answer was lost.
    if (message.find(ToString(ErrorTypeEnum::AvailableTroopToRemoveNotFoundException)) != std::string::npos)
        return;
    // ... and that the machine has no browser.
    if (message.find("address cannot be opened") != std::string::npos) return;
    if (_firstError.empty()) _firstError = name + ": " + message;
}

QPointF RandomPlayer::PlaceIn(const QRectF& area) {
    const double x = 0.05 + 0.9 * Choose(1000) / 1000;
    const double y = 0.05 + 0.9 * Choose(1000) / 1000;
    return {area.x() + area.width() * x, area.y() + area.height() * y};
}

QPointF RandomPlayer::AnyPlace() {
    const QPointF place = PlaceIn({{}, QSizeF(_window.Window().size())});
    for (const QQuickItem* button : FindButtons(_window.Window()))
        if (SignsOut(*button) && PlaceOf(*button).contains(place)) return AnyPlace();
    return place;
}

std::vector<QPointF> RandomPlayer::AnyWay() { return {AnyPlace(), AnyPlace()}; }

QPointF RandomPlayer::AnyButton() {
    QList<QQuickItem*> buttons = FindButtons(_window.Window());
    buttons.removeIf([](const QQuickItem* one) { return SignsOut(*one); });
    if (buttons.isEmpty()) return AnyPlace();
    const QQuickItem& button = *buttons[Choose(int(buttons.size()))];
    return PlaceIn(PlaceOf(button));
}

} // namespace Palvo

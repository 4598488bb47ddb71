#include "script/EagerPlayer.h"

#include "api/records/base/ParcelBase.h"
#include "app/Client.h"
#include "core/Errors.h"
#include "core/Frames.h"
#include "engine/GameWindow.h"
#include "engine/views/ViewModel.h"
#include "foundation/contracts/ITutorialService.h"
#include "modules/tutorial/flows/TutorialStage.h"
#include "script/ShownViews.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"

#include <QQuickItem>
#include <QQuickWindow>

#include <cstdio>

namespace Palvo {
namespace {

constexpr double LongestStage = 75; // seconds
constexpr int MostRestarts = 2;     // in a stage
constexpr size_t LongestWay = 30;   // that it remembers
constexpr double BetweenTaps = 0.1;

QPointF MiddleOf(const QQuickItem& item) { return item.mapToScene(item.boundingRect().center()); }

std::string TextOf(const QPointF& place) {
    return std::to_string(int(place.x())) + " " + std::to_string(int(place.y()));
}

} // namespace

Routine EagerPlayer::Play(uint32_t seed, int restlessness) {
    _random.seed(seed);
    _way.clear();
    _isOver = false;
    _stage = -1;
    _since = _frames.UnscaledTime();
    while (!_isOver) {
        co_await Seconds{BetweenTaps};
        Watch();
        if (_frames.UnscaledTime() - _since > LongestStage) {
            for (const std::string& action : _way) std::printf("    %s\n", action.c_str());
            std::printf("    now %s\n", ShownNames(_window.Window()).c_str());
            std::fflush(stdout);
            throw Error("The tutorial hangs at stage " + std::to_string(_stage));
        }
        if (IsLoading(_window.Window())) continue;
        const std::optional<Move> move = Choose(100) < restlessness ? AnyMove() : NextMove();
        if (move) {
            co_await Act(*move);
        }
    }
    co_await _carryOut("wait LoadingScreen.IsActive = false");
    if (!FindShown(_window.Window(), "BaseHud")) {
        co_await _carryOut("wait BaseViewButton; enter BaseView; wait BaseHud; wait LoadingScreen.IsActive = false");
    }
    const Ref<IBase> base = _client.Services().Resolve<IBaseProvider>().LoadedBase();
    for (const auto type : {ParcelBuildingTypeEnum::Turret, ParcelBuildingTypeEnum::Barrack})
        if (!FindBuilding(*base, type)) throw Error("The tutorial has left out a " + ToString(type));
}

// A reset brings another tutorial.
void EagerPlayer::Watch() {
    auto& tutorial = _client.Services().Resolve<ITutorialService>();
    if (!tutorial.OnTutorialFinished.IsSubscribed(this, &EagerPlayer::OnFinished))
        tutorial.OnTutorialFinished.Subscribe(this, &EagerPlayer::OnFinished);
    const Ref<ITutorialStage> current = tutorial.CurrentStage();
    const int stage = current ? int(static_cast<const TutorialStage&>(*current).Number()) : -1;
    if (stage == _stage) return;
    const double now = _frames.UnscaledTime();
    std::printf("%6.1f s: stage %d after %.1f s\n", now, stage, now - _since);
    std::fflush(stdout);
    _stage = stage;
    _since = now;
    _restarts = 0;
    Note("stage " + std::to_string(stage));
}

Routine EagerPlayer::Act(Move move) {
    Note(move.Reason);
    if (move.Place) {
        const QPointF place = *move.Place;
        co_await _hands.Tap(place);
        if (Choose(3) == 0) {
            co_await _hands.Tap(place);
        }
    } else {
        try {
            co_await _carryOut(move.Instruction);
        } catch (const std::exception& error) {
            Note(error.what()); // it has gone
        }
    }
}

std::optional<EagerPlayer::Move> EagerPlayer::AnyMove() {
    const int choice = Choose(9);
    if (choice < 2) return Move{"goes back", {}, "back"};
    if (choice < 4)
        return Move{"locks the phone", {}, "focus off; pass " + std::to_string(Choose(3)) + "; focus on"};
    if (choice < 6) {
        const QList<QQuickItem*> buttons = FindButtons(_window.Window());
        if (buttons.isEmpty()) return std::nullopt;
        const QQuickItem& button = *buttons[Choose(int(buttons.size()))];
        return Move{"presses " + LabelOf(button), MiddleOf(button), ""};
    }
    if (choice < 8) {
        const QPointF place(Choose(_window.Window().width()), Choose(_window.Window().height()));
        return Move{"taps " + TextOf(place), place, ""};
    }
    if (_restarts == MostRestarts) return std::nullopt;
    ++_restarts;
    _since = _frames.UnscaledTime();
    return Move{"starts anew", {}, "reset; pass 0.5"};
}

std::optional<EagerPlayer::Move> EagerPlayer::NextMove() {
    const QQuickWindow& window = _window.Window();
    if (ViewModel* alert = FindShown(window, "Alert")) return AnswerTo(*alert);
    if (const ViewModel* speech = FindShown(window, "CharacterText");
        speech && speech->property("FullScreenPress").toBool()) {
        const std::string words = "speech: " + speech->property("Text").toString().left(30).toStdString();
        if (Choose(2)) return Press("play-button", words);
        return Move{words, QPointF(0.4 * window.width(), 0.05 * (1 + Choose(19)) * window.height()), ""};
    }
    const int below = 10 + Choose(40); // where a thing in the world stands depends on how near the camera is
    if (const std::optional<QPointF> place = FindPointedAt(window, below))
        return Move{"is led to " + TextOf(*place), place, ""};
    if (FindShown(window, "HandGesture")) { // a hint may cover one of these heights
        const std::string height = Choose(2) ? " 250 " : " 450 ";
        return Move{"the hand swipes", {}, "drag 10" + height + std::to_string(100 + Choose(250)) + height};
    }
    return MoveOnPage();
}

std::optional<EagerPlayer::Move> EagerPlayer::AnswerTo(ViewModel& alert) {
    if (alert.property("ShowInputField").toBool())
        alert.setProperty("InputText", QString("Eager%1").arg(Choose(2)));
    const bool leaves = alert.property("Title") == "Exit";
    const QString label = alert.property(leaves ? "CancelButtonText" : "AcceptButtonText").toString();
    return Press(label.toUtf8(), "alert: " + alert.property("Message").toString().left(40).toStdString());
}

std::optional<EagerPlayer::Move> EagerPlayer::Press(const char* button, const std::string& reason) {
    const QQuickItem* found = FindButton(_window.Window(), button);
    if (!found) return std::nullopt;
    return Move{reason.empty() ? button : reason, MiddleOf(*found), ""};
}

std::optional<EagerPlayer::Move> EagerPlayer::MoveOnPage() {
    const QQuickWindow& window = _window.Window();
    const auto isShown = [&window](const char* view) { return FindShown(window, view) != nullptr; };
    const ViewModel* barracks = FindShown(window, "Barracks");
    const bool isNewCard = barracks && barracks->property("BlockUI").toBool();
    if (isShown("LootCrate") || isShown("NewUnitDiscovered") || isNewCard)
        return Move{"a tap anywhere", QPointF(0.5 * window.width(), 0.47 * window.height()), ""};
    if (const ViewModel* claim = FindShown(window, "LandClaim");
        claim && !claim->property("SelectedLand").toBool())
        return Move{"land", {}, "drag parcel " + std::to_string(Choose(12))}; // a hint may cover the nearest
    if (isShown("Battle")) return Move{"an axeman", {}, "drag cell 17 11"};
    for (const auto& [view, button] : {std::pair("LandClaim", "Build"),
                                       {"UserAgreement", "I agree"},
                                       {"AvatarSelection", "Continue"},
                                       {"SearchingForLocationScreen", "Share my location"},
                                       {"CitizenCollection", "Continue"},
                                       {"CallingCardReceived", "Continue"},
                                       {"TutorialBuyCard", "Draw a card"},
                                       {"Matchmaking", "spyglass"},
                                       {"EnemyBaseTutorial", "Attack"},
                                       {"VictoryTutorial", "Return"}})
        if (isShown(view)) return Press(button);
    return std::nullopt;
}

void EagerPlayer::Note(const std::string& action) {
    char time[32];
    std::snprintf(time, sizeof time, "%.1f s: ", _frames.UnscaledTime());
    _way.push_back(time + action);
    if (_way.size() > LongestWay) _way.pop_front();
}

} // namespace Palvo

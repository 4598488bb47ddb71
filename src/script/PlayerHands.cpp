#include "script/PlayerHands.h"

#include "engine/GameWindow.h"

#include <QElapsedTimer>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QLineF>
#include <QPointingDevice>
#include <QQuickWindow>
#include <QtGui/qtestsupport_gui.h>
#include <QtMath>
#include <private/qinputmethod_p.h>

#include <algorithm>
#include <cmath>
#include <utility>

namespace Palvo {
namespace {

constexpr double Rest = 90;   // milliseconds that a thumb rests on what it taps
constexpr double Speed = 0.7; // points a millisecond

const QPointingDevice& Screen() {
    static const QPointingDevice* const screen = QTest::createTouchDevice();
    return *screen;
}

double TimeFor(const QPointF& from, const QPointF& to) {
    return from == to ? Rest : QLineF(from, to).length() / Speed;
}

// The word that is being written is the keyboard's own, as on Android, until a blank ends it or the game asks
// for it.
class Keyboard final : public QPlatformInputContext {
public:
    Keyboard() { QInputMethodPrivate::get(QGuiApplication::inputMethod())->testContext = this; }

    void Press(QChar letter) {
        _word += letter;
        if (letter.isSpace())
            commit();
        else
            Send(_word, {});
    }
    void commit() override {
        if (!_word.isEmpty()) Send({}, std::exchange(_word, {}));
    }
    void reset() override { commit(); }

private:
    static void Send(const QString& word, const QString& done) {
        QInputMethodEvent event(word, {});
        event.setCommitString(done);
        if (QObject* field = QGuiApplication::focusObject()) QCoreApplication::sendEvent(field, &event);
    }

    QString _word;
};

} // namespace

void PlayerHands::Touch(int finger, QPointF place, QEventPoint::State change) {
    _held[finger] = place;
    QList<QEventPoint> points;
    for (const auto& [id, at] : _held)
        points.append(
            {id, id == finger ? change : QEventPoint::Stationary, at, _window.Window().mapToGlobal(at)});
    if (change == QEventPoint::Released) _held.erase(finger);
    qt_handleTouchEventv2(&_window.Window(), &Screen(), points, Qt::NoModifier);
}

Routine PlayerHands::Move(std::vector<Way> ways) {
    size_t longest = 0;
    for (const Way& way : ways) longest = std::max(longest, way.size());
    for (size_t left = longest; left > 0; --left) {
        // Where each finger is, and where it goes.
        double time = left == longest && longest == 1 ? Rest : 0;
        for (size_t i = 0; i < ways.size(); ++i) {
            const Way& way = ways[i];
            if (way.size() == left) Touch(int(i), way.front(), QEventPoint::Pressed);
            if (way.size() >= left && left > 1)
                time = std::max(time, TimeFor(way[way.size() - left], way[way.size() - left + 1]));
        }
        QElapsedTimer clock;
        clock.start();
        for (double share = 0; share < 1 && time > 0;) {
            co_await NextFrame{};
            share = std::min(1.0, double(clock.nsecsElapsed()) / 1e6 / time);
            for (size_t i = 0; i < ways.size() && left > 1; ++i) {
                const Way& way = ways[i];
                if (way.size() < left) continue;
                const QPointF from = way[way.size() - left], to = way[way.size() - left + 1];
                if (from != to) Touch(int(i), from + (to - from) * share, QEventPoint::Updated);
            }
        }
    }
    co_await Lift();
}

Routine PlayerHands::Flick(QPointF from, QPointF to) {
    Touch(0, from, QEventPoint::Pressed);
    co_await NextFrame{};
    Touch(0, to, QEventPoint::Updated);
    co_await Lift();
}

Routine PlayerHands::Pinch(QPointF middle, float from, float to, float turn) {
    constexpr int Steps = 12;
    std::vector<Way> ways(2);
    for (int step = 0; step <= Steps; ++step) {
        const float share = float(step) / Steps, angle = -qDegreesToRadians(turn * share);
        const float apart = from + (to - from) * share;
        const QPointF half(apart / 2 * std::cos(angle), apart / 2 * std::sin(angle));
        if (step == 0) ways[0].push_back(middle - half); // it comes a moment before the other one
        ways[0].push_back(middle - half);
        ways[1].push_back(middle + half);
    }
    return Move(std::move(ways));
}

Routine PlayerHands::Lift() {
    while (!_held.empty()) {
        const auto [finger, place] = *_held.rbegin();
        Touch(finger, place, QEventPoint::Released);
        co_await NextFrame{};
    }
}

Routine PlayerHands::Write(QString text) {
    static Keyboard keyboard;
    QMetaObject::invokeMethod(QGuiApplication::focusObject(), "selectAll");
    for (const QChar letter : text) {
        keyboard.Press(letter);
        co_await NextFrame{};
    }
}

Routine PlayerHands::PressBack() {
    for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease}) {
        QKeyEvent event(type, Qt::Key_Back, Qt::NoModifier);
        QCoreApplication::sendEvent(&_window.Window(), &event);
        co_await NextFrame{};
    }
}

} // namespace Palvo

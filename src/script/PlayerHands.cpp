#include "script/PlayerHands.h"

#include "engine/GameWindow.h"
#include "engine/contracts/InputEvents.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QMouseEvent>
#include <QQuickWindow>
#include <QtMath>

#include <cmath>

// Of Qt, for tests such as these.
Q_GUI_EXPORT void qt_handleMouseEvent(QWindow* window, const QPointF& local, const QPointF& global,
                                      Qt::MouseButtons state, Qt::MouseButton button, QEvent::Type type,
                                      Qt::KeyboardModifiers mods, int timestamp);

namespace Palvo {
namespace {

void Point(QWindow& window, QPointF at, QEvent::Type type) {
    const Qt::MouseButtons held = type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton;
    QMouseEvent event(type, at, at, type == QEvent::MouseMove ? Qt::NoButton : Qt::LeftButton, held,
                      Qt::NoModifier);
    QCoreApplication::sendEvent(&window, &event);
}

} // namespace

Routine PlayerHands::Drag(std::vector<QPointF> points) {
    Point(_window.Window(), points.front(), QEvent::MouseButtonPress);
    co_await NextFrame{};
    for (size_t i = 1; i < points.size(); ++i)
        for (int step = 1; step <= 10; ++step) {
            Point(_window.Window(), points[i - 1] + (points[i] - points[i - 1]) * step / 10,
                  QEvent::MouseMove);
            co_await NextFrame{};
        }
    Point(_window.Window(), points.back(), QEvent::MouseButtonRelease);
    co_await NextFrame{};
}

Routine PlayerHands::Swipe(QPointF from, QPointF to) {
    constexpr int Steps = 10, Hold = 4;
    QWindow& window = _window.Window();
    auto move = [&window, clock = 0](QPointF at, QEvent::Type type) mutable {
        const bool isMove = type == QEvent::MouseMove;
        qt_handleMouseEvent(&window, at, at,
                            type == QEvent::MouseButtonRelease ? Qt::NoButton : Qt::LeftButton,
                            isMove ? Qt::NoButton : Qt::LeftButton, type, Qt::NoModifier, clock += 16);
    };
    move(from, QEvent::MouseButtonPress);
    co_await NextFrame{};
    for (int step = 1; step <= Steps + Hold; ++step) {
        move(from + (to - from) * std::min(step, Steps) / Steps, QEvent::MouseMove);
        co_await NextFrame{};
    }
    move(to, QEvent::MouseButtonRelease);
    co_await NextFrame{};
}

Routine PlayerHands::Pinch(QPointF at, float from, float to, float turn) {
    const float scale = float(_window.Window().effectiveDevicePixelRatio());
    const Vector2 middle{float(at.x()) * scale, float(_window.Window().height() - at.y()) * scale};
    const auto fingers = [&](float share, TouchPhase phase) {
        const float apart = (from + (to - from) * share) * scale, angle = qDegreesToRadians(turn * share);
        const Vector2 half{apart / 2 * std::cos(angle), apart / 2 * std::sin(angle)};
        _input.Touched.Raise({1, middle - half, phase});
        _input.Touched.Raise({2, middle + half, phase});
    };
    constexpr int Steps = 20;
    for (int step = 0; step <= Steps; ++step) {
        fingers(float(step) / Steps, step ? TouchPhase::Moved : TouchPhase::Began);
        co_await NextFrame{};
    }
    fingers(1, TouchPhase::Ended);
    co_await NextFrame{};
}

Routine PlayerHands::PressBack() {
    for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease}) {
        QKeyEvent event(type, Qt::Key_Escape, Qt::NoModifier);
        QCoreApplication::sendEvent(&_window.Window(), &event);
        co_await NextFrame{};
    }
}

} // namespace Palvo

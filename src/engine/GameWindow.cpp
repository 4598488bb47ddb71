#include "engine/GameWindow.h"

#include "core/Frames.h"
#include "core/Log.h"
#include "engine/views/LastTap.h"
#include "engine/views/TapTaker.h"
#include "engine/views/ViewEngine.h"
#include "engine/views/Views.h"
#include "engine/views/Writing.h"

#include <QGuiApplication>
#include <QIcon>
#include <QImage>
#include <QKeyEvent>
#include <QLineF>
#include <QQuickWindow>
#include <QStyleHints>
#include <QTouchEvent>
#include <QWheelEvent>

#include <algorithm>
#include <optional>
#include <span>
#include <string_view>
#include <utility>

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace Palvo {

namespace {

constexpr int PointerId = 0;

std::optional<Key> KeyOf(int key) {
    switch (key) {
    case Qt::Key_Escape:
    case Qt::Key_Back:
        return Key::Escape;
    case Qt::Key_Left:
        return Key::Left;
    case Qt::Key_Right:
        return Key::Right;
    case Qt::Key_Up:
        return Key::Up;
    case Qt::Key_Down:
        return Key::Down;
    case Qt::Key_Shift:
        return Key::Shift;
    default:
        return key >= ' ' && key <= 'Z' ? std::optional(Key(key)) : std::nullopt;
    }
}

// A phone ends the game if nobody takes this button.
bool IsBackButton(const QEvent& event) {
    const bool isKey = event.type() == QEvent::KeyPress || event.type() == QEvent::KeyRelease;
    return isKey && static_cast<const QKeyEvent&>(event).key() == Qt::Key_Back;
}

TouchPhase PhaseOf(const QEventPoint& point) {
    switch (point.state()) {
    case QEventPoint::Pressed:
        return TouchPhase::Began;
    case QEventPoint::Released:
        return TouchPhase::Ended;
    case QEventPoint::Updated:
        return TouchPhase::Moved;
    default:
        return TouchPhase::Stationary;
    }
}

// What the view layer complains about goes to the log as well.
QtMessageHandler printMessage = nullptr;
void LogMessage(QtMsgType type, const QMessageLogContext& context, const QString& message) {
    // Without a display no scene can be drawn. Some versions say so again and again.
    if (message.contains("isApiRhiBased") || message.contains("not based on QRhi")) return;
    printMessage(type, context, message);
    if (type != QtWarningMsg && type != QtCriticalMsg) return;
    // Other threads have to wait: the game may just be replacing its log.
    QMetaObject::invokeMethod(qApp, [text = message.toStdString()] { Log::Exception(text, "Views"); });
}

} // namespace

void ChooseDisplay(int argc, char** argv) {
    if (qEnvironmentVariableIsSet("QT_QPA_PLATFORM")) return;
    // Where there is X beside Wayland, windows of X have the frame that the desktop gives to others.
    if (!qEnvironmentVariableIsEmpty("DISPLAY") && !qEnvironmentVariableIsEmpty("WAYLAND_DISPLAY"))
        qputenv("QT_QPA_PLATFORM", "xcb;wayland");
    for (const std::string_view argument : std::span(argv, size_t(argc)))
        if (argument == "--headless" || argument == "--help" || argument == "-h")
            qputenv("QT_QPA_PLATFORM", "offscreen");
}

GameWindow::GameWindow(Frames& frames, InputEvents& input)
    : _frames(frames), _input(input), _engine(std::make_unique<ViewEngine>()),
      _window(std::make_unique<QQuickWindow>()) {
    if (!printMessage) printMessage = qInstallMessageHandler(LogMessage);
    _window->setTitle("Veyra Realms");
    _window->setIcon(QIcon(":/sprites/building/CenterTower/5.png"));
    _window->setColor("#8fd3ea");
    // A phone's driver may give no more than it is asked for, and worlds need this much.
    QSurfaceFormat format = _window->requestedFormat();
    format.setVersion(3, 0);
    _window->setFormat(format);
    _window->installEventFilter(this);
    _engine->setIncubationController(&_making);
    connect(qApp, &QGuiApplication::applicationStateChanged, this, [this](Qt::ApplicationState state) {
        const bool hasFocus = state == Qt::ApplicationActive;
        const bool hadFocus = std::exchange(_hasFocus, hasFocus);
        if (!hasFocus && !hadFocus) return; // phones have several such states, one of them on the way back
        if (!hasFocus) CancelTouches();
        RaiseLogged("GameWindow.FocusChanged Failed!", _input.FocusChanged, hasFocus);
    });
    connect(qApp, &QCoreApplication::aboutToQuit, this,
            [this] { RaiseLogged("GameWindow.Quitting Failed!", _input.Quitting); });
    connect(&_timer, &QTimer::timeout, this, &GameWindow::RunFrame);
    SetFramesPerSecond(60);
}

GameWindow::~GameWindow() { _window->removeEventFilter(this); }

Views& GameWindow::Layer(int order) {
    Views*& layer = _layers[order];
    if (!layer) {
        QQuickItem* content = _window->contentItem();
        layer = new Views(content);
        layer->LetGoOfUnseen();
        QQmlEngine::setContextForObject(layer, _engine->rootContext());
        layer->setZ(order);
        const auto fill = [layer = layer, content] { layer->setSize(content->size()); };
        connect(content, &QQuickItem::widthChanged, layer, fill);
        connect(content, &QQuickItem::heightChanged, layer, fill);
        fill();
    }
    return *layer;
}

int GameWindow::Run(const GameWindowOptions& options) {
    _options = options;
    _window->setMinimumSize({320, 480}); // smaller, buttons would cover each other
    _window->resize(options.Size);
    _window->show();
    _window->requestActivate(); // without a desktop nobody else gives it the focus
    // Frames come as steadily from a timer as from the display, also where there is none.
    _timer.setTimerType(Qt::PreciseTimer);
    _timer.start();
    _idle.start();
    const int result = QGuiApplication::exec();
    _window->hide();           // no frame may be drawn any more while what it shows is destroyed
    _making.incubateFor(1000); // nor may the engine go before what it makes
    return result;
}

void GameWindow::SetFramesPerSecond(int count) {
    const int interval = 1000 / count - 1; // a display holds up whoever is early, and so sets the pace
    if (_timer.interval() != interval) _timer.setInterval(interval);
}

// The renderer keeps room for the largest shapes that it has ever sent to the graphics chip, many times over,
// and the C library what was freed between other things.
void GameWindow::GiveBackMemory() {
    // Only a new renderer is without that room. For the next picture the window makes itself one, on the
    // thread that draws.
    const auto dropRenderer = [window = _window.get()] {
        const QMetaObject& type = QQuickWindow::staticMetaObject;
        type.method(type.indexOfSlot("cleanupSceneGraph()")).invoke(window, Qt::DirectConnection);
    };
    connect(_window.get(), &QQuickWindow::beforeSynchronizing, _window.get(), dropRenderer,
            Qt::ConnectionType(Qt::DirectConnection | Qt::SingleShotConnection));
    _window->releaseResources();
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

void GameWindow::FinishViews() {
    for (Views* layer : _layers) layer->FinishMaking();
}

void GameWindow::RunFrame() {
    _timer.start(); // counts from here, or a frame that was held up would be followed by two in one picture
    QElapsedTimer work;
    work.start();
    _frames.AdvanceByRealTime();
    MakeViews(int(work.elapsed()));
    _secondsOfWork += double(work.nsecsElapsed()) / 1e9;
    if (_options.Screenshot.empty()) return;
    _readyFrames = !_options.IsReady || _options.IsReady() ? _readyFrames + 1 : 0;
    if (_readyFrames >= _options.ScreenshotFrame) TakeScreenshot();
}

void GameWindow::MakeViews(int worked) {
    constexpr int UsualFrame = 10, LongestFrame = 13; // milliseconds
    if (_making.incubatingObjectCount() == 0) _idle.start();
    // The longer the player waits, the more of a frame it may take, and in the end of one that is late, too.
    const int waited = int(_idle.elapsed() / 40);
    const int left = std::max(std::min(UsualFrame + waited, LongestFrame) - worked, waited / 2);
    if (left > 0) _making.incubateFor(left);
}

void GameWindow::TakeScreenshot() {
    _timer.stop();
    const QString path = QString::fromStdString(_options.Screenshot);
    const bool isWritten = _window->grabWindow().save(path);
    if (!isWritten) qWarning("The picture %s could not be written", qUtf8Printable(path));
    QGuiApplication::exit(isWritten ? 0 : 1);
}

Vector2 GameWindow::FromLowerLeft(const QPointF& position) const {
    return {float(position.x()), float(_window->height() - position.y())};
}

bool GameWindow::SendTouch(int id, const QPointF& position, TouchPhase phase) {
    if (phase == TouchPhase::Began) {
        const QQuickItem* view = LastTap::Begin(*_window, position);
        // Two quick taps are two taps: a touch screen would keep the second from what is tapped. In a text
        // they mark a word.
        constexpr int Usual = -1;
        const bool isText = view && view->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
        QGuiApplication::styleHints()->setMouseDoubleClickInterval(isText ? Usual : 0);
        const bool isOnPage = view && !HangsInWorld(*view);
        _held[id] = {position, view || !LastTap::IsMeant(), !isOnPage};
        SetFramesPerSecond(60); // without a late frame first
    } else if (!_held.contains(id)) {
        return false; // a press that was cancelled has ended already
    }
    Finger finger = _held.take(id);
    // One on a button doesn't disturb those on the world, nor does a tap there disturb one on what hangs in
    // it.
    const bool isAlone = std::ranges::none_of(
        _held, [&](const Finger& other) { return !other.IsOnView && !(finger.IsOnView && other.Rests); });
    const bool slides =
        QLineF(finger.Place, position).length() > QGuiApplication::styleHints()->startDragDistance();
    if (slides) LastTap::BecomeDrag();
    finger.Rests = finger.Rests && isAlone && !slides;
    if (!finger.Rests) finger.Place = position;
    const bool leavesView = finger.IsOnView && finger.MayDrag && !finger.Rests;
    if (leavesView) finger.IsOnView = false;
    if (finger.Rests && phase == TouchPhase::Moved) phase = TouchPhase::Stationary;
    if (phase != TouchPhase::Ended && phase != TouchPhase::Canceled) _held[id] = finger;
    _input.Touched.Raise({id, FromLowerLeft(finger.Place), phase, finger.IsOnView, finger.Rests});
    return leavesView;
}

void GameWindow::SendTouch(QPointerEvent& event, const QEventPoint& point, int id, TouchPhase phase) {
    // Its place in the scene is one on the screen, until a view gets the touch.
    if (SendTouch(id, point.position(), phase)) event.setExclusiveGrabber(point, nullptr);
}

void GameWindow::CancelTouches() {
    const QHash<int, Finger> held = _held;
    for (auto touch = held.begin(); touch != held.end(); ++touch)
        SendTouch(touch.key(), touch->Place, TouchPhase::Canceled);
}

void GameWindow::SendKey(const QKeyEvent& event, bool isDown) {
    const std::optional<Key> key = KeyOf(event.key());
    if (!key || event.isAutoRepeat()) return;
    if (isDown && key != Key::Escape && IsPlayerWriting()) return; // letters move nothing behind the page
    _input.KeyChanged.Raise(*key, isDown);
}

bool GameWindow::eventFilter(QObject*, QEvent* event) {
    const auto pointer = [event] { return static_cast<QMouseEvent*>(event); };
    // A finger arrives as touches and once more as a pointer.
    const auto isMouse = [&] { return pointer()->source() == Qt::MouseEventNotSynthesized; };
    const auto sendPointer = [&](TouchPhase phase) {
        SendTouch(*pointer(), pointer()->points().first(), PointerId, phase);
    };
    try {
        // The player means the page to come, even if it is not there yet.
        if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::TouchBegin ||
            event->type() == QEvent::KeyPress)
            FinishViews();
        // ... and all that they have written. A phone's keyboard keeps the last word to itself until then.
        if ((event->type() == QEvent::MouseButtonPress || event->type() == QEvent::TouchBegin) &&
            IsPlayerWriting())
            QGuiApplication::inputMethod()->commit();
        switch (event->type()) {
        case QEvent::MouseButtonPress:
            if (isMouse() && pointer()->button() == Qt::LeftButton) sendPointer(TouchPhase::Began);
            break;
        case QEvent::MouseMove:
            if (!isMouse()) break;
            _input.PointerMoved.Raise(FromLowerLeft(pointer()->position()));
            sendPointer(TouchPhase::Moved);
            break;
        case QEvent::MouseButtonRelease:
            if (isMouse() && pointer()->button() == Qt::LeftButton) sendPointer(TouchPhase::Ended);
            break;
        case QEvent::TouchBegin:
        case QEvent::TouchUpdate:
        case QEvent::TouchEnd:
            for (const QEventPoint& point : static_cast<QTouchEvent*>(event)->points())
                SendTouch(*static_cast<QTouchEvent*>(event), point, point.id() + 1, PhaseOf(point));
            break;
        case QEvent::TouchCancel:
            CancelTouches();
            break;
        case QEvent::Wheel:
            _input.Scrolled.Raise(float(static_cast<QWheelEvent*>(event)->angleDelta().y()) / 120);
            break;
        case QEvent::KeyPress:
            SendKey(*static_cast<QKeyEvent*>(event), true);
            break;
        case QEvent::KeyRelease:
            SendKey(*static_cast<QKeyEvent*>(event), false);
            break;
        default:
            break;
        }
    } catch (...) {
        Log::Exception(std::current_exception(), "GameWindow.eventFilter() Failed!");
    }
    return IsBackButton(*event);
}

} // namespace Palvo

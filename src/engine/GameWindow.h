#pragma once

#include "core/Vector2.h"
#include "engine/contracts/InputEvents.h"

#include <QElapsedTimer>
#include <QHash>
#include <QMap>
#include <QPointF>
#include <QQmlIncubationController>
#include <QSize>
#include <QTimer>

#include <functional>
#include <memory>
#include <string>

class QEventPoint;
class QKeyEvent;
class QPointerEvent;
class QQuickWindow;

namespace Palvo {

class Frames;
class ViewEngine;
class Views;

// To be called before the application is made: neither help nor what runs --headless needs a display.
void ChooseDisplay(int argc, char** argv);

struct GameWindowOptions {
    QSize Size{540, 960};
    std::string Screenshot; // a picture to write, after which the client quits
    int ScreenshotFrame = 60;
    std::function<bool()> IsReady; // only such frames count until the picture, one after the other
};

// The window, which also exists without a display, and the clock that drives the frame loop.
class GameWindow final : public QObject {
public:
    GameWindow(Frames& frames, InputEvents& input);
    ~GameWindow() override;

    // Views of a higher layer stand above those of a lower one. A layer is made when it is first asked for.
    Views& Layer(int order);
    // Shows at once what is still being made.
    void FinishViews();
    QQuickWindow& Window() const { return *_window; }
    ViewEngine& Engine() const { return *_engine; }

    // Runs frames until the client quits, and returns its exit code.
    int Run(const GameWindowOptions& options);
    bool IsTouched() const { return !_held.isEmpty(); }
    void SetFramesPerSecond(int count);
    // Gives back what past frames took and the next ones may not need. The next one may come late.
    void GiveBackMemory();
    // How long the game itself has worked in its frames, without drawing.
    double SecondsOfWork() const { return _secondsOfWork; }

private:
    bool eventFilter(QObject* watched, QEvent* event) override;
    struct Finger {
        QPointF Place;
        bool IsOnView = false;
        bool MayDrag = false; // the world, although it came down on a view
        bool Rests = true;    // one that slides by a hair taps all the same
    };
    // Tells whether the finger has just left its view for the world.
    bool SendTouch(int id, const QPointF& position, TouchPhase phase);
    void SendTouch(QPointerEvent& event, const QEventPoint& point, int id, TouchPhase phase);
    void SendKey(const QKeyEvent& event, bool isDown);
    void CancelTouches();
    Vector2 FromLowerLeft(const QPointF& position) const;
    void RunFrame();
    void MakeViews(int worked); // so many milliseconds of this frame are gone
    void TakeScreenshot();

    Frames& _frames;
    InputEvents& _input;
    GameWindowOptions _options;
    QQmlIncubationController _making; // of parts of views that nobody sees yet
    QElapsedTimer _idle;              // ... since there was nothing to make
    std::unique_ptr<ViewEngine> _engine;
    std::unique_ptr<QQuickWindow> _window;
    QMap<int, Views*> _layers;
    QHash<int, Finger> _held;
    QTimer _timer;
    bool _hasFocus = true;
    double _secondsOfWork = 0;
    int _readyFrames = 0;
};

} // namespace Palvo

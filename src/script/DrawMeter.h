#pragma once

#include <QObject>

#include <atomic>
#include <ctime>
#include <utility>

class QQuickWindow;

namespace Palvo {

// Counts the pictures that a window draws, and what they cost the thread that draws them.
class DrawMeter final {
public:
    explicit DrawMeter(QQuickWindow& window);

    int Pictures() const { return _pictures; }
    // How long the processor has worked for that thread.
    double SecondsOfWork() const;

    // How long the processor has worked for the thread of the game at most before that could rest or hand
    // over a picture, since the last call. No frame should be longer.
    double TakeLongestStretch() { return std::exchange(_longestStretch, 0); }

private:
    double _lastEnd = 0; // of a stretch, by the clock of that thread
    double _longestStretch = 0;
    std::atomic<int> _pictures = 0;
    std::atomic<clockid_t> _clock = 0;
    QObject _listener;
};

} // namespace Palvo

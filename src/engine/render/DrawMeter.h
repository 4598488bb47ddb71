#pragma once

#include <QObject>

#include <atomic>
#include <ctime>

class QQuickWindow;

namespace Palvo {

// Counts the pictures that a window draws, and what they cost the thread that draws them.
class DrawMeter final {
public:
    explicit DrawMeter(QQuickWindow& window);

    int Pictures() const { return _pictures; }
    // How long the processor has worked for that thread.
    double SecondsOfWork() const;

private:
    std::atomic<int> _pictures = 0;
    std::atomic<clockid_t> _clock = 0;
    QObject _listener;
};

} // namespace Palvo

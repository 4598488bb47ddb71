#include "script/DrawMeter.h"

#include <QAbstractEventDispatcher>
#include <QQuickWindow>

#include <algorithm>

#include <pthread.h>

namespace Palvo {
namespace {

double SecondsOf(clockid_t clock) {
    timespec time{};
    clock_gettime(clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

} // namespace

DrawMeter::DrawMeter(QQuickWindow& window) {
    QObject::connect(
        &window, &QQuickWindow::frameSwapped, &_listener,
        [this] {
            clockid_t clock = 0;
            pthread_getcpuclockid(pthread_self(), &clock);
            _clock = clock;
            ++_pictures;
        },
        Qt::DirectConnection);
    // While the thread rests, its clock does, too.
    const auto endStretch = [this] {
        const double now = SecondsOf(CLOCK_THREAD_CPUTIME_ID);
        _longestStretch = std::max(_longestStretch, now - std::exchange(_lastEnd, now));
    };
    QObject::connect(QAbstractEventDispatcher::instance(), &QAbstractEventDispatcher::aboutToBlock,
                     &_listener, endStretch);
    QObject::connect(&window, &QQuickWindow::afterAnimating, &_listener, endStretch);
}

double DrawMeter::SecondsOfWork() const { return _pictures > 0 ? SecondsOf(_clock) : 0; }

} // namespace Palvo

#include "engine/render/DrawMeter.h"

#include <QQuickWindow>

#include <pthread.h>

namespace Palvo {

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
}

double DrawMeter::SecondsOfWork() const {
    timespec time{};
    if (_pictures > 0) clock_gettime(_clock, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

} // namespace Palvo

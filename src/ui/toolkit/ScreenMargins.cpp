#include "ui/toolkit/ScreenMargins.h"

#include <QQuickWindow>

#include <algorithm>

namespace Palvo {

ScreenMargins::ScreenMargins() {
    connect(this, &QQuickItem::windowChanged, this, &ScreenMargins::FollowWindow);
}

QMarginsF ScreenMargins::Outside(const QRectF& safe, const QRectF& window) {
    return {std::max(0., safe.left() - window.left()), std::max(0., safe.top() - window.top()),
            std::max(0., window.right() - safe.right()), std::max(0., window.bottom() - safe.bottom())};
}

void ScreenMargins::FollowWindow(QQuickWindow* window) {
    if (_window) _window->disconnect(this);
    _window = window;
    if (!window) return;
    connect(window, &QWindow::screenChanged, this, &ScreenMargins::FollowScreen);
    connect(window, &QWindow::visibilityChanged, this, &ScreenMargins::Update);
    connect(window, &QWindow::widthChanged, this, &ScreenMargins::Update);
    connect(window, &QWindow::heightChanged, this, &ScreenMargins::Update);
    FollowScreen();
}

void ScreenMargins::FollowScreen() {
    if (_screen) _screen->disconnect(this);
    _screen = _window->screen();
    if (_screen) connect(_screen, &QScreen::availableGeometryChanged, this, &ScreenMargins::Update);
    Update();
}

void ScreenMargins::Update() {
    const bool fillsScreen =
        _window && _screen && _window->visibility() >= QWindow::Maximized; // or full screen
    const QMarginsF margins =
        fillsScreen ? Outside(_screen->availableGeometry(), _window->geometry()) : QMarginsF();
    if (margins == _margins) return;
    _margins = margins;
    Q_EMIT marginsChanged();
}

} // namespace Palvo

#include "moc_ScreenMargins.cpp"

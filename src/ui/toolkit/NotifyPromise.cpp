#include "ui/toolkit/NotifyPromise.h"

#include <QQmlEngine>

namespace Palvo {

NotifyPromiseBase::NotifyPromiseBase() { QQmlEngine::setObjectOwnership(this, QQmlEngine::CppOwnership); }

QVariant NotifyPromiseBase::Read() {
    _isReading = true;
    if (_isOutdated) TryUpdate();
    _isReading = false;
    return Value();
}

void NotifyPromiseBase::OnPropertyChanged() {
    _isOutdated = true;
    Q_EMIT NotifyPromiseResultChanged();
}

void NotifyPromiseBase::TryUpdate() {
    if (_isRunning) return;
    _isRunning = true;
    _isOutdated = false;
    Fetch().Finally(nullptr, [this] { _isRunning = false; }).Then(nullptr, [this] {
        if (!_isReading) Q_EMIT NotifyPromiseResultChanged(); // else the reader gets it at once
    });
}

} // namespace Palvo

#include "moc_NotifyPromise.cpp"

#include "ui/adapters/PromiseAdapter.h"

#include "core/Log.h"
#include "ui/adapters/ViewServices.h"

#include <QJSValue>

namespace Palvo {

PromiseAdapter::PromiseAdapter() {
    connect(this, &PromiseAdapter::byChanged, this, &PromiseAdapter::Convert);
    connect(this, &PromiseAdapter::valueChanged, this, &PromiseAdapter::Convert);
}

void PromiseAdapter::componentComplete() {
    _isComplete = true;
    Convert();
}

void PromiseAdapter::Convert() {
    if (!_isComplete || _adapter.isEmpty()) return;
    const QVariant value =
        _value.userType() == qMetaTypeId<QJSValue>() ? _value.value<QJSValue>().toVariant() : _value;
    if (!value.isValid()) return;
    _latest.Renew();
    const ViewServices* services = ViewServices::Current();
    if (!services) return ViewServices::Began().Subscribe(&_latest, [this] { Convert(); });
    try {
        services->Convert(_adapter, value).Then(&_latest, [this](const QVariant& result) {
            if (result == _result) return;
            _result = result;
            Q_EMIT resultChanged();
        });
    } catch (const std::exception& error) {
        Log::Exception(error, "Failed to convert value from " + std::string(value.typeName()) + " to " +
                                  _adapter.toStdString() + ".");
    }
}

} // namespace Palvo

#include "moc_PromiseAdapter.cpp"

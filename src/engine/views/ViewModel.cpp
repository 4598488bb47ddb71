#include "engine/views/ViewModel.h"

#include <QMetaProperty>
#include <QQmlEngine>

namespace Palvo {

ViewModel::ViewModel() { QQmlEngine::setObjectOwnership(this, QQmlEngine::CppOwnership); }

ViewModel::~ViewModel() = default;

void ViewModel::OnPropertyChanged(const std::string& propertyName) {
    const QMetaObject& type = *metaObject();
    const QMetaProperty property = type.property(type.indexOfProperty(propertyName.c_str()));
    if (property.hasNotifySignal()) QMetaObject::activate(this, property.notifySignalIndex(), nullptr);
    PropertyChanged.Raise(*this, propertyName);
}

void ViewModel::Retire() {
    EndOwned();
    Q_EMIT closing();
    deleteLater();
}

} // namespace Palvo

#include "moc_ViewModel.cpp"

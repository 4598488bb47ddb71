#include "engine/views/GuardedObject.h"

#include "core/Log.h"

#include <QMetaMethod>
#include <QMetaProperty>

#include <exception>
#include <string>

namespace Palvo {

int GuardedObject::qt_metacall(QMetaObject::Call call, int id, void** arguments) {
    id = QObject::qt_metacall(call, id, arguments);
    const bool isOperation = call == QMetaObject::InvokeMetaMethod;
    if (id < 0 || (!isOperation && call != QMetaObject::WriteProperty)) return id;
    if (HasRetired()) return -1;

    const QMetaObject& base = QObject::staticMetaObject;
    const int index = id + (isOperation ? base.methodCount() : base.propertyCount());
    const QMetaObject* type = metaObject();
    const auto offset = [&] { return isOperation ? type->methodOffset() : type->propertyOffset(); };
    while (offset() > index) type = type->superClass();
    try {
        type->d.static_metacall(this, call, index - offset(), arguments);
    } catch (...) {
        const QByteArray name =
            isOperation ? type->method(index).name() : QByteArray(type->property(index).name());
        Log::Exception(std::current_exception(),
                       std::string(type->className()) + "." + name.toStdString() + " Failed!");
    }
    return -1;
}

} // namespace Palvo

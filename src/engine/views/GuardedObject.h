#pragma once

#include <QObject>

namespace Palvo {

// Lets no exception pass from C++ into the view layer, which could not bear it: an operation or a setter that
// a view calls and that fails is logged.
class GuardedObject : public QObject {
public:
    using QObject::QObject;
    int qt_metacall(QMetaObject::Call call, int id, void** arguments) override;

protected:
    virtual bool HasRetired() const { return false; } // then a view that is still leaving calls nothing
};

} // namespace Palvo

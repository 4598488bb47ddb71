#include "engine/views/ViewLayout.h"

#include <QMetaObject>
#include <QQuickItem>
#include <QVariant>

namespace Palvo {

std::string LayoutFaults(QQuickItem& root) {
    if (!root.isVisible() || root.opacity() == 0) return {};
    std::string faults;
    if (root.metaObject()->indexOfMethod("layoutFault()") >= 0) {
        QVariant fault;
        QMetaObject::invokeMethod(&root, "layoutFault", Q_RETURN_ARG(QVariant, fault));
        if (!fault.toString().isEmpty()) faults = fault.toString().toStdString() + '\n';
    }
    for (QQuickItem* child : root.childItems()) faults += LayoutFaults(*child);
    return faults;
}

} // namespace Palvo

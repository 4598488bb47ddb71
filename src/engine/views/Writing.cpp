#include "engine/views/Writing.h"

#include <QGuiApplication>
#include <QQuickItem>

namespace Palvo {

// A field keeps the focus when its page is hidden.
bool IsPlayerWriting() {
    const auto* focused = qobject_cast<QQuickItem*>(QGuiApplication::focusObject());
    return focused && focused->isVisible() && focused->flags().testFlag(QQuickItem::ItemAcceptsInputMethod);
}

} // namespace Palvo

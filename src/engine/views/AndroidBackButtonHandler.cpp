#include "engine/views/AndroidBackButtonHandler.h"

#include <algorithm>
#include <ranges>

namespace Palvo {
namespace {

QList<AndroidBackButtonHandler*> backButtonStack;

// How far in front the layer stands that an item is in.
double LayerOf(const QQuickItem* item) {
    for (const QQuickItem* parent = item->parentItem(); parent && parent->parentItem();
         parent = item->parentItem())
        item = parent;
    return item->z();
}

} // namespace

AndroidBackButtonHandler::AndroidBackButtonHandler() {
    connect(this, &QQuickItem::visibleChanged, this, &AndroidBackButtonHandler::Update);
}

AndroidBackButtonHandler::~AndroidBackButtonHandler() { backButtonStack.removeAll(this); }

void AndroidBackButtonHandler::componentComplete() {
    QQuickItem::componentComplete();
    Update();
}

void AndroidBackButtonHandler::Update() {
    if (!isComponentComplete()) return;
    backButtonStack.removeAll(this);
    if (isVisible()) backButtonStack.append(this);
}

void AndroidBackButtonHandler::Fire() {
    if (backButtonStack.isEmpty()) return;
    // What has appeared behind a dialog waits until that is answered.
    AndroidBackButtonHandler* top =
        *std::ranges::max_element(std::views::reverse(backButtonStack), {}, LayerOf);
    if (top->_removeOnInvoke) backButtonStack.removeAll(top);
    Q_EMIT top->backButtonFire();
}

} // namespace Palvo

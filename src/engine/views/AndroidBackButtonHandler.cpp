#include "engine/views/AndroidBackButtonHandler.h"

namespace Palvo {
namespace {

QList<AndroidBackButtonHandler*> backButtonStack;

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
    AndroidBackButtonHandler* top = backButtonStack.last();
    if (top->_removeOnInvoke) backButtonStack.removeLast();
    Q_EMIT top->backButtonFire();
}

} // namespace Palvo

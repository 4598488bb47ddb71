#include "engine/views/ViewEngine.h"

#include "engine/views/AndroidBackButtonHandler.h"
#include "engine/views/Views.h"

namespace Palvo {
namespace {

// Qt reads them when it makes its first engine.
void ChooseSettings() {
    // The views are part of the program. A cache of them would only be damaged when the disk is full, and crash
    // what was built before they changed.
    qputenv("QML_DISK_CACHE_PATH", "/dev/null");
    // Nor does Qt compile their scripts while the game runs: on ARM processors that leaves garbage where it then looks
    // for objects, and the game crashes. The game is as quick without.
    qputenv("QV4_FORCE_INTERPRETER", "1");
}

} // namespace

ViewEngine::ViewEngine() : QQmlEngine((ChooseSettings(), nullptr)) {
    static const int registered[] = {
        qmlRegisterType<Views>("Game.Engine", 1, 0, "ViewHost"),
        qmlRegisterType<AndroidBackButtonHandler>("Game.Engine", 1, 0, "AndroidBackButtonHandler")};
    Q_UNUSED(registered)
    addImportPath("qrc:/");
}

} // namespace Palvo

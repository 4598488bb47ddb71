#include "engine/views/ViewEngine.h"

#include "engine/views/AndroidBackButtonHandler.h"
#include "engine/views/Views.h"

namespace Palvo {

ViewEngine::ViewEngine() {
    // The views are part of the program. A cache of them would only be damaged when the disk is full, and crash
    // what was built before they changed.
    qputenv("QML_DISK_CACHE_PATH", "/dev/null");
    static const int registered[] = {
        qmlRegisterType<Views>("Game.Engine", 1, 0, "ViewHost"),
        qmlRegisterType<AndroidBackButtonHandler>("Game.Engine", 1, 0, "AndroidBackButtonHandler")};
    Q_UNUSED(registered)
    addImportPath("qrc:/");
}

} // namespace Palvo

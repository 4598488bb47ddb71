#include "engine/views/ViewEngine.h"

#include "engine/views/AndroidBackButtonHandler.h"
#include "engine/views/Views.h"

namespace Palvo {

ViewEngine::ViewEngine() {
    static const int registered[] = {
        qmlRegisterType<Views>("Game.Engine", 1, 0, "ViewHost"),
        qmlRegisterType<AndroidBackButtonHandler>("Game.Engine", 1, 0, "AndroidBackButtonHandler")};
    Q_UNUSED(registered)
    addImportPath("qrc:/");
}

} // namespace Palvo

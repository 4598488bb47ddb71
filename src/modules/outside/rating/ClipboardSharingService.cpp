#include "modules/outside/rating/ClipboardSharingService.h"

#include "foundation/contracts/IDialogService.h"
#include "ui/Texts.h"

#include <QClipboard>
#include <QGuiApplication>

namespace Palvo {

void ClipboardSharingService::ShareMessage(const std::string& message, const std::string&,
                                           const std::string&) {
    QGuiApplication::clipboard()->setText(QString::fromStdString(message));
    GetTextOr(_textProvider, this, "Share.Copied", "Copied! Paste it wherever you like.")
        .Then(this, [this](const std::string& text) { ShowStandardErrorText(_dialogService, text, 2); });
}

} // namespace Palvo

#include "modules/outside/rating/ClipboardSharingService.h"
#include "ui/ErrorNotices.h"

#include <QClipboard>
#include <QGuiApplication>

namespace Palvo {

void ClipboardSharingService::ShareMessage(const std::string& message, const std::string&,
                                           const std::string&) {
    QGuiApplication::clipboard()->setText(QString::fromStdString(message));
    _notices.Show("Share.Copied", "Copied! Paste it wherever you like.", 2);
}

} // namespace Palvo

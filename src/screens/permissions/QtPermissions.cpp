#include "screens/permissions/ISystemPermissions.h"

#include <QCoreApplication>

#if QT_VERSION >= QT_VERSION_CHECK(6, 5, 0)
#include <QOperatingSystemVersion>
#include <QPermissions>
#endif

namespace Palvo {

#if QT_VERSION >= QT_VERSION_CHECK(6, 5, 0)

namespace {

QLocationPermission Location() {
    QLocationPermission location;
    location.setAccuracy(QLocationPermission::Precise);
    return location;
}

} // namespace

bool QtPermissions::IsGranted(const std::string&) {
    return qApp->checkPermission(Location()) == Qt::PermissionStatus::Granted;
}

Promise<AndroidAuthorizationStatus> QtPermissions::Ask(const std::string&) {
    const Promise<AndroidAuthorizationStatus> answer;
    // Android asks once more after the first refusal, and iPhones never do.
    const bool mayAskAgain = QOperatingSystemVersion::currentType() == QOperatingSystemVersion::Android &&
                             qApp->checkPermission(Location()) == Qt::PermissionStatus::Undetermined;
    const auto refusal =
        mayAskAgain ? AndroidAuthorizationStatus::DeniedButCanReAsk : AndroidAuthorizationStatus::Denied;
    qApp->requestPermission(Location(), [answer, refusal](const QPermission& location) {
        const bool isGranted = location.status() == Qt::PermissionStatus::Granted;
        answer.Resolve(isGranted ? AndroidAuthorizationStatus::Granted : refusal);
    });
    return answer;
}

#else

// Older versions ask by themselves, once the place is wanted.
bool QtPermissions::IsGranted(const std::string&) { return true; }

Promise<AndroidAuthorizationStatus> QtPermissions::Ask(const std::string&) {
    return Promise<AndroidAuthorizationStatus>::Resolved(AndroidAuthorizationStatus::Granted);
}

#endif

} // namespace Palvo

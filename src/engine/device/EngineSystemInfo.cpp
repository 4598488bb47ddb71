#include "engine/device/EngineSystemInfo.h"

#include "core/Guid.h"
#include "engine/contracts/IPreferences.h"

#include <QFile>
#include <QSysInfo>

namespace Palvo {

std::string EngineSystemInfo::DeviceModel() {
    // Where Linux tells the model of a computer
    QFile model("/sys/class/dmi/id/product_name");
    const QByteArray name = model.open(QFile::ReadOnly) ? model.readAll().trimmed() : QByteArray();
    return name.isEmpty() ? QSysInfo::currentCpuArchitecture().toStdString() : name.toStdString();
}

std::string EngineSystemInfo::DeviceUniqueIdentifier() {
    const std::string key = "DeviceUniqueIdentifier";
    std::string identifier = _preferences.GetString(key, "");
    if (identifier.empty()) {
        identifier = NewGuid();
        _preferences.SetString(key, identifier);
    }
    return identifier;
}

std::string EngineSystemInfo::OperatingSystem() { return QSysInfo::prettyProductName().toStdString(); }

Palvo::DeviceType EngineSystemInfo::DeviceType() {
#if defined(Q_OS_ANDROID) || defined(Q_OS_IOS)
    return Palvo::DeviceType::Handheld;
#else
    return Palvo::DeviceType::Desktop;
#endif
}

} // namespace Palvo

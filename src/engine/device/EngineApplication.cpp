#include "engine/device/EngineApplication.h"

#include "core/Log.h"

#include <QCoreApplication>
#include <QDesktopServices>
#include <QGuiApplication>
#include <QLocale>
#include <QMetaEnum>
#include <QUrl>

namespace Palvo {

ApplicationPlatform EngineApplication::Platform() {
#if defined(Q_OS_ANDROID)
    return ApplicationPlatform::Android;
#elif defined(Q_OS_IOS)
    return ApplicationPlatform::IPhonePlayer;
#elif defined(Q_OS_MACOS)
    return ApplicationPlatform::OSXEditor;
#elif defined(Q_OS_WIN)
    return ApplicationPlatform::WindowsEditor;
#else
    return ApplicationPlatform::Linux;
#endif
}

std::string EngineApplication::Identifier() { return CLIENT_ID; }

std::string EngineApplication::Version() { return CLIENT_VERSION; }

ApplicationLanguage EngineApplication::SystemLanguage() {
    const QLocale locale = QLocale::system();
    switch (locale.language()) {
    case QLocale::Chinese:
        return locale.script() == QLocale::TraditionalChineseScript ? ApplicationLanguage::ChineseTraditional
                                                                    : ApplicationLanguage::ChineseSimplified;
    case QLocale::NorwegianBokmal:
    case QLocale::NorwegianNynorsk:
        return ApplicationLanguage::Norwegian;
    case QLocale::Serbian:
    case QLocale::Croatian:
    case QLocale::Bosnian:
        return ApplicationLanguage::SerboCroatian;
    default:
        const char* name = QMetaEnum::fromType<QLocale::Language>().valueToKey(locale.language());
        return Parse<ApplicationLanguage>(name ? name : "").value_or(ApplicationLanguage::Unknown);
    }
}

void EngineApplication::OpenURL(const std::string& url) {
    const QUrl address(QString::fromStdString(url), QUrl::StrictMode);
    // Addresses come from messages and contests: they must not start what lies on the device.
    const bool isRemote = address.isValid() && !address.scheme().isEmpty() && !address.isLocalFile();
    if (isRemote && QGuiApplication::platformName() == "offscreen") return; // nobody is there to read it
    if (!isRemote || !QDesktopServices::openUrl(address))
        Log::Exception("This address cannot be opened: " +
                           address.toString(QUrl::RemoveQuery | QUrl::RemoveUserInfo).toStdString(),
                       "EngineApplication.OpenURL()"); // a query may hold a secret
}

void EngineApplication::Quit() { QCoreApplication::quit(); }

} // namespace Palvo

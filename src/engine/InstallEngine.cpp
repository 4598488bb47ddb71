#include "engine/InstallEngine.h"

#include "core/Container.h"
#include "core/DeviceCulture.h"
#include "engine/contracts/FileLocations.h"
#include "engine/device/EngineApplication.h"
#include "engine/device/EngineDestroyer.h"
#include "engine/device/EngineSystemInfo.h"
#include "engine/device/QtLocation.h"
#include "engine/device/QtPreferences.h"
#include "engine/device/QtScreenKeyboard.h"
#include "engine/net/DownloadTextureProvider.h"
#include "engine/net/QtNetwork.h"
#include "engine/network/QtHttpTransport.h"
#include "engine/views/ViewHitTest.h"

#include <QLocale>
#include <QStandardPaths>

namespace Palvo {
namespace {

std::filesystem::path Folder(QStandardPaths::StandardLocation location) {
    return QStandardPaths::writableLocation(location).toStdString();
}

} // namespace

void InstallEngine(Container& container) {
    DeviceCulture::Current() = {
        QLocale::system().decimalPoint().toStdString(), [](const std::string& text) {
            return QLocale::system().toUpper(QString::fromStdString(text)).toStdString();
        }};

    container.Bind<FileLocations>().ToMethod<FileLocations>([](const Container&) {
        return MakeOwned<FileLocations>(
            FileLocations{Folder(QStandardPaths::AppDataLocation), Folder(QStandardPaths::CacheLocation)});
    });
    container.Bind<IPreferences>().To<QtPreferences>();
    container.Bind<IApplication>().To<EngineApplication>();
    container.Bind<ISystemInfo>().To<EngineSystemInfo>();
    container.Bind<IDestroyer>().To<EngineDestroyer>();
    container.Bind<ILocation>().To<QtLocation>().StandIn();
    container.Bind<IScreenKeyboard>().To<QtScreenKeyboard>();
    container.Bind<IHttpTransport>().To<QtHttpTransport>();
    container.Bind<INetwork>().To<QtNetwork>();
    container.Bind<IUiHitTest>().To<ViewHitTest>();
    container.Bind<IDownloadTextureProvider>().To<DownloadTextureProvider>();
}

} // namespace Palvo

#include "core/Owned.h"
#include "engine/contracts/FileLocations.h"
#include "engine/device/EngineApplication.h"
#include "engine/device/EngineSystemInfo.h"
#include "engine/device/QtLocation.h"
#include "engine/device/QtPreferences.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QFile>
#include <QTemporaryDir>

#include <gtest/gtest.h>

#include <csignal>
#include <sys/resource.h>

namespace Palvo {
namespace {

struct PreferencesTest : testing::Test {
    const QTemporaryDir folder;
    const FileLocations locations{.Data = folder.filePath("new/data").toStdString()};
    const QString path = folder.filePath("new/data/preferences.json");

    QByteArray Written() {
        QFile file(path);
        return file.open(QFile::ReadOnly) ? file.readAll() : "";
    }
};

TEST_F(PreferencesTest, OutliveASuddenEnd) {
    QtPreferences killed(locations); // lives on, so that it saves nothing at its end
    killed.SetInt("level", INT32_MIN);
    killed.SetString("token", "se\"cret \xc3\xa4");
    QCoreApplication::processEvents();

    QtPreferences next(locations);
    EXPECT_EQ(next.GetInt("level", 0), INT32_MIN);
    EXPECT_EQ(next.GetString("token", ""), "se\"cret \xc3\xa4");
    EXPECT_EQ(next.GetString("level", "none"), "none");
    EXPECT_EQ(QFile::permissions(path) & 0x77, 0) << "only the user may read the file";
}

TEST_F(PreferencesTest, KeepTheOldFileWhenTheNewOneCannotBeWritten) {
    QtPreferences(locations).SetInt("level", 1);
    const QByteArray before = Written();
    QtPreferences preferences(locations);
    QFile::rename(folder.filePath("new/data"), folder.filePath("new/moved"));
    QFile inTheWay(folder.filePath("new/data"));
    ASSERT_TRUE(inTheWay.open(QFile::WriteOnly));
    preferences.SetInt("level", 2);
    preferences.Save();
    inTheWay.remove();
    QFile::rename(folder.filePath("new/moved"), folder.filePath("new/data"));
    EXPECT_EQ(Written(), before);
    preferences.Save();
    EXPECT_NE(Written(), before) << "the change is not forgotten";
}

TEST_F(PreferencesTest, KeepTheOldFileWhenTheDiskIsFull) {
    QtPreferences(locations).SetString("token", "a");
    const QByteArray before = Written();
    QtPreferences preferences(locations);
    preferences.SetString("token", "b");
    {
        // No file grows any more, which the system also tells by a signal.
        const auto handler = std::signal(SIGXFSZ, SIG_IGN);
        rlimit limit{};
        getrlimit(RLIMIT_FSIZE, &limit);
        const rlimit none{0, limit.rlim_max};
        setrlimit(RLIMIT_FSIZE, &none);
        preferences.Save();
        setrlimit(RLIMIT_FSIZE, &limit);
        std::signal(SIGXFSZ, handler);
    }
    EXPECT_EQ(Written(), before);
    preferences.Save();
    EXPECT_EQ(QtPreferences(locations).GetString("token", ""), "b") << "the change is not forgotten";
}

TEST_F(PreferencesTest, BeginAnewAfterDamage) {
    QtPreferences(locations).SetInt("level", 1);
    QFile file(path);
    ASSERT_TRUE(file.resize(file.size() / 2));
    QtPreferences preferences(locations);
    EXPECT_EQ(preferences.GetInt("level", 7), 7);
    EXPECT_TRUE(QFile::exists(path + ".damaged"));
    EXPECT_EQ(EngineSystemInfo(preferences).DeviceUniqueIdentifier(),
              EngineSystemInfo(preferences).DeviceUniqueIdentifier());
}

TEST(QtLocation, TellsWhereTheDeviceIs) {
    QTemporaryDir folder;
    QFile track(folder.filePath("track.nmea"));
    ASSERT_TRUE(track.open(QFile::WriteOnly));
    track.write("$GPRMC,120000.00,A,5231.2000,N,01324.0000,E,0.0,0.0,010126,,,A*5A\r\n"
                "$GPRMC,120001.00,A,5231.8000,N,01324.0000,E,0.0,0.0,010126,,,A*51\r\n");
    track.close();
    QtLocation location(
        QGeoPositionInfoSource::createSource("nmea", {{"nmea.source", track.fileName()}}, nullptr));
    EXPECT_EQ(location.Status(), LocationStatus::Stopped);
    std::vector<double> latitudes;
    location.OnLocationChanged.Subscribe(nullptr,
                                         [&](const LocationFix& fix) { latitudes.push_back(fix.Latitude); });
    location.Start(10, 10);
    QElapsedTimer time;
    time.start();
    while (latitudes.size() < 2 && time.elapsed() < 10'000) QCoreApplication::processEvents();
    ASSERT_EQ(latitudes.size(), 2u);
    EXPECT_NEAR(latitudes[0], 52.52, 1e-6);
    EXPECT_NEAR(latitudes[1], 52.53, 1e-6);
    EXPECT_EQ(location.Status(), LocationStatus::Running);
    EXPECT_NEAR(location.LastFix().Longitude, 13.4, 1e-6);

    QtLocation none(nullptr);
    none.Start(10, 10);
    EXPECT_EQ(none.Status(), LocationStatus::Failed);
}

TEST(QtLocation, PrefersSatellitesToGuesses) {
    struct Phone final : QGeoPositionInfoSource {
        Phone() : QGeoPositionInfoSource(nullptr) {}
        QGeoPositionInfo lastKnownPosition(bool) const override { return {}; }
        PositioningMethods supportedPositioningMethods() const override { return AllPositioningMethods; }
        int minimumUpdateInterval() const override { return 50; }
        Error error() const override { return NoError; }
        void startUpdates() override {}
        void stopUpdates() override {}
        void requestUpdate(int) override {}
        void Tell(double latitude, double accuracy, int second) {
            QGeoPositionInfo position({latitude, 13.4}, QDateTime::fromSecsSinceEpoch(second));
            position.setAttribute(QGeoPositionInfo::HorizontalAccuracy, accuracy);
            Q_EMIT positionUpdated(position);
        }
    };
    auto* phone = new Phone;
    QtLocation location(phone);
    location.Start(1, 0);
    std::vector<double> latitudes;
    location.OnLocationChanged.Subscribe(nullptr,
                                         [&](const LocationFix& fix) { latitudes.push_back(fix.Latitude); });
    phone->Tell(52.50, 900, 0);
    phone->Tell(52.51, 5, 1);
    phone->Tell(52.60, 900, 1);
    phone->Tell(52.52, 8, 2);
    phone->Tell(52.61, 40, 6);
    phone->Tell(52.53, 40, 7); // the player has gone into a house
    EXPECT_EQ(latitudes, (std::vector{52.50, 52.51, 52.52, 52.53}));
}

TEST(EngineApplication, KnowsTheSystem) {
    EngineApplication application;
    EXPECT_EQ(application.Platform(), ApplicationPlatform::Linux);
    EXPECT_NE(application.Version(), "");
}

} // namespace
} // namespace Palvo

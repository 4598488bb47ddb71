#include "api/records/map/MapEntity.h"
#include "core/Frames.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "engine/contracts/InputEvents.h"
#include "engine/scene/Scene.h"
#include "modules/map/location/AndroidLocationManager.h"
#include "modules/map/location/DelayedSlowDownService.h"
#include "modules/map/location/DesktopLocation.h"
#include "modules/map/tests/FakeMap.h"
#include "screens/permissions/IPermissionService.h"
#include "screens/permissions/LocationScreens.h"
#include "stores/base/IPlayerBaseInfoProvider.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

namespace Palvo {
namespace {

struct Permissions : IPermissionService, ILocationSettingsService {
    bool IsGranted = true, IsPrecise = true;
    bool HasPermission(PermissionType) override { return IsGranted; }
    Promise<bool> RequestPermission(PermissionType) override { return Promise<bool>::Resolved(IsGranted); }
    bool CanRequestPermission(PermissionType) override { return false; }
    Promise<bool> HasHighAccuracyLocationSettingEnabled() override {
        return Promise<bool>::Resolved(IsPrecise);
    }
    Promise<> RequestHighAccuracyLocationSetting() override { return Promise<>::Resolved(); }
};

struct Device : ILocation {
    LocationStatus Now = LocationStatus::Stopped;
    LocationStatus Status() override { return Now; }
    void Start(float, float) override { Now = LocationStatus::Running; }
    void Stop() override { Now = LocationStatus::Stopped; }
    LocationFix LastFix() override { return {}; }
};

struct LocationTest : testing::Test {
    Frames Loop;
    FakeTime Time;
    PromiseTimerRunner Timers{Time};
    Scene World{Loop};
    Permissions Rights;
    Device Source;
    FakeMapper Map;
    LocationPermissionDeniedViewModel& Denied =
        World.Add("Denied").Add<LocationPermissionDeniedViewModel>(Rights, Timers);
    LocationSettingsViewModel& Settings =
        World.Add("Settings").Add<LocationSettingsViewModel>(Rights, Timers);
    AndroidLocationManager Location{Source, Rights, Rights, Denied, Settings, Time, Timers};

    ~LocationTest() override { World.Clear(); }
    void Fix(double latitude, double longitude, float secondsLater = 1) {
        Time.Advance(secondsLater);
        Source.OnLocationChanged.Raise({latitude, longitude});
        Timers.Tick();
    }
};

TEST_F(LocationTest, PlacesThePlayerWhereTheTilesAre) {
    std::vector<std::string> heard;
    Location.OnOriginSet.Subscribe(nullptr, [&](const Vector2&) { heard.push_back("origin"); });
    Location.OnLocationChanged.Subscribe(nullptr, [&](const GeoPoint&) { heard.push_back("location"); });
    Fix(51.5, -0.12);
    EXPECT_EQ(heard, (std::vector<std::string>{"origin", "location"}));
    EXPECT_EQ(Location.CenterTileCoordinates(), (Vector2{32746, 21794}));

    // As far away as the origin lets the player go, they stand on the tile that the server would name.
    const GeoPoint far{51.7, 0.05};
    const Vector2 tile = GlobalMercator::LatLonToTile(far, 16);
    const QVector3D place = Location.ConvertCoordinateToVector(far, 3);
    const float edge = 611.4962f;
    EXPECT_EQ(place.y(), 3);
    EXPECT_EQ(std::round(place.x() / edge), tile.X - 32746);
    EXPECT_EQ(std::round(place.z() / edge), 21794 - tile.Y);
    const GeoPoint back = Location.ConvertVectorToCoordinates(place);
    EXPECT_NEAR(back.Latitude, far.Latitude, 1e-7);
    EXPECT_NEAR(back.Longitude, far.Longitude, 1e-7);

    // The origin stays until the player is too far from it.
    heard.clear();
    Fix(51.7, 0.05);
    Fix(51.8, 0.05);
    EXPECT_EQ(heard, (std::vector<std::string>{"location", "origin", "location"}));
}

TEST_F(LocationTest, IgnoresFixesThatAreNoPlaceOnEarth) {
    for (const auto& [latitude, longitude] : {std::pair(91., 0.), {0., 181.}, {std::nan(""), 0.}}) {
        Fix(latitude, longitude);
        EXPECT_EQ(Location.PlayerCoordinates(), GeoPoint());
    }
}

TEST_F(LocationTest, KeepsAvatarAndTilesInPlaceWhileAScreenWantsIt) {
    Fix(51.5, -0.12);
    int heard = 0;
    Location.OnLocationChanged.Subscribe(nullptr, [&](const GeoPoint&) { ++heard; });
    Location.SetShouldMove(false);
    Fix(51.5001, -0.12);
    EXPECT_EQ(heard, 0);
    EXPECT_EQ(Location.PlayerCoordinates().Latitude, 51.5001);
    EXPECT_NEAR(Location.MetersPerSecond(), 11.1, 0.1);
}

TEST_F(LocationTest, LeadsThePlayerThroughPermissionAndSetting) {
    const auto pass = [&](float seconds) {
        for (; seconds > 0; seconds -= 0.5f) {
            Time.Advance(0.5f);
            Timers.Tick();
        }
    };
    Rights.IsGranted = Rights.IsPrecise = false;
    Location.Start(Map);
    EXPECT_TRUE(Denied.GetScreenIsActive());
    Rights.IsGranted = true;
    pass(3);
    EXPECT_FALSE(Denied.GetScreenIsActive());
    EXPECT_TRUE(Settings.GetScreenIsActive());
    EXPECT_EQ(Source.Now, LocationStatus::Stopped);
    Rights.IsPrecise = true;
    pass(3);
    EXPECT_FALSE(Settings.GetScreenIsActive());
    EXPECT_EQ(Source.Now, LocationStatus::Running);
}

TEST_F(LocationTest, WarnsOnlyOfASpeedThatLasts) {
    DelayedSlowDownService service(Location, Timers);
    double latitude = 51;
    const auto move = [&](int fixes, double metersPerSecond) {
        for (; fixes > 0; --fixes) Fix(latitude += metersPerSecond / 111195, 0);
    };
    move(13, 12); // the first fix has no speed
    EXPECT_FALSE(service.ShouldSlowDown());
    move(4, 12);
    EXPECT_TRUE(service.ShouldSlowDown());
    Fix(latitude, 0, 0); // no speed at all
    move(11, 1);
    EXPECT_FALSE(service.ShouldSlowDown());
}

struct Home : IPlayerBaseInfoProvider {
    bool Exists = true;
    void Setup(const Ref<MapEntitySummary>&) override {}
    Promise<> Setup() override { return {}; }
    Promise<Ref<MapEntitySummary>> GetBaseSummary() override {
        if (!Exists) return Promise<Ref<MapEntitySummary>>::Rejected(Error("There is no base"));
        MapEntitySummary base;
        base.Location = {32746, 21794};
        base.ParcelId = 80 * 40 + 40;
        return Promise<Ref<MapEntitySummary>>::Resolved(std::make_shared<MapEntitySummary>(base));
    }
    Promise<bool> HasBase() override { return Promise<bool>::Resolved(Exists); }
    Promise<Ref<MapEntity>> CreateBase(int32_t, int32_t, int32_t) override { return {}; }
};

struct DesktopLocationTest : testing::Test {
    Frames Loop;
    InputEvents Input;
    Home Base;
    DesktopLocation Location{Loop, Input, Lazy<IPlayerBaseInfoProvider>(Base)};
    std::vector<GeoPoint> Fixes;

    DesktopLocationTest() {
        Location.OnLocationChanged.Subscribe(nullptr, [this](const LocationFix& fix) {
            Fixes.push_back({fix.Latitude, fix.Longitude});
        });
        Location.Start(1, 0);
    }
    void Pass(float seconds) {
        for (; seconds > 0.01f; seconds -= 0.05f) Loop.Advance(0.05f);
    }
};

TEST_F(DesktopLocationTest, BeginsBesideTheBaseAndFollowsTheArrowKeys) {
    Pass(0.5f);
    ASSERT_EQ(Fixes.size(), 1u);
    EXPECT_EQ(GlobalMercator::LatLonToTile(Fixes[0], 16), (Vector2{32746, 21794}));

    Input.KeyChanged.Raise(Key::Up, true);
    Pass(10);
    Input.KeyChanged.Raise(Key::Shift, true);
    Pass(10);
    Input.FocusChanged.Raise(false); // the keys are released elsewhere
    Pass(5);
    EXPECT_NEAR(Fixes.size(), 26, 1);
    EXPECT_NEAR((Fixes.back().Latitude - Fixes[0].Latitude) * 111195, 260, 2);
    EXPECT_EQ(Fixes.back().Longitude, Fixes[0].Longitude);
}

TEST_F(DesktopLocationTest, WalksWhereItIsToldTo) {
    Location.Stand({60, 179.9999});
    const Promise<> arrival = Location.Walk(60, -80, 10);
    Pass(9);
    EXPECT_TRUE(arrival.IsPending());
    Pass(2);
    EXPECT_TRUE(arrival.IsResolved());
    Pass(1);
    EXPECT_NEAR((60 - Fixes.back().Latitude) * 111195, 80, 0.01);
    EXPECT_NEAR((Fixes.back().Longitude + 360 - 179.9999) * 111195 / 2, 60, 0.1); // beyond the date line
}

} // namespace
} // namespace Palvo

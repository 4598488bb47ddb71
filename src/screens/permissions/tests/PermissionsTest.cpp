#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "engine/scene/Scene.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/tests/FakePreferences.h"
#include "screens/permissions/AndroidPermissionService.h"
#include "screens/permissions/LocationScreens.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

using Status = AndroidAuthorizationStatus;

struct FakeSystem final : ISystemPermissions {
    bool IsGiven = false;
    Status Answer = Status::DeniedButCanReAsk;
    int Questions = 0;
    Promise<bool> HighAccuracy;

    bool IsGranted(const std::string&) override { return IsGiven; }
    Promise<Status> Ask(const std::string&) override {
        ++Questions;
        IsGiven = Answer == Status::Granted;
        return Promise<Status>::Resolved(Answer);
    }
    Promise<bool> HasHighAccuracyEnabled() override { return HighAccuracy = Promise<bool>(); }
    void RequestHighAccuracyEnabled() override {}
};

struct PermissionsTest : testing::Test {
    Frames Loop;
    FakeTime Time;
    PromiseTimerRunner Timers{Time};
    FakeSystem System;
    FakePreferences Preferences;
    AndroidPermissionService Permissions{System, Preferences};
    AndroidLocationSettingsService Settings{System, Timers};
    Scene Start{Loop};

    void Pass(float seconds) {
        for (Time.Delta = 0.25f; seconds > 0; seconds -= Time.Delta) Timers.Tick();
    }
    static constexpr PermissionType Location = PermissionType::Location;
};

TEST_F(PermissionsTest, AsksForTheLocationUntilThePlayerForbidsIt) {
    EXPECT_TRUE(Permissions.HasPermission(PermissionType::PushNotification));
    EXPECT_FALSE(Permissions.CanRequestPermission(PermissionType::AuthorizationTracking));
    EXPECT_TRUE(Permissions.CanRequestPermission(Location));

    for (const Status answer : {Status::DeniedButCanReAsk, Status::Denied, Status::Granted}) {
        System.Answer = answer;
        EXPECT_FALSE(Permissions.RequestPermission(Location).Value());
    }
    EXPECT_EQ(System.Questions, 2);
    System.IsGiven = true; // in the system's settings
    EXPECT_TRUE(Permissions.HasPermission(Location));
}

TEST_F(PermissionsTest, RemembersARefusalOfAnEarlierRun) {
    Preferences.Ints["LastPermissionStatus-android.permission.ACCESS_FINE_LOCATION"] = -1;
    EXPECT_FALSE(Permissions.CanRequestPermission(Location));
    EXPECT_FALSE(Permissions.RequestPermission(Location).Value());
    EXPECT_EQ(System.Questions, 0);
}

TEST_F(PermissionsTest, ChecksAccuracyOnceAtATimeAndForgetsALostAnswer) {
    const Promise<bool> first = Settings.HasHighAccuracyLocationSettingEnabled();
    EXPECT_TRUE(Settings.HasHighAccuracyLocationSettingEnabled().IsRejected());
    Pass(10.5f);
    EXPECT_TRUE(first.IsRejected());
    const Promise<bool> second = Settings.HasHighAccuracyLocationSettingEnabled();
    System.HighAccuracy.Resolve(true);
    EXPECT_TRUE(second.Value());
}

TEST_F(PermissionsTest, TheDeniedScreenStaysUntilTheLocationIsAllowedEachTime) {
    auto& screen = Start.Add("Denied").Add<LocationPermissionDeniedViewModel>(Permissions, Timers);
    EXPECT_EQ(ViewFaults(screen), "");
    for (int time = 0; time < 2; ++time) {
        System.IsGiven = false;
        screen.SetScreenIsActive(true);
        screen.OnRetryButtonPressed();
        EXPECT_TRUE(screen.GetButtonIsActive());
        Pass(3);
        EXPECT_TRUE(screen.GetScreenIsActive());
        System.IsGiven = true;
        Pass(1.25f);
        EXPECT_FALSE(screen.GetScreenIsActive());
    }
}

TEST_F(PermissionsTest, TheSettingsScreenStaysUntilAccuracyIsHigh) {
    auto& screen = Start.Add("Settings").Add<LocationSettingsViewModel>(Settings, Timers);
    EXPECT_EQ(ViewFaults(screen), "");
    screen.SetScreenIsActive(true);
    for (const bool isHigh : {false, true}) {
        Pass(1.25f);
        System.HighAccuracy.Resolve(isHigh);
        EXPECT_EQ(screen.GetScreenIsActive(), !isHigh);
        EXPECT_EQ(screen.GetEnableHighAccuracyLocationButtonEnabled(), !isHigh);
    }
}

} // namespace
} // namespace Palvo

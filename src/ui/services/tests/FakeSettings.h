/*
 * Keeps the settings for music, effects and the last interstitial in plain fields, so a test can
 * set them beforehand or read what a service has written. The remaining settings return a fixed
 * value and ignore what is set.
 */
#pragma once

#include "foundation/contracts/ISettings.h"

namespace Palvo {

struct FakeSettings : ISettings {
    bool Music = true, Effects = true;
    // Holds a default DateTime until a test or a service writes it.
    DateTime InterstitialShownAt;

    bool IsSoundFXOn() override { return Effects; }
    void SetIsSoundFXOn(bool value) override { Effects = value; }
    bool IsMusicOn() override { return Music; }
    void SetIsMusicOn(bool value) override { Music = value; }
    DateTime LastInterstitialShownAt() override { return InterstitialShownAt; }
    void SetLastInterstitialShownAt(DateTime value) override { InterstitialShownAt = value; }

    // From here on setters drop their value: MapExtrasEnabled stays true even after it is set to
    // false. A test that needs to read such a setting back has to give it a field first.
    bool MapExtrasEnabled() override { return true; }
    void SetMapExtrasEnabled(bool) override {}
    LoginProviderEnum LastUsedLoginProvider() override { return {}; }
    void SetLastUsedLoginProvider(LoginProviderEnum) override {}
    DateTime RateGameAtTime() override { return {}; }
    void SetRateGameAtTime(DateTime) override {}
    DateTime LastUpgradeCompletedShownAt() override { return {}; }
    void SetLastUpgradeCompletedShownAt(DateTime) override {}
    DateTime ShowStartupEventPopupAtTime() override { return {}; }
    void SetShowStartupEventPopupAtTime(DateTime) override {}
    DateTime AvatarScreenLastVisitedAt() override { return {}; }
    void SetAvatarScreenLastVisitedAt(DateTime) override {}
    DateTime LastWantedTroopRecruitCompletionTime() override { return {}; }
    void SetLastWantedTroopRecruitCompletionTime(DateTime) override {}
};

} // namespace Palvo

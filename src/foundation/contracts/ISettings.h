#pragma once

#include "core/DateTime.h"
#include "core/Enumeration.h"
#include "core/Signal.h"

#include <cstdint>

namespace Palvo {

ENUMERATION(LoginProviderEnum, None = 0, Facebook = 1, Google = 2, Apple = 3)

// The player's settings on this device.
class ISettings {
public:
    virtual ~ISettings() = default;
    Event<> OnMapExtrasChanged;

    virtual bool IsSoundFXOn() = 0;
    virtual void SetIsSoundFXOn(bool value) = 0;
    virtual bool IsMusicOn() = 0;
    virtual void SetIsMusicOn(bool value) = 0;
    virtual bool MapExtrasEnabled() = 0;
    virtual void SetMapExtrasEnabled(bool value) = 0;
    virtual LoginProviderEnum LastUsedLoginProvider() = 0;
    virtual void SetLastUsedLoginProvider(LoginProviderEnum value) = 0;
    virtual DateTime RateGameAtTime() = 0;
    virtual void SetRateGameAtTime(DateTime value) = 0;
    virtual DateTime LastInterstitialShownAt() = 0;
    virtual void SetLastInterstitialShownAt(DateTime value) = 0;
    // Of the player who is signed in.
    virtual DateTime LastUpgradeCompletedShownAt() = 0;
    virtual void SetLastUpgradeCompletedShownAt(DateTime value) = 0;
    virtual DateTime ShowStartupEventPopupAtTime() = 0;
    virtual void SetShowStartupEventPopupAtTime(DateTime value) = 0;
    virtual DateTime AvatarScreenLastVisitedAt() = 0;
    virtual void SetAvatarScreenLastVisitedAt(DateTime value) = 0;
    virtual DateTime LastWantedTroopRecruitCompletionTime() = 0;
    virtual void SetLastWantedTroopRecruitCompletionTime(DateTime value) = 0;
};

class IStorage {
public:
    virtual ~IStorage() = default;
    virtual int32_t GreatHallLevel() = 0; // of the player who is signed in
    virtual void SetGreatHallLevel(int32_t value) = 0;
};

} // namespace Palvo

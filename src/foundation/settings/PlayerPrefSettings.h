#pragma once

#include "foundation/contracts/ISettings.h"

#include <optional>
#include <string>
#include <utility>

namespace Palvo {

class IJwtProvider;
class IPreferences;

// Keeps the settings in the preferences.
class PlayerPrefSettings final : public ISettings {
public:
    PlayerPrefSettings(IPreferences& preferences, IJwtProvider& jwtProvider)
        : _preferences(preferences), _jwtProvider(jwtProvider) {}

    bool IsSoundFXOn() override;
    void SetIsSoundFXOn(bool value) override;
    bool IsMusicOn() override;
    void SetIsMusicOn(bool value) override;
    bool MapExtrasEnabled() override;
    void SetMapExtrasEnabled(bool value) override;
    LoginProviderEnum LastUsedLoginProvider() override;
    void SetLastUsedLoginProvider(LoginProviderEnum value) override;
    DateTime RateGameAtTime() override;
    void SetRateGameAtTime(DateTime value) override;
    DateTime LastInterstitialShownAt() override;
    void SetLastInterstitialShownAt(DateTime value) override;
    DateTime LastUpgradeCompletedShownAt() override;
    void SetLastUpgradeCompletedShownAt(DateTime value) override;
    DateTime ShowStartupEventPopupAtTime() override;
    void SetShowStartupEventPopupAtTime(DateTime value) override;
    DateTime AvatarScreenLastVisitedAt() override;
    void SetAvatarScreenLastVisitedAt(DateTime value) override;
    DateTime LastWantedTroopRecruitCompletionTime() override;
    void SetLastWantedTroopRecruitCompletionTime(DateTime value) override;

private:
    // The time under a key. One that is missing or no time is replaced by the default.
    DateTime ReadTime(const std::string& key, DateTime defaultValue);
    void WriteTime(const std::string& key, DateTime value);
    std::optional<std::string> Player();

    IPreferences& _preferences;
    IJwtProvider& _jwtProvider;
    // With the player whose time it is, or nobody.
    std::optional<std::pair<std::optional<std::string>, DateTime>> _showStartupEventPopupAtTime;
};

} // namespace Palvo

/*
 * Keeps the player's settings in the preferences: switches as 0 or 1, the login provider as a
 * number, times as text. Times go through ReadTime and WriteTime, except for the startup popup's,
 * which is read through a copy in memory. Two of the times belong to a player, whose id ends their
 * key, so accounts on one device do not share them.
 */
#include "foundation/settings/PlayerPrefSettings.h"

#include "core/Log.h"
#include "core/Numbers.h"
#include "engine/contracts/IPreferences.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/IJwtProvider.h"

namespace Palvo {
namespace {

const std::string SoundFXKey = "PlayerSettings.SoundFX";
const std::string MusicKey = "PlayerSettings.Music";
const std::string MapExtrasKey = "PlayerSettings.MapExtras";
const std::string LastUsedLoginKey = "PlayerSettings.LastUsedLogin";
const std::string RateGameAtTimeKey = "PlayerSettings.RateGameAtTime";
const std::string LastInterstitialShownAtKey = "PlayerSettings.LastInterstitialShownAt";
const std::string AvatarScreenLastVisitedAtKey = "PlayerSettings.AvatarScreenLastVisitedAt";
const std::string LastWantedTroopRecruitKey = "PlayerSettings.LastWantedTroopRecruitCompletionTime";
// These end with the player's id.
const std::string LastUpgradeCompletedShownAtKey = "PlayerSettings.LastUpgradeCompletedShownAt-";
const std::string ShowStartupEventPopupAtTimeKey = "PlayerSettings.ShowStartupEventPopupAtTime-";

// Times are stored as ticks with a mark for UTC above them, which the two ends of time lack.
constexpr int64_t UtcMark = int64_t(1) << 62;

// A time of 1000 ticks is stored as 4611686018427388904, which is 2 to the 62nd plus 1000.
// MinValue and MaxValue are stored as their bare ticks.
std::string ToStoredText(DateTime time) {
    const bool isEnd = time == DateTime::MinValue() || time == DateTime::MaxValue();
    return std::to_string(time.Ticks() + (isEnd ? 0 : UtcMark));
}

// Gives nothing for text that is no number, is negative or lies beyond MaxValue, so callers fall
// back to their default. The mask takes the mark off again, and bare ticks pass through it
// unchanged.
std::optional<DateTime> FromStoredText(const std::string& text) {
    int64_t stored = 0;
    if (!TryParseNumber(text, stored) || stored < 0) return {};
    const DateTime time(stored & (UtcMark - 1));
    return time <= DateTime::MaxValue() ? std::optional(time) : std::nullopt;
}

} // namespace

// On until switched off; a stored value other than 1 counts as off.
bool PlayerPrefSettings::IsSoundFXOn() { return _preferences.GetInt(SoundFXKey, 1) == 1; }
void PlayerPrefSettings::SetIsSoundFXOn(bool value) { _preferences.SetInt(SoundFXKey, value); }

bool PlayerPrefSettings::IsMusicOn() { return _preferences.GetInt(MusicKey, 1) == 1; }
void PlayerPrefSettings::SetIsMusicOn(bool value) { _preferences.SetInt(MusicKey, value); }

bool PlayerPrefSettings::MapExtrasEnabled() { return _preferences.GetInt(MapExtrasKey, 1) == 1; }
void PlayerPrefSettings::SetMapExtrasEnabled(bool value) {
    _preferences.SetInt(MapExtrasKey, value);
    // Raised after storing, so that a listener who asks MapExtrasEnabled gets the new value. It is
    // raised even if the value stays the same.
    RaiseLogged("Failed to invoke OnMapExtrasChanged", OnMapExtrasChanged);
}

LoginProviderEnum PlayerPrefSettings::LastUsedLoginProvider() {
    return LoginProviderEnum(_preferences.GetInt(LastUsedLoginKey, 0));
}
void PlayerPrefSettings::SetLastUsedLoginProvider(LoginProviderEnum value) {
    _preferences.SetInt(LastUsedLoginKey, int32_t(value));
}

DateTime PlayerPrefSettings::ReadTime(const std::string& key, DateTime defaultValue) {
    if (const auto stored = FromStoredText(_preferences.GetString(key, ""))) return *stored;
    // The default is stored at the first question. Defaults that depend on the present time would
    // otherwise move along with each later one.
    WriteTime(key, defaultValue);
    return defaultValue;
}
void PlayerPrefSettings::WriteTime(const std::string& key, DateTime value) {
    _preferences.SetString(key, ToStoredText(value));
}

DateTime PlayerPrefSettings::RateGameAtTime() {
    // First asked on day 0 this gives day 7, and asked again on day 3 it still gives day 7,
    // because ReadTime has stored it.
    return ReadTime(RateGameAtTimeKey, PalvoTime::UtcNow() + TimeSpan::FromDays(7));
}
void PlayerPrefSettings::SetRateGameAtTime(DateTime value) { WriteTime(RateGameAtTimeKey, value); }

DateTime PlayerPrefSettings::LastInterstitialShownAt() {
    return ReadTime(LastInterstitialShownAtKey, DateTime::MinValue());
}
void PlayerPrefSettings::SetLastInterstitialShownAt(DateTime value) {
    WriteTime(LastInterstitialShownAtKey, value);
}

DateTime PlayerPrefSettings::AvatarScreenLastVisitedAt() {
    return ReadTime(AvatarScreenLastVisitedAtKey, DateTime::MinValue());
}
void PlayerPrefSettings::SetAvatarScreenLastVisitedAt(DateTime value) {
    WriteTime(AvatarScreenLastVisitedAtKey, value);
}

DateTime PlayerPrefSettings::LastWantedTroopRecruitCompletionTime() {
    return ReadTime(LastWantedTroopRecruitKey, DateTime::MinValue());
}
void PlayerPrefSettings::SetLastWantedTroopRecruitCompletionTime(DateTime value) {
    WriteTime(LastWantedTroopRecruitKey, value);
}

// Nothing without a token; an empty id if there is a token that names no player. The two are kept
// apart, since the callers store times for the second but not for the first.
std::optional<std::string> PlayerPrefSettings::Player() {
    if (!_jwtProvider.HasJwt()) return {};
    return _jwtProvider.PlayerId().value_or("");
}

DateTime PlayerPrefSettings::LastUpgradeCompletedShownAt() {
    const auto player = Player();
    // A player's first question stores the present moment as the answer. With no player it is
    // MaxValue, and nothing is stored.
    return player ? ReadTime(LastUpgradeCompletedShownAtKey + *player, PalvoTime::UtcNow())
                  : DateTime::MaxValue();
}
void PlayerPrefSettings::SetLastUpgradeCompletedShownAt(DateTime value) {
    if (const auto player = Player()) WriteTime(LastUpgradeCompletedShownAtKey + *player, value);
}

// Without a stored time it is the moment of the first question, which is not stored.
DateTime PlayerPrefSettings::ShowStartupEventPopupAtTime() {
    const auto player = Player();
    // The copy in memory remembers whose it is, so a change of player, or a login or logout, leads
    // to a new read.
    if (!_showStartupEventPopupAtTime || _showStartupEventPopupAtTime->first != player) {
        const std::string stored =
            player ? _preferences.GetString(ShowStartupEventPopupAtTimeKey + *player, "") : "";
        // Holding the moment here keeps the answer steady while the player stays the same, though
        // a later run starts again from its own first question.
        _showStartupEventPopupAtTime = {player, FromStoredText(stored).value_or(PalvoTime::UtcNow())};
    }
    return _showStartupEventPopupAtTime->second;
}
void PlayerPrefSettings::SetShowStartupEventPopupAtTime(DateTime value) {
    const auto player = Player();
    // Kept in memory even with no player, so the value holds until one logs in, though it is not
    // stored.
    _showStartupEventPopupAtTime = {player, value};
    if (player) WriteTime(ShowStartupEventPopupAtTimeKey + *player, value);
}

} // namespace Palvo

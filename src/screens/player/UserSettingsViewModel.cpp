/*
 * Carries out what the player does on the settings page. The switches keep a copy of their value,
 * pass it on to a service and then notify the view. Other handlers open screens or documents, or
 * chain promises from a text lookup to a dialog and on to what the player decided. The version
 * report is a routine that waits for the server and the asset bundles, puts a placeholder where
 * one fails, and shows its result if the player is still on the page.
 */
#include "screens/player/UserSettingsViewModel.h"

#include "api/contracts/IApiClient.h"
#include "battle/BattleFactory.h"
#include "core/Frames.h"
#include "engine/contracts/IApplication.h"
#include "foundation/TimeExtensions.h"
#include "foundation/content/AssetBundleExtensions.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IAssetBundleProvider.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ISettings.h"
#include "foundation/contracts/IUserAgreementProvider.h"
#include "foundation/contracts/ServerInfo.h"
#include "foundation/contracts/SessionSignals.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "screens/session/IGameResetManager.h"
#include "ui/Texts.h"
#include "ui/contracts/ISoundService.h"

#include <QDateTime>
#include <QLocale>

namespace Palvo {
namespace {

// Used as the success step for each bundle in ShowVersions. It dereferences the bundle, so the
// promise must deliver one.
std::string VersionOf(const Ref<const Bundle>& bundle) {
    AssetBundleExtensions::FetchAsset(bundle, AssetType::Text, "AssetBundleVersion");
    return AssetBundleExtensions::GetVersion(*bundle).ToString();
}

// Goes through ISO text to reach Qt. The text needs its zone mark, since Qt reads ISO text without
// one as local time and toLocalTime would then shift nothing. The C locale keeps month names
// English on any device, as in "Mar 05 14:30".
std::string AsLocalTime(DateTime time) {
    const QDateTime utc = QDateTime::fromString(QString::fromStdString(time.ToIsoString()), Qt::ISODate);
    return QLocale::c().toString(utc.toLocalTime(), "MMM dd HH:mm").toStdString();
}

} // namespace

// Fills the backing fields directly, because the setters would write the stored values back and
// notify. It reads from the parameter needs, as the member _needs is initialised last.
UserSettingsViewModel::UserSettingsViewModel(const Needs& needs)
    : _valueSoundFxOn(needs.Settings.IsSoundFXOn()), _valueMusicOn(needs.Settings.IsMusicOn()),
      _valueMapExtraOn(needs.Settings.MapExtrasEnabled()), _needs(needs) {}

// The field changes before the notification, so a view that reads the property in response gets
// the new value. An unchanged value is passed on and announced as well.
void UserSettingsViewModel::SetSoundFxOn(bool const& isOn) {
    _valueSoundFxOn = isOn;
    _needs.Sounds.SetEffectsEnabled(isOn);
    OnPropertyChanged("SoundFxOn");
}

void UserSettingsViewModel::SetMusicOn(bool const& isOn) {
    _valueMusicOn = isOn;
    _needs.Sounds.SetMusicEnabled(isOn);
    OnPropertyChanged("MusicOn");
}

// Unlike the sound switches, this one writes to the settings themselves, with no service in
// between.
void UserSettingsViewModel::SetMapExtraOn(bool const& isOn) {
    _valueMapExtraOn = isOn;
    _needs.Settings.SetMapExtrasEnabled(isOn);
    OnPropertyChanged("MapExtraOn");
}

QString UserSettingsViewModel::GetVersionNumber() const {
    return QString::fromStdString(_needs.Application.Version());
}

void UserSettingsViewModel::OnMapExtrasInfoButtonClicked() {
    // Keys and fallbacks are matched by position, and the dialog takes texts[0] as title and
    // texts[1] as body, so both lists must keep this order.
    GetTextsOr(_needs.Texts, this, {"UserSettings.Info.MapExtras.Title", "UserSettings.Info.MapExtras.Body"},
               {"Map Extras", "Turn off map extras like Ri. Raze and future map characters. Warning: Not "
                              "recommended as you may miss out on key events."})
        .Then(this, [this](const std::vector<std::string>& texts) {
            _needs.Dialogs.DisplayAlert(texts[0], texts[1], false, false);
        });
}

void UserSettingsViewModel::OnMoveHomeBaseButtonClicked() {
    GetTextOr(_needs.Texts, this, "UserSettings.Info.MoveHomeBasButtonClicked",
              "If you are moving, you can bring your base with you. You must pick a new plot of land within "
              "range of your current location, so only proceed if you would like to relocate your base to "
              "this location.")
        .Then(this,
              [this](const std::string& text) {
                  // Returning the dialog's promise makes the next step wait for the player's
                  // answer and receive it as a bool.
                  return _needs.Dialogs.DisplayAlert("Move Home Base?", text, "Move Base", "Cancel", false);
              })
        .Then(this, [this](bool isAgreed) {
            // The base does not move here. Agreeing opens the map with the intent to pick a new
            // plot, and declining does nothing.
            if (isAgreed) _needs.Travel.ToMap(MapEntryIntentEnum::GoToMoveBaseLandClaim);
        });
}

void UserSettingsViewModel::OnTermsOfServicePressed() { _needs.Agreement.OpenTermsOfService(); }
void UserSettingsViewModel::OnPrivacyPolicyPressed() { _needs.Agreement.OpenPrivacyPolicy(); }
void UserSettingsViewModel::OnManageCardsButtonPressed() { _needs.Navigator.Open("ManageCreditCards"); }
void UserSettingsViewModel::OnCreditsButtonPressed() { _needs.Navigator.Open("Credits"); }
void UserSettingsViewModel::OnExitButtonPressed() { _needs.Navigator.Back(); }

void UserSettingsViewModel::OnLogoutButtonPressed() {
    // The reset that follows is none that recovers from a failure.
    _needs.Reset.RestartResetCounter();
    // Comes after the counter is restarted, so whatever reacts to the signal already finds it
    // fresh.
    _needs.Logout.Fire();
}

void UserSettingsViewModel::OnVersionNumberPressed() { _needs.Frames.Run(this, ShowVersions()); }

// Collects its lines one wait at a time. Each request that can fail has its own Catch, so a server
// or bundle that cannot be reached costs one entry and not the whole report.
Routine UserSettingsViewModel::ShowVersions() {
    // Taken before the first wait, so that the end of the routine can tell whether the player has
    // gone elsewhere meanwhile.
    const PlayerPlace here = _needs.Navigator.Here();
    const DateTime eventAt = _needs.Settings.ShowStartupEventPopupAtTime();
    // A failed request becomes an ordinary answer with "Unknown" in both fields, so the code below
    // needs no second path.
    const auto asked = _needs.Api.Health.Get().Catch(this, [](const std::exception&) {
        return std::make_shared<BackendHealth>(BackendHealth{"Unknown", "Unknown"});
    });
    const auto server = co_await asked;
    const std::string version = _needs.Application.Version();
    std::string text = "Game: " + version + " \n System: " + version;
    IAssetBundleProvider& bundles = _needs.Bundles;
    // Building the array asks for all six bundles before the first is awaited. The report follows
    // the order written here, whichever bundle arrives first.
    const std::pair<const char*, IAssetBundleProvider::BundlePromise> all[] = {
        {"Models", bundles.Models()},     {"Mapping", bundles.Mapping()},
        {"Sounds", bundles.Sounds()},     {"Text", bundles.Text()},
        {"Tutorial", bundles.Tutorial()}, {"Interstitials", bundles.Interstitials()},
    };
    for (const auto& [name, bundle] : all) {
        // Catch stands after Then, so a bundle that fails to load skips VersionOf and still yields
        // text to append.
        const auto read = bundle.Then(this, VersionOf).Catch(this, [](const std::exception&) {
            return std::string("Unkown");
        });
        const auto bundleVersion = co_await read;
        text += std::string(" \n ") + name + ": " + bundleVersion;
    }
    // Covers a server that answers but leaves a field empty, which the Catch above does not see.
    // The lambda returns a string by value, so nothing refers to a temporary.
    const auto orUnknown = [](const std::string& value) { return value.empty() ? "Unknown" : value; };
    text += " \n Event Startup Timer: " + DateTimeExtensions::ToCountdownText(eventAt) + " - " +
            AsLocalTime(eventAt) + " \n Environment: " + orUnknown(server->Environment) +
            " \n Api Version: " + orUnknown(server->Version) +
            " \n Battle: " + Battle::BattleEngine::Version().ToString();
    // The waits may outlast the visit to this page, and the dialog must not pop up over another
    // screen.
    if (!here.IsLeft()) _needs.Dialogs.DisplayAlert("Versions", text, false, false);
}

} // namespace Palvo

#include "moc_UserSettingsViewModel.cpp"

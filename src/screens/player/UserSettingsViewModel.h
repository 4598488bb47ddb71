/*
 * Declares the settings page: three on/off properties with their switches, a version number, and
 * handlers for the page's buttons. A switch handler negates the current value and hands it to the
 * setter, which also informs the service concerned. The work is done through the references in
 * Needs, and the version report runs as a routine across several frames or answers.
 */
#pragma once

#include "core/Routine.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

class Frames;
class IApplication;
class IAssetBundleProvider;
class IDialogService;
class IGameResetManager;
class ISettings;
class ISoundService;
class ITextProvider;
class IUserAgreementProvider;
class Navigator;
class Travel;
struct IApiClient;
struct LogoutSignal;

// What the player can set on this device. From here they move their base, and log out.
class UserSettingsViewModel final : public ViewModel {
    Q_OBJECT
    OWN_PROPERTY(bool, SoundFxOn, true)
    OWN_PROPERTY(bool, MusicOn, true)
    OWN_PROPERTY(bool, MapExtraOn, true) // characters on the map who belong to no player
    COMPUTED(QString, VersionNumber)
public:
    // Holds references alone, so copying it into _needs copies no service, and each service must
    // outlive the view model.
    struct Needs {
        ISettings& Settings;
        ISoundService& Sounds;
        IApplication& Application;
        IAssetBundleProvider& Bundles;
        IApiClient& Api;
        IUserAgreementProvider& Agreement;
        IGameResetManager& Reset;
        ITextProvider& Texts;
        IDialogService& Dialogs;
        LogoutSignal& Logout;
        // The type is qualified because the member has the same name, which would otherwise change
        // meaning inside the struct.
        Palvo::Frames& Frames;
        Palvo::Navigator& Navigator;
        Palvo::Travel& Travel;
    };
    explicit UserSettingsViewModel(const Needs& needs);

    // The new value is derived from the property, not passed by the view, so two presses bring
    // back the old state.
    Q_INVOKABLE void OnSoundFXSwitchPressed() { SetSoundFxOn(!GetSoundFxOn()); }
    Q_INVOKABLE void OnMusicSwitchPressed() { SetMusicOn(!GetMusicOn()); }
    Q_INVOKABLE void OnMapExtrasSwitchPressed() { SetMapExtraOn(!GetMapExtraOn()); }
    Q_INVOKABLE void OnMapExtrasInfoButtonClicked();
    Q_INVOKABLE void OnMoveHomeBaseButtonClicked();
    Q_INVOKABLE void OnTermsOfServicePressed();
    Q_INVOKABLE void OnPrivacyPolicyPressed();
    Q_INVOKABLE void OnManageCardsButtonPressed();
    Q_INVOKABLE void OnCreditsButtonPressed();
    Q_INVOKABLE void OnLogoutButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();
    Q_INVOKABLE void OnVersionNumberPressed();

private:
    // Uses _needs after its waits, so it must not run on once this object is gone. It is started
    // through Frames with this object as its owner.
    Routine ShowVersions();

    const Needs _needs;
};

} // namespace Palvo

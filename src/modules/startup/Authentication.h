#pragma once

#include "core/Enumeration.h"
#include "core/Promise.h"
#include "core/StateSignal.h"
#include "foundation/contracts/IUserAgreementProvider.h"

#include <string>

namespace Palvo {

// The road from launch into the game. Tutorial flows ask for these states by their numbers.
ENUMERATION(AuthenticationState, Init = 0, DownloadAssetBundles = 1, LoggedOut = 2, LoggingIn = 3, Error = 4,
            None = 5, TutorialDynamic = 6, TutorialUserAvatarSelection = 7, EnterIntoGame = 8,
            ClientVersionCheck = 9, ClientRequiresUpdate = 10, UserAgreement = 11, NoInternetConnection = 12,
            AssetBundleRequiresUpdate = 13, DownloadAssetBundlesFailure = 14, LoyaltyReward = 15,
            SearchForLocationConfirmScreen = 16, SearchForLocationConfirmPress = 17,
            TutorialShowFirstScreen = 18, TutorialShowSecondScreen = 19, TutorialShowThirdScreen = 20,
            TutorialShowFourthScreen = 21, TutorialTransitionToMapping = 22, ServerDowntime = 23,
            TutorialShowFifthScreen = 24)

// Asks for another state.
class AuthenticationStateSignal : public StateSignal<AuthenticationState> {};

// Signs the player in with the account of another service, and keeps the game's tokens.
class ILoginService {
public:
    virtual ~ILoginService() = default;
    virtual Promise<std::string> Login() = 0; // the game token
    virtual Promise<> Logout() = 0;
};
class IGoogleLoginService : public ILoginService {};
class IFacebookLoginService : public ILoginService {};
class IAppleLoginService : public ILoginService {};

// The kits of those services, as the device has them. Each gives the text that proves the player to the game
// server.
class ISignInKit {
public:
    virtual ~ISignInKit() = default;
    virtual Promise<std::string> SignIn() = 0;
    virtual Promise<> SignOut() = 0;
};
class IGoogleSignIn : public ISignInKit {};
class IFacebookSignIn : public ISignInKit {};
class IAppleSignIn : public ISignInKit {};

} // namespace Palvo

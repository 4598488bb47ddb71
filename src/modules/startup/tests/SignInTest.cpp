#include "api/records/ApiRoute.h"
#include "foundation/contracts/SessionSignals.h"
#include "modules/startup/LoginServices.h"
#include "modules/startup/tests/StartupFixture.h"

namespace Palvo {
namespace {

struct SignInTest : StartupFixture {
    SignInTest() {
        const auto exchange = [this](const std::string& proof) {
            Exchanged += proof;
            return Promise<Ref<PalvoJwt>>::Resolved(std::make_shared<PalvoJwt>(PalvoJwt{"game", "again"}));
        };
        Login.Google.Post = exchange;
        Login.Facebook.Post = exchange;
        Login.Apple.Post = exchange;
        Get<IUserAgreementProvider>().SetHasAgreed(true);
        EXPECT_EQ(Start(), AuthenticationState::LoggedOut);
    }
    LoggedOutViewModel& Screen() { return Get<LoggedOutViewModel>(); }
    std::string Exchanged;
};

TEST_F(SignInTest, OpensTheGameWithTheTokensOfTheServer) {
    Screen().OnGoogleLoginButtonClicked();
    Screen().OnFacebookLoginButtonClicked(); // while the first one runs
    EXPECT_EQ(SignIns.Questions, 1);
    SignIns.Proof.Resolve("proof");
    EXPECT_EQ(Exchanged + " " + Jwt.Jwt + " " + Jwt.Refresh, "proof game again");
    EXPECT_EQ(Led, "MappingView");
}

TEST_F(SignInTest, AFailureLeavesNoTokenAndCanBeRepeated) {
    // What the player was signed in with stays with Apple alone.
    const std::pair<void (LoggedOutViewModel::*)(), const char*> buttons[] = {
        {&LoggedOutViewModel::OnGoogleLoginButtonClicked, ""},
        {&LoggedOutViewModel::OnFacebookLoginButtonClicked, ""},
        {&LoggedOutViewModel::OnAppleLoginButtonClicked, "old"}};
    for (const auto& [press, left] : buttons) {
        SignIns.Proof = {};
        (Screen().*press)();
        Jwt.Jwt = "old";
        SignIns.Proof.Reject(Error("User Cancelled."));
        EXPECT_EQ(Jwt.Jwt, left);
        EXPECT_EQ(Machine().CurrentState(), AuthenticationState::Error);
        EXPECT_EQ(Get<ErrorViewModel>().GetLoginErrorText(), "Uh Oh! User Cancelled.");
        Get<ErrorViewModel>().OnErrorButtonClicked();
        EXPECT_EQ(Machine().CurrentState(), AuthenticationState::LoggedOut);
    }
    EXPECT_EQ(SignIns.Questions, 3);
    Jwt.Jwt.clear();
    Get<LoginSignal>().Fire();
    EXPECT_EQ(Get<ErrorViewModel>().GetLoginErrorText(), "Uh Oh! Failed to login!");
}

TEST_F(SignInTest, SigningOutForgetsTheTokensAndStartsAnew) {
    Jwt.SetJwt("game", "again");
    Get<ResetSignal>().Subscribe(nullptr, [this] { Led += " without" + Jwt.Jwt + Jwt.Refresh; });
    Get<LogoutSignal>().Fire();
    Get<LogoutSignal>().Fire();
    Play(2);
    EXPECT_EQ(Led, "AuthenticationViewreset without");
    EXPECT_EQ(Machine().CurrentState(), AuthenticationState::LoggedOut);
}

} // namespace
} // namespace Palvo

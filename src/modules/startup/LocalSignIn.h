#pragma once

#include "core/Owner.h"
#include "modules/startup/Authentication.h"

#include <vector>

namespace Palvo {

class IDialogService;
class IHttpTransport;

// Where the device has no kits for signing in, the player chooses one of the players that the local server
// knows.
class LocalSignIn final : public IGoogleSignIn, public IFacebookSignIn, public IAppleSignIn, private Owner {
public:
    LocalSignIn(IHttpTransport& transport, IDialogService& dialogService)
        : _transport(transport), _dialogService(dialogService) {}

    Promise<std::string> SignIn() override;
    Promise<> SignOut() override { return Promise<>::Resolved(); }

private:
    struct KnownPlayer {
        std::string Name;
        std::string Token;
    };
    static std::vector<KnownPlayer> ReadPlayers(const std::string& json);
    Promise<std::string> Choose(const std::vector<KnownPlayer>& players);

    IHttpTransport& _transport;
    IDialogService& _dialogService;
};

} // namespace Palvo

#pragma once

#include "core/Owner.h"
#include "foundation/contracts/ICreditsProvider.h"

namespace Palvo {

class IHttpTransport;

// Fetches the credits beside the manifest of the API.
class CreditsProvider final : public ICreditsProvider, private Owner {
public:
    explicit CreditsProvider(IHttpTransport& transport) : _transport(transport) {}
    Promise<std::vector<Credit>> GetAllCredits() override;

private:
    IHttpTransport& _transport;
};

} // namespace Palvo

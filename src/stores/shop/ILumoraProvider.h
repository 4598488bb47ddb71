#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct LumoraCard;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The player at the card partner.
class ILumoraProvider {
public:
    virtual ~ILumoraProvider() = default;
    Event<> OnHasCardChanged;
    Event<const std::string&> OnDeleteCreditCard; // the card's identifier

    virtual Promise<std::string> GetLumoraUserIdentification() = 0;
    virtual Promise<std::vector<Ref<LumoraCard>>> GetConnectedCards() = 0;
    virtual Promise<bool> HasConnectedCard() = 0; // waits until it is known
    virtual Promise<> DeleteCard(const std::string& cardId) = 0;
    virtual void SetHasCard(bool hasCard) = 0;
};

} // namespace Palvo

#pragma once

#include "stores/Store.h"
#include "stores/shop/ILumoraProvider.h"

namespace Palvo {

struct IApiClientPlayer;

class LumoraProviderBridge final : public ILumoraProvider, private Store {
public:
    LumoraProviderBridge(IApiClientPlayer& api, PromiseTimerRunner& timers, LogoutSignal& logoutSignal);

    Promise<std::string> GetLumoraUserIdentification() override;
    Promise<std::vector<Ref<LumoraCard>>> GetConnectedCards() override;
    Promise<bool> HasConnectedCard() override;
    Promise<> DeleteCard(const std::string& cardId) override;
    void SetHasCard(bool hasCard) override;

private:
    IApiClientPlayer& _api;
    std::string _lumoraUserId; // the next player must not link a card under it
    Scope _ofThisPlayer;
    bool _hasCard = false;
};

} // namespace Palvo

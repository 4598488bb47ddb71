#include "stores/shop/LumoraProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/SessionSignals.h"

namespace Palvo {

LumoraProviderBridge::LumoraProviderBridge(IApiClientPlayer& api, PromiseTimerRunner& timers,
                                           LogoutSignal& logoutSignal)
    : Store(timers), _api(api) {
    logoutSignal.Subscribe(this, [this] {
        _ofThisPlayer.Renew();
        _lumoraUserId.clear();
        ForgetSetup();
    });
}

Promise<std::string> LumoraProviderBridge::GetLumoraUserIdentification() {
    if (_lumoraUserId.find_first_not_of(" \t\r\n") != std::string::npos)
        return Promise<std::string>::Resolved(_lumoraUserId);
    return _api.Lumora.Profile.Get().Then(&_ofThisPlayer, [this](const std::optional<std::string>& id) {
        return _lumoraUserId = id.value_or("");
    });
}

Promise<std::vector<Ref<LumoraCard>>> LumoraProviderBridge::GetConnectedCards() {
    return _api.Lumora.Cards.Get();
}

Promise<bool> LumoraProviderBridge::HasConnectedCard() {
    return WhenSetup([this] { return _hasCard; });
}

void LumoraProviderBridge::SetHasCard(bool hasCard) {
    if (IsSetup() && _hasCard == hasCard) return;
    _hasCard = hasCard;
    FinishSetup();
    if (hasCard) AttributionEvents::Log("CardConnected");
    RaiseLogged("LumoraProviderBridge.SetHasCard OnHasCardChanged Failed to invoke!", OnHasCardChanged);
}

// Whether other cards are left, the next list of events tells.
Promise<> LumoraProviderBridge::DeleteCard(const std::string& cardId) {
    return _api.Lumora.Cards.Delete(cardId).Then(this, [this, cardId] { OnDeleteCreditCard.Raise(cardId); });
}

} // namespace Palvo

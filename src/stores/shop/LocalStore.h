#pragma once

#include "core/Owner.h"
#include "stores/shop/IPhoneStore.h"

namespace Palvo {

class IDialogService;
class IHttpTransport;
class IJwtProvider;
class IPreferences;

// Where the device has no store, the local server plays its part. It takes no real money. A confirmed order
// is remembered until it is finished, also across runs, and sent again under the same identifier: the server
// carries it out once.
class LocalStore final : public IPhoneStore, private Owner {
public:
    LocalStore(IHttpTransport& transport, IDialogService& dialogs, IJwtProvider& jwtProvider,
               IPreferences& preferences);

    Promise<std::vector<StoreProduct>> GetProducts(const std::vector<std::string>& productIds) override;
    Promise<StorePurchase> Buy(const std::string& productId,
                               const std::vector<ItemTypeEnum>& selectedItems) override;
    Promise<std::vector<StorePurchase>> GetUnfinished() override;
    void Finish(const std::string& purchaseId) override;

private:
    struct Order {
        std::string Id;
        std::string PlayerId;
        std::string ProductId;
        std::vector<int32_t> SelectedItems;
    };
    Promise<bool> Ask(const StoreProduct& product);
    Promise<StorePurchase> Send(const Order& order, int tries);
    void SaveOrders();

    IHttpTransport& _transport;
    IDialogService& _dialogs;
    IJwtProvider& _jwtProvider;
    IPreferences& _preferences;
    std::vector<Order> _orders;
};

} // namespace Palvo

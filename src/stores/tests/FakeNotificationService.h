#pragma once

#include "foundation/contracts/INotificationService.h"

#include <map>

namespace Palvo {

// Hands over what a test sends.
struct FakeNotificationService : INotificationService {
    std::map<std::type_index, Handler> Handlers;

    template <class Notification> void Send(const Ref<Notification>& notification) {
        Handlers.at(typeid(Notification))(notification);
    }
    Promise<> UpdateNotifcations() override { return Promise<>::Resolved(); }
    void HandleNotifications(const Ref<RetreiveNotifications>&) override {}
    void Register(std::type_index notification, const std::type_info&, Handler handler) override {
        Handlers[notification] = std::move(handler);
    }
};

} // namespace Palvo

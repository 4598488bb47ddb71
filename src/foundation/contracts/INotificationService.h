#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <functional>
#include <memory>
#include <typeindex>
#include <typeinfo>

namespace Palvo::inline Api::inline Poco {
struct NotificationBase;
struct RetreiveNotifications;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// Takes the server's notifications of one kind.
template <class Notification> class INotificationHandler {
public:
    virtual ~INotificationHandler() = default;
    virtual void Handle(const Ref<Notification>& notification) = 0;
};

// Fetches the server's notifications and hands each new one to the handlers of its kind.
class INotificationService {
public:
    virtual ~INotificationService() = default;
    virtual Promise<> UpdateNotifcations() = 0;
    virtual void HandleNotifications(const Ref<RetreiveNotifications>& retreiveNotifications) = 0;

    template <class Notification>
    void RegisterNotificationHandler(INotificationHandler<Notification>& notificationHandler) {
        Register(typeid(Notification), typeid(notificationHandler),
                 [&notificationHandler](const Ref<NotificationBase>& notification) {
                     notificationHandler.Handle(std::static_pointer_cast<Notification>(notification));
                 });
    }

protected:
    using Handler = std::function<void(const Ref<NotificationBase>&)>;
    virtual void Register(std::type_index notification, const std::type_info& handlerType,
                          Handler handler) = 0;
};

} // namespace Palvo

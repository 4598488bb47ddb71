#include "ui/services/NotificationServiceBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inbox/Notifications.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/SessionSignals.h"

namespace Palvo {
namespace {

// Every list of notifications that is handed on, in this order, with what the log says before the name of a
// handler that fails.
template <class Visit> void ForEachKind(const RetreiveNotifications& all, Visit visit) {
    visit(all.BaseNotifications, "Failed to handle BaseAttackedNotification on ");
    visit(all.FriendRequestReceivedNotifications, "Failed to handle FriendRequestReceivedNotification on ");
    visit(all.FriendRequestAcceptedNotifications, "Failed to handle FriendRequestAcceptedNotification on ");
    visit(all.ReferralCompletedNotifications, "Failed to handle ReferralCompletedNotification on ");
    visit(all.UsernameRejectedNotifications, "Failed to handle UsernameRejectedNotification on ");
    visit(all.MerchantEventRewardNotifications, "Failed to handle MerchantEventRewardNotification on ");
    visit(all.MerchantEventExpiredNotifications, "Failed to handle MerchantEventExpiredNotification on ");
    visit(all.EmpireRequestAcceptedNotifications, "Failed to handle EmpireRequestAccepted on ");
    visit(all.EmpireInvitedNotifications, "Failed to handle EmpireInvitedNotifications on ");
    visit(all.SharedOutpostNotifications, "Failed to handle SharedOutpostNotifications on ");
    visit(all.WelcomeToSpellsNotifications, "Failed to handle WelcomToSpellsNotification on ");
    visit(all.GettingStartedNotifications, "Failed to handle GettingStartedNotification on ");
    visit(all.SeasonalContestRewardNotifications, "Failed to handle SeasonalContestRewardNotifications on ");
    visit(all.VillageLostNotifications, "Failed to handle VillageLostNotifications on ");
}

} // namespace

NotificationServiceBridge::NotificationServiceBridge(IApiClientPlayer& apiClient, IJwtProvider& jwtProvider,
                                                     LoginSignal& loginSignal, LogoutSignal& logoutSignal)
    : _apiClient(apiClient), _jwtProvider(jwtProvider) {
    loginSignal.Subscribe(this, [this] { Initialize(); });
    logoutSignal.Subscribe(this, [this] {
        _initialUpdate.Renew();
        _hasFinishedInitialUpdate = false;
    });
}

void NotificationServiceBridge::Initialize() {
    if (_hasFinishedInitialUpdate || !_jwtProvider.HasJwt()) return;
    _apiClient.Notifications.Get()
        .Then(&_initialUpdate,
              [this](const Ref<RetreiveNotifications>& pending) {
                  if (!pending) return;
                  ForEachKind(*pending, [](const auto& notifications, const char*) {
                      for (const auto& notification : notifications)
                          notification->IsOfflineNotification = true;
                  });
                  HandleNotifications(pending);
              })
        .Catch(&_initialUpdate,
               [](const std::exception_ptr& error) {
                   Log::Exception(MessageOf(error), "NotificationServiceBridge.Initialize() Failed!");
               })
        .Then(&_initialUpdate, [this] { _hasFinishedInitialUpdate = true; });
}

Promise<> NotificationServiceBridge::UpdateNotifcations() {
    if (!_hasFinishedInitialUpdate)
        return Promise<>::Rejected(Error("In the process of the initial update!"));
    return _apiClient.Notifications.Get().Then(
        this, [this](const Ref<RetreiveNotifications>& pending) { HandleNotifications(pending); });
}

void NotificationServiceBridge::HandleNotifications(const Ref<RetreiveNotifications>& retreiveNotifications) {
    if (!retreiveNotifications) return;
    ForEachKind(*retreiveNotifications, [this](const auto& notifications, const char* failure) {
        using Notification = typename std::remove_cvref_t<decltype(notifications)>::value_type::element_type;
        for (const auto& notification : notifications) Dispatch(notification, typeid(Notification), failure);
    });
}

void NotificationServiceBridge::Register(std::type_index notification, const std::type_info& handlerType,
                                         Handler handler) {
    _handlers[notification].push_back({NameOf(handlerType), std::move(handler)});
}

void NotificationServiceBridge::Dispatch(const Ref<NotificationBase>& notification, std::type_index type,
                                         const std::string& failure) {
    if (notification->PlayerId != _jwtProvider.PlayerId().value_or("")) return;
    if (!_usedNotifications.insert(notification->Identifier).second) return;
    const std::vector<Registered> handlers = _handlers[type];
    for (const Registered& handler : handlers) {
        try {
            handler.Handle(notification);
        } catch (...) {
            Log::Exception(MessageOf(std::current_exception()), failure + handler.HandlerName);
        }
    }
}

} // namespace Palvo

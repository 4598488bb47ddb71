/*
 * Connects the push kit, the server and the device's notification tray. After a log-in it waits
 * for the token and for the loading screen to go, asks for access and registers the push id; the
 * first log-out takes the id back. A push is unpacked entry by entry into one batch, which goes to
 * the notification service, while its link may be announced as one to ignore. Local notifications
 * take their texts from the text provider and are scheduled under the number of their type. The
 * constructor subscribes to log-in and log-out, but pushes are heard only after Initialize().
 */
#include "modules/outside/notifications/PushNotificationService.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/Conversions.h"
#include "api/records/inbox/Notifications.h"
#include "core/Base64.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/INotificationService.h"
#include "foundation/contracts/ITextProvider.h"
#include "foundation/contracts/ITutorialService.h"
#include "foundation/contracts/SessionSignals.h"
#include "modules/outside/links/IgnoreDeepLinkSignal.h"
#include "modules/outside/notifications/INotificationTray.h"
#include "modules/outside/notifications/IPushKit.h"
#include "protocol/Serializer.h"
#include "protocol/messages/Inbox.h"
#include "ui/Texts.h"
#include "ui/contracts/ILoadingScreenService.h"

#include <charconv>

namespace Palvo {
namespace {

using Kind = LocalPushNotificationType;

// A link of a notification that opened the game follows within this time.
const TimeSpan TimeToOpenLink = TimeSpan::FromSeconds(1);

struct Channel {
    Kind Type;
    const char* Name;
    const char* Description;
};
// A channel is created under ToString() of its type, and CreateLocalPushNotification() names its
// channel in the same way, so the two must stay in step.
constexpr Channel Channels[] = {
    {Kind::BaseBuildingFinishedBuildingPushNotification, "Base Construction",
     "Alert for completion of building construction in base"},
    {Kind::BaseBuildingFinishedUpgradingPushNotification, "Base Upgrades",
     "Alert for completion of building upgrade in base"},
    {Kind::BarracksTrainingCompletePushNotification, "Barracks Recruitment",
     "Alert for completion of barracks recruitment"},
    {Kind::PlayerHasNotCompletedTutorialPushNotification, "Tutorial Reminder",
     "Alert to remind user to finish the tutorial"},
    {Kind::TwoDaysSincePlayingPushNotification, "Idle Alert",
     "Alert to remind user to return to the world of Veyra"},
    {Kind::CharmoryResearchCompletePushNotification, "Charmory Research",
     "Alert for completion of charmory research"},
};

Kind ChannelOf(Kind type) {
    const bool isAlternate = type == Kind::BaseBuildingFinishedBuildingPushNotificationAlternate ||
                             type == Kind::BaseBuildingFinishedUpgradingPushNotificationAlternate;
    return isAlternate ? Kind::BaseBuildingFinishedBuildingPushNotification : type;
}

// For when the texts cannot be read.
const char* DefaultBody(Kind type) {
    switch (type) {
    case Kind::BaseBuildingFinishedBuildingPushNotification:
        return "Your building construction is complete!";
    case Kind::BaseBuildingFinishedUpgradingPushNotification:
        return "Your building upgrade is complete!";
    case Kind::OutpostFinishedUpgradingPushNotification:
        return "Your outpost upgrade is complete!";
    case Kind::BarracksTrainingCompletePushNotification:
        return "Your army is ready for battle!";
    case Kind::PlayerHasNotCompletedTutorialPushNotification:
        return "Come back to the world of Veyra. The Elder Tree still needs your help!";
    case Kind::TwoDaysSincePlayingPushNotification:
        return "The world of Veyra is awaiting your return!";
    case Kind::CharmoryResearchCompletePushNotification:
        return "Your Charmory research has completed!";
    default:
        // A type without a text of its own here gives an empty body; if the lookup fails too,
        // nothing is scheduled for it.
        return "";
    }
}

// Reads the notifications of one message and keeps those that are for the player.
class PushReader {
public:
    PushReader(std::string playerId, IApiClientPlayer& api) : _playerId(std::move(playerId)), _api(api) {}

    // Picks the list, and with it the record type that Add() decodes to. Numbers without a case
    // are ignored, so a new kind of notification needs one here.
    void Read(NotificationTypeEnum type, const std::string& text) {
        RetreiveNotifications& all = *Notifications;
        switch (type) {
        case NotificationTypeEnum::PlayerBaseAttacked:
            return Add(text, all.BaseNotifications);
        case NotificationTypeEnum::FriendRequestRecieved:
            return Add(text, all.FriendRequestReceivedNotifications);
        case NotificationTypeEnum::FriendRequestAccepted:
            return Add(text, all.FriendRequestAcceptedNotifications);
        case NotificationTypeEnum::MerchantEventRewardRecieved:
            return Add(text, all.MerchantEventRewardNotifications);
        case NotificationTypeEnum::MerchantEventExpired:
            return Add(text, all.MerchantEventExpiredNotifications);
        case NotificationTypeEnum::EmpireInviteRecieved:
            return Add(text, all.EmpireInvitedNotifications);
        case NotificationTypeEnum::EmpireRequestAccepted:
            return Add(text, all.EmpireRequestAcceptedNotifications);
        case NotificationTypeEnum::SharedOutpost:
            return Add(text, all.SharedOutpostNotifications);
        case NotificationTypeEnum::WelcomeToSpells:
            return Add(text, all.WelcomeToSpellsNotifications);
        case NotificationTypeEnum::GettingStarted:
            return Add(text, all.GettingStartedNotifications);
        case NotificationTypeEnum::MapVillageCaptured:
            return Add(text, all.VillageLostNotifications);
        case NotificationTypeEnum::WelcomeBackGift:
            return Add(text, all.WelcomeBackNotifications);
        default:
            return;
        }
    }

    // Shared, because the batch is handed on and may outlive the reader.
    const Ref<RetreiveNotifications> Notifications = std::make_shared<RetreiveNotifications>();

private:
    // Undoes the packing in order: Base64 to bytes, bytes to the protocol message, message to the
    // record of the list's type. What this throws is caught by the loop in
    // OnPushNotificationReceived().
    template <class T> void Add(const std::string& text, std::vector<Ref<T>>& list) {
        const auto record = To<Ref<T>>(Serializer::Deserialize<NotificationDataProto>(FromBase64(text)));
        // Such a record is neither added nor reported as read.
        if (record->PlayerId != _playerId)
            return Log::Trace("A push for another player was dropped", "PushNotificationService");
        list.push_back(record);
        _api.Notifications.Put(record->Identifier); // it has been read
    }

    const std::string _playerId;
    IApiClientPlayer& _api;
};

} // namespace

PushNotificationService::PushNotificationService(const Needs& needs)
    : _needs(needs), _identifier(needs.Api, needs.JwtProvider, needs.Timers) {
    _needs.LoginSignal.Subscribe(this, [this] { OnLogin(); });
    // Kept in a scope of its own, so that OnLogout() can end this subscription without touching
    // the others.
    _needs.LogoutSignal.Subscribe(&_untilLogout, [this] { OnLogout(); });
}

void PushNotificationService::Initialize() {
    _needs.Kit.OnReceived.Subscribe(
        this, [this](const PushNotification& notification) { OnPushNotificationReceived(notification); });
    _needs.Kit.OnPushIdChanged.Subscribe(this, [this](const std::string& pushId) { Register(pushId); });
    // May be empty at this point, in which case nothing is sent; OnPushIdChanged and the end of
    // OnLogin() register it later.
    Register(_needs.Kit.PushId());
    for (const Channel& channel : Channels)
        _needs.Tray.CreateChannel(ToString(channel.Type), channel.Name, channel.Description);
    // The player may be signed in already, with no further log-in signal to wait for.
    if (_needs.JwtProvider.HasJwt()) OnLogin();
}

void PushNotificationService::OnGainedFocus() { _lastGainedFocus = PalvoTime::UtcNow(); }

void PushNotificationService::OnLogin() {
    // A new log-in drops the steps still waiting from the previous one, so two rounds do not run
    // side by side.
    _login.Renew();
    // The order matters: the player's id can be read only with a token, and the question for
    // access waits until the loading screen has gone and a further moment has passed.
    _needs.Timers.Until(&_login, [this] { return _needs.JwtProvider.HasJwt(); })
        .Then(&_login,
              [this] {
                  _needs.Kit.SetPlayer(_needs.JwtProvider.PlayerId().value_or(""));
                  return _needs.Timers.While(&_login, [this] { return _needs.LoadingScreen->IsActive(); });
              })
        .Then(&_login, [this] { return _needs.Timers.Wait(&_login, 1); })
        .Then(&_login,
              [this] {
                  // The tutorial is not interrupted by the question; the id is registered there
                  // without it.
                  return _needs.Tutorial->IsInTutorial() ? Promise<bool>::Resolved(true) : RequestAccess();
              })
        .Then(&_login, [this](bool hasAccess) {
            if (hasAccess) Register(_needs.Kit.PushId());
        });
}

// The first log-out alone: the request may be refused, which signs the player out again.
void PushNotificationService::OnLogout() {
    // Ends the subscription made in the constructor, so a log-out caused by the request below does
    // not lead back here.
    _untilLogout.Renew();
    const std::string pushId = _needs.Kit.PushId();
    if (pushId.empty()) return;
    _needs.Api.Notifications.Identifier.Delete(pushId).Catch(this, [](const std::exception_ptr& error) {
        Log::Exception(error, "PushNotificationService.OnLogout Failed!");
    });
}

void PushNotificationService::Register(const std::string& pushId) {
    _identifier.UpdateNotificationId(pushId).Catch(this, [](const std::exception&) {}); // it is logged
}

void PushNotificationService::OnPushNotificationReceived(const PushNotification& notification) {
    // Tells a tapped link from one that merely came along. With focus gained at 10:00:00, a push
    // at 10:00:00.4 may be what opened the game, and its link is left alone; one at 10:00:05
    // reached a player already in the game, so its link is announced as unasked for. A blank
    // address is no link.
    if (notification.LaunchAddress.find_first_not_of(" \t\r\n") != std::string::npos &&
        _lastGainedFocus + TimeToOpenLink < PalvoTime::UtcNow())
        _needs.IgnoreDeepLinkSignal.Fire(notification.LaunchAddress);
    // Without a token there is no player to compare the records with. The link above does not
    // depend on this.
    if (notification.Data.empty() || !_needs.JwtProvider.HasJwt()) return;
    PushReader reader(_needs.JwtProvider.PlayerId().value_or(""), _needs.Api);
    for (const auto& [key, text] : notification.Data) {
        int32_t number = 0;
        const char* const end = key.data() + key.size();
        // Other data may travel with the push: "12" is read to its end and used, while "title" or
        // "12a" stops the parser early and is skipped.
        if (std::from_chars(key.data(), end, number).ptr != end) continue;
        // Caught for each entry, so that one unreadable record does not cost the player the
        // others.
        try {
            reader.Read(NotificationTypeEnum(number), text);
        } catch (...) {
            Log::Exception(std::current_exception(), "PushNotificationService - A push cannot be read");
        }
    }
    // One call for the whole push, after the loop, with the records of different kinds in their
    // own lists.
    _needs.Notifications.HandleNotifications(reader.Notifications);
}

void PushNotificationService::CreateLocalPushNotification(LocalPushNotificationType type,
                                                          TimeSpan notifyTime) {
    const std::string name = ToString(type);
    // If the lookup fails, the title is empty and the body comes from DefaultBody().
    GetTextsOr(_needs.Texts, this, {name + ".Title", name + ".Body"}, {"", DefaultBody(type)})
        .Then(this, [this, type, notifyTime](const std::vector<std::string>& texts) {
            // One of the two texts is enough; with neither there would be an empty notification.
            if (texts[0].empty() && texts[1].empty()) return;
            // The type serves as the number, so a type has at most one notification waiting: a
            // second replaces the first, and CancelLocalPushNotification() finds it by the same
            // number. The time is a delay, not a point in time.
            _needs.Tray.Schedule(int32_t(type), notifyTime, texts[0], texts[1], ToString(ChannelOf(type)));
        });
}

void PushNotificationService::CancelLocalPushNotification(LocalPushNotificationType type) {
    _needs.Tray.Cancel(int32_t(type));
}

} // namespace Palvo

#pragma once

#include "api/contracts/IApiClientLogin.h"
#include "api/records/ApiRoute.h"
#include "api/records/empire/Chat.h"
#include "api/records/inbox/Inbox.h"
#include "core/Container.h"
#include "core/PromiseTimer.h"
#include "engine/contracts/IHttpTransport.h"
#include "foundation/contracts/IJwtProvider.h"
#include "foundation/contracts/SessionSignals.h"
#include "stores/empire/IEmpireChatService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/events/IAchievementsProvider.h"
#include "stores/events/IQuestsProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/inbox/IInboxProvider.h"
#include "stores/social/IFriendsProvider.h"

#include <functional>
#include <iostream>
#include <string>

namespace Palvo {

// Signs in. If more is wanted, a minute in the life of a player follows: others do something on the local
// server, the player joins an empire and answers a friend, and the server goes and comes back.
class Demo : private Owner {
public:
    Demo(Container& services, const std::string& server, const std::string& player, bool isWhole)
        : _services(services), _control(server + "control/"), _player(player) {
        At(1, "sign in", [this] { SignIn(_player); });
        if (!isWhole) return;

        // What the player finds when they sign in.
        OnServer(0, "&boost=12&recruits=2");
        OnServer(0, "&badge=CitizenAvailable&in=11");
        OnServer(0, "&grow=GoldCoffers&by=100&in=14");
        OnServer(0, "&move=Rewards.ObjectivesResetAt&in=22");
        At(0, "player-3 asks for friendship", [this] { Control("player?id=player-3&befriend=" + _player); });

        OnServer(6, "&gold=500");
        At(8, "join empire-1", [this] { Join(); });
        At(10, "page back in the chat", [this] { PageBack(); });
        At(12, "accept a friend whom the server does not know", [this] { AcceptFriend("nobody"); });
        At(15, "accept player-3", [this] { AcceptFriend(""); });

        At(30, "the server is gone", [this] { Control("fault?status=503"); });
        At(31, "refresh everything", [this] { Refresh(); });
        At(50, "the server is back", [this] { Control("fault?off=all"); });
        Get<IFriendsProvider>().OnFriendsChanged.Subscribe(
            this, [](const IFriendsProvider::Friends& friends) {
                std::cout << "    friends are now " << friends.size() << std::endl;
            });
    }
    void ChangePlayer() {
        At(0, "refresh everything, which the server answers late", [this] {
            Control("fault?latency=2000");
            Get<PromiseTimerRunner>().Wait(this, 0.3f).Then(this, [this] { Refresh(); });
        });
        At(1, "sign out", [this] {
            Get<LogoutSignal>().Fire();
            Get<IJwtProvider>().SetJwt("", "");
        });
        At(1.5f, "answer at once", [this] { Control("fault?off=all"); });
        At(4, "sign in as player-2", [this] { SignIn("player-2"); });
    }

private:
    template <class T> T& Get() { return _services.Resolve<T>(); }

    void At(float seconds, const std::string& what, std::function<void()> action) {
        Get<PromiseTimerRunner>().Wait(this, seconds).Then(this, [what, action = std::move(action)] {
            std::cout << "> " << what << std::endl;
            action();
        });
    }
    void OnServer(float seconds, const std::string& what) {
        At(seconds, what.substr(1), [this, what] { Control("player?id=" + _player + what); });
    }
    void Control(const std::string& route) { Get<IHttpTransport>().Send({.Url = _control + route}); }

    // Tells how a command ended.
    template <class T> void Report(const std::string& what, const Promise<T>& promise) {
        promise.Then(
            this, [what] { std::cout << "< " << what << ": done" << std::endl; },
            [what](const std::exception& error) {
                std::cout << "< " << what << ": " << error.what() << std::endl;
            });
    }

    void SignIn(const std::string& token) {
        Get<IApiClientLogin>().Facebook.Post(token).Then(this, [this](const Ref<PalvoJwt>& jwt) {
            Get<IJwtProvider>().SetJwt(jwt->Jwt, jwt->RefreshToken);
            Get<LoginSignal>().Fire();
        });
    }
    void Join() {
        Report("joining", Get<IEmpireService>()
                              .GetEmpire("empire-1")
                              .Then(this, [](const Ref<IEmpireServiceEntry>& empire) {
                                  return empire->RequestToJoin();
                              }));
    }
    void PageBack() {
        auto& chat = Get<IEmpireChatService>();
        chat.GetMessageIds().Then(this, [this, &chat](const std::vector<int32_t>& ids) {
            const int32_t first = ids.front();
            chat.GetMessages(first - 10, first + 5).Then(this, [](const Ref<ChatMessagesRetrieve>& page) {
                for (const Ref<ChatMessageItem>& message : page->ChatMessages)
                    std::cout << "    " << message->Id << " " << message->Username << ": " << message->Message
                              << std::endl;
            });
        });
    }
    void AcceptFriend(const std::string& otherId) {
        Get<IInboxProvider>().GetInboxItems("").Then(this, [this, otherId](const Ref<Inbox>& inbox) {
            for (const Ref<InboxItem>& mail : inbox->InboxItems) {
                if (!mail->FriendRequestData) continue;
                if (!otherId.empty()) mail->ItemId = otherId;
                Report("accepting " + mail->FriendRequestData->PlayerUserName,
                       Get<IFriendsProvider>().HandleFriendRequest(mail, true));
            }
        });
    }
    void Refresh() {
        Report("badges", Get<IAlertIconService>().Setup());
        Report("empire", Get<IEmpireService>().Setup());
        Report("chat", Get<IEmpireChatService>().Setup());
        Report("friends", Get<IFriendsProvider>().Setup());
        Report("quests", Get<IQuestsProvider>().Setup());
        Report("objectives", Get<IAchievementsProvider>().Setup());
    }

    Container& _services;
    const std::string _control;
    const std::string _player;
};

} // namespace Palvo

#include "core/Base64.h"
#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "modules/outside/signals/RealtimeChannelEventService.h"
#include "modules/outside/signals/WebSocketRealtime.h"
#include "protocol/Serializer.h"
#include "protocol/enumerations/Buildings.h"
#include "protocol/messages/Player.h"
#include "stores/tests/FakeNotificationService.h"

#include <QTest>
#include <QWebSocketServer>

namespace Palvo {
namespace {

struct FakeRealtime : IRealtime {
    std::string Said;
    void Subscribe(const std::string& channel) override { Said += "+" + channel; }
    void Leave(const std::string& channel) override { Said += "-" + channel; }
};

struct ChannelsTest : testing::Test {
    FakeRealtime Realtime;
    struct : FakeNotificationService {
        int Updates = 0;
        Promise<> UpdateNotifcations() override { return ++Updates, Promise<>::Resolved(); }
    } Notifications;
    RealtimeChannelEventService Channels{Realtime, Notifications};
    std::string Heard;

    ChannelsTest() {
        Channels.OnTileRefreshCommand.Subscribe(nullptr, [this](int32_t x, int32_t y) {
            Heard += "tile " + std::to_string(x) + "," + std::to_string(y) + ";";
        });
        const auto hear = [this](auto& event, const std::string& what) {
            event.Subscribe(nullptr, [this, what] { Heard += what; });
        };
        hear(Channels.OnOutpostRefreshCommand, "outpost;");
        hear(Channels.OnEmpireRefreshCommand, "empire;");
        hear(Channels.OnEmpireChatUpdatedCommand, "chat;");
        hear(Channels.OnEmpireChatRefreshCommand, "whole chat;");
        hear(Channels.OnImperialBuildingDonationRefreshCommand, "donation;");
        hear(Channels.OnEmpireStarShipmentUpdateCommand, "stars;");
        hear(Channels.OnEmpireChatScoutUpdatedCommand, "scouts;");
        Channels.SubscribeTileChannel("12345");
        Channels.SubscribeOutpostChannel("outpost-1");
        Channels.SubscribeEmpireChannel("rooks");
        Channels.SubscribeEmpireChatChannel("rooks-chat");
    }
    void Signal(const std::string& channel, const RealtimeMessageProto& message) {
        Realtime.OnSignal.Raise(channel, ToBase64(Serializer::Serialize(message)));
    }
};

TEST_F(ChannelsTest, HoldsOneChannelOfEachKind) {
    Realtime.Said.clear();
    Channels.SubscribeTileChannel("12345");
    Channels.SubscribeEmpireChatChannel("crows-chat");
    Channels.StopOutpostChannel();
    Channels.StopOutpostChannel();
    EXPECT_EQ(Realtime.Said, "-rooks-chat+crows-chat-outpost-1");
    Signal("rooks-chat", {.Command = 5});
    Realtime.OnSignal.Raise("outpost-1", "");
    EXPECT_EQ(Heard, "");
}

TEST_F(ChannelsTest, TellsWhatHasChanged) {
    Realtime.OnSignal.Raise("outpost-1", "no message at all");
    Signal("12345", {.TileX = 12, .TileY = 345});
    for (const int32_t command : {3, 5, 6, 7, 10}) {
        Signal("rooks", {.Command = command, .SourceType = 102});
        Signal("rooks-chat", {.Command = command});
    }
    EXPECT_EQ(Heard, "outpost;tile 12,345;empire;chat;stars;whole chat;donation;scouts;");
}

TEST_F(ChannelsTest, MakesUpForWhatWasMissed) {
    Channels.OnReturned.Subscribe(nullptr, [this] { Heard += "tile;"; });
    Channels.StopOutpostChannel();
    Realtime.OnReturn.Raise();
    EXPECT_EQ(Heard, "empire;stars;whole chat;tile;");
    EXPECT_EQ(Notifications.Updates, 1);
}

TEST_F(ChannelsTest, DropsWhatIsNoMessage) {
    for (const char* payload : {"", "?", "/////w=="}) Realtime.OnSignal.Raise("rooks", payload);
    Channels.OnEmpireRefreshCommand.Subscribe(nullptr, [] { throw std::runtime_error("a faulty screen"); });
    Signal("rooks", {.Command = 3});
    Signal("12345", {.TileX = 1, .TileY = 2});
    EXPECT_EQ(Heard, "empire;tile 1,2;");
}

// Speaks as the server does, and remembers what it is told.
struct SignalServer {
    QWebSocketServer Server{"signals", QWebSocketServer::NonSecureMode};
    std::unique_ptr<QWebSocket> Client;
    QStringList Heard;

    explicit SignalServer(quint16 port = 0) {
        Server.listen(QHostAddress::LocalHost, port);
        QObject::connect(&Server, &QWebSocketServer::newConnection, [this] {
            Client.reset(Server.nextPendingConnection());
            QObject::connect(Client.get(), &QWebSocket::textMessageReceived,
                             [this](const QString& text) { Heard << text; });
        });
    }
};

TEST(WebSocketRealtimeTest, ConnectsAgainAndSubscribesEachChannelOnce) {
    FakeTime time;
    PromiseTimerRunner timers(time);
    std::optional<SignalServer> server(std::in_place);
    const quint16 port = server->Server.serverPort();
    WebSocketRealtime realtime("ws://127.0.0.1:" + std::to_string(port), timers);
    std::string heard;
    realtime.OnSignal.Subscribe(nullptr, [&](const std::string& channel, const std::string& payload) {
        heard += channel + "=" + payload + ";";
    });
    int errors = 0, returns = 0;
    realtime.OnError.Subscribe(nullptr, [&] { ++errors; });
    realtime.OnReturn.Subscribe(nullptr, [&] { ++returns; });
    realtime.Subscribe("tile");
    realtime.Subscribe("gone");
    realtime.Leave("gone");
    EXPECT_TRUE(QTest::qWaitFor([&] { return server->Heard.size() == 1; }));
    server->Client->sendTextMessage("nonsense");
    server->Client->sendTextMessage(R"({"channel": "tile", "payload": 7})");
    server->Client->sendTextMessage(R"({"channel": "tile", "payload": "x"})");
    EXPECT_TRUE(QTest::qWaitFor([&] { return !heard.empty(); }));
    EXPECT_EQ(heard, "tile=x;");
    EXPECT_EQ(returns, 0);

    // Without a server it asks less and less often.
    server.reset();
    EXPECT_TRUE(QTest::qWaitFor([&] { return errors == 1; }));
    time.Advance(1);
    timers.Tick();
    EXPECT_TRUE(QTest::qWaitFor([&] { return errors == 2; }));
    server.emplace(port);
    time.Advance(1);
    timers.Tick();
    QTest::qWait(50);
    EXPECT_TRUE(server->Heard.empty());
    time.Advance(1);
    timers.Tick();
    EXPECT_TRUE(QTest::qWaitFor([&] { return !server->Heard.empty(); }));
    EXPECT_EQ(server->Heard, QStringList{R"({"subscribe":"tile"})"});
    EXPECT_EQ(returns, 1);

    // A question stays without an answer.
    for (const float seconds : {10.f, 20.f, 10.f}) {
        time.Advance(seconds);
        timers.Tick();
    }
    EXPECT_TRUE(QTest::qWaitFor([&] { return errors == 3; }));
}

TEST(WebSocketRealtimeTest, IsSilentWhereOthersCouldListen) {
    FakeTime time;
    PromiseTimerRunner timers(time);
    WebSocketRealtime realtime("ws://signals.test/", timers);
    int errors = 0;
    realtime.OnError.Subscribe(nullptr, [&] { ++errors; });
    QTest::qWait(50);
    EXPECT_EQ(errors, 0);
}

} // namespace
} // namespace Palvo

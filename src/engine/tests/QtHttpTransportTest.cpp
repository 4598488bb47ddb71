#include "engine/network/QtHttpTransport.h"

#include "core/Errors.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QFile>
#include <QNetworkProxy>
#include <QProcess>
#include <QSslCertificate>
#include <QSslKey>
#include <QSslServer>
#include <QSslSocket>
#include <QTemporaryDir>
#include <QTimer>

#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <thread>
#include <utility>

namespace Palvo {
namespace {

struct Identity {
    explicit Identity(const char* name) {
        const QTemporaryDir folder;
        const QString key = folder.filePath("key"), certificate = folder.filePath("certificate");
        QProcess openssl;
        openssl.start("openssl",
                      {"req", "-x509", "-newkey", "ec", "-pkeyopt", "ec_paramgen_curve:P-256", "-nodes",
                       "-subj", QString("/CN=") + name, "-keyout", key, "-out", certificate});
        openssl.waitForFinished();
        QFile keyFile(key), certificateFile(certificate);
        if (keyFile.open(QFile::ReadOnly)) Key = QSslKey(&keyFile, QSsl::Ec);
        if (certificateFile.open(QFile::ReadOnly)) Pem = certificateFile.readAll();
    }
    QSslKey Key;
    QByteArray Pem;
};

// Answers each request with what the test says, and after its delay. An empty answer closes the connection; a
// connection that is dead gets none, nor hears of its end.
struct LoopbackServer {
    explicit LoopbackServer(const Identity* identity = nullptr)
        : Tcp(identity ? std::make_unique<QSslServer>() : std::make_unique<QTcpServer>()) {
        if (identity) {
            QSslConfiguration configuration = QSslConfiguration::defaultConfiguration();
            configuration.setPrivateKey(identity->Key);
            configuration.setLocalCertificate(QSslCertificate(identity->Pem));
            static_cast<QSslServer&>(*Tcp).setSslConfiguration(configuration);
        }
        Tcp->listen(QHostAddress::LocalHost);
        Url = std::string(identity ? "https" : "http") + "://127.0.0.1:" + std::to_string(Tcp->serverPort());
        QObject::connect(Tcp.get(), &QTcpServer::pendingConnectionAvailable, [this] {
            while (QTcpSocket* socket = Tcp->nextPendingConnection()) {
                QObject::connect(socket, &QTcpSocket::readyRead, socket, [this, socket] { Read(*socket); });
                Read(*socket);
            }
        });
    }
    void Read(QTcpSocket& socket) {
        QByteArray& pending = Pending[&socket];
        pending += socket.readAll();
        const qsizetype end = pending.indexOf("\r\n\r\n");
        if (end < 0) return;
        const qsizetype length = pending.toLower().indexOf("content-length: ");
        const int body = length < 0 ? 0 : pending.mid(length + 16, 9).split('\r')[0].toInt();
        if (pending.size() < end + 4 + body) return;
        Requests << std::exchange(pending, {});
        const QByteArray answer = Respond(Requests.back());
        if (Dead.contains(&socket)) return;
        QTimer::singleShot(Delay, &socket, [&socket, answer] {
            socket.write(answer);
            if (answer.isEmpty()) socket.disconnectFromHost();
        });
    }
    // As for a device that changes its network.
    void LetConnectionsDie() {
        for (QTcpSocket* socket : Pending.keys()) Dead.insert(socket);
    }

    std::unique_ptr<QTcpServer> Tcp;
    std::string Url;
    QHash<QTcpSocket*, QByteArray> Pending;
    QSet<QTcpSocket*> Dead;
    std::chrono::milliseconds Delay{0};
    QByteArrayList Requests;
    std::function<QByteArray(const QByteArray&)> Respond = [](const QByteArray&) {
        return "HTTP/1.1 200 Fine\r\nX-Tile-ETag: 7\r\nContent-Length: 4\r\n\r\nbody";
    };
};

HttpResponse Ask(QtHttpTransport& transport, const HttpRequest& request) {
    const Promise<HttpResponse> promise = transport.Send(request);
    QElapsedTimer time;
    time.start();
    while (promise.IsPending() && time.elapsed() < 20000) QCoreApplication::processEvents();
    return promise.IsPending() ? HttpResponse{HttpEnd::Aborted} : promise.Value();
}

TEST(QtHttpTransport, SendsEveryMethodAsItIs) {
    LoopbackServer server;
    QtHttpTransport transport;
    for (const auto& member : TableOf<HttpMethod>().Members()) {
        const auto method = HttpMethod(member.Value);
        const bool hasBody = method != HttpMethod::Head;
        const HttpResponse response =
            Ask(transport, {method, server.Url + "/a%2Fb/?x=%20", {{"X-Token", "t"}}, hasBody ? "sent" : ""});
        EXPECT_EQ(response.Status, 200) << member.Name;
        EXPECT_TRUE(response.IsSuccess());
        EXPECT_EQ(response.StatusMessage, "Fine");
        EXPECT_EQ(response.Header("x-tile-etag"), "7");
        EXPECT_EQ(response.Body, hasBody ? "body" : "");
        const QByteArray& request = server.Requests.back();
        EXPECT_TRUE(
            request.startsWith(QByteArray(member.Name.c_str()).toUpper() + " /a%2Fb/?x=%20 HTTP/1.1"));
        EXPECT_TRUE(request.toLower().contains("x-token: t\r\n"));
        EXPECT_EQ(request.endsWith("\r\n\r\nsent"), hasBody);
    }
}

TEST(QtHttpTransport, LetsChangesLeaveAfterItsEnd) {
    for (const auto method : {HttpMethod::Put, HttpMethod::Get}) {
        LoopbackServer server;
        bool isAnswered = false;
        {
            const LastRequests lastRequests;
            QtHttpTransport transport;
            transport.Send({method, server.Url}).Then(nullptr, [&](const HttpResponse&) {
                isAnswered = true;
            });
        }
        EXPECT_EQ(server.Requests.size(), method == HttpMethod::Put);
        EXPECT_FALSE(isAnswered);
    }
}

TEST(QtHttpTransport, TellsHowARequestEnded) {
    LoopbackServer server;
    QtHttpTransport transport;
    const auto ask = [&](QByteArray answer, HttpMethod method, std::string body) {
        server.Respond = [answer](const QByteArray&) { return answer; };
        server.Requests.clear();
        return Ask(transport, {method, server.Url, {}, std::move(body), 0.5f});
    };
    for (const int status : {304, 400, 401, 404, 503}) {
        const HttpResponse response = ask("HTTP/1.1 " + QByteArray::number(status) +
                                              " X\r\nContent-Length: " + (status == 304 ? "0" : "3") +
                                              "\r\n\r\n" + (status == 304 ? "" : "why"),
                                          HttpMethod::Post, "b");
        EXPECT_EQ(response.End, HttpEnd::Finished) << status;
        EXPECT_EQ(response.Status, status);
        EXPECT_EQ(response.Body, status == 304 ? "" : "why");
    }
    const HttpResponse moved =
        ask("HTTP/1.1 302 Moved\r\nLocation: /other\r\nContent-Length: 0\r\n\r\n", HttpMethod::Get, "");
    EXPECT_EQ(moved.Status, 302);
    EXPECT_EQ(server.Requests.size(), 1);

    // The server trickles: silence is not the measure, the whole request is.
    EXPECT_EQ(ask("HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\nhalf", HttpMethod::Get, "").End,
              HttpEnd::TimedOut);
    // What may have had an effect is not sent twice when the connection breaks.
    for (const std::string body : {"buy", ""}) {
        EXPECT_EQ(ask("", HttpMethod::Post, body).End, HttpEnd::Error);
        EXPECT_EQ(server.Requests.size(), 1) << "with the body '" << body << "'";
    }
    EXPECT_EQ(Ask(transport, {HttpMethod::Get, "http://127.0.0.1:1/"}).End, HttpEnd::ConnectionTimedOut);
    EXPECT_EQ(Ask(transport, {HttpMethod::Get, "not an address"}).End, HttpEnd::Error);
}

TEST(QtHttpTransport, GivesUpInSilenceAndTakesNewConnectionsThen) {
    LoopbackServer server;
    QtHttpTransport transport;
    for (const auto& [method, body] :
         {std::pair(HttpMethod::Get, ""), {HttpMethod::Put, "buy"}, {HttpMethod::Put, ""}}) {
        const HttpRequest request{.Method = method, .Url = server.Url, .Body = body, .LongestSilence = 0.3f};
        // Several connections are kept.
        const Promise<HttpResponse> first = transport.Send(request), second = transport.Send(request);
        Ask(transport, request);
        server.LetConnectionsDie();
        EXPECT_EQ(Ask(transport, request).End, HttpEnd::TimedOut) << ToString(method) << body;
        for (int i = 0; i < 3; ++i) EXPECT_EQ(Ask(transport, request).End, HttpEnd::Finished);
    }
}

TEST(QtHttpTransport, GivesUpSoonerWhatWasSentWithoutANetwork) {
    LoopbackServer server;
    QtHttpTransport transport;
    Ask(transport, {.Url = server.Url});
    server.LetConnectionsDie();
    const Promise<HttpResponse> silent = transport.Send({.Url = server.Url, .LongestSilence = 10});
    Ask(transport, {.Url = server.Url, .TimeoutSeconds = 0.5f});
    transport.GiveUpSilent(1);
    QElapsedTimer time;
    time.start();
    while (silent.IsPending() && time.elapsed() < 5000) QCoreApplication::processEvents();
    ASSERT_TRUE(silent.IsResolved());
    EXPECT_EQ(silent.Value().End, HttpEnd::TimedOut);
    EXPECT_TRUE(silent.Value().WasOffline);
}

// The system holds what a connection could not deliver, and would go on with it when the network is back.
TEST(QtHttpTransport, LetsNothingArriveThatItHasGivenUp) {
    QTcpServer server;
    server.listen(QHostAddress::LocalHost);
    server.pauseAccepting();
    QtHttpTransport transport;
    const std::string body(500'000, 'x');
    const std::string url = "http://127.0.0.1:" + std::to_string(server.serverPort());
    EXPECT_EQ(Ask(transport, {HttpMethod::Put, url, {}, body, 0.5f}).End, HttpEnd::TimedOut);
    server.resumeAccepting();
    QTcpSocket* late = nullptr;
    qsizetype arrived = 0;
    QElapsedTimer time;
    time.start();
    while (time.elapsed() < 500) {
        QCoreApplication::processEvents();
        if (!late) late = server.nextPendingConnection();
        if (late) arrived += late->readAll().size();
    }
    EXPECT_LT(arrived, qsizetype(body.size()));
}

TEST(QtHttpTransport, HearsOutWhoeverIsSlow) {
    LoopbackServer server;
    QtHttpTransport transport;
    const HttpRequest request{.Method = HttpMethod::Put, .Url = server.Url, .LongestSilence = 0.5f};

    // What waits for a connection has not been sent yet.
    server.Delay = std::chrono::milliseconds(300);
    std::vector<Promise<HttpResponse>> answers;
    for (int i = 0; i < 12; ++i) answers.push_back(transport.Send(request));
    EXPECT_EQ(Ask(transport, request).End, HttpEnd::Finished);
    for (const auto& answer : answers) EXPECT_EQ(answer.Value().End, HttpEnd::Finished);

    // It sleeps, and the answer waits for it.
    server.Delay = {};
    server.Respond = [](const QByteArray&) {
        std::this_thread::sleep_for(std::chrono::seconds(1));
        return "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n";
    };
    EXPECT_EQ(Ask(transport, request).End, HttpEnd::Finished);

    // The answer trickles.
    server.Respond = [&server](const QByteArray&) {
        for (int i = 1; i <= 5; ++i)
            QTimer::singleShot(i * 200, server.Tcp.get(), [&server] {
                for (QTcpSocket* socket : server.Pending.keys()) socket->write("x");
            });
        return "HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\n";
    };
    EXPECT_EQ(Ask(transport, request).Body, "xxxxx");
}

TEST(QtHttpTransport, TakesNoMoreThanItAskedFor) {
    LoopbackServer server;
    QtHttpTransport transport;
    const auto ask = [&](const QByteArray& lengthLine, int sent) {
        server.Respond = [=](const QByteArray&) {
            return "HTTP/1.1 200 OK\r\n" + lengthLine + "\r\n" + QByteArray(sent, 'x');
        };
        return Ask(transport, {.Url = server.Url, .TimeoutSeconds = 5, .LongestBody = 100'000});
    };
    EXPECT_EQ(ask("Content-Length: 100000\r\n", 100'000).Body.size(), 100'000u);
    EXPECT_EQ(ask("Content-Length: 100001\r\n", 100'001).End, HttpEnd::Error);
    EXPECT_EQ(ask("", 5'000'000).End, HttpEnd::Error) << "a server that does not end";
}

TEST(QtHttpTransport, SendsThroughTheProxy) {
    LoopbackServer proxy;
    QtHttpTransport transport;
    transport.UseProxy(proxy.Url);
    Ask(transport, {.Url = "http://game.test/api/player"});
    QNetworkProxy::setApplicationProxy(QNetworkProxy::NoProxy);
    ASSERT_EQ(proxy.Requests.size(), 1);
    EXPECT_TRUE(proxy.Requests[0].startsWith("GET http://game.test/api/player HTTP/1.1"))
        << proxy.Requests[0].toStdString();
    EXPECT_THROW(transport.UseProxy("nowhere"), Error);
}

TEST(QtHttpTransport, SpeaksOnlyToTheServerWithThePinnedKey) {
    const Identity ours("ours"), other("other");
    LoopbackServer server(&ours);
    QtHttpTransport transport;
    const auto ask = [&](const std::string& url, const QByteArray& certificate) {
        return Ask(transport, {HttpMethod::Post, url, {}, "secret", 5, certificate.toStdString()}).End;
    };
    EXPECT_EQ(ask(server.Url, ours.Pem), HttpEnd::Finished);
    ASSERT_EQ(server.Requests.size(), 1);
    EXPECT_EQ(ask(server.Url, other.Pem), HttpEnd::Error) << "although a judged connection is open";
    EXPECT_EQ(ask(server.Url, "no certificate"), HttpEnd::Error);
    EXPECT_EQ(ask(server.Url, ""), HttpEnd::Error) << "The system does not trust it";
    EXPECT_EQ(ask("http://192.0.2.1/", ours.Pem), HttpEnd::Error);
    EXPECT_EQ(server.Requests.size(), 1);
}

} // namespace
} // namespace Palvo

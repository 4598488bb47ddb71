#include "api/tests/FakeHttpTransport.h"
#include "core/Owned.h"
#include "engine/net/DownloadTextureProvider.h"
#include "engine/net/QtNetwork.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QElapsedTimer>
#include <QImage>
#include <QNetworkDatagram>
#include <QUdpSocket>

#include <gtest/gtest.h>

namespace Palvo {
namespace {

template <class T> const Promise<T>& Settled(const Promise<T>& promise) {
    QElapsedTimer time;
    time.start();
    while (promise.IsPending() && time.elapsed() < 10'000) QCoreApplication::processEvents();
    return promise;
}

TEST(QtNetwork, ExchangesDatagrams) {
    QUdpSocket server;
    ASSERT_TRUE(server.bind(QHostAddress::LocalHost));
    QObject::connect(&server, &QUdpSocket::readyRead, [&] {
        const QNetworkDatagram question = server.receiveDatagram();
        server.writeDatagram(question.makeReply(question.data() + " yes"));
    });
    QtNetwork network;
    const auto socket = network.OpenDatagramSocket("127.0.0.1", server.localPort());
    ASSERT_TRUE(Settled(socket->Connect()).IsResolved());
    ASSERT_TRUE(Settled(socket->Send("there?")).IsResolved());
    EXPECT_EQ(Settled(socket->Receive()).Value(), "there? yes");

    const uint16_t port = server.localPort();
    server.close();
    const auto deaf = network.OpenDatagramSocket("127.0.0.1", port);
    Settled(deaf->Connect());
    deaf->Send("there?");
    const auto failure = Settled(deaf->Receive()).Catch(nullptr, [](const SocketError& error) -> std::string {
        return error.what();
    });
    EXPECT_EQ(failure.Value(), "UnknownSocketError");
}

TEST(QtNetwork, LooksUpHosts) {
    QtNetwork network;
    EXPECT_EQ(Settled(network.LookUpHost("127.0.0.1")).Value(), std::vector<std::string>{"127.0.0.1"});
}

TEST(DownloadTextureProvider, FetchesAPictureOnce) {
    FakeHttpTransport server;
    const auto provider = MakeOwned<DownloadTextureProvider>(server);
    const auto failureOf = [&](const Promise<Sprite>& download) {
        download.Catch(nullptr, [](const std::exception&) {});
        return MessageOf(download.Failure());
    };
    auto download = provider->Download("http://a/b.png");
    server.Answer(404);
    EXPECT_EQ(failureOf(download).substr(0, 53), "DownloadTextureProvider.Download had an Http Error: 4");
    download = provider->Download("http://a/b.png");
    server.End(HttpEnd::TimedOut);
    EXPECT_EQ(failureOf(download), "DownloadTextureProvider.Download had an Network Error: TimedOut");
    download = provider->Download("http://a/b.png");
    server.Answer(200, "<svg");
    EXPECT_EQ(failureOf(download), "This is no picture: http://a/b.png");

    QByteArray picture;
    QBuffer buffer(&picture);
    QImage(2, 2, QImage::Format_RGB32).save(&buffer, "PNG");
    download = provider->Download("http://a/b.png");
    server.Answer(200, picture.toStdString());
    EXPECT_EQ(download.Value().Source.substr(0, 22), "data:image/png;base64,");
    EXPECT_EQ(provider->Download("http://a/b.png").Value(), download.Value());
    EXPECT_EQ(server.Requests.size(), 4u);

    picture.clear();
    buffer.seek(0);
    QImage(5000, 1, QImage::Format_RGB32).save(&buffer, "PNG");
    download = provider->Download("http://a/wide.png");
    server.Answer(200, picture.toStdString());
    EXPECT_EQ(failureOf(download), "This picture is too large: http://a/wide.png");
}

} // namespace
} // namespace Palvo

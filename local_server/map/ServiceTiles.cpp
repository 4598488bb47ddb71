#include "map/ServiceTiles.h"

#include <QEventLoop>
#include <QNetworkAccessManager>
#include <QNetworkReply>

#include <algorithm>
#include <thread>

namespace LocalServer {
namespace {

std::string Load(const std::string& address) {
    std::string body;
    // Nobody else is served meanwhile: requests find the world as they left it.
    std::thread([&] {
        QNetworkAccessManager network;
        QNetworkRequest request(QUrl(QString::fromStdString(address)));
        request.setTransferTimeout(10'000);
        const std::unique_ptr<QNetworkReply> reply(network.get(request));
        QEventLoop loop;
        QObject::connect(reply.get(), &QNetworkReply::finished, &loop, &QEventLoop::quit);
        if (!reply->isFinished()) loop.exec();
        if (reply->error() == QNetworkReply::NoError) body = reply->readAll().toStdString();
    }).join();
    return body;
}

} // namespace

ServiceTiles::ServiceTiles(const std::string& document) : _service(Palvo::ReadTileService(Load(document))) {}

Palvo::TileFolder::Tile ServiceTiles::Find(int zoom, int column, int row) const {
    const int levels = std::max(0, zoom - _service.DeepestZoom);
    return {Load(_service.AddressOf(zoom - levels, column >> levels, row >> levels)),
            Palvo::TilePart::Above(column, row, levels)};
}

} // namespace LocalServer

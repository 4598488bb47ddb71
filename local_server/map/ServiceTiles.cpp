#include "map/ServiceTiles.h"

#include "core/WholeFile.h"

#include <QEventLoop>
#include <QNetworkAccessManager>
#include <QNetworkReply>

#include <algorithm>
#include <fstream>
#include <iterator>
#include <optional>
#include <thread>

namespace LocalServer {
namespace {

// Nothing if there was no answer, and an empty text if there is nothing at this address.
std::optional<std::string> Ask(const QUrl& address) {
    std::optional<std::string> body;
    // Nobody else is served meanwhile: requests find the world as they left it.
    std::thread([&] {
        QNetworkAccessManager network;
        QNetworkRequest request(address);
        request.setTransferTimeout(10'000);
        const std::unique_ptr<QNetworkReply> reply(network.get(request));
        QEventLoop loop;
        QObject::connect(reply.get(), &QNetworkReply::finished, &loop, &QEventLoop::quit);
        if (!reply->isFinished()) loop.exec();
        if (reply->error() == QNetworkReply::NoError) body = reply->readAll().toStdString();
        if (reply->error() == QNetworkReply::ContentNotFoundError) body = "";
    }).join();
    return body;
}

} // namespace

ServiceTiles::ServiceTiles(const std::string& document, std::filesystem::path folder)
    : _folder(std::move(folder)), _service(Palvo::ReadTileService(Load(document))) {}

std::string ServiceTiles::Load(const std::string& address) const {
    const QUrl url(QString::fromStdString(address));
    const std::filesystem::path kept = _folder / std::to_string(std::hash<std::string>()(address));
    if (const auto body = Ask(url)) {
        try {
            if (!_folder.empty()) Palvo::WriteWholeFile(kept, *body);
        } catch (const std::exception&) {
        } // it is here all the same
        return *body;
    }
    std::ifstream file(kept, std::ios::binary);
    if (_folder.empty() || !file) // the address may hold a key
        throw std::runtime_error("There is no answer from " + url.host().toStdString() +
                                 ", which has the map. Is there a network?");
    return std::string(std::istreambuf_iterator<char>(file), {});
}

Palvo::TileFolder::Tile ServiceTiles::Find(int zoom, int column, int row) const {
    const int levels = std::max(0, zoom - _service.DeepestZoom);
    return {Load(_service.AddressOf(zoom - levels, column >> levels, row >> levels)),
            Palvo::TilePart::Above(column, row, levels)};
}

} // namespace LocalServer

#include "engine/net/DownloadTextureProvider.h"

#include "core/Errors.h"
#include "engine/contracts/IHttpTransport.h"

#include <QBuffer>
#include <QImageReader>

#include <algorithm>

namespace Palvo {
namespace {

constexpr int longestSide = 4096;       // pixels
constexpr size_t longestFile = 2 << 20; // the player may pay for each byte

const std::string FailurePrefix = "DownloadTextureProvider.Download had an ";

// The picture as an address that holds it whole. What is no picture, or would fill the memory, is an error.
Sprite Decode(const std::string& uri, const std::string& file) {
    QByteArray bytes = QByteArray::fromStdString(file);
    QBuffer buffer(&bytes);
    QImageReader reader(&buffer);
    const QByteArray format = reader.format();
    const QSize size = reader.size();
    if (std::max(size.width(), size.height()) > longestSide) throw Error("This picture is too large: " + uri);
    if (reader.read().isNull()) throw Error("This is no picture: " + uri);
    return {uri, "data:image/" + format.toStdString() + ";base64," + bytes.toBase64().toStdString()};
}

} // namespace

Promise<Sprite> DownloadTextureProvider::Download(const std::string& uri) {
    const auto cached = _cache.find(uri);
    if (cached != _cache.end()) return Promise<Sprite>::Resolved(cached->second);
    return _transport.Send({.Url = uri, .LongestBody = longestFile})
        .Then(this, [this, uri](const HttpResponse& response) {
            const auto present = _cache.find(uri); // another download was faster
            if (present != _cache.end()) return present->second;
            if (response.End != HttpEnd::Finished)
                throw Error(FailurePrefix + "Network Error: " + ToString(response.End));
            if (!response.IsSuccess())
                throw Error(FailurePrefix + "Http Error: " + std::to_string(response.Status) + " " +
                            response.StatusMessage);
            return _cache.emplace(uri, Decode(uri, response.Body)).first->second;
        });
}

} // namespace Palvo

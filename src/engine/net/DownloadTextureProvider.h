#pragma once

#include "core/Owner.h"
#include "engine/contracts/IDownloadTextureProvider.h"
#include "engine/contracts/Sprite.h"

#include <unordered_map>

namespace Palvo {

class IHttpTransport;

class DownloadTextureProvider final : public IDownloadTextureProvider, private Owner {
public:
    explicit DownloadTextureProvider(IHttpTransport& transport) : _transport(transport) {}
    Promise<Sprite> Download(const std::string& uri) override;

private:
    IHttpTransport& _transport;
    std::unordered_map<std::string, Sprite> _cache;
};

} // namespace Palvo

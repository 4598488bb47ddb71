#pragma once

#include "core/Promise.h"

#include <string>

namespace Palvo {

struct Sprite;

// Pictures from the internet. Each is fetched once a run.
class IDownloadTextureProvider {
public:
    virtual ~IDownloadTextureProvider() = default;
    virtual Promise<Sprite> Download(const std::string& uri) = 0;
};

} // namespace Palvo

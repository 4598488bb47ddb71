#pragma once

#include "core/Promise.h"

namespace Palvo {

// For screens that miss a text: fetches newer texts if there are any, at most once in five minutes.
class ITextAssetBundleUpdateService {
public:
    virtual ~ITextAssetBundleUpdateService() = default;
    virtual Promise<> TryUpdate() = 0;
};

} // namespace Palvo

#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct BannerItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// Shows the banners that the server sends, each once it is due and the screen allows it.
class IBannerService {
public:
    virtual ~IBannerService() = default;
    Event<> OnBannerButtonPressed;

    virtual bool CanShowBanners() = 0;
    virtual void SetCanShowBanners(bool canShowBanners) = 0;
    // Resolve when the banners have been shown and closed.
    virtual Promise<> UseBanner(const Ref<BannerItem>& bannerItem) = 0;
    virtual Promise<> UseBanners(const std::vector<Ref<BannerItem>>& bannerItems) = 0;
};

} // namespace Palvo

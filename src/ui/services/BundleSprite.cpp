#include "ui/services/BundleSprite.h"

#include "bundles/Bundle.h"
#include "core/Base64.h"

namespace Palvo {

Sprite SpriteOf(const Asset& asset) {
    const std::string format = asset.Format == "svg"   ? "svg+xml"
                               : asset.Format == "jpg" ? "jpeg"
                                                       : asset.Format;
    return {asset.Name, "data:image/" + format + ";base64," + ToBase64(asset.Data)};
}

} // namespace Palvo

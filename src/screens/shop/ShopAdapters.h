#pragma once

#include "foundation/contracts/SpriteProviders.h"
#include "ui/adapters/AdapterSet.h"

namespace Palvo {

class ITextProvider;

// The pictures of what is sold for real money, and the captions of buttons that lead to news.
class ShopAdapters final : public AdapterSet {
public:
    ShopAdapters(IInAppPurchaseTypeSpriteProvider& products, IPurchaseIdSpriteProvider& offers,
                 ITextProvider& texts);
};

} // namespace Palvo

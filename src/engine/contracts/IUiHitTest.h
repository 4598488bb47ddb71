#pragma once

#include "core/Vector2.h"

namespace Palvo {

// Tells taps on the screen's views from taps on the world behind them.
class IUiHitTest {
public:
    virtual ~IUiHitTest() = default;
    virtual bool IsOverUi(const Vector2& point) = 0; // in pixels from the lower left corner
};

} // namespace Palvo

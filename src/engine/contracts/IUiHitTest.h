#pragma once

#include "core/Vector2.h"

namespace Palvo {

// Tells the screen's views from the world behind them, to which belongs what hangs in it.
class IUiHitTest {
public:
    virtual ~IUiHitTest() = default;
    virtual bool IsOverUi(const Vector2& point) = 0; // in pixels from the lower left corner
};

} // namespace Palvo

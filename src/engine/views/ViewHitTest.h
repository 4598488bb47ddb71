#pragma once

#include "engine/contracts/IUiHitTest.h"

class QQuickItem;
class QPointF;

namespace Palvo {

class GameWindow;

class ViewHitTest final : public IUiHitTest {
public:
    explicit ViewHitTest(GameWindow& window) : _window(window) {}
    bool IsOverUi(const Vector2& point) override;

private:
    // Whether the item, or one inside it, takes taps at this place.
    static bool TakesTaps(const QQuickItem& item, const QPointF& scenePoint);

    GameWindow& _window;
};

} // namespace Palvo

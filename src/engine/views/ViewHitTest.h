#pragma once

#include "engine/contracts/IUiHitTest.h"

namespace Palvo {

class GameWindow;

class ViewHitTest final : public IUiHitTest {
public:
    explicit ViewHitTest(GameWindow& window) : _window(window) {}
    bool IsOverUi(const Vector2& point) override;

private:
    GameWindow& _window;
};

} // namespace Palvo

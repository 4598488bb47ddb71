#pragma once

#include <QQmlEngine>

namespace Palvo {

// Knows every view of the game.
class ViewEngine final : public QQmlEngine {
public:
    ViewEngine();
};

} // namespace Palvo

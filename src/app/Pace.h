#pragma once

#include "core/Owner.h"

#include <QQuaternion>
#include <QVector3D>

namespace Palvo {

class Client;
class Frames;
class GameWindow;
class VisualSet;

// Lets the game rest: while nothing moves but the scenery, half as many frames are enough, and the battery
// lasts longer. It is the time to tidy up, too.
class Pace final : private Owner {
public:
    Pace(Client& client, Frames& frames, GameWindow& window, const VisualSet& visuals);

private:
    void Update();
    bool IsCalm() const;
    bool IsLoading() const;
    bool HasCameraMoved();

    Client& _client;
    Frames& _frames;
    GameWindow& _window;
    const VisualSet& _visuals;
    QVector3D _cameraPosition;
    QQuaternion _cameraRotation;
    double _lastMotion = 0;
    double _lastTidied = 0;
};

} // namespace Palvo

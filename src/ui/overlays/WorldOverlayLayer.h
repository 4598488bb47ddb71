#pragma once

#include "core/Owner.h"

#include <QList>
#include <QPointer>

namespace Palvo {

class Camera;
class Frames;
class GameWindow;
class ViewModel;
class Views;
class VisualSet;
class WorldOverlays;

// Shows the overlays between the world and the screens. Once a frame each goes to where its anchor is seen
// now; only what has moved is written.
class WorldOverlayLayer final : private Owner {
public:
    WorldOverlayLayer(Frames& frames, VisualSet& visuals, WorldOverlays& overlays, GameWindow& window);
    ~WorldOverlayLayer();

private:
    void Update();
    void Place(const Camera& camera);

    VisualSet& _visuals;
    WorldOverlays& _overlays;
    QPointer<Views> _views;
    unsigned _revision = 0;
    QList<ViewModel*> _shown;
    bool _isComplete = true; // else the rest follows in the next frames
};

} // namespace Palvo

#pragma once

#include "core/Promise.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneRef.h"

#include <QSizeF>

namespace Palvo {

class Camera;
class IModels;
class ITime;
class ModelAnimator;
class WorldObjects;
struct DrawCardSignal;

// The dealer behind her cart, on a meadow in the evening. Her cards circle around her, and whirl when she is
// asked for some.
class DealerStage final : public Component {
public:
    struct Needs {
        IModels& Models;
        WorldObjects& Objects;
        ITime& Time;
        DrawCardSignal& DrawCard;
    };
    DealerStage(Camera& camera, const Needs& needs);

    Promise<> Initialize(); // resolved once all is there; it stays for later visits

protected:
    void Update() override;

private:
    void Build();
    void LookAtCart();
    void Whirl();

    Camera& _camera;
    const Needs _needs;
    SceneRef<ModelAnimator> _dealer, _cards;
    QSizeF _windowSize;
    float _untilSigh = 0, _whirl = 0; // in seconds
};

} // namespace Palvo

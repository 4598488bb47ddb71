#pragma once

#include "engine/scene/Component.h"
#include "modules/map/ground/PlayerSight.h"
#include "modules/map/ground/TileMesher.h"

#include <vector>

namespace Palvo {

class InstanceRenderer;
class MeshRenderer;
class VisualSet;

// Shows what stands on a square of the ground. Whatever hides the player fades as a whole, and houses sink
// into the ground with their shadows. What is far away has fewer corners.
class TownSquare final : public Component {
public:
    TownSquare(TileSquare square, VisualSet& visuals);

protected:
    void LateUpdate() override;

private:
    void ShowNear(const PlayerSight& sight);
    void ShowShapes(const PlayerSight& sight);
    void ShowShadowsWithout(std::vector<size_t> sunken);
    MeshRenderer* AddStanding(const std::shared_ptr<const Mesh>& mesh);

    TileSquare _square; // the only ones last
    VisualSet& _visuals;
    InstanceRenderer& _common;          // in the order of the square
    std::vector<MeshRenderer*> _single; // and those that are the only ones of their kind
    // Or none, if there are none.
    MeshRenderer* _shadows = nullptr;
    MeshRenderer* _singlesFromAfar = nullptr;
    std::vector<size_t> _sunken; // things whose shadow has gone
    std::shared_ptr<const PlayerSight> _sight;
    QVector3D _middle;
    float _reach = 0;
    bool _isNear = true;                       // to the player
    bool _isAllNear = true, _isAllFar = false; // from the camera
};

} // namespace Palvo

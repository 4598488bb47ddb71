#pragma once

#include "core/Color.h"
#include "engine/models/Mesh.h"
#include "engine/render/Placement.h"
#include "engine/scene/Component.h"

#include <memory>
#include <optional>
#include <vector>

namespace Palvo {

class VisualSet;

// Shows meshes around its object, such as the limbs of a troop or the sparks of an effect. All instances of a
// mesh in the whole scene are drawn in one go, so they may be many and move in every frame.
class InstanceRenderer final : public Component {
public:
    struct Instance {
        std::shared_ptr<const Mesh> Shape; // or none
        Placement Place;                   // within the object
        Color Tint;                        // multiplies the colours of the mesh
    };

    explicit InstanceRenderer(VisualSet& visuals) : _visuals(visuals) {}

    std::vector<Instance> Instances;
    Color Tint; // multiplies all tints; its alpha fades all instances as one body
    // What is see-through never does.
    bool CastsShadow = false;
    // What is see-through shines by itself, also by night.
    bool Glows = false;
    // Around all instances, within the object: out of sight they are not drawn.
    std::optional<MeshBounds> Bounds;
    // Nobody looks at them again before the view changes, or they say that something about them has.
    bool StandsStill = false;
    void NoteChange();

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    VisualSet& _visuals;
};

} // namespace Palvo

#pragma once

#include "engine/models/Mesh.h"
#include "engine/render/Camera.h"
#include "engine/scene/Component.h"

#include <optional>
#include <vector>

namespace Palvo {

class Scene;
class SceneObject;

// A box around an object that rays can hit, in the object's own coordinates.
class Collider final : public Component {
public:
    explicit Collider(const MeshBounds& bounds) : Bounds(bounds) {}
    MeshBounds Bounds;

    // How far along the ray it is hit, if it is.
    std::optional<float> Distance(const Ray& ray) const;
};

struct RaycastHit {
    Collider* Hit;
    float Distance;
};

// The active colliders that a ray meets within a length, the nearest first. A layer of -1 stands for all.
std::vector<RaycastHit> RaycastAll(const Scene& scene, const Ray& ray, float length = 1000, int layer = -1);

// Whether a ray meets what an object shows, and not only the box around it.
bool MeetsShape(const SceneObject& object, const Ray& ray);

} // namespace Palvo

#pragma once

#include "engine/models/Mesh.h"
#include "engine/render/Camera.h"
#include "engine/scene/Component.h"

#include <optional>
#include <vector>

namespace Palvo {

class Scene;

// A box around an object that rays can hit, in the object's own coordinates.
class Collider final : public Component {
public:
    explicit Collider(const MeshBounds& bounds) : Bounds(bounds) {}
    MeshBounds Bounds;
    bool IsFilled = false; // taps hit all of it, and not only what its object shows

    // How far along the ray it is hit, if it is.
    std::optional<float> Distance(const Ray& ray) const;
};

struct RaycastHit {
    Collider* Hit;
    float Distance;
    bool IsSeen = false; // see FindSeen
};

// The active colliders that a ray meets within a length, the nearest first. A layer of -1 stands for all.
std::vector<RaycastHit> RaycastAll(const Scene& scene, const Ray& ray, float length = 1000, int layer = -1);

// What a player may mean who touches the screen where the ray begins, the likeliest first: the colliders
// whose objects the ray meets, not only the boxes around them, and then those others, since fingers are
// large. It looks at every triangle: that is for taps, not for each frame.
std::vector<RaycastHit> FindSeen(const Scene& scene, const Ray& ray);

} // namespace Palvo

#pragma once

#include "core/Color.h"
#include "core/Vector2.h"
#include "engine/models/Mesh.h"
#include "engine/render/Placement.h"

#include <QVector3D>

#include <memory>
#include <vector>

namespace Palvo {

// Shadows on the map are see-through patches on the ground: the town stands still, and a phone has better
// things to do than to find them anew in every frame.
constexpr Color ShadowTint{0.02f, 0.05f, 0.16f, 0.26f};

// How far the shadow of something falls aside, for each unit of its height.
Vector2 ShadowAside(const QVector3D& lightAngles);

// Adds a patch around points on the ground, so wide that nothing of them is without. It is soft at its edge.
void AddFlatShadow(Mesh& shadows, const std::vector<Vector2>& points, float softness = 0.35f);

// The shadow of a model that stands on the ground.
Mesh FlatShadowOf(const Mesh& model, const Vector2& aside, float softness);

// Round ones, a unit wide, for whatever moves or comes and goes: all share them.
const std::shared_ptr<const Mesh>& RoundPatch();
const std::shared_ptr<const Mesh>& RoundGlow(); // which fades from its middle
// Where such a patch is the shadow of something upright, which falls aside for each unit of its height.
Placement PlaceOfPatch(float width, float height, const Vector2& aside);

// Round patches of light that fade towards their edge. Where some meet, the brightest counts and not the sum.
struct PatchOfLight {
    Vector2 Middle;
    float Reach;
};
void AddLights(Mesh& lights, std::vector<PatchOfLight> patches);

} // namespace Palvo

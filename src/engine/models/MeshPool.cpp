/*
 * Hands out one shared mesh for those whose indices and WhenSmall are equal and whose vertices
 * agree within 1e-4 in the same order. The pool keeps weak pointers, so a mesh dies with its last
 * user.
 */
#include "engine/models/MeshPool.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

bool IsNear(float a, float b) { return std::abs(a - b) < 1e-4f; }

bool AreAlike(const MeshVertex& one, const MeshVertex& other) {
    return std::ranges::equal(one.Position, other.Position, IsNear) &&
           std::ranges::equal(one.Normal, other.Normal, IsNear) &&
           std::ranges::equal(one.Tint, other.Tint, IsNear);
}

} // namespace

std::shared_ptr<const Mesh> MeshPool::Share(Mesh mesh) {
    // Goes first: the loop dereferences what lock() gives, so no expired entry may be left.
    std::erase_if(_meshes, [](const auto& known) { return known.expired(); });
    for (const auto& one : _meshes)
        if (const auto known = one.lock(); known->Indices == mesh.Indices &&
                                           known->WhenSmall == mesh.WhenSmall &&
                                           std::ranges::equal(known->Vertices, mesh.Vertices, AreAlike))
            return known;
    auto shared = std::make_shared<const Mesh>(std::move(mesh));
    _meshes.push_back(shared);
    return shared;
}

} // namespace Palvo

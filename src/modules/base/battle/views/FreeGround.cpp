#include "modules/base/battle/views/FreeGround.h"

#include "world/IModels.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float evenStrength = 0.42f;
constexpr float seamStrength = 0.95f;
constexpr float seam = 0.5f; // cells
constexpr int steps = 4;     // of a cell along the seam

} // namespace

std::shared_ptr<const Mesh> LightOn(GridPosition first, int32_t side, const std::set<GridPosition>& closed) {
    const auto mesh = std::make_shared<Mesh>();
    const float low = -0.5f, high = float(side) - 0.5f;
    for (int32_t x = 0; x < side; ++x)
        for (int32_t y = 0; y < side; ++y) {
            const GridPosition cell = first + GridPosition(x, y);
            if (closed.contains(cell)) continue;
            std::vector<GridPosition> beside;
            for (int32_t i = -1; i <= 1; ++i)
                for (int32_t j = -1; j <= 1; ++j)
                    if (closed.contains(cell + GridPosition(i, j))) beside.emplace_back(x + i, y + j);
            const auto strengthAt = [&](float px, float py) {
                const float toEdge = std::min({px - low, high - px, py - low, high - py});
                float toClosed = seam;
                for (const GridPosition other : beside)
                    toClosed =
                        std::min(toClosed, std::hypot(std::max(std::abs(px - float(other.X)) - 0.5f, 0.f),
                                                      std::max(std::abs(py - float(other.Y)) - 0.5f, 0.f)));
                const float near = 1 - toClosed / seam;
                return (evenStrength + (seamStrength - evenStrength) * near * near) * std::min(toEdge, 1.f);
            };
            const int parts = beside.empty() ? 1 : steps;
            const float size = 1 / float(parts);
            for (int i = 0; i < parts; ++i)
                for (int j = 0; j < parts; ++j) {
                    const auto corner = uint32_t(mesh->Vertices.size());
                    for (const auto& [right, up] : {std::pair(0, 0), {0, 1}, {1, 1}, {1, 0}}) {
                        const float px = float(x) - 0.5f + size * float(i + right);
                        const float py = float(y) - 0.5f + size * float(j + up);
                        mesh->Vertices.push_back(
                            {{(float(first.X) + px) * CellSize, 0, (float(first.Y) + py) * CellSize},
                             {0, 1, 0},
                             {1, 1, 1, strengthAt(px, py)}});
                    }
                    mesh->Indices.insert(mesh->Indices.end(),
                                         {corner, corner + 1, corner + 2, corner, corner + 2, corner + 3});
                }
        }
    return mesh;
}

} // namespace Palvo

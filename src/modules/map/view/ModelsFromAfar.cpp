#include "modules/map/view/ModelsFromAfar.h"

#include <QVector3D>

#include <algorithm>
#include <array>
#include <cmath>
#include <set>

namespace Palvo {

Mesh Coarsened(const Mesh& mesh) {
    constexpr float cellsAcross = 5.5f;
    const MeshBounds bounds = mesh.Bounds();
    float size = 0;
    for (int axis = 0; axis < 3; ++axis) size = std::max(size, bounds.High[axis] - bounds.Low[axis]);
    const float cell = std::max(size / cellsAcross, 0.01f);

    using Cell = std::array<int, 3>;
    struct Sum {
        QVector3D Place;
        float Count = 0;
    };
    std::map<Cell, Sum> cells;
    std::vector<const std::pair<const Cell, Sum>*> cellOf;
    for (const MeshVertex& vertex : mesh.Vertices) {
        Cell key;
        for (size_t axis = 0; axis < 3; ++axis)
            key[axis] = int(std::lround((vertex.Position[axis] - bounds.Low[axis]) / cell));
        const auto entry = cells.try_emplace(key).first;
        entry->second.Place += {vertex.Position[0], vertex.Position[1], vertex.Position[2]};
        ++entry->second.Count;
        cellOf.push_back(&*entry);
    }

    Mesh coarse;
    std::set<std::array<Cell, 3>> known;
    for (size_t i = 0; i + 2 < mesh.Indices.size(); i += 3) {
        std::array<Cell, 3> corners;
        QVector3D places[3];
        for (size_t corner = 0; corner < 3; ++corner) {
            const auto& [key, sum] = *cellOf[mesh.Indices[i + corner]];
            corners[corner] = key;
            places[corner] = sum.Place / sum.Count;
        }
        const QVector3D normal = QVector3D::normal(places[0], places[1], places[2]);
        std::ranges::sort(corners);
        const bool isFlat = corners[0] == corners[1] || corners[1] == corners[2];
        if (isFlat || normal.y() < -0.3f || !known.insert(corners).second)
            continue; // nobody sees it from below
        for (size_t corner = 0; corner < 3; ++corner) {
            MeshVertex vertex = mesh.Vertices[mesh.Indices[i + corner]];
            for (int axis = 0; axis < 3; ++axis) {
                vertex.Position[axis] = places[corner][axis];
                vertex.Normal[axis] = normal[axis];
            }
            coarse.Indices.push_back(uint32_t(coarse.Vertices.size()));
            coarse.Vertices.push_back(vertex);
        }
    }
    return coarse;
}

const std::shared_ptr<const Mesh>& ModelsFromAfar::Of(const std::shared_ptr<const Mesh>& model) {
    std::shared_ptr<const Mesh>& coarse = _coarse[model];
    if (!coarse) coarse = std::make_shared<const Mesh>(Coarsened(*model));
    return coarse;
}

} // namespace Palvo

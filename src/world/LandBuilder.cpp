#include "world/LandBuilder.h"

#include "world/IModels.h"

#include <QQuaternion>
#include <QVector3D>

namespace Palvo {

void LandBuilder::Add(const std::string& model, float x, float z, float size, float turn) {
    std::shared_ptr<const Mesh> part = _models.GetNode(model, "", 1, _skin);
    if (!part) return;
    if (part->WhenSmall) part = part->WhenSmall;
    const QQuaternion rotation = QQuaternion::fromEulerAngles(0, turn, 0);
    const QVector3D place = QVector3D(x, 0, z) * CellSize;
    const auto first = uint32_t(_mesh->Vertices.size());
    for (MeshVertex vertex : part->Vertices) {
        const QVector3D position =
            rotation.rotatedVector({vertex.Position[0], vertex.Position[1], vertex.Position[2]}) * size +
            place;
        const QVector3D normal =
            rotation.rotatedVector({vertex.Normal[0], vertex.Normal[1], vertex.Normal[2]});
        for (int i = 0; i < 3; ++i) {
            vertex.Position[i] = position[i];
            vertex.Normal[i] = normal[i];
        }
        _mesh->Vertices.push_back(vertex);
    }
    for (const uint32_t index : part->Indices) _mesh->Indices.push_back(first + index);
}

void LandBuilder::AddPatch(const std::vector<Point>& corners, float height, const std::string& tint) {
    const Color color = _models.ColorOf(tint, _skin);
    const auto first = uint32_t(_mesh->Vertices.size());
    for (const auto& [x, z] : corners)
        _mesh->Vertices.push_back({{x * CellSize, height * CellSize, z * CellSize},
                                   {0, 1, 0},
                                   {ToLinear(color.R), ToLinear(color.G), ToLinear(color.B), 1}});
    for (uint32_t i = 2; i < corners.size(); ++i)
        _mesh->Indices.insert(_mesh->Indices.end(), {first, first + i - 1, first + i});
}

} // namespace Palvo

/*
 * Turns points on the ground into coloured triangles of a mesh. Flat, Slope and Area add their
 * corners through Corner, which hands back the place of a corner in the mesh, and join those by
 * Triangle. The mesh is borrowed and only appended to, so several painters can fill it one after
 * another. The tint goes into the corners themselves.
 */
#include "modules/map/ground/Painter.h"

#include <QPainterPath>
#include <QVector3D>
#include <private/qtriangulator_p.h>

#include <algorithm>

namespace Palvo {

MapFeature::Line CornersOf(const MapFeature::Line& line) {
    MapFeature::Line corners;
    for (size_t i = 0; i < line.size(); ++i) {
        if (!corners.empty() && Length(line[i] - corners.back()) < 0.5f) continue;
        if (!corners.empty() && i + 1 < line.size()) {
            const Vector2 before = line[i] - corners.back(), after = line[i + 1] - line[i];
            const float bend = Cross(before, after);
            // Measured from the last corner that was kept, so a slow curve still gets one once its
            // bends add up. From (0, 0) over (10, 0) to (20, 0.2) the bend is 2 and the limit
            // about 3, so the middle point goes. The dot product keeps a point where the line
            // turns back.
            if (Dot(before, after) > 0 && std::abs(bend) < 0.03f * Length(before) * Length(after)) continue;
        }
        corners.push_back(line[i]);
    }
    return corners;
}

uint32_t Painter::Corner(const Vector2& at, float height, const Vector3& normal) {
    MeshVertex vertex{{at.X, height, at.Y}, {normal.X, normal.Y, normal.Z}, {}};
    std::copy_n(_tint, 4, vertex.Tint);
    _mesh.Vertices.push_back(vertex);
    return uint32_t(_mesh.Vertices.size() - 1);
}

void Painter::Flat(std::initializer_list<Vector2> corners, float height) {
    const auto first = uint32_t(_mesh.Vertices.size());
    for (const Vector2& corner : corners) Corner(corner, height);
    // A fan around the first corner, which suits convex shapes: four corners give 0 1 2 and 0 2 3.
    for (uint32_t i = 2; i < corners.size(); ++i) Triangle(first, first + i - 1, first + i);
}

void Painter::Slope(const Vector2& left, const Vector2& right, const Vector2& topLeft,
                    const Vector2& topRight, float foot, float top) {
    const Vector2 along = right - left, back = topLeft - left;
    // Taken from the left side and the foot alone, so the four corners have to lie in one plane.
    const QVector3D up =
        QVector3D::crossProduct({back.X, top - foot, back.Y}, {along.X, 0, along.Y}).normalized();
    const Vector3 normal{up.x(), up.y(), up.z()};
    const uint32_t a = Corner(left, foot, normal), b = Corner(topLeft, top, normal);
    const uint32_t c = Corner(topRight, top, normal), d = Corner(right, foot, normal);
    Triangle(a, b, c);
    Triangle(a, c, d);
}

void Painter::Area(const std::vector<MapFeature::Line>& outlines, float height) {
    QPainterPath path;
    for (const MapFeature::Line& outline : outlines) {
        if (outline.size() < 3) continue;
        path.moveTo(double(outline[0].X), double(outline[0].Y));
        for (size_t i = 1; i < outline.size(); ++i) path.lineTo(double(outline[i].X), double(outline[i].Y));
        path.closeSubpath();
    }
    if (path.isEmpty()) return; // which qTriangulate does not survive
    const QTriangleSet triangles = qTriangulate(path);
    std::vector<uint32_t> corners;
    for (qsizetype i = 0; i + 1 < triangles.vertices.size(); i += 2)
        corners.push_back(Corner({float(triangles.vertices[i]), float(triangles.vertices[i + 1])}, height));
    const auto place = [&](qsizetype i) {
        // The set holds its indices in either 16 or 32 bits, and reading the wrong size would mix
        // up corners.
        return triangles.indices.type() == QVertexIndexVector::UnsignedShort
                   ? size_t(static_cast<const quint16*>(triangles.indices.data())[i])
                   : size_t(static_cast<const quint32*>(triangles.indices.data())[i]);
    };
    for (qsizetype i = 0; i + 2 < triangles.indices.size(); i += 3) {
        const size_t a = place(i), b = place(i + 1), c = place(i + 2);
        const auto at = [&](size_t corner, size_t axis) {
            return triangles.vertices[qsizetype(2 * corner + axis)];
        };
        const double area =
            (at(b, 0) - at(a, 0)) * (at(c, 1) - at(a, 1)) - (at(c, 0) - at(a, 0)) * (at(b, 1) - at(a, 1));
        // Clockwise from above is below zero: (0, 0), (0, 1), (1, 1) gives -1. Other triangles are
        // turned over.
        if (area < 0)
            Triangle(corners[a], corners[b], corners[c]);
        else
            Triangle(corners[a], corners[c], corners[b]);
    }
}

} // namespace Palvo

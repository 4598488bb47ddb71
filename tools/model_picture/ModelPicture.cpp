// Draws a model as the base shows it, on a clear ground, for lists and buttons:
//     model_picture content/models/Document/buildings.json House 3 Jungle house.png
#include "engine/models/ModelLibrary.h"

#include <QImage>
#include <QVector3D>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <vector>

using namespace Palvo;

namespace {

constexpr int size = 256;
constexpr int samples = 4; // across a pixel
constexpr int wide = size * samples;

struct Corner {
    float X, Y, Depth, Height;
};
struct Sample {
    float Depth = 1e9f;
    QVector3D Light; // linear
    float Cover = 0;
};

// The view of the base: turned by 45 degrees and 40 degrees from above.
const QVector3D forward = QVector3D(1, -std::sqrt(2.f) * std::tan(40 * float(M_PI) / 180), 1).normalized();
const QVector3D right = QVector3D(1, 0, -1).normalized();
const QVector3D up = QVector3D::crossProduct(forward, right);
const QVector3D toSun(-0.22f, 0.766f, -0.604f);
const QVector3D sun(1, 0.89f, 0.69f);
const QVector3D sky(0.22f, 0.25f, 0.35f);

Corner Project(const QVector3D& point) {
    return {QVector3D::dotProduct(point, right), QVector3D::dotProduct(point, up),
            QVector3D::dotProduct(point, forward), point.y()};
}

QVector3D PositionOf(const MeshVertex& vertex) {
    return {vertex.Position[0], vertex.Position[1], vertex.Position[2]};
}
// Where the vertex throws its shadow on the ground.
QVector3D ShadowOf(const MeshVertex& vertex) {
    const QVector3D position = PositionOf(vertex);
    return position - toSun * (std::max(0.f, position.y()) / toSun.y());
}

class Picture {
public:
    explicit Picture(const Mesh& mesh) : _mesh(mesh), _samples(size_t(wide) * wide) {
        Corner low{1e9f, 1e9f}, high{-1e9f, -1e9f};
        for (const MeshVertex& vertex : mesh.Vertices)
            for (const Corner& corner : {Project(PositionOf(vertex)), Project(ShadowOf(vertex))}) {
                low = {std::min(low.X, corner.X), std::min(low.Y, corner.Y)};
                high = {std::max(high.X, corner.X), std::max(high.Y, corner.Y)};
            }
        _scale = wide * 0.96f / std::max(high.X - low.X, high.Y - low.Y);
        _middle = {(low.X + high.X) / 2, (low.Y + high.Y) / 2};
    }

    QImage Draw() {
        for (size_t i = 0; i < _mesh.Indices.size(); i += 3)
            Fill(
                i, ShadowOf, [](const MeshVertex&) { return QVector3D(); }, 0.25f, 1e6f);
        for (size_t i = 0; i < _mesh.Indices.size(); i += 3) Fill(i, PositionOf, LightOf, 1, 0);
        QImage image(size, size, QImage::Format_ARGB32);
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x) image.setPixel(x, y, PixelAt(x, y));
        return image;
    }

private:
    static QVector3D LightOf(const MeshVertex& vertex) {
        const QVector3D normal(vertex.Normal[0], vertex.Normal[1], vertex.Normal[2]);
        const float facing = std::max(0.f, QVector3D::dotProduct(normal, toSun));
        return QVector3D(vertex.Tint[0], vertex.Tint[1], vertex.Tint[2]) * (sky + sun * facing);
    }

    template <class Place, class Light>
    void Fill(size_t first, const Place& place, const Light& light, float cover, float behind) {
        const MeshVertex* vertices[3];
        Corner corners[3];
        for (int i = 0; i < 3; ++i) {
            vertices[i] = &_mesh.Vertices[_mesh.Indices[first + size_t(i)]];
            corners[i] = Project(place(*vertices[i]));
            corners[i].X = (corners[i].X - _middle.X) * _scale + wide / 2;
            corners[i].Y = wide / 2 - (corners[i].Y - _middle.Y) * _scale;
        }
        const auto [a, b, c] = corners;
        const float area = (b.X - a.X) * (c.Y - a.Y) - (c.X - a.X) * (b.Y - a.Y);
        if (std::abs(area) < 1e-6f) return;
        const auto [left, last] = std::minmax({a.X, b.X, c.X});
        const auto [top, bottom] = std::minmax({a.Y, b.Y, c.Y});
        for (int y = std::max(0, int(top)); y <= std::min(wide - 1, int(bottom)); ++y)
            for (int x = std::max(0, int(left)); x <= std::min(wide - 1, int(last)); ++x) {
                const float px = float(x) + 0.5f, py = float(y) + 0.5f;
                const float u = ((px - a.X) * (c.Y - a.Y) - (c.X - a.X) * (py - a.Y)) / area;
                const float v = ((b.X - a.X) * (py - a.Y) - (px - a.X) * (b.Y - a.Y)) / area;
                if (u < 0 || v < 0 || u + v > 1) continue;
                Sample& sample = _samples[size_t(y) * wide + size_t(x)];
                const float depth = a.Depth + u * (b.Depth - a.Depth) + v * (c.Depth - a.Depth) + behind;
                const float height = a.Height + u * (b.Height - a.Height) + v * (c.Height - a.Height);
                if (depth >= sample.Depth || height < -0.01f)
                    continue; // what is below the ground stays hidden
                sample = {depth,
                          light(*vertices[0]) * (1 - u - v) + light(*vertices[1]) * u +
                              light(*vertices[2]) * v,
                          cover};
            }
    }

    QRgb PixelAt(int x, int y) const {
        QVector3D light;
        float cover = 0;
        for (int i = 0; i < samples * samples; ++i) {
            const Sample& sample =
                _samples[size_t(y * samples + i / samples) * wide + size_t(x * samples + i % samples)];
            light += sample.Light * sample.Cover;
            cover += sample.Cover;
        }
        if (cover == 0) return 0;
        const auto encode = [cover](float value) {
            return int(255 * std::pow(std::clamp(value / cover, 0.f, 1.f), 1 / 2.2f) + 0.5f);
        };
        return qRgba(encode(light.x()), encode(light.y()), encode(light.z()),
                     int(255 * cover / (samples * samples) + 0.5f));
    }

    const Mesh& _mesh;
    std::vector<Sample> _samples;
    float _scale;
    Corner _middle;
};

} // namespace

int main(int argc, char** argv) {
    if (argc != 6) {
        std::fprintf(stderr, "model_picture RECIPES NAME LEVEL SKIN PICTURE\n");
        return 2;
    }
    try {
        ModelLibrary library;
        std::ifstream file(argv[1]);
        library.Read(std::string(std::istreambuf_iterator<char>(file), {}));
        const Mesh mesh = library.Build(argv[2], std::atoi(argv[3]), argv[4]);
        if (Picture(mesh).Draw().save(argv[5])) return 0;
        std::fprintf(stderr, "%s cannot be written\n", argv[5]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
    }
    return 1;
}

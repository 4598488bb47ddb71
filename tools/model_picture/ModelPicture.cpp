// Draws models as the base shows them: one on a clear ground, for lists and buttons, or a whole scene.
//     model_picture content/models/Document/buildings.json PICTURE '{"models": [{"name": "House", "level":
//     3}]}'
// Several documents of recipes may be named, that with the palettes first. A model may be caught in a
// movement:
// {"name": "Archer", "clip": "Attack", "time": 0.4} shows it after two fifths; with {"flags": ["IsSleeping"]}
// one has only what it shows then.
// A scene may have a width and a height in pixels, the number of cells that fit across it, a sky, the size of
// its island in cells, its two colours of grass and how far it is raised above the middle, a light, the way
// to its sun, a skin, and how many degrees it looks down. A model that is "round" has more corners than in
// the game. Without a number of cells the models fill the picture. "levels" stands
// for ten models: all levels of one, side by side.
//     model_picture content/models/Document/buildings.json PICTURE '{"levels": "House"}'
#include "engine/models/ModelLibrary.h"

#include <QColor>
#include <QImage>
#include <QMatrix4x4>
#include <QQuaternion>
#include <nlohmann/json.hpp>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <vector>

using namespace Palvo;
using Json = nlohmann::json;

namespace {

constexpr int samples = 3; // across a pixel
constexpr int shadowSize = 3000;

struct Corner {
    QVector3D Position;
    QVector3D Normal;
    QVector3D Tint;
};
using Triangles = std::vector<std::array<Corner, 3>>;

QVector3D Linear(const std::string& color) {
    const QColor read(QString::fromStdString(color));
    return {std::pow(float(read.redF()), 2.2f), std::pow(float(read.greenF()), 2.2f),
            std::pow(float(read.blueF()), 2.2f)};
}

void Append(Triangles& triangles, const Mesh& mesh, const QMatrix4x4& place) {
    for (size_t i = 0; i < mesh.Indices.size(); i += 3) {
        std::array<Corner, 3> corners;
        for (size_t j = 0; j < 3; ++j) {
            const MeshVertex& vertex = mesh.Vertices[mesh.Indices[i + j]];
            const auto vector = [](const float* v) { return QVector3D(v[0], v[1], v[2]); };
            corners[j] = {place.map(vector(vertex.Position)),
                          place.mapVector(vector(vertex.Normal)).normalized(), vector(vertex.Tint)};
        }
        triangles.push_back(corners);
    }
}

// Two colours of grass on brown earth.
void AppendIsland(Triangles& triangles, int size, const std::array<std::string, 2>& grass) {
    const auto face = [&triangles](QVector3D a, QVector3D b, QVector3D c, const std::string& color) {
        const QVector3D tint = Linear(color), normal = QVector3D::crossProduct(b - a, c - a).normalized();
        triangles.push_back({Corner{a, normal, tint}, Corner{b, normal, tint}, Corner{c, normal, tint}});
        triangles.push_back(
            {Corner{a, normal, tint}, Corner{c, normal, tint}, Corner{a + c - b, normal, tint}});
    };
    const float half = float(size) / 2, depth = 0.7f;
    for (int x = 0; x < size; ++x)
        for (int z = 0; z < size; ++z) {
            const QVector3D corner(float(x) - half, 0, float(z) - half);
            face(corner, corner + QVector3D(0, 0, 1), corner + QVector3D(1, 0, 1),
                 grass[size_t(x / 2 + z / 2) % 2]);
        }
    face({-half, -depth, -half}, {-half, 0, -half}, {half, 0, -half}, "#a8693f");
    face({-half, -depth, half}, {-half, 0, half}, {-half, 0, -half}, "#a8693f");
}

// Looks along a direction without perspective.
class View {
public:
    View(QVector3D forward, const Triangles& triangles, int width, int height, float units, float raised = 0)
        : _forward(forward) {
        _right = QVector3D::crossProduct({0, 1, 0}, forward).normalized();
        _up = QVector3D::crossProduct(forward, _right);
        QVector3D low(1e9f, 1e9f, 1e9f), high = -low;
        for (const auto& triangle : triangles)
            for (const Corner& corner : triangle) {
                const QVector3D seen = Along(corner.Position);
                for (int i = 0; i < 3; ++i) {
                    low[i] = std::min(low[i], seen[i]);
                    high[i] = std::max(high[i], seen[i]);
                }
            }
        _middle = units > 0 ? QVector3D() : (low + high) / 2;
        _scale = units > 0 ? float(width) / units
                           : 0.94f * std::min(float(width) / (high.x() - low.x()),
                                              float(height) / (high.y() - low.y()));
        _center = {float(width) / 2, float(height) / 2 - raised * _scale, 0};
    }

    // Pixels to the right and down, and the distance.
    QVector3D See(const QVector3D& point) const {
        const QVector3D seen = (Along(point) - _middle) * _scale;
        return {_center.x() + seen.x(), _center.y() - seen.y(), seen.z()};
    }
    // Where the ray through a pixel meets the ground.
    QVector3D GroundAt(float x, float y) const {
        const QVector3D start = _right * ((x - _center.x()) / _scale + _middle.x()) +
                                _up * ((_center.y() - y) / _scale + _middle.y());
        return start - _forward * (start.y() / _forward.y());
    }

private:
    QVector3D Along(const QVector3D& point) const {
        return {QVector3D::dotProduct(point, _right), QVector3D::dotProduct(point, _up),
                QVector3D::dotProduct(point, _forward)};
    }

    QVector3D _forward, _right, _up, _middle, _center;
    float _scale;
};

// Calls visit(x, y, depth, u, v) for each pixel of a triangle; u and v are the shares of its last two
// corners.
template <class Visit> void Fill(const QVector3D (&c)[3], int width, int height, const Visit& visit) {
    const float area =
        (c[1].x() - c[0].x()) * (c[2].y() - c[0].y()) - (c[2].x() - c[0].x()) * (c[1].y() - c[0].y());
    if (std::abs(area) < 1e-6f) return;
    const auto [left, right] = std::minmax({c[0].x(), c[1].x(), c[2].x()});
    const auto [top, bottom] = std::minmax({c[0].y(), c[1].y(), c[2].y()});
    for (int y = std::max(0, int(top)); y <= std::min(height - 1, int(bottom)); ++y)
        for (int x = std::max(0, int(left)); x <= std::min(width - 1, int(right)); ++x) {
            const float px = float(x) + 0.5f - c[0].x(), py = float(y) + 0.5f - c[0].y();
            const float u = (px * (c[2].y() - c[0].y()) - (c[2].x() - c[0].x()) * py) / area;
            const float v = ((c[1].x() - c[0].x()) * py - px * (c[1].y() - c[0].y())) / area;
            if (u >= 0 && v >= 0 && u + v <= 1)
                visit(x, y, c[0].z() + u * (c[1].z() - c[0].z()) + v * (c[2].z() - c[0].z()), u, v);
        }
}

QVector3D toSun(-0.532f, 0.809f, 0.25f); // from the left of the picture, if the scene names none

// What a picture without an island has to show: the models above the ground, and their shadows on it.
Triangles Visible(const Triangles& triangles) {
    Triangles visible = triangles;
    for (const auto& triangle : triangles) {
        auto shadow = triangle;
        for (Corner& corner : shadow) corner.Position -= toSun * (corner.Position.y() / toSun.y());
        visible.push_back(shadow);
    }
    for (auto& triangle : visible)
        for (Corner& corner : triangle) corner.Position.setY(std::max(0.f, corner.Position.y()));
    return visible;
}

class Shadows {
public:
    explicit Shadows(const Triangles& triangles)
        : _view(-toSun, triangles, shadowSize, shadowSize, 0),
          _depths(size_t(shadowSize) * shadowSize, 1e9f) {
        for (const auto& triangle : triangles) {
            const QVector3D corners[] = {_view.See(triangle[0].Position), _view.See(triangle[1].Position),
                                         _view.See(triangle[2].Position)};
            Fill(corners, shadowSize, shadowSize, [this](int x, int y, float depth, float, float) {
                float& nearest = _depths[size_t(y) * shadowSize + size_t(x)];
                nearest = std::min(nearest, depth);
            });
        }
    }
    bool Cover(const QVector3D& point) const {
        const QVector3D seen = _view.See(point + toSun * 0.03f);
        const int x = int(seen.x()), y = int(seen.y());
        return x >= 0 && y >= 0 && x < shadowSize && y < shadowSize &&
               _depths[size_t(y) * shadowSize + size_t(x)] < seen.z();
    }

private:
    View _view;
    std::vector<float> _depths;
};

QImage Draw(const Triangles& triangles, const Json& scene) {
    const int width = scene.value("width", 256) * samples, height = scene.value("height", 256) * samples;
    const float down = scene.value("down", 40.f) * 3.14159265f / 180;
    const QVector3D forward = QVector3D(1, -std::sqrt(2.f) * std::tan(down), 1).normalized();
    const bool hasShadow = scene.value("shadow", true); // on a clear ground
    const View view(forward, hasShadow ? Visible(triangles) : triangles, width, height,
                    scene.value("cells", 0.f), scene.value("raised", 0.f));
    const Shadows shadows(triangles);
    const QVector3D light = Linear(scene.value("light", "#ffffff"));
    const QVector3D sun = light * QVector3D(0.9f, 0.79f, 0.64f), air = light * QVector3D(0.38f, 0.32f, 0.33f);
    const bool hasSky = scene.contains("sky");
    const QVector3D sky = Linear(scene.value("sky", "#000000"));

    struct Sample {
        float Depth = 1e9f;
        QVector3D Light;
    };
    std::vector<Sample> picture(size_t(width) * size_t(height));
    for (const auto& triangle : triangles) {
        const QVector3D corners[] = {view.See(triangle[0].Position), view.See(triangle[1].Position),
                                     view.See(triangle[2].Position)};
        Fill(corners, width, height, [&](int x, int y, float depth, float u, float v) {
            Sample& sample = picture[size_t(y) * size_t(width) + size_t(x)];
            const auto blend = [&](QVector3D Corner::*part) {
                return triangle[0].*part * (1 - u - v) + triangle[1].*part * u + triangle[2].*part * v;
            };
            const QVector3D position = blend(&Corner::Position);
            // Without an island, what is below the ground stays hidden.
            if (depth >= sample.Depth || (!hasSky && position.y() < -0.01f)) return;
            const float facing =
                std::max(0.f, QVector3D::dotProduct(blend(&Corner::Normal).normalized(), toSun));
            const bool lit = facing > 0 && !shadows.Cover(position);
            sample = {depth, blend(&Corner::Tint) * (air + sun * (lit ? facing : facing * 0.35f))};
        });
    }

    QImage image(width / samples, height / samples, QImage::Format_ARGB32);
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x) {
            QVector3D sum;
            float cover = 0;
            for (int i = 0; i < samples * samples; ++i) {
                const int sx = x * samples + i % samples, sy = y * samples + i / samples;
                const Sample& sample = picture[size_t(sy) * size_t(width) + size_t(sx)];
                if (sample.Depth < 1e9f || hasSky) {
                    sum += sample.Depth < 1e9f ? sample.Light : sky;
                    cover += 1;
                } else if (hasShadow && shadows.Cover(view.GroundAt(float(sx) + 0.5f, float(sy) + 0.5f))) {
                    cover += 0.25f;
                }
            }
            const auto encode = [cover](float value) {
                return int(255 * std::pow(std::clamp(value / std::max(cover, 0.01f), 0.f, 1.f), 1 / 2.2f) +
                           0.5f);
            };
            image.setPixel(x, y,
                           qRgba(encode(sum.x()), encode(sum.y()), encode(sum.z()),
                                 int(255 * cover / (samples * samples) + 0.5f)));
        }
    return hasSky ? image.convertToFormat(QImage::Format_RGB32) : image;
}

QMatrix4x4 Posed(const ModelClip& clip, const std::string& node, float time, const float (&pivot)[3]) {
    const ModelClip::Movement* movement = clip.Movements.Find(node);
    const ModelClip::Pose pose = movement ? movement->At(time) : ModelClip::Pose();
    QMatrix4x4 place;
    place.translate(pivot[0] + pose.Move[0], pivot[1] + pose.Move[1], pivot[2] + pose.Move[2]);
    place.rotate(QQuaternion::fromEulerAngles(pose.Turn[0], pose.Turn[1], pose.Turn[2]));
    place.scale(pose.Size[0], pose.Size[1], pose.Size[2]);
    return place;
}

// A name may begin with "!" for not.
bool Holds(const std::string& flag, const std::vector<std::string>& flags) {
    const bool isNegated = flag.starts_with('!');
    return flag.empty() || std::ranges::count(flags, flag.substr(isNegated)) != isNegated;
}

// Large on a card, one sees the corners that eyes and beards have in the game.
ModelRecipe Rounded(ModelRecipe recipe) {
    for (ModelPart& part : recipe.Parts)
        if (part.Form == ModelPart::Shape::Ball || part.Form == ModelPart::Shape::Dome)
            part.Sides = std::max(part.Sides, 24);
    return recipe;
}

void AppendModel(Triangles& triangles, const ModelLibrary& library, const Json& model,
                 const std::string& skin, const QMatrix4x4& place) {
    const std::string name = model.at("name");
    const int level = model.value("level", 1);
    const ModelRecipe* recipe = library.Find(name);
    const Palette palette = library.ColorsOf(skin);
    if (recipe && model.value("round", false))
        return Append(triangles, Rounded(*recipe).Build(level, palette), place);
    const ModelClip* clip = recipe ? recipe->Clips.Find(model.value("clip", "")) : nullptr;
    if (recipe && model.value("body", false)) // without what moves
        return Append(triangles, recipe->BuildNode("", level, palette), place);
    if (recipe && model.contains("flags")) {
        Append(triangles, recipe->BuildNode("", level, palette), place);
        for (const auto& [node, looks] : recipe->Nodes) {
            if (!Holds(looks.ShownWhen, model["flags"])) continue;
            QMatrix4x4 there = place;
            there.translate(looks.At[0], looks.At[1], looks.At[2]);
            Append(triangles, recipe->BuildNode(node, level, palette), there);
        }
        return;
    }
    if (!clip) return Append(triangles, library.Build(name, level, skin), place);
    const float time = model.value("time", 0.f);
    const QMatrix4x4 whole = place * Posed(*clip, ModelClip::Whole, time, {0, 0, 0});
    Append(triangles, recipe->BuildNode("", level, palette), whole);
    for (const auto& [node, looks] : recipe->Nodes)
        Append(triangles, recipe->BuildNode(node, level, palette),
               whole * Posed(*clip, node, time, looks.At));
}

Json AllLevelsOf(const std::string& name) {
    constexpr float apart = 3; // cells along the picture, which shows the ground from a corner
    Json models = Json::array();
    for (int level = 1; level <= 10; ++level) {
        const float place = (float(level) - 5.5f) * apart;
        models.push_back({{"name", name}, {"level", level}, {"x", place}, {"z", -place}});
    }
    return {{"width", 1800}, {"height", 240}, {"models", models}};
}

} // namespace

int main(int argc, char** argv) {
    if (argc < 4) {
        std::fprintf(stderr, "model_picture RECIPES... PICTURE SCENE\n");
        return 2;
    }
    try {
        ModelLibrary library;
        for (int i = 1; i < argc - 2; ++i) {
            std::ifstream file(argv[i]);
            library.Read(std::string(std::istreambuf_iterator<char>(file), {}));
        }

        Json scene = Json::parse(argv[argc - 1]);
        if (scene.contains("levels")) scene = AllLevelsOf(scene["levels"]);
        if (scene.contains("sun")) toSun = {scene["sun"][0], scene["sun"][1], scene["sun"][2]};
        toSun.normalize();
        Triangles triangles;
        if (scene.contains("island"))
            AppendIsland(triangles, scene["island"],
                         scene.value("grass", std::array<std::string, 2>{"#98d971", "#92d36b"}));
        for (const Json& model : scene.at("models")) {
            QMatrix4x4 place;
            place.translate(model.value("x", 0.f), model.value("y", 0.f), model.value("z", 0.f));
            place.rotate(model.value("turn", 0.f), 0, 1, 0);
            place.scale(model.value("size", 1.f));
            const std::string skin = model.value("skin", scene.value("skin", "Default"));
            AppendModel(triangles, library, model, skin, place);
        }
        if (Draw(triangles, scene).save(argv[argc - 2])) return 0;
        std::fprintf(stderr, "%s cannot be written\n", argv[argc - 2]);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
    }
    return 1;
}

#include "modules/base/battle/views/BattleMarks.h"

#include "engine/render/Camera.h"
#include "engine/render/InstanceRenderer.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/SceneObject.h"
#include "world/IModels.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float BeforeOthers = 20; // the camera knows no perspective: what is nearer looks the same
constexpr int mostShifts = 12;     // of a bar in a crowd

} // namespace

std::optional<Color> HealthColor(float health, float maxHealth) {
    const double share = health / maxHealth;
    if (!(share > 0 && share < 1)) return {};
    if (share >= 0.66) return Color{0.15f, 0.76f, 0.45f, 1};
    if (share >= 0.33) return Color{0.8f, 0.5f, 0.1f, 1};
    return Color{0.76f, 0.18f, 0.15f, 1};
}

BattleMarks::BattleMarks(SceneObject& ground, IModels& models, VisualSet& visuals)
    : _ground(ground), _models(models), _visuals(visuals), _object(ground.AddChild("BattleMarks")),
      _renderer(_object->Add<InstanceRenderer>(visuals)), _back(models.Get("HealthBarBack")),
      _fill(models.Get("HealthBarFill")) {}

BattleMarks::~BattleMarks() {
    if (_object) _object->Destroy();
}

void BattleMarks::Clear() {
    if (!_object) return; // the base has gone
    _renderer.Instances.clear();
    _bars.clear();
    const Camera* camera = _visuals.MainCamera();
    if (!camera) return;
    const QQuaternion view = _ground.Rotation().conjugated() * camera->Object().Rotation();
    _facing = view * QQuaternion::fromEulerAngles(0, 180, 0); // models look forward
    _toPlayer = view.rotatedVector({0, 0, -BeforeOthers});
}

void BattleMarks::AddHealthBar(const QVector3D& place, float width, float health, float maxHealth,
                               bool isSlim) {
    const std::optional<Color> color = HealthColor(health, maxHealth);
    if (!color) return;
    const float size = width / CellSize;
    const float height = (isSlim ? 0.5f : 1) * (0.6f + 0.4f * size); // long ones are not as much higher
    const QVector3D right = _facing.rotatedVector({1, 0, 0}), up = _facing.rotatedVector({0, 1, 0});
    Bar taken{QVector3D::dotProduct(place, right), QVector3D::dotProduct(place, up), width,
              0.24f * height * CellSize};
    const float wanted = taken.Y;
    const auto liesOn = [&taken](const Bar& other) {
        return std::abs(taken.X - other.X) < (taken.Width + other.Width) / 2 &&
               std::abs(taken.Y - other.Y) < (taken.Height + other.Height) / 2;
    };
    for (int i = 0; i < mostShifts; ++i) {
        const auto other = std::ranges::find_if(_bars, liesOn);
        if (other == _bars.end()) break;
        taken.Y = other->Y + (taken.Height + other->Height) / 2 + 0.01f;
    }
    _bars.push_back(taken);
    const Placement bar(place + up * (taken.Y - wanted) + _toPlayer, _facing);
    _renderer.Instances.push_back({_back, bar * Placement({}, {}, {size + 0.08f, height, 1}), {}});
    // It empties towards its left end, as the player sees it.
    const QVector3D left(width / 2, 0, 0.2f);
    _renderer.Instances.push_back(
        {_fill, bar * Placement(left, {}, {size * health / maxHealth, height, 1}), *color});
}

void BattleMarks::AddSign(const char* model, const QVector3D& place, float scale, const Color& tint,
                          bool facesPlayer) {
    const QVector3D size(scale, facesPlayer ? scale : 1, scale);
    _renderer.Instances.push_back(
        {_models.Get(model),
         facesPlayer ? Placement(place + _toPlayer, _facing, size) : Placement(place, {}, size), tint});
}

} // namespace Palvo

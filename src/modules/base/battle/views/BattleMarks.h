#pragma once

#include "core/Color.h"
#include "engine/models/Mesh.h"
#include "engine/scene/SceneRef.h"

#include <QQuaternion>
#include <QVector3D>

#include <memory>
#include <optional>
#include <vector>

namespace Palvo {

class IModels;
class InstanceRenderer;
class SceneObject;
class VisualSet;

// The colour of a health bar, which tells at a glance how much is left; none for a bar that is not shown: of
// whoever is whole or dead.
std::optional<Color> HealthColor(float health, float maxHealth);

// The health bars and the signs on the ground of a battle. They are drawn anew in each frame, so
// that nobody has to keep one: Clear begins it, then everybody adds theirs. Places are on the ground.
class BattleMarks final {
public:
    BattleMarks(SceneObject& ground, IModels& models, VisualSet& visuals);
    ~BattleMarks();

    void Clear();
    // One that would lie on another stands above it. Of many that say little, each is slim.
    void AddHealthBar(const QVector3D& place, float width, float health, float maxHealth,
                      bool isSlim = false);
    // A flat sign, a cell wide before it is scaled, or one that faces the player.
    void AddSign(const char* model, const QVector3D& place, float scale, const Color& tint,
                 bool facesPlayer = false);

private:
    SceneObject& _ground;
    IModels& _models;
    VisualSet& _visuals;
    SceneRef<SceneObject> _object;
    InstanceRenderer& _renderer;
    const std::shared_ptr<const Mesh> _back, _fill;
    QQuaternion _facing; // looks at the player, whatever way the ground is turned
    QVector3D _toPlayer; // so that nothing beside it hides it

    struct Bar {
        float X, Y, Width, Height; // as the player sees them
    };
    std::vector<Bar> _bars;
};

} // namespace Palvo

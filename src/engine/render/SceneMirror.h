#pragma once

#include "core/Owner.h"
#include "engine/models/Mesh.h"

#include <QObject>
#include <QQuaternion>
#include <QQuickItem>
#include <QVector3D>

#include <memory>
#include <unordered_map>

class QQmlComponent;

namespace Palvo {

class Frames;
class GameWindow;
class MeshGeometry;
class MeshRenderer;
class VisualSet;

// Shows the scene in a window: once a frame it writes what changed into the items that draw it. The scene
// knows nothing of it, and goes on without.
class SceneMirror final : private Owner {
public:
    // Light and shadows suit a scene whose things are a few units large: a larger one is shrunk to that.
    SceneMirror(Frames& frames, VisualSet& visuals, GameWindow& window, float shrink = 1);
    ~SceneMirror();

private:
    struct Shown {
        std::unique_ptr<QObject> Item;
        unsigned Revision = 0;
        unsigned Frame = 0;
        bool ShinesThrough = false;
        QVector3D Position, Scale;
        QQuaternion Rotation;
    };
    struct Geometry {
        std::weak_ptr<const Mesh> Source;
        std::unique_ptr<MeshGeometry> Mirrored;
    };
    void Update();
    void UpdateCamera();
    void UpdateItem(MeshRenderer& renderer, Shown& shown);
    MeshGeometry* GeometryOf(const std::shared_ptr<const Mesh>& mesh);
    void ForgetUnused();

    VisualSet& _visuals;
    std::unique_ptr<QQmlComponent> _itemClass;
    std::unordered_map<const Mesh*, Geometry> _geometries;
    std::unique_ptr<QQuickItem> _view;
    QObject* _world = nullptr;
    std::unordered_map<const MeshRenderer*, Shown> _shown;
    unsigned _frame = 0;
};

} // namespace Palvo

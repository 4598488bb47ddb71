#pragma once

#include "core/Owner.h"
#include "engine/models/Mesh.h"
#include "engine/render/Sight.h"

#include <QObject>
#include <QQuaternion>
#include <QQuickItem>
#include <QVector3D>

#include <map>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

class QQmlComponent;

namespace Palvo {

class Camera;
class Frames;
class GameWindow;
class InstanceRenderer;
class InstanceTable;
class MeshGeometry;
class MeshRenderer;
class VisualSet;

// Shows the world of the main camera in a window: once a frame it writes what changed into the items that
// draw it. The scene knows nothing of it, and goes on without.
class SceneMirror final : private Owner {
public:
    // Light and shadows suit a scene whose things are a few units large: a larger one is shrunk to that.
    SceneMirror(Frames& frames, VisualSet& visuals, GameWindow& window, float shrink = 1);
    ~SceneMirror();

    // That the last picture was made of.
    size_t CountTriangles() const;
    size_t CountMeshes() const; // each drawn in one go

private:
    // In what manner one mesh is drawn.
    struct Coat {
        bool IsTinted, IsClear, IsFaded, CastsShadow, ShinesThrough;
        auto operator<=>(const Coat&) const = default;
    };
    struct Shown {
        std::unique_ptr<QObject> Item; // as long as it is seen now and then
        Coat Worn{};                   // by the item
        unsigned Revision = 0;         // that the item shows
        unsigned LookedAt = 0;         // the revision of the last look, seen or not
        unsigned Frame = 0;
        bool IsSeen = false;
        bool IsSmall = false;
        unsigned SeenIn = 0;   // the last such frame
        bool HasMoved = false; // since the item was told
        QVector3D Position, Scale;
        QQuaternion Rotation;
        StandingBox Box;
        std::weak_ptr<const Mesh> Counted; // whose bounds are known
        MeshBounds Bounds;
        size_t Triangles = 0;
    };
    struct Geometry {
        std::weak_ptr<const Mesh> Source;
        std::unique_ptr<MeshGeometry> Mirrored;
    };
    struct Instances {
        std::unique_ptr<InstanceTable> Table;
        std::unique_ptr<QObject> Item; // goes before its table
        std::weak_ptr<const Mesh> Source;
        size_t Count = 0;
        unsigned SeenIn = 0; // the last such frame
    };
    enum Manner {
        CastingShadow,
        WithoutShadow,
        SeeThrough,
        Faded,
        Glowing,
        Standing,
        StandingSeeThrough,
        Manners
    };
    static Manner MannerOf(const InstanceRenderer& renderer, float alpha);
    // What draws the worlds of one kind: cameras name it. The renderer never forgets an item that it has
    // drawn, nor any coat that it wore, so each is used again and again for others with the same.
    struct View {
        std::unique_ptr<QQuickItem> Item;
        // The renderer may lose a geometry that two worlds share, or that nobody shows for a while: so each
        // belongs to one world.
        std::unordered_map<const Mesh*, Geometry> Geometries;
        QObject* World = nullptr;
        bool HasNearer = false; // a place before all that could hide something
        std::map<Coat, std::vector<std::unique_ptr<QObject>>> Idle;
        std::unordered_map<const Mesh*, Instances> Tables[Manners];
    };

    void Update();
    void UpdateCamera();
    void ShowView(const Camera* camera);
    static void LetGoOfShapes(View& view);
    void UpdateInstances(const Sight& sight, bool isSameView);
    bool IsFree(const Instances& instances) const; // for another mesh
    Instances& InstancesOf(const std::shared_ptr<const Mesh>& mesh, Manner manner);
    Instances MakeTable(Manner manner);
    void UpdateItem(MeshRenderer& renderer, Shown& shown, const Sight& sight);
    Coat CoatOf(const MeshRenderer& renderer) const;
    std::unique_ptr<QObject> TakeItem(const Coat& coat);
    void PutAside(Shown& shown);
    MeshGeometry* GeometryOf(const std::shared_ptr<const Mesh>& mesh);
    void ForgetUnused();

    VisualSet& _visuals;
    GameWindow& _window;
    const float _shrink;
    // One pixel that nobody sees, for the other worlds: their pictures take more memory than all that is in
    // them, and a hidden item keeps its own.
    std::unique_ptr<QQuickItem> _corner;
    std::unique_ptr<QQmlComponent> _itemClass;
    std::map<std::string, View> _views;
    View* _view = nullptr; // the one that is to be seen
    std::unordered_map<const MeshRenderer*, Shown> _shown;
    std::unique_ptr<QQmlComponent> _instancesClass;
    Sight _sight; // of the last frame
    unsigned _instancesRevision = 0;
    unsigned _frame = 0;
};

} // namespace Palvo

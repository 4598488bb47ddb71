#include "engine/render/SceneMirror.h"

#include "core/Errors.h"
#include "core/Frames.h"
#include "engine/GameWindow.h"
#include "engine/models/MeshGeometry.h"
#include "engine/render/Camera.h"
#include "engine/render/InstanceRenderer.h"
#include "engine/render/InstanceTable.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/SceneObject.h"
#include "engine/views/ViewEngine.h"

#include <QColor>
#include <QQmlComponent>
#include <QQmlContext>
#include <QQmlEngine>
#include <QQuickWindow>

#include <algorithm>
#include <iterator>

namespace Palvo {
namespace {

constexpr unsigned soonSeenAgain = 30; // frames: the view turns to and fro

// The scene is left-handed, the renderer right-handed.
QVector3D Mirrored(const QVector3D& p) { return {p.x(), p.y(), -p.z()}; }
QQuaternion Mirrored(const QQuaternion& q) { return {q.scalar(), -q.x(), -q.y(), q.z()}; }

// How far a thing throws its shadow. The sun never stands so low that it is longer.
float ReachOfShadow(const StandingBox& box) {
    float top = box.Middle.y();
    for (const QVector3D& arm : box.Arms) top += std::abs(arm.y());
    return std::max(1.5f * top, 0.f);
}

// Whether nobody sees how round it is, nor, as it stands upright, what is below.
bool IsSmall(const StandingBox& box, float scale, const Camera& camera) {
    constexpr float mostPixels = 9; // of a unit
    constexpr float leastUpright = 0.98f;
    const float pixels = scale * float(camera.PixelSize().height()) / (2 * camera.HalfHeightAt(box.Middle));
    const QVector3D& up = box.Arms[1];
    return pixels < mostPixels && up.y() >= leastUpright * up.length();
}

const std::shared_ptr<const Mesh>& AsSeen(const std::shared_ptr<const Mesh>& mesh, bool isSmall) {
    return isSmall && mesh && mesh->WhenSmall ? mesh->WhenSmall : mesh;
}

bool IsDrawnWithOthers(const MeshRenderer& renderer) {
    return renderer.IsOneOfMany() && renderer.ShownMesh() && renderer.Tint() == Color() &&
           renderer.Opacity() == 1 && renderer.Glow() == Color::Black() &&
           renderer.Object().Layer() != SceneLayer::AboveGround;
}

std::unique_ptr<QObject> Make(QQmlComponent& itemClass, const QVariantMap& properties, QQmlContext* context) {
    if (!itemClass.isReady()) throw Error(itemClass.errorString().toStdString());
    return std::unique_ptr<QObject>(itemClass.createWithInitialProperties(properties, context));
}

} // namespace

SceneMirror::SceneMirror(Frames& frames, VisualSet& visuals, GameWindow& window, float shrink)
    : _visuals(visuals), _window(window), _shrink(shrink),
      _corner(std::make_unique<QQuickItem>(window.Window().contentItem())),
      _itemClass(std::make_unique<QQmlComponent>(&window.Engine(), QUrl("qrc:/Game/MeshItem.qml"))),
      _instancesClass(
          std::make_unique<QQmlComponent>(&window.Engine(), QUrl("qrc:/Game/InstancesItem.qml"))) {
    _corner->setPosition({-1, -1});
    _corner->setSize({1, 1});
    _corner->setClip(true); // some worlds hold pictures of a fixed size, such as stars
    frames.Tick(
        this, [this] { Update(); }, Frames::Late + 100);
}

SceneMirror::~SceneMirror() {
    EndOwned();
    _shown.clear();
    for (auto& [name, view] : _views) {
        view.Idle.clear();
        for (auto& tables : view.Tables) tables.clear();
    }
}

size_t SceneMirror::CountTriangles() const {
    size_t triangles = 0;
    for (const auto& [renderer, shown] : _shown)
        if (shown.IsSeen) triangles += shown.Triangles;
    if (_view)
        for (const auto& tables : _view->Tables)
            for (const auto& [key, shown] : tables)
                if (const auto mesh = shown.Source.lock())
                    triangles += mesh->TriangleCount() * shown.Table->Count();
    return triangles;
}

size_t SceneMirror::CountMeshes() const {
    size_t meshes = 0;
    for (const auto& [renderer, shown] : _shown) meshes += shown.IsSeen && shown.Triangles > 0;
    if (_view)
        for (const auto& tables : _view->Tables)
            for (const auto& [key, shown] : tables) meshes += shown.Table->Count() > 0;
    return meshes;
}

void SceneMirror::Update() {
    ++_frame;
    UpdateCamera();
    if (!_view) return;
    const Sight sight(*_visuals.MainCamera());
    const bool isSameView = std::exchange(_sight, sight) == sight;
    for (MeshRenderer* renderer : _visuals.Renderers()) {
        Shown& shown = _shown[renderer];
        shown.Frame = _frame;
        if (isSameView && renderer->StandsStill() && shown.LookedAt == renderer->Revision()) continue;
        UpdateItem(*renderer, shown, sight);
        shown.LookedAt = renderer->Revision();
    }
    if (_shown.size() != _visuals.Renderers().size()) ForgetUnused();
    UpdateInstances(sight, isSameView);
}

void SceneMirror::ShowView(const Camera* camera) {
    View* view = camera ? &_views[camera->View()] : nullptr;
    if (view == _view) return;
    for (auto& [renderer, shown] : _shown) PutAside(shown); // the items belong to the other world
    _shown.clear();
    QQuickItem* content = _window.Window().contentItem();
    if (_view) {
        _view->Item->setParentItem(_corner.get());
        LetGoOfShapes(*_view);
    }
    _view = view;
    if (!view) return;
    if (!view->Item) {
        QQmlEngine& engine = _window.Engine();
        QQmlComponent viewClass(&engine, QUrl(QString("qrc:/Game/%1.qml").arg(camera->View().c_str())));
        view->Item.reset(static_cast<QQuickItem*>(
            Make(viewClass, {{"parent", QVariant::fromValue(content)}}, engine.rootContext()).release()));
        view->Item->setZ(-100);
        view->Item->setAcceptedMouseButtons(Qt::NoButton); // the game finds out by itself what is touched
        view->Item->setProperty("shrink", _shrink);
        view->World = view->Item->property("world").value<QObject*>();
        view->HasNearer = view->World->property("nearer").isValid();
    }
    view->Item->setParentItem(content);
}

// Only tables keep theirs while nobody sees them.
void SceneMirror::LetGoOfShapes(View& view) {
    std::erase_if(view.Geometries, [&view](const auto& entry) {
        return std::none_of(std::begin(view.Tables), std::end(view.Tables),
                            [&entry](const auto& tables) { return tables.contains(entry.first); });
    });
}

void SceneMirror::UpdateCamera() {
    Camera* camera = _visuals.MainCamera();
    ShowView(camera);
    if (!camera) return;
    QQuickItem& view = *_view->Item;
    camera->SetPixelSize(view.size());
    const auto write = [&view](const char* name, const QVariant& value) {
        if (view.property(name) != value) view.setProperty(name, value);
    };
    const auto color = [](const Color& c) { return QColor::fromRgbF(c.R, c.G, c.B); };
    const WorldLook& look = camera->Look();
    write("sky", color(look.Sky));
    write("cameraPosition", Mirrored(camera->Object().Position()));
    write("cameraRotation", Mirrored(camera->Object().Rotation()));
    if (camera->FieldOfView() == 0) {
        write("pixelsPerUnit", 1 / double(camera->UnitsPerPixel()));
        return;
    }
    write("fieldOfView", camera->FieldOfView());
    write("reach", Camera::Reach);
    write("fog", color(look.Fog));
    write("fogDensity", look.FogDensity);
    write("light", color(look.Light));
    write("ambient", color(look.Ambient));
    write("hasShadowMap", look.HasShadowMap);
    write("lightRotation", Mirrored(QQuaternion::fromEulerAngles(look.LightAngles)));
}

// What is out of sight costs the renderer nothing, and has no geometry before it is first seen.
void SceneMirror::UpdateItem(MeshRenderer& renderer, Shown& shown, const Sight& sight) {
    const SceneObject& object = renderer.Object();
    const QVector3D position = object.Position(), scale = object.Scale();
    const QQuaternion rotation = object.Rotation();
    if (shown.Item && shown.Worn != CoatOf(renderer)) PutAside(shown);
    const bool hasMoved = position != shown.Position || rotation != shown.Rotation || scale != shown.Scale;
    const bool hasChanged = shown.Revision != renderer.Revision();
    if (const std::shared_ptr<const Mesh>& mesh = renderer.ShownMesh();
        hasChanged && shown.Counted.lock() != mesh) {
        shown.Counted = mesh;
        shown.Bounds = mesh ? mesh->Bounds() : MeshBounds();
    }
    if (hasMoved || hasChanged) shown.Box = StandingBox(shown.Bounds, position, rotation, scale);
    shown.HasMoved |= hasMoved;
    shown.Position = position;
    shown.Rotation = rotation;
    shown.Scale = scale;
    bool isSeen = sight.Sees(shown.Box, renderer.CastsShadow() ? ReachOfShadow(shown.Box) : 0);
    const bool isSmall = isSeen && IsSmall(shown.Box, scale.y(), *_visuals.MainCamera());
    const std::shared_ptr<const Mesh>& mesh = AsSeen(renderer.ShownMesh(), isSmall);
    if (isSeen && IsDrawnWithOthers(renderer)) {
        Instances& others = InstancesOf(mesh, renderer.CastsShadow() ? CastingShadow : WithoutShadow);
        others.Table->Add(Placement(position, rotation, scale), Color());
        ++others.Count;
        isSeen = false; // by itself
    }
    if (std::exchange(shown.IsSeen, isSeen) != isSeen && shown.Item)
        shown.Item->setProperty("visible", isSeen);
    if (!isSeen) {
        if (_frame - shown.SeenIn > soonSeenAgain) PutAside(shown);
        return;
    }
    shown.SeenIn = _frame;

    if (!shown.Item) shown.Item = TakeItem(shown.Worn = CoatOf(renderer));
    QObject& item = *shown.Item;
    if (std::exchange(shown.IsSmall, isSmall) != isSmall || hasChanged) {
        item.setProperty("geometry", QVariant::fromValue<QObject*>(GeometryOf(mesh)));
        shown.Triangles = mesh ? mesh->TriangleCount() : 0;
    }
    if (hasChanged && shown.Worn.IsTinted) {
        const Color &tint = renderer.Tint(), &glow = renderer.Glow();
        item.setProperty("tint", QColor::fromRgbF(tint.R, tint.G, tint.B, tint.A * renderer.Opacity()));
        item.setProperty("glow", QVector3D(glow.R, glow.G, glow.B));
    }
    if (std::exchange(shown.HasMoved, false) || !shown.Revision) {
        item.setProperty("position", Mirrored(position));
        item.setProperty("rotation", Mirrored(rotation));
        item.setProperty("scale", scale);
    }
    shown.Revision = renderer.Revision();
}

SceneMirror::Coat SceneMirror::CoatOf(const MeshRenderer& renderer) const {
    const Color& tint = renderer.Tint();
    const bool isClear = tint.A * renderer.Opacity() < 1;
    return {.IsTinted = isClear || tint != Color() || renderer.Glow() != Color::Black(),
            .IsClear = isClear,
            .IsFaded = renderer.Opacity() < 1,
            .CastsShadow = renderer.CastsShadow(),
            .ShinesThrough = _view->HasNearer && renderer.Object().Layer() == SceneLayer::AboveGround};
}

std::unique_ptr<QObject> SceneMirror::TakeItem(const Coat& coat) {
    auto& idle = _view->Idle[coat];
    if (idle.empty())
        return Make(*_itemClass,
                    {{"parent", QVariant::fromValue(_view->World)},
                     {"isTinted", coat.IsTinted},
                     {"isClear", coat.IsClear},
                     {"isFaded", coat.IsFaded},
                     {"castsShadows", coat.CastsShadow},
                     {"shinesThrough", coat.ShinesThrough}},
                    qmlContext(_view->World));
    std::unique_ptr<QObject> item = std::move(idle.back());
    idle.pop_back();
    item->setProperty("visible", true);
    return item;
}

// For another to be drawn with its item.
void SceneMirror::PutAside(Shown& shown) {
    if (!shown.Item) return;
    shown.Item->setProperty("visible", false);
    shown.Item->setProperty("geometry", QVariant::fromValue<QObject*>(nullptr));
    _view->Idle[shown.Worn].push_back(std::move(shown.Item));
    shown.Revision = 0;
}

SceneMirror::Manner SceneMirror::MannerOf(const InstanceRenderer& renderer, float alpha) {
    if (renderer.StandsStill) return alpha < 1 ? StandingSeeThrough : Standing;
    if (renderer.Glows) return Glowing;
    if (renderer.Tint.A < 1) return Faded;
    return alpha < 1 ? SeeThrough : renderer.CastsShadow ? CastingShadow : WithoutShadow;
}

void SceneMirror::UpdateInstances(const Sight& sight, bool isSameView) {
    const bool isSameSet =
        std::exchange(_instancesRevision, _visuals.InstancesRevision()) == _visuals.InstancesRevision();
    const bool isStandingKnown = isSameView && isSameSet;
    // Many follow one of their kind.
    Instances* shown = nullptr;
    const Mesh* shape = nullptr;
    Manner shownManner = Manners;
    for (const InstanceRenderer* renderer : _visuals.Instances()) {
        if (renderer->StandsStill && isStandingKnown) continue;
        const SceneObject& object = renderer->Object();
        const QVector3D position = object.Position(), scale = object.Scale();
        const QQuaternion rotation = object.Rotation();
        bool isSmall = false;
        if (renderer->Bounds) {
            const StandingBox box(*renderer->Bounds, position, rotation, scale);
            if (!sight.Sees(box, renderer->CastsShadow ? ReachOfShadow(box) : 0)) continue;
            isSmall = IsSmall(box, scale.y(), *_visuals.MainCamera());
        }
        const Placement place(position, rotation, scale);
        const Color& all = renderer->Tint;
        for (const InstanceRenderer::Instance& instance : renderer->Instances) {
            const Color& own = instance.Tint;
            const Color tint{own.R * all.R, own.G * all.G, own.B * all.B, own.A * all.A};
            if (!instance.Shape || tint.A <= 0) continue;
            const Manner manner = MannerOf(*renderer, tint.A);
            const auto& wanted = AsSeen(instance.Shape, isSmall);
            if (!shown || shape != wanted.get() || shownManner != manner)
                shown = &InstancesOf(wanted, manner);
            shape = wanted.get();
            shownManner = manner;
            shown->Table->Add(place * instance.Place, tint);
            ++shown->Count;
        }
    }
    for (size_t manner = 0; manner < (isStandingKnown ? Standing : Manners); ++manner) {
        for (auto& [mesh, shown] : _view->Tables[manner]) {
            shown.Table->Publish();
            shown.Item->setProperty("visible", shown.Count > 0);
            shown.Count = 0;
        }
    }
}

bool SceneMirror::IsFree(const Instances& instances) const {
    return instances.Source.expired() ||
           (instances.Table->Count() == 0 && _frame - instances.SeenIn > soonSeenAgain);
}

SceneMirror::Instances& SceneMirror::InstancesOf(const std::shared_ptr<const Mesh>& mesh, Manner manner) {
    auto& tables = _view->Tables[manner];
    auto place = tables.find(mesh.get());
    if (place == tables.end() || place->second.Source.expired()) {
        if (place == tables.end())
            place = std::ranges::find_if(tables, [this](const auto& entry) { return IsFree(entry.second); });
        if (place == tables.end()) {
            place = tables.emplace(mesh.get(), MakeTable(manner)).first;
        } else {
            auto table = tables.extract(place);
            table.key() = mesh.get();
            place = tables.insert(std::move(table)).position;
        }
        place->second.Source = mesh;
        place->second.Item->setProperty("geometry", QVariant::fromValue<QObject*>(GeometryOf(mesh)));
    }
    place->second.SeenIn = _frame;
    return place->second;
}

SceneMirror::Instances SceneMirror::MakeTable(Manner manner) {
    const bool isClear =
        manner == SeeThrough || manner == StandingSeeThrough || manner == Faded || manner == Glowing;
    auto table = std::make_unique<InstanceTable>();
    table->setHasTransparency(isClear);
    auto item = Make(*_instancesClass,
                     {{"parent", QVariant::fromValue(_view->World)},
                      {"isClear", isClear},
                      {"isFaded", manner == Faded},
                      {"isGlowing", manner == Glowing},
                      {"castsShadows", manner == CastingShadow},
                      {"instancing", QVariant::fromValue<QObject*>(table.get())}},
                     qmlContext(_view->World));
    return {std::move(table), std::move(item), {}};
}

MeshGeometry* SceneMirror::GeometryOf(const std::shared_ptr<const Mesh>& mesh) {
    if (!mesh) return nullptr;
    Geometry& geometry = _view->Geometries[mesh.get()];
    // Another mesh may have had this address before.
    if (geometry.Source.expired())
        geometry = {mesh, std::make_unique<MeshGeometry>(*mesh, qobject_cast<QQuick3DObject*>(_view->World))};
    return geometry.Mirrored.get();
}

void SceneMirror::ForgetUnused() {
    for (auto shown = _shown.begin(); shown != _shown.end();) {
        if (shown->second.Frame == _frame) {
            ++shown;
            continue;
        }
        PutAside(shown->second);
        shown = _shown.erase(shown);
    }
    for (auto& [name, view] : _views)
        std::erase_if(view.Geometries, [](const auto& entry) { return entry.second.Source.expired(); });
}

} // namespace Palvo

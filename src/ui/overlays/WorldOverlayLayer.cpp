#include "ui/overlays/WorldOverlayLayer.h"

#include "core/Frames.h"
#include "engine/GameWindow.h"
#include "engine/render/Camera.h"
#include "engine/render/VisualSet.h"
#include "engine/scene/SceneObject.h"
#include "engine/views/ViewEngine.h"
#include "engine/views/Views.h"
#include "ui/overlays/WorldOverlays.h"

#include <QQmlContext>
#include <QQuickWindow>

#include <algorithm>

namespace Palvo {
namespace {

// Half the height of the world on the screen at which overlays have their own size. They grow and shrink with
// the world, but stay readable; with perspective, what is far away may be smaller.
constexpr float naturalSize = 65, naturalSizeInPerspective = 40;
constexpr float smallest = 0.75f, smallestInPerspective = 0.5f, largest = 1.3f;

constexpr int newInAFrame = 4; // a base has many when it opens

constexpr QPointF nowhere(-10000, -10000);

} // namespace

WorldOverlayLayer::WorldOverlayLayer(Frames& frames, VisualSet& visuals, WorldOverlays& overlays,
                                     GameWindow& window)
    : _visuals(visuals), _overlays(overlays), _views(new Views(window.Window().contentItem())) {
    QQmlEngine::setContextForObject(_views, window.Engine().rootContext());
    _views->setZ(-0.5); // behind all pages: a finger on them can drag the world
    // After the window has told the camera its size.
    frames.Tick(
        this, [this] { Update(); }, Frames::Late + 110);
}

WorldOverlayLayer::~WorldOverlayLayer() { delete _views; }

void WorldOverlayLayer::Update() {
    if (!_views) return;
    if (_revision != _overlays.Revision() || !_isComplete) {
        _revision = _overlays.Revision();
        _isComplete = true;
        int left = newInAFrame;
        QList<ViewModel*> shown;
        for (const WorldOverlays::Overlay& overlay : _overlays.Shown()) {
            if (_shown.contains(overlay.ViewModel) || left-- > 0)
                shown << overlay.ViewModel;
            else
                _isComplete = false;
        }
        _shown = shown;
        _views->Show(shown);
    }
    const Camera* camera = _visuals.MainCamera();
    _views->setVisible(camera != nullptr);
    if (camera && !_overlays.Shown().empty()) Place(*camera);
}

void WorldOverlayLayer::Place(const Camera& camera) {
    const QSizeF window = _views->window()->size();
    const QSizeF pixels = camera.PixelSize();
    const bool isInPerspective = camera.FieldOfView() > 0;
    for (const WorldOverlays::Overlay& overlay : _overlays.Shown()) {
        QQuickItem* view = _views->ViewOf(*overlay.ViewModel);
        if (!view || !overlay.Anchor) continue;
        const QVector3D anchor = overlay.Anchor->Position();
        const float halfHeight = camera.HalfHeightAt(anchor);
        if (halfHeight <= 0) {
            view->setPosition(nowhere);
            continue;
        }
        const Vector2 point = camera.WorldToScreenPoint(anchor);
        const QPointF place(double(point.X) * window.width() / pixels.width(),
                            (1 - double(point.Y) / pixels.height()) * window.height());
        if (place != view->position()) {
            view->setPosition(place);
            view->setZ(place.y()); // what is nearer covers what is behind it
        }
        const double scale = isInPerspective ? std::clamp(naturalSizeInPerspective / halfHeight,
                                                          smallestInPerspective, largest)
                                             : std::clamp(naturalSize / halfHeight, smallest, largest);
        if (view->scale() != scale) view->setScale(scale);
    }
}

} // namespace Palvo

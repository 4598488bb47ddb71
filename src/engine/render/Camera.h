#pragma once

#include "core/Color.h"
#include "core/Vector2.h"
#include "engine/scene/Component.h"

#include <QSizeF>
#include <QVector3D>

#include <string>

namespace Palvo {

class VisualSet;

struct Ray {
    QVector3D Origin;
    QVector3D Direction; // of length 1

    QVector3D At(float distance) const { return Origin + Direction * distance; }
    QVector3D AtHeight(float y) const { return At((y - Origin.y()) / Direction.y()); }
};

// What a world looks like apart from its objects. Its view draws what it can of that.
struct WorldLook {
    Color Sky{0.561f, 0.827f, 0.918f};
    Color Fog{0.561f, 0.827f, 0.918f};
    float FogDensity = 0; // the further away, the more fog: 1 - e^-(density * distance)^3
    Color Light;
    QVector3D LightAngles; // degrees around x, y and z: where the light goes
    Color Ambient;
    bool HasShadowMap = false; // where flat patches on the ground do not do

    bool operator==(const WorldLook&) const = default;
};

// Looks along its object's forward, without perspective until it is given a field of view. Points of the
// screen are pixels from its lower left.
//
// Each module of the game has a camera of its own. The one that was enabled last shows its world, in the way
// of its view.
class Camera final : public Component {
public:
    explicit Camera(VisualSet& visuals);

    // Half the height of what it sees.
    float OrthographicSize() const { return _orthographicSize; }
    void SetOrthographicSize(float size) { _orthographicSize = size; }

    // With perspective: the degrees between the lower and the upper edge.
    float FieldOfView() const { return _fieldOfView; }
    void SetFieldOfView(float degrees) { _fieldOfView = degrees; }

    const WorldLook& Look() const { return _look; }
    void SetLook(const WorldLook& look) { _look = look; }
    void SetSky(const Color& sky) { _look.Sky = sky; }
    // The QML file that draws the world: camera, lights and materials.
    const std::string& View() const { return _view; }
    void SetView(std::string view) { _view = std::move(view); }

    const QSizeF& PixelSize() const { return _pixelSize; }
    void SetPixelSize(const QSizeF& size) { _pixelSize = size; } // the window tells it
    // With perspective, nothing is drawn that lies further away.
    static constexpr float Reach = 700;
    // With perspective, at a distance of 1.
    float UnitsPerPixel() const;

    Ray ScreenPointToRay(const Vector2& point) const;
    Vector2 WorldToScreenPoint(const QVector3D& point) const;
    // Half the height of what it sees at the distance of a point; not above 0 if the point lies behind it.
    float HalfHeightAt(const QVector3D& point) const;
    // Where the ray of a screen point meets the plane of a height.
    QVector3D ScreenPointToGround(const Vector2& point, float height = 0) const;
    // Whether a mesh of the object, or of what is below it, stands in the picture, perhaps behind others.
    bool Sees(const SceneObject& object) const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    VisualSet& _visuals;
    float _orthographicSize = 10;
    float _fieldOfView = 0;
    WorldLook _look;
    std::string _view = "SceneView";
    QSizeF _pixelSize{540, 960};
};

} // namespace Palvo

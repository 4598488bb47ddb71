#pragma once

#include "core/Vector2.h"
#include "engine/scene/Component.h"

#include <QSizeF>
#include <QVector3D>

namespace Palvo {

class VisualSet;

struct Ray {
    QVector3D Origin;
    QVector3D Direction; // of length 1

    QVector3D At(float distance) const { return Origin + Direction * distance; }
};

// An orthographic camera: it looks along its object's forward. Points of the screen are pixels from its lower
// left.
class Camera final : public Component {
public:
    explicit Camera(VisualSet& visuals);

    // Half the height of what it sees.
    float OrthographicSize() const { return _orthographicSize; }
    void SetOrthographicSize(float size) { _orthographicSize = size; }

    const QSizeF& PixelSize() const { return _pixelSize; }
    void SetPixelSize(const QSizeF& size) { _pixelSize = size; } // the window tells it
    float UnitsPerPixel() const { return 2 * _orthographicSize / float(_pixelSize.height()); }

    Ray ScreenPointToRay(const Vector2& point) const;
    Vector2 WorldToScreenPoint(const QVector3D& point) const;
    // Where the ray of a screen point meets the plane of a height.
    QVector3D ScreenPointToGround(const Vector2& point, float height = 0) const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    VisualSet& _visuals;
    float _orthographicSize = 10;
    QSizeF _pixelSize{540, 960};
};

} // namespace Palvo

#pragma once

#include "core/Vector2.h"
#include "engine/render/Sight.h"

#include <QVector3D>

#include <memory>
#include <unordered_set>
#include <vector>

namespace Palvo {

class Camera;

// Parcels from which the player chooses.
class FreeLand {
public:
    // By the middles of the parcels.
    FreeLand(const std::vector<Vector2>& parcels, float parcelWidth);
    bool Includes(const Vector2& place) const;

private:
    Vector2 CellOf(const Vector2& place) const;

    const float _width;
    Vector2 _origin;
    std::unordered_set<Vector2> _cells;
};

// The lines on which a camera looks down at the player and those who go along, or at what it shows in their
// place. Nothing on the map may stand before them, nor before land that is to choose from.
class PlayerSight {
public:
    // Without people what the camera looks at counts.
    explicit PlayerSight(const Camera& camera, std::vector<QVector3D> people = {},
                         std::shared_ptr<const FreeLand> land = nullptr, float shareOfLand = 1,
                         bool isPortrait = false);
    // The one that the map's camera holds ready, or one for any other camera.
    static std::shared_ptr<const PlayerSight> Of(const Camera& camera);

    bool operator==(const PlayerSight&) const = default;
    // On the ground.
    float DistanceFromPlayer(const QVector3D& place) const;
    float DistanceFromEye(const QVector3D& place) const { return place.distanceToPoint(_eye); }
    // So far from the eye fewer corners do: who looks from a height looks at it all, who stands low at what
    // is near.
    float FarAway() const { return 150 + 1.2f * _eye.y(); }
    // Whether something that stands there is in the picture.
    bool Sees(const QVector3D& foot, float width, float height) const;
    // From 0 to 1: how little is to be seen of something upright, because it is in the way, and then so much
    // at most but for portraits, or stands before the camera itself. The arms lead from its middle to two of
    // its sides. What players look for themselves gives way to none of those who go along.
    float Fading(const QVector3D& foot, const Vector2& arm, const Vector2& otherArm, float height, float most,
                 bool givesWayToAll = true) const;
    // From 0 to 1: how far something that stands on land to choose from, such as a yard, has given way.
    float FadingOnLand(const QVector3D& foot, const Vector2& arm, const Vector2& otherArm) const;
    // As `Fading`, but of what can be tapped, so far to each side: it is still to be seen.
    float FadingOfTarget(const QVector3D& foot, float reach, float height) const {
        return Fading(foot, {reach, 0}, {0, reach}, height, 0.78f, false);
    }

private:
    bool HidesLand(const QVector3D& foot, const Vector2& arm, const Vector2& otherArm, float height) const;

    Palvo::Sight _picture;
    QVector3D _eye;
    std::vector<QVector3D> _people; // none if the camera does not look down
    std::shared_ptr<const FreeLand> _land;
    float _shareOfLand; // grows from 0 to 1 while what hides it gives way
    bool _isPortrait;
};

} // namespace Palvo

/*
 * Tells how far things on the map should fade so that they do not hide the people, the free land
 * or the view of a camera close by. The constructor settles whom to look at, and Fading then takes
 * the strongest of three reasons: nearness to the eye, land hidden behind, and a person behind.
 * FreeLand answers whether a place lies on one of the parcels. Footprints are given by a middle
 * and two arms, each reaching from there to a side.
 */
#include "modules/map/ground/PlayerSight.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "modules/map/camera/MapCamera.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float middleOfPlayer = 2.5f; // above the ground

float Rising(float from, float to, float value) {
    const float share = std::clamp((value - from) / (to - from), 0.f, 1.f);
    // Soft at both ends: from 8 to 12, a value of 9 gives about 0.16 and 10 gives 0.5.
    return share * share * (3 - 2 * share);
}

} // namespace

FreeLand::FreeLand(const std::vector<Vector2>& parcels, float parcelWidth) : _width(parcelWidth) {
    if (!parcels.empty()) _origin = parcels[0];
    for (const Vector2& parcel : parcels) _cells.insert(CellOf(parcel));
}

Vector2 FreeLand::CellOf(const Vector2& place) const {
    const Vector2 way = place - _origin;
    // Parcels lie on a grid around the middle of the first one. With a width of 10, a place 14 to
    // the side is 1.4 and falls into cell 1, which covers 5 to 15.
    return {std::round(way.X / _width), std::round(way.Y / _width)};
}

bool FreeLand::Includes(const Vector2& place) const { return _cells.contains(CellOf(place)); }

PlayerSight::PlayerSight(const Camera& camera, std::vector<QVector3D> people,
                         std::shared_ptr<const FreeLand> land, float shareOfLand, bool isPortrait)
    : _picture(camera), _eye(camera.Object().Position()), _shareOfLand(shareOfLand), _isPortrait(isPortrait) {
    const QVector3D forward = camera.Object().Forward();
    const bool looksDown = forward.y() < -0.15f;
    // Then people and land stay empty, and only nearness to the eye can fade anything.
    if (!looksDown && people.empty()) return;
    _people = std::move(people);
    _land = std::move(land);
    // With nobody given, the spot at height 0 in the middle of the picture stands in. Forward
    // surely points down here, so the division holds: from 20 up with a slope of -0.5 it is 40
    // steps ahead.
    if (_people.empty()) _people = {_eye - forward * (_eye.y() / forward.y())};
    for (QVector3D& place : _people) place.setY(place.y() + middleOfPlayer);
}

std::shared_ptr<const PlayerSight> PlayerSight::Of(const Camera& camera) {
    const auto* map = camera.Object().Find<MapCamera>();
    return map ? map->Sight() : std::make_shared<const PlayerSight>(camera);
}

float PlayerSight::DistanceFromPlayer(const QVector3D& place) const {
    return _people.empty() ? INFINITY : std::hypot(place.x() - _people[0].x(), place.z() - _people[0].z());
}

bool PlayerSight::Sees(const QVector3D& foot, float width, float height) const {
    const float reach = width / 2;
    return _picture.Sees(StandingBox({{-reach, 0, -reach}, {reach, height, reach}}, foot, {}, {1, 1, 1}));
}

float PlayerSight::Fading(const QVector3D& foot, const Vector2& arm, const Vector2& otherArm, float height,
                          float most, bool givesWayToAll) const {
    if (_isPortrait) most = 1;
    // How far a point is from it on the ground.
    const auto distance = [&](const QVector3D& point) {
        const Vector2 step{point.x() - foot.x(), point.z() - foot.z()};
        const auto beyond = [&step](const Vector2& side) {
            const float length = std::max(std::hypot(side.X, side.Y), 0.01f);
            // How far the point lies past the end of this arm, or 0 within it: an arm of 4 and a
            // step of 7 along it give 3. Adding both by hypot needs arms at right angles.
            return std::max(std::abs(step.X * side.X + step.Y * side.Y) / length - length, 0.f);
        };
        return std::hypot(beyond(arm), beyond(otherArm));
    };
    const float above = std::max(_eye.y() - foot.y() - height, 0.f);
    // Full within 8 units of the eye, gone from 12 on. This may exceed most, which limits the
    // other two reasons only.
    float fading = 1 - Rising(8, 12, std::hypot(distance(_eye), above));
    if (_land && HidesLand(foot, arm, otherArm, height)) fading = std::max(fading, most * _shareOfLand);
    if (fading >= most) return fading;
    float nearest = INFINITY;
    for (const QVector3D& person : _people) {
        // Whoever is above the top is not hidden, but the next person may be lower.
        if (height <= person.y()) continue;
        if (!givesWayToAll && &person != &_people[0]) break;
        // The line leaves it where it is higher than that.
        const QVector3D way = (_eye - person) * ((height - person.y()) / (_eye.y() - person.y()));
        // Five points from the person to where the line to the eye rises above the top. With the
        // eye at 42.5, the person at 2.5 and a top at 12.5, that is a quarter of the way.
        for (const float share : {0.f, 0.25f, 0.5f, 0.75f, 1.f})
            nearest = std::min(nearest, distance(person + way * share));
    }
    // Without anybody to hide, nearest is still infinite and adds nothing.
    return std::max(fading, most * (1 - Rising(0.5f, 2.5f, nearest)));
}

float PlayerSight::FadingOnLand(const QVector3D& foot, const Vector2& arm, const Vector2& otherArm) const {
    constexpr float shares[] = {-0.8f, -0.4f, 0, 0.4f, 0.8f}; // closer than the parcels of any yard
    if (!_land || _shareOfLand <= 0) return 0;
    for (const float share : shares)
        for (const float other : shares) {
            const Vector2 step = arm * share + otherArm * other;
            if (_land->Includes({foot.x() + step.X, foot.z() + step.Y})) return _shareOfLand;
        }
    return 0;
}

// Looks at the ground behind it, as far as its top hides that.
bool PlayerSight::HidesLand(const QVector3D& foot, const Vector2& arm, const Vector2& otherArm,
                            float height) const {
    constexpr float step = 3.5f, leastHidden = 3; // of a parcel
    const Vector2 way{foot.x() - _eye.x(), foot.z() - _eye.z()};
    const float distance = std::hypot(way.X, way.Y);
    // Right below the eye there is no direction to look in, and a top as high as the eye would
    // hide ground without end.
    if (distance < 1 || height >= _eye.y()) return false;
    const Vector2 away = way * (1 / distance);
    const float reach =
        std::abs(arm.X * away.X + arm.Y * away.Y) + std::abs(otherArm.X * away.X + otherArm.Y * away.Y);
    // Where the line from the eye over the top meets the ground. With the eye at 40, a top at 10
    // and 30 between them, that is 10 behind the middle; a reach of 4 makes it 14, and the looks
    // fall at 7 and 10.5.
    const float hidden = reach + height * distance / (_eye.y() - height);
    for (float at = reach + leastHidden; at < hidden; at += step)
        if (_land->Includes({foot.x() + away.X * at, foot.z() + away.Y * at})) return true;
    return false;
}

} // namespace Palvo

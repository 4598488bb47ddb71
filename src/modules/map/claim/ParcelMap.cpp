#include "modules/map/claim/ParcelMap.h"

#include "engine/render/Camera.h"
#include "engine/render/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "modules/map/camera/MapCamera.h"
#include "modules/map/camera/MapPointer.h"
#include "modules/map/ground/PlayerSight.h"
#include "modules/map/view/Footprints.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <tuple>

namespace Palvo {
namespace {

using Spawn = ParcelSpawningTypeEnum;

constexpr float parcelHeight = 0.25f; // above streets and water
constexpr float beamHeight = 7;
constexpr float touchHeight = 100; // taps reach parcels before what stands there
constexpr float farAway = 1000;    // so that it does not matter where exactly the avatar stands
constexpr size_t parcelsOfAPart = 100;
constexpr Color parcelTint{1, 1, 1, 0.95f};
constexpr Color parcelGlow{0.45f, 0.45f, 0.45f}; // they are to be seen at night as well

// Linear, as all colours of meshes.
constexpr Color parcelFree{0.09f, 0.55f, 0.12f};
constexpr Color parcelHotspot{0.03f, 0.3f, 0.95f};
constexpr Color parcelTaken{0.05f, 0.03f, 0.09f};
constexpr Color parcelChosen{1, 0.6f, 0.05f};

struct ParcelPainter {
    std::shared_ptr<Mesh> Shape = std::make_shared<Mesh>();

    uint32_t Corner(float x, float y, float z, const Color& color, float alpha) {
        Shape->Vertices.push_back({{x, y, z}, {0, 1, 0}, {color.R, color.G, color.B, alpha}});
        return uint32_t(Shape->Vertices.size() - 1);
    }
    // Clockwise as it is seen.
    void Face(uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
        Shape->Indices.insert(Shape->Indices.end(), {a, b, c, a, c, d});
    }
    // A square of which the edge, if it has any, is brighter than the middle.
    void Square(const Vector2& middle, float reach, float edge, const Color& color, float edgeAlpha,
                float alpha) {
        uint32_t corners[3][4];
        for (int ring = 0; ring < 3; ++ring) {
            const float r = ring == 0 ? reach : reach - edge;
            int i = 0;
            for (const auto& [x, z] : {std::pair(-r, -r), {-r, r}, {r, r}, {r, -r}})
                corners[ring][i++] =
                    Corner(middle.X + x, parcelHeight, middle.Y + z, color, ring == 2 ? alpha : edgeAlpha);
        }
        for (int i = 0; edge > 0 && i < 4; ++i)
            Face(corners[0][i], corners[0][(i + 1) % 4], corners[1][(i + 1) % 4], corners[1][i]);
        Face(corners[2][0], corners[2][1], corners[2][2], corners[2][3]);
    }
    // On land that can't be had. It ends softly where all parcels do.
    void Shade(const Vector2& middle, float width, const MeshBounds& all) {
        constexpr float softness = 3; // in parcels
        uint32_t corners[4];
        int i = 0;
        for (const auto& [east, north] :
             {std::pair(-0.5f, -0.5f), {-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}}) {
            const float x = middle.X + east * width, z = middle.Y + north * width;
            const float inside = std::min({x - all.Low[0], all.High[0] - x, z - all.Low[2], all.High[2] - z});
            const float strength = std::clamp(inside / (softness * width), 0.f, 1.f);
            corners[i++] = Corner(x, parcelHeight, z, parcelTaken, 0.16f * strength);
        }
        Face(corners[0], corners[1], corners[2], corners[3]);
    }
};

} // namespace

void ParcelMap::Prepare(MeshRenderer& renderer) {
    renderer.SetTint(parcelTint);
    renderer.SetGlow(parcelGlow);
    renderer.SetCastsShadow(false);
    renderer.Object().SetActive(false);
}

void ParcelMap::Draw(MeshRenderer& renderer, const std::shared_ptr<const Mesh>& mesh) {
    renderer.Object().SetActive(mesh != nullptr);
    renderer.SetMesh(mesh);
}

ParcelMap::ParcelMap(MapCamera& mapCamera, MapPointer& pointer, LandClaimParcelSelectedSignal& selectedSignal,
                     VisualSet& visuals)
    : _mapCamera(mapCamera), _pointer(pointer), _selectedSignal(selectedSignal), _visuals(visuals),
      _selection(Object().AddChild("Selection").Add<MeshRenderer>(nullptr, visuals)),
      _touchable(Object().Add<Collider>(MeshBounds())) {
    _touchable.IsFilled = true;
    Prepare(_selection);
}

void ParcelMap::Show(std::vector<LandClaimParcel> parcels, float parcelWidth) {
    std::set<std::tuple<float, float, int32_t>> shown;
    const auto placeOf = [](const LandClaimParcel& parcel) {
        return std::tuple(parcel.Tile.X, parcel.Tile.Y, parcel.Cell);
    };
    for (size_t i = 0; i < _shownCount; ++i) shown.insert(placeOf(_parcels[i]));
    const auto wasShown = [&](const LandClaimParcel& parcel) { return shown.contains(placeOf(parcel)); };
    // They appear around the player first.
    if (!parcels.empty()) {
        const Vector2 middle = (parcels.front().Position + parcels.back().Position) * 0.5f;
        std::ranges::stable_sort(parcels, {}, [&](const LandClaimParcel& parcel) {
            const Vector2 way = parcel.Position - middle;
            return way.X * way.X + way.Y * way.Y;
        });
    }
    const auto firstNew = std::stable_partition(parcels.begin(), parcels.end(), wasShown);
    _shownCount = size_t(firstNew - parcels.begin());
    _parcels = std::move(parcels);
    _width = parcelWidth;

    MeshBounds& bounds = _touchable.Bounds = {};
    if (!_parcels.empty()) {
        const auto [west, east] = std::minmax_element(
            _parcels.begin(), _parcels.end(), [](auto& a, auto& b) { return a.Position.X < b.Position.X; });
        const auto [south, north] = std::minmax_element(
            _parcels.begin(), _parcels.end(), [](auto& a, auto& b) { return a.Position.Y < b.Position.Y; });
        const float reach = _width / 2;
        bounds = {{west->Position.X - reach, 0, south->Position.Y - reach},
                  {east->Position.X + reach, touchHeight, north->Position.Y + reach}};
    }
    DrawParcels(0);
    std::vector<Vector2> free;
    for (const LandClaimParcel& parcel : _parcels)
        if (parcel.IsUsable) free.push_back(parcel.Position);
    _mapCamera.KeepInSight(free.empty() ? nullptr : std::make_shared<const FreeLand>(free, _width));

    // What was selected may have been taken since, or lie too far away now.
    if (!_selected) return;
    const auto same = std::find_if(_parcels.begin(), _parcels.end(), [this](const LandClaimParcel& parcel) {
        return parcel.IsSamePlace(*_selected);
    });
    if (same == _parcels.end())
        Select({});
    else if (*same != *_selected)
        Select(*same);
}

bool ParcelMap::TurnToFreeLand(const QVector3D& player) {
    const bool stepsBack = _mapCamera.StepBack();
    constexpr int directions = 24;
    constexpr float behind = -12, farthest = 60; // of what the player sees well
    const QVector3D forward = _mapCamera.Object().Forward();
    Vector2 best;
    float most = 0;
    for (int i = 0; i < directions; ++i) {
        const float angle = float(i) * 2 * 3.14159265f / directions;
        const Vector2 way{std::sin(angle), std::cos(angle)};
        float seen = 0;
        for (const LandClaimParcel& parcel : _parcels) {
            const Vector2 step = parcel.Position - Vector2{player.x(), player.z()};
            const float ahead = step.X * way.X + step.Y * way.Y, aside = step.X * way.Y - step.Y * way.X;
            if (parcel.IsUsable && ahead > behind && ahead < farthest && std::abs(aside) < 12 + 0.2f * ahead)
                seen += ahead > 0 ? 1 : 0.4f;
        }
        // Nobody likes to be turned around for a little more.
        seen *= 1 + 0.15f * (forward.x() * way.X + forward.z() * way.Y);
        if (seen <= most) continue;
        most = seen;
        best = way;
    }
    const float ahead = forward.x() * best.X + forward.z() * best.Y;
    if (most == 0 || ahead > 0.97f * std::hypot(forward.x(), forward.z())) return stepsBack;
    _mapCamera.GlideToFace(player + QVector3D(best.X, 0, best.Y) * farAway);
    return true;
}

void ParcelMap::TurnTo(const LandClaimParcel& parcel, const QVector3D& player) {
    // Whoever stands on the parcel steps aside for what is built there.
    const QVector3D place(parcel.Position.X, 0, parcel.Position.Y);
    const QVector3D way = place - Footprints::Beside(player, place, _width);
    const QVector3D aside = QVector3D(way.z(), 0, -way.x()).normalized() * _width / 2;
    _mapCamera.GlideToFace(player + (way + aside).normalized() * farAway);
}

void ParcelMap::Clear() {
    Select({});
    _isShaded = false;
    Show({}, _width);
}

void ParcelMap::Update() {
    if (IsComplete()) return;
    const size_t before = _shownCount;
    _shownCount = std::min(_parcels.size(), before + std::max(ParcelsPerFrame, _parcels.size() / 60));
    // The shade comes at once: while it grew, lines would cross the streets.
    const bool isComplete = IsComplete();
    DrawParcels(isComplete && !std::exchange(_isShaded, isComplete) ? 0 : before);
}

const LandClaimParcel* ParcelMap::At(float x, float z) const {
    for (const LandClaimParcel& parcel : _parcels)
        if (std::abs(parcel.Position.X - x) <= _width / 2 && std::abs(parcel.Position.Y - z) <= _width / 2)
            return &parcel;
    return nullptr;
}

bool ParcelMap::HasFreeParcels() const { return std::ranges::any_of(_parcels, &LandClaimParcel::IsUsable); }

std::vector<LandClaimParcel> ParcelMap::FreeParcels() const {
    const MeshBounds& all = _touchable.Bounds;
    const float x = (all.Low[0] + all.High[0]) / 2, z = (all.Low[2] + all.High[2]) / 2;
    std::vector<LandClaimParcel> free;
    std::copy_if(_parcels.begin(), _parcels.end(), std::back_inserter(free),
                 [](const LandClaimParcel& parcel) { return parcel.IsUsable; });
    std::stable_sort(free.begin(), free.end(), [&](const LandClaimParcel& a, const LandClaimParcel& b) {
        return std::hypot(a.Position.X - x, a.Position.Y - z) <
               std::hypot(b.Position.X - x, b.Position.Y - z);
    });
    return free;
}

void ParcelMap::OnClicked() {
    const QVector3D place = _pointer.Tap().AtHeight(parcelHeight);
    const LandClaimParcel* parcel = At(place.x(), place.z());
    if (parcel && !(_selected && parcel->IsSamePlace(*_selected))) Select(*parcel);
}

void ParcelMap::Select(const std::optional<LandClaimParcel>& parcel) {
    _selected = parcel;
    Draw(_selection, parcel ? DrawSelection() : nullptr);
    _selectedSignal.Fire(_selected ? &*_selected : nullptr);
}

void ParcelMap::DrawParcels(size_t from) {
    for (size_t part = from / parcelsOfAPart; part * parcelsOfAPart < _shownCount || part < _ground.size();
         ++part) {
        if (part == _ground.size())
            Prepare(
                *_ground.emplace_back(&Object().AddChild("Parcels").Add<MeshRenderer>(nullptr, _visuals)));
        const size_t first = part * parcelsOfAPart;
        Draw(*_ground[part], DrawPart(first, std::min(_shownCount, first + parcelsOfAPart)));
    }
}

std::shared_ptr<const Mesh> ParcelMap::DrawPart(size_t from, size_t to) const {
    if (from >= to) return nullptr;
    ParcelPainter painter;
    for (size_t i = from; i < to; ++i) {
        const LandClaimParcel& parcel = _parcels[i];
        if (!parcel.IsUsable) {
            if (_isShaded) painter.Shade(parcel.Position, _width, _touchable.Bounds);
        } else if (parcel.SpawnType == Spawn::DoubleRare)
            painter.Square(parcel.Position, _width * 0.48f, _width * 0.1f, parcelHotspot, 0.95f, 0.6f);
        else
            painter.Square(parcel.Position, _width * 0.48f, _width * 0.07f, parcelFree, 0.9f, 0.45f);
    }
    return painter.Shape;
}

// Four walls of light around the parcel.
std::shared_ptr<const Mesh> ParcelMap::DrawSelection() const {
    ParcelPainter painter;
    const Vector2 middle = _selected->Position;
    const Color& color = _selected->IsUsable ? parcelChosen : parcelTaken;
    painter.Square(middle, _width / 2, _width * 0.12f, color, 1, 0.7f);
    const float r = _width / 2;
    const std::pair<float, float> corners[] = {{-r, -r}, {-r, r}, {r, r}, {r, -r}};
    for (int i = 0; _selected->IsUsable && i < 4; ++i) {
        const auto [x, z] = corners[i];
        const auto [nextX, nextZ] = corners[(i + 1) % 4];
        const uint32_t a = painter.Corner(middle.X + x, parcelHeight, middle.Y + z, color, 0.75f);
        const uint32_t b = painter.Corner(middle.X + x, beamHeight, middle.Y + z, color, 0);
        const uint32_t c = painter.Corner(middle.X + nextX, beamHeight, middle.Y + nextZ, color, 0);
        const uint32_t d = painter.Corner(middle.X + nextX, parcelHeight, middle.Y + nextZ, color, 0.75f);
        painter.Face(a, b, c, d);
        painter.Face(d, c, b, a);
    }
    return painter.Shape;
}

} // namespace Palvo

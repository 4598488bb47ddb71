#include "modules/map/tiles/TileRenderController.h"

#include "core/Log.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "modules/map/ground/TileMesher.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/projection/GlobalMercator.h"
#include "modules/map/tiles/WorldMapTile.h"
#include "stores/base/IPlayableRadius.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr float farthestParcel = 90; // further away nobody would make out a parcel
constexpr float usualParcelReach = 57.57f;
constexpr float height = GroundHeight + 0.07f; // below streets and water
constexpr Color tint{1, 1, 0.85f, 0.2f};

float ParcelWidth() {
    return float(GlobalMercator::Resolution(ILocationService::Zoom) * GlobalMercator::TileSize /
                 WorldMapTile::ParcelsPerSide);
}

} // namespace

std::shared_ptr<const Mesh> TileRenderController::BuildParcelMask(float radius) {
    const auto mesh = std::make_shared<Mesh>();
    const float width = ParcelWidth(), reach = std::min(radius, farthestParcel);
    const int count = int(reach / width);
    for (int i = -count; i <= count; ++i)
        for (int j = -count; j <= count; ++j) {
            const float alpha = 1 - std::hypot(float(i), float(j)) * width / reach;
            if ((i + j) % 2 || alpha <= 0) continue;
            const auto first = uint32_t(mesh->Vertices.size());
            for (const auto& [x, z] : {std::pair(-0.5f, -0.5f), {-0.5f, 0.5f}, {0.5f, 0.5f}, {0.5f, -0.5f}})
                mesh->Vertices.push_back(
                    {{(float(i) + x) * width, height, (float(j) + z) * width}, {0, 1, 0}, {1, 1, 1, alpha}});
            for (const uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) mesh->Indices.push_back(first + corner);
        }
    return mesh;
}

TileRenderController::TileRenderController(ILocationService& locationService, IPlayableRadius& playableRadius,
                                           VisualSet& visuals)
    : _locationService(locationService), _playableRadius(playableRadius),
      _parcelMask(
          Object().AddChild("ParcelMask").Add<MeshRenderer>(BuildParcelMask(usualParcelReach), visuals)) {
    _parcelMask.SetTint(tint);
    _parcelMask.SetCastsShadow(false);
    locationService.OnLocationChanged.Subscribe(this, &TileRenderController::UpdateLocationVector);
    playableRadius.OnPlayableRadiusUpdated.Subscribe(this, &TileRenderController::UpdatePlayableRadius);
}

void TileRenderController::Start() {
    UpdateLocationVector(_locationService.PlayerCoordinates());
    UpdatePlayableRadius();
}

void TileRenderController::UpdateLocationVector(const GeoPoint& newCoords) {
    const QVector3D position = _locationService.ConvertCoordinateToVector(newCoords, 0);
    // Tiles begin where a parcel does, and so does the scene's origin. The board keeps its colours as it
    // moves.
    const float width = ParcelWidth();
    const float column = std::floor(position.x() / width), row = std::floor(position.z() / width);
    const float shift = std::fmod(std::abs(column + row), 2.f);
    _parcelMask.Object().SetLocalPosition({(column + 0.5f + shift) * width, 0, (row + 0.5f) * width});
}

void TileRenderController::UpdatePlayableRadius() {
    _playableRadius.GetPresentRadius().Then(
        this, [this](double radius) { _parcelMask.SetMesh(BuildParcelMask(float(radius))); },
        [](const std::exception& error) {
            Log::Exception(error, "TileRenderController.Start() - PlayerProfile.GetPlayableRadius() Failed");
        });
}

} // namespace Palvo

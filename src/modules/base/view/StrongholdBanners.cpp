#include "modules/base/view/StrongholdBanners.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "api/records/empire/EmpireEvents.h"
#include "core/Log.h"
#include "engine/models/ModelRecipe.h"
#include "engine/render/InstanceRenderer.h"
#include "engine/scene/SceneObject.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "world/IModels.h"
#include "world/Land.h"

#include <set>

namespace Palvo {
namespace {

// In the order of the flags' pictures, which repeat it.
constexpr const char* flagColors[] = {"#e5484d", "#3f9bd1", "#56b85a", "#f2b233", "#a35bd6",
                                      "#35a79c", "#b9783f", "#4a3d66", "#8c95a6", "#f2a33a"};

// Beside each end of a wall, on the side of the great hall.
std::vector<GridPosition> GatePosts(const IBase& base) {
    const Ref<ParcelBuilding> hall = FindBuilding(base, ParcelBuildingTypeEnum::CenterTower);
    const GridPosition middle = hall ? GridPosition(hall->GridPos()) + GridPosition(1, 1) : GridPosition();
    std::set<GridPosition> walls, taken;
    for (const auto& [cell, building] : base.ParcelBuildings) {
        const bool isWall = building->ParcelBuildingType == ParcelBuildingTypeEnum::Wall;
        const int32_t size = isWall ? 1 : int32_t(building->BuildingSize);
        if (isWall) walls.insert(building->GridPos());
        for (int32_t x = 0; x < size; ++x)
            for (int32_t y = 0; y < size; ++y)
                taken.insert(GridPosition(building->GridPos()) + GridPosition(x, y));
    }
    std::vector<GridPosition> posts;
    for (const GridPosition wall : walls) {
        std::vector<GridPosition> ways;
        for (const GridPosition way :
             {GridPosition(1, 0), GridPosition(-1, 0), GridPosition(0, 1), GridPosition(0, -1)})
            if (walls.contains(wall + way)) ways.push_back(way);
        if (ways.size() != 1) continue;
        const GridPosition aside(ways[0].Y, ways[0].X);
        const GridPosition post =
            (wall + aside).Distance(middle) < (wall - aside).Distance(middle) ? wall + aside : wall - aside;
        if (taken.insert(post).second) posts.push_back(post);
    }
    return posts;
}

} // namespace

StrongholdBanners::StrongholdBanners(IBaseProvider& baseProvider, Lazy<IEmpireCityService> empireCityService,
                                     IModels& models, VisualSet& visuals)
    : _baseProvider(baseProvider), _empireCityService(std::move(empireCityService)), _models(models),
      _visuals(visuals) {
    baseProvider.OnBaseLoaded.Subscribe(this, &StrongholdBanners::OnBaseLoaded);
}

void StrongholdBanners::OnBaseLoaded() {
    _loading.Renew();
    if (_banners) _banners->Destroy();
    const Ref<BaseInfo> info = _baseProvider.LoadedBaseInfo();
    const EntryIntentEnum intent = info ? info->EntryIntent : EntryIntentEnum::PlayerBaseView;
    const bool isReplay = intent == EntryIntentEnum::StrongHoldWarsBattleReplay;
    if (!isReplay && intent != EntryIntentEnum::ScoutEmpireEventBattleBase) return;
    _empireCityService->GetEmpire()
        .Then(&_loading,
              [this, info, isReplay](const Ref<IEmpireServiceEntry>& empire) {
                  const Ref<EventDetails> war = empire->ActiveEvent();
                  if (!war) return;
                  // Whoever attacks it, the others hold it.
                  const StrongholdWarsOptions& options = info->StrongholdWarsOptions;
                  const bool isAttackedByEnemies =
                      isReplay ? options.EmpireId == war->OpponentEmpireId : options.IsEnemyBase;
                  Raise(isAttackedByEnemies ? war->EmpireFlagId : war->OpponentEmpireFlagId);
              })
        .Catch(&_loading, [](const std::exception& error) {
            Log::Exception(error, "StrongholdBanners.OnBaseLoaded()");
        });
}

void StrongholdBanners::Raise(uint32_t flagId) {
    const Ref<IBase> base = _baseProvider.LoadedBase();
    const auto pole = _models.Get("BannerPole"), cloth = _models.Get("BannerCloth");
    if (!base || !pole || !cloth) return;
    SceneObject& banners = Object().AddChild("Banners");
    auto& renderer = banners.Add<InstanceRenderer>(_visuals);
    renderer.CastsShadow = true;
    const Color color = ParseColor(flagColors[(flagId + std::size(flagColors) - 1) % std::size(flagColors)]);
    for (const GridPosition post : GatePosts(*base)) {
        constexpr float half = Land::Cells / 2.f;
        const QVector3D place(float(post.X) + 0.5f - half, 0, float(post.Y) + 0.5f - half);
        const Placement standing(place * CellSize,
                                 QQuaternion::fromEulerAngles(0, 45, 0)); // towards the player
        renderer.Instances.push_back({pole, standing, {}});
        renderer.Instances.push_back({cloth, standing, color});
    }
    _banners = banners;
}

} // namespace Palvo

#include "modules/base/view/BaseViewPlatform.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/contracts/IBaseBuildingController.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "stores/base/BuildingPlacement.h"
#include "stores/base/IBaseProvider.h"
#include "world/IModels.h"
#include "world/Land.h"

namespace Palvo {
namespace {

constexpr size_t mostHouses = 12; // of a young base

} // namespace

BaseViewPlatform::BaseViewPlatform(IBaseProvider& baseProvider, IModels& models, VisualSet& visuals,
                                   Lazy<IBaseViewer> baseViewer)
    : _baseProvider(baseProvider), _models(models), _visuals(visuals), _baseViewer(std::move(baseViewer)) {
    baseProvider.OnBaseLoaded.Subscribe(this, [this] { OnBaseLoaded(); });
}

void BaseViewPlatform::OnBaseLoaded() {
    const auto hall = FindBuilding(*_baseProvider.LoadedBase(), ParcelBuildingTypeEnum::CenterTower);
    SetupPlatform(hall ? hall->ParcelBuildingSkin : BuildingSkinEnum::Default)
        .Catch(this, [](const std::exception& error) {
            Log::Exception(error, "BaseViewPlatform.BaseProvider_OnBaseLoaded Failed!");
        });
}

Promise<> BaseViewPlatform::SetupPlatform(BuildingSkinEnum skin) {
    return _models.Load().Then(this, [this, skin] {
        if (_ground && skin == _skin) return; // large meshes: most bases stand on the same ground
        _skin = skin;
        const Land land = Land::Build(_models, skin);
        if (land.Ground->Vertices.empty()) throw Error("The content has no BaseViewPlatform");
        if (!_ground) {
            _ground = &Object().Add<MeshRenderer>(land.Ground, _visuals);
            _ground->SetCastsShadow(false);
            _nature = &Object().AddChild("Nature").Add<MeshRenderer>(land.Nature, _visuals);
            _wilderness = &Object().AddChild("Wilderness").Add<MeshRenderer>(land.Nature, _visuals);
        }
        _built.clear(); // it wears the skin, too
        _ground->SetMesh(land.Ground);
        _nature->SetMesh(land.Nature);
    });
}

void BaseViewPlatform::ShowWilderness() {
    if (!_wilderness) return;
    size_t houses = 0;
    BuildingSkinEnum skin = _skin;
    std::vector<GridPosition> built;
    for (IBaseBuildingController* building : _baseViewer->BaseBuildingControllers()) {
        if (!building->ParcelBuilding()) continue;
        const ParcelBuildingTypeEnum type = building->ParcelBuilding()->ParcelBuildingType;
        houses += type != ParcelBuildingTypeEnum::Wall;
        // A camp of barbarians lies on the player's kind of ground.
        if (type == ParcelBuildingTypeEnum::CenterTower)
            skin = building->ParcelBuilding()->ParcelBuildingSkin;
        const std::vector<GridPosition>& cells = building->OccupiedGridPositions();
        built.insert(built.end(), cells.begin(), cells.end());
    }
    if (houses > mostHouses) built.clear();
    _wilderness->SetEnabled(!built.empty());
    if (built.empty() || built == _built) return;
    _built = built;
    _wilderness->SetMesh(Land::Wilderness(_models, skin, built));
}

} // namespace Palvo

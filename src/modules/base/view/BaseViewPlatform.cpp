#include "modules/base/view/BaseViewPlatform.h"

#include "api/records/base/ParcelBase.h"
#include "api/records/base/ParcelBuilding.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "engine/models/MeshGeometry.h"
#include "engine/render/MeshRenderer.h"
#include "engine/scene/Scene.h"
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
        const auto ground = HoldOnce(*land.Ground), nature = HoldOnce(*land.Nature);
        if (!_ground) {
            _ground = &Object().Add<MeshRenderer>(ground, _visuals);
            _ground->SetCastsShadow(false);
            _nature = &Object().AddChild("Nature").Add<MeshRenderer>(nature, _visuals);
            _wilderness = &Object().AddChild("Wilderness").Add<MeshRenderer>(nature, _visuals);
            _settlement = &Object().AddChild("Settlement").Add<MeshRenderer>(nature, _visuals);
        }
        _lots.clear(); // what is built wears the skin, too
        _ground->SetMesh(ground);
        _nature->SetMesh(nature);
    });
}

void BaseViewPlatform::Update() {
    if (!_wilderness) return;
    std::vector<Settlement::Lot> lots;
    for (IBaseBuildingController* building : _baseViewer->BaseBuildingControllers()) {
        const Ref<ParcelBuilding> record = building->ParcelBuilding();
        if (!record) continue;
        const ParcelBuildingTypeEnum type = record->ParcelBuildingType;
        const int32_t size = type == ParcelBuildingTypeEnum::Wall ? 1 : int32_t(record->BuildingSize);
        lots.push_back({type, record->GridPos(), size, record->Rotation});
        // A camp of barbarians lies on the player's kind of ground.
        if (type == ParcelBuildingTypeEnum::CenterTower) _builtSkin = record->ParcelBuildingSkin;
    }
    if (lots == _lots) return;
    // A building that is dragged over the land does not turn it over at each step.
    constexpr float calm = 0.2f;
    const bool isMoved = lots.size() == _lots.size();
    if (lots != std::exchange(_seenLots, lots)) _calmSeconds = 0;
    _calmSeconds += Object().OwnScene().Loop().DeltaTime();
    if (isMoved && _calmSeconds < calm) return;
    _lots = lots;
    ShowWhatIsBuilt();
}

void BaseViewPlatform::ShowWhatIsBuilt() {
    size_t houses = 0;
    std::vector<GridPosition> built;
    for (const Settlement::Lot& lot : _lots) {
        houses += lot.Type != ParcelBuildingTypeEnum::Wall;
        for (int32_t x = 0; x < lot.Size; ++x)
            for (int32_t y = 0; y < lot.Size; ++y) built.push_back(lot.Cell + GridPosition(x, y));
    }
    const bool isCamp = _builtSkin == BuildingSkinEnum::Barbarian;
    const Settlement settled =
        Settlement::Build(_models, _builtSkin, isCamp ? std::vector<Settlement::Lot>() : _lots);
    _settlement->SetMesh(HoldOnce(*settled.Ground));
    _settlement->SetEnabled(!settled.Ground->Indices.empty());
    if (houses > mostHouses) built.clear();
    _wilderness->SetEnabled(!built.empty());
    if (!built.empty())
        _wilderness->SetMesh(HoldOnce(*Land::Wilderness(_models, _builtSkin, built, settled.Cells)));
}

} // namespace Palvo

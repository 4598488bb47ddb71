#include "modules/base/buildings/BuildingConstruction.h"

#include "api/records/base/ParcelBuilding.h"
#include "engine/scene/SceneObject.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ISettings.h"
#include "foundation/contracts/ITextProvider.h"
#include "modules/base/buildings/BuildingServices.h"
#include "modules/base/overlays/BuildingLoadingBarViewModel.h"
#include "modules/base/overlays/BuildingNewsViewModel.h"
#include "ui/contracts/ISoundProvider.h"
#include "world/IModels.h"
#include "world/WorldObjects.h"

#include <algorithm>

namespace Palvo {
namespace {

SceneObject& AddOverlay(SceneObject& building, const char* name, float height) {
    SceneObject& place = building.AddChild(name);
    place.SetLocalPosition({0, height, 0});
    place.SetLayer(SceneLayer::UI);
    return place;
}

} // namespace

BuildingConstruction::BuildingConstruction(SceneObject& building, BuildingServices& services,
                                           float effectScale)
    : _building(building), _services(services), _effectScale(effectScale),
      _effect(building, services.Objects, "DefaultBaseBuildingController.BuildingUpgradingEffect",
              [&services] { return services.Vfx.BuildingUpgradingEffect(); }) {
    _effect.SetScale(effectScale);
}

void BuildingConstruction::Begin(const ParcelBuilding& building, float height) {
    _isUnderWay = true;
    _level = building.BuildingLevel;
    _effect.Play();
    if (!_scaffolding) _scaffolding = _services.Objects.AddModel(_building, "Construction");
    if (!_scaffolding) return; // it is built without
    // The model is one cell wide and high.
    const auto width = float(building.BuildingSize);
    _scaffolding->SetLocalScale({width, std::max(1.f, 0.7f * height / CellSize), width});
}

void BuildingConstruction::ShowTimeLeft(const ParcelBuilding& building, float height) {
    if (_loadingBar) {
        _loadingBar->SetStartTime(building.BuildingStartAt);
        _loadingBar->SetFinishTime(building.BuildingAvailableAt);
    } else if (building.BuildingLevel > 0 && !building.IsDoneBuilding()) {
        _loadingBar = AddOverlay(_building, "LoadingBar", height)
                          .Add<BuildingLoadingBarViewModel>(_services.Services, building.BuildingStartAt,
                                                            building.BuildingAvailableAt);
    }
}

void BuildingConstruction::SetHeight(float height) {
    if (_loadingBar) _loadingBar->Object().SetLocalPosition({0, height, 0});
}

void BuildingConstruction::Grow(SceneObject& model) const {
    if (!_loadingBar) return;
    QVector3D position = model.Position();
    position.setY(9 * _loadingBar->GetPercentageComplete() - 9);
    model.SetPosition(position);
}

void BuildingConstruction::End() {
    _isUnderWay = false;
    if (_scaffolding) _scaffolding->DestroyNow();
    if (_loadingBar) _loadingBar->Object().DestroyNow();
}

void BuildingConstruction::EndIfRefused(const ParcelBuilding& building) {
    if (!_isUnderWay || building.BuildingLevel >= _level) return;
    End();
    _effect.Stop();
}

void BuildingConstruction::PlayCompletion() {
    _services.Settings.SetLastUpgradeCompletedShownAt(PalvoTime::UtcNow() + TimeSpan::FromSeconds(1));
    _effect.Stop();
    _services.Vfx.BuildingUpgradeComplete().Then(this, [this](const Ref<const Asset>& asset) {
        PlayOnce(_building, _services.Objects, *asset, _effectScale);
    });
    _services.PlaySound(this, &SoundsEffects::BuildingCompleteSound);
}

void BuildingConstruction::TellOfCompletion(const ParcelBuilding& building, float height) {
    const auto name = std::make_shared<std::string>("Building");
    _services.Texts.GetText(ToString(building.ParcelBuildingType))
        .Then(this,
              [this, name](const std::string& text) {
                  *name = text;
                  return _services.Texts.GetText(TextWithArgs("BuildingComplete", {text}));
              })
        .Catch(this, [name](const std::exception&) { return *name + " Complete!"; })
        .Then(this, [this, height](const std::string& text) {
            SceneObject& place = AddOverlay(_building, "News", height);
            place.Add<BuildingNewsViewModel>(_services.Services, QString::fromStdString(text));
            place.Destroy(BuildingNewsViewModel::Seconds);
        });
}

} // namespace Palvo

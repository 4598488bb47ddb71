#include "modules/base/buildings/DefaultBaseBuildingController.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBase.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/contracts/IDestroyer.h"
#include "engine/render/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/IDialogService.h"
#include "foundation/contracts/ISettings.h"
#include "foundation/contracts/ITextProvider.h"
#include "modules/base/buildings/BuildingCompanions.h"
#include "modules/base/buildings/BuildingModels.h"
#include "modules/base/buildings/BuildingServices.h"
#include "modules/base/buildings/BuildingUpgradableEffectController.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/contracts/BuildingModel.h"
#include "modules/base/contracts/IBaseViewer.h"
#include "modules/base/contracts/IBuildingCompanions.h"
#include "modules/base/contracts/IUpgradeProvider.h"
#include "modules/base/overlays/AlertIconWorldSpaceViewModel.h"
#include "modules/base/overlays/BuildingLoadingBarViewModel.h"
#include "modules/base/overlays/BuildingNewsViewModel.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "stores/base/IPlayerProduction.h"
#include "ui/contracts/ICountLerpController.h"
#include "ui/contracts/ISoundProvider.h"
#include "ui/contracts/ISoundService.h"
#include "world/IModels.h"
#include "world/MaterialFloatProperty.h"
#include "world/ModelAnimator.h"
#include "world/WorldObjects.h"

#include <algorithm>
#include <cmath>

namespace Palvo {
namespace {

constexpr QVector3D AboveItsGround{0, 0.2f, 0};

bool ShowsForeignBase(BaseViewState state) {
    return state == BaseViewState::EnemyBaseView || state == BaseViewState::SelectBuilding;
}

Ref<ParcelBuildingTypeEntry> FindEntry(IBuildingTypeProvider& types, ParcelBuildingTypeEnum kind) {
    for (const Ref<ParcelBuildingTypeEntry>& entry : types.BuildingTypes())
        if (entry->ParcelBuildingType == kind) return entry;
    return nullptr;
}

// Of this object and everything below it, but for what belongs to the screen.
void SetWorldLayer(SceneObject& object, int layer) {
    if (object.Layer() == SceneLayer::UI) return;
    object.SetLayer(layer);
    for (size_t i = 0; i < object.ChildCount(); ++i) SetWorldLayer(object.Child(i), layer);
}

} // namespace

DefaultBaseBuildingController::DefaultBaseBuildingController(
    const Ref<Api::Poco::ParcelBuilding>& parcelBuilding, BuildingServices& services)
    : _services(services), _parcelBuilding(parcelBuilding),
      _upgradingEffect(Object(), services.Objects, "DefaultBaseBuildingController.BuildingUpgradingEffect",
                       [&services] { return services.Vfx.BuildingUpgradingEffect(); }) {
    _upgradingEffect.SetScale(EffectScale());
    services.StateSignal.Subscribe(this, [this](BaseViewState state) { OnBaseViewState(state); });
    services.BuildingUpdated.Subscribe(this, &DefaultBaseBuildingController::UpdateParcelBuilding);
    services.ResourcesCollected.Subscribe(
        this, [this](ItemTypeEnum, const std::vector<Ref<Api::Poco::ParcelBuilding>>& buildings) {
            for (const auto& building : buildings) UpdateParcelBuilding(building);
        });
    const ResourceItemTypeEnum produced = parcelBuilding->GetProductionResourceItemType();
    if (produced != ResourceItemTypeEnum::None) {
        _boostedEffect.emplace(Object(), services, produced, EffectScale());
        services.ActiveBoostsUpdated.Subscribe(
            this, [this](const std::vector<Ref<ResourceBoostItem>>& activeAdBoosts) {
                _boostedEffect->HandleBoostVFX(activeAdBoosts);
            });
    }
    DefaultBaseBuildingController::SetupOccupiedPositions();
}

void DefaultBaseBuildingController::SetParcelBuilding(const Ref<Api::Poco::ParcelBuilding>& parcelBuilding) {
    _parcelBuilding = parcelBuilding;
    if (parcelBuilding) Setup();
}

bool DefaultBaseBuildingController::IsOnPlayersBase() const {
    const Ref<IBase> base = _services.BaseProvider.LoadedBase();
    return base && base->IsPlayers;
}

float DefaultBaseBuildingController::EffectScale() const {
    return _parcelBuilding ? float(_parcelBuilding->BuildingSize) / 2 : 1;
}

void DefaultBaseBuildingController::Setup() {
    UpdateModel();
    if (!_parcelBuilding) return; // it was removed for want of a type
    SetInitialRotation();
    PlaceOnGrid(_parcelBuilding->GridPos());
    SetupLoadingBar();
    if (IsOnPlayersBase()) {
        SetupResourceCollectionBubble();
        SetupUpgradeIndicator();
    } else {
        SetupCharmRank();
    }
    if (!Object().FindBelow<AlertIconWorldSpaceViewModel>(Including::Inactive)) {
        _alertIconPlace = Object().AddChild("AlertIcon");
        _alertIconPlace->SetLayer(SceneLayer::UI);
        _alertIconPlace->Add<AlertIconWorldSpaceViewModel>(_services.Services, std::vector<AlertTypeEnum>());
        PlaceAlertIcon();
    }
    SetupOccupiedPositions();
    if (_boostedEffect) _boostedEffect->Setup(IsOnPlayersBase());
    _initialSetup = true;
}

// The model

int32_t DefaultBaseBuildingController::ShownLevel() const {
    const auto level = int32_t(_parcelBuilding->BuildingLevel);
    if (_parcelBuilding->IsDoneBuilding()) return level;
    // The record holds the level that is being built.
    return _parcelBuilding->IsConstructingFirstLevel() ? 1 : level - 1;
}

bool DefaultBaseBuildingController::IsConstructionShown() const {
    return _parcelBuilding->IsUpgrading() || _parcelBuilding->IsConstructingFirstLevel();
}

void DefaultBaseBuildingController::UpdateModel() {
    if (!_parcelBuilding) return;
    const ParcelBuildingTypeEnum kind = _parcelBuilding->ParcelBuildingType;
    const Ref<ParcelBuildingTypeEntry> entry = FindEntry(_services.BuildingTypes, kind);
    if (!entry) {
        Log::Exception("No Building Type Entry for type: " + ToString(kind),
                       "DefaultBaseBuildingController.UpdateModel()");
        if (IsRemovedWithoutType()) return RemoveBuilding();
    }
    const Ref<BuildingModel> model = _services.Models.LookOf(
        entry ? entry->RetrieveBuildingModel(ShownLevel(), _parcelBuilding->ParcelBuildingSkin) : nullptr,
        _parcelBuilding->BuildingId);
    ShowModel(model.get(), model ? model->Name() : ToString(kind));
    if (!IsConstructionShown()) return;
    _isUnderConstruction = true;
    _upgradingEffect.Play();
    ShowScaffolding();
}

void DefaultBaseBuildingController::ShowScaffolding() {
    if (!_scaffolding) _scaffolding = _services.Objects.AddModel(Object(), "Construction");
    if (!_scaffolding) return; // it is built without
    // The model is one cell wide and high.
    const auto width = float(_parcelBuilding->BuildingSize);
    _scaffolding->SetLocalScale({width, std::max(1.f, 0.7f * _buildingHeight / CellSize), width});
}

void DefaultBaseBuildingController::ShowModel(const BuildingModel* model, const std::string& name) {
    const bool isNew = !_buildingModel || _buildingModel->Name() != name;
    if (isNew) {
        const bool isReplaced = bool(_buildingModel);
        if (isReplaced) {
            BeforeModelIsReplaced();
            _buildingModel->DestroyNow();
        }
        Palvo::SceneObject& made = _services.Models.Create(Object(), model);
        made.SetName(name);
        _buildingModel = made;
        if (isReplaced) SetRotation(_parcelBuilding->Rotation);
    }
    _buildingModel->SetLocalPosition(AboveItsGround);
    SetupBuildingHeight();
    if (isNew) SetBuildingLayer(_isSelected ? SceneLayer::AboveGround : SceneLayer::Default);
}

void DefaultBaseBuildingController::SetupBuildingHeight() {
    _buildingHeight = 8;
    if (const auto* collider = _buildingModel ? _buildingModel->Find<Collider>() : nullptr)
        _buildingHeight = collider->Bounds.High[1]; // some reach below the ground
    if (_loadingBar) _loadingBar->Object().SetLocalPosition({0, _buildingHeight, 0});
    PlaceAlertIcon();
}

void DefaultBaseBuildingController::PlaceAlertIcon() {
    constexpr float bubbleHeight = 9; // which stands on the roof
    if (_alertIconPlace)
        _alertIconPlace->SetLocalPosition({0, _buildingHeight + (_bubble ? bubbleHeight : 0), 0});
}

void DefaultBaseBuildingController::WithModel(std::function<void()> work) {
    if (_buildingModel) return work();
    _services.Timers.Until(this, [this] { return bool(_buildingModel); }).Then(this, std::move(work));
}

ModelAnimator* DefaultBaseBuildingController::Animator() const {
    return _buildingModel ? _buildingModel->Find<ModelAnimator>() : nullptr;
}

void DefaultBaseBuildingController::SetBuildingLayer(int layer) { SetWorldLayer(Object(), layer); }

// Its place

void DefaultBaseBuildingController::PlaceOnGrid(GridPosition cell) {
    constexpr const char* name = "DefaultBaseBuildingController.SetPositionFromGridPosition()";
    const IBaseViewer::OutlineTable* outlines = _services.BaseViewer.GridOutlines();
    const std::string missing = "Could not find grid outline gameobject for: " + cell.ToString();
    if (!outlines) return Log::Exception(missing + " because GridOutlines collection is null!", name);
    Palvo::SceneObject* const* outline = outlines->Find(cell);
    if (!outline) return Log::Exception(missing, name);
    const float cellSize = outlines->begin()->second->LocalScale().x();
    const float offset = cellSize * float(_parcelBuilding->BuildingSize - 1) / 2;
    Object().SetLocalPosition((*outline)->LocalPosition() + QVector3D(offset, 0, offset));
}

void DefaultBaseBuildingController::SetupOccupiedPositions() {
    Occupy(_parcelBuilding ? int32_t(_parcelBuilding->BuildingSize) : 0);
}

void DefaultBaseBuildingController::Occupy(int32_t size) {
    _occupiedGridPositions.clear();
    if (!_parcelBuilding) return;
    const GridPosition first = _parcelBuilding->GridPos();
    for (int32_t x = 0; x < size; ++x)
        for (int32_t y = 0; y < size; ++y) _occupiedGridPositions.push_back(first + GridPosition(x, y));
}

void DefaultBaseBuildingController::SetInitialRotation() {
    _shrinkOnRotation = false;
    SetRotation(_parcelBuilding->Rotation);
}

void DefaultBaseBuildingController::SetRotation(int32_t rotationAmount) {
    if (std::exchange(_shrinkOnRotation, true)) ShrinkBuilding();
    WithModel([this, rotationAmount] {
        if (_parcelBuilding) _parcelBuilding->Rotation = rotationAmount;
        _buildingModel->SetLocalRotation(QQuaternion::fromEulerAngles(0, float(rotationAmount + 180), 0));
        _rotationSetup = true;
    });
}

void DefaultBaseBuildingController::MoveBuilding(GridPosition newPosition, bool isValidPosition) {
    if (ShowsForeignBase(_lastState) || !_parcelBuilding) return;
    PlaySound(&SoundsEffects::MoveBuildingSound);
    _parcelBuilding->SetGridPos(newPosition);
    PlaceOnGrid(newPosition);
    SetupOccupiedPositions();
    SetUnderBuildingColor(isValidPosition);
}

void DefaultBaseBuildingController::RemoveBuilding() {
    if (_isSelected) _services.EditHandles->Hide(); // they outlive it
    Object().SetPosition({0, -1000, 0});
    if (_parcelBuilding)
        if (const auto entry = FindEntry(_services.BuildingTypes, _parcelBuilding->ParcelBuildingType))
            --entry->CurrentBuildingCount;
    _parcelBuilding = nullptr;
    _services.Destroyer.Destroy(Object());
}

// Selection

void DefaultBaseBuildingController::FindMaterials() {
    if (_buildingModel && !_pulse) {
        _pulse = _buildingModel->Find<MaterialFloatPropertyAnimationEvaluator>();
        if (!_pulse) _pulse = _buildingModel->Add<MaterialFloatPropertyAnimationEvaluator>();
    }
    if (_underBuilding || !_parcelBuilding) return;
    // The patch of ground below, green where the building may stand and red elsewhere.
    if (Palvo::SceneObject* patch = _services.Objects.AddModel(Object(), "UnderBuilding")) {
        const float size = float(_parcelBuilding->BuildingSize) + 0.5f;
        patch->SetLocalScale({size, 1, size});
        _services.Objects.AddModel(*patch, "UnderBuildingEdge");
        if (auto* renderer = patch->Find<MeshRenderer>()) renderer->SetCastsShadow(false);
        _underBuilding = patch->Add<MaterialFloatPropertySetter>(Color{0.45f, 0.95f, 0.5f, 0.6f},
                                                                 Color{0.95f, 0.25f, 0.2f, 0.75f});
    }
}

void DefaultBaseBuildingController::SetUnderBuildingColor(bool isValidPosition) {
    FindMaterials();
    if (_underBuilding) _underBuilding->SetMaterialValue(isValidPosition ? 0 : 1);
    if (_pulse) _pulse->SetColorValidPosition(isValidPosition);
}

void DefaultBaseBuildingController::OnBuildingSelected() {
    _isSelected = true;
    if (!_buildingModel) return WithModel([this] { OnBuildingSelected(); });
    if (!_parcelBuilding) return;
    const bool canMove = _parcelBuilding->ActiveAt && *_parcelBuilding->ActiveAt <= PalvoTime::UtcNow() &&
                         !ShowsForeignBase(_lastState) && _lastState != BaseViewState::VisitBase;
    if (canMove) _services.EditHandles->ShowArrows(Object(), EffectScale());
    if (_parcelBuilding->BuildingLevel == 0) _services.EditHandles->ShowConfirmButtons(Object());
    if (!_parcelBuilding->IsConstructingFirstLevel()) SetBuildingLayer(SceneLayer::AboveGround);
    _services.ToggleBubbles.Fire(true);
    Select();
    _services.UpgradeProvider->SetBuildingToUpgrade(_parcelBuilding);
}

void DefaultBaseBuildingController::OnMultiSelection() {
    _isSelected = true;
    if (!_buildingModel) return WithModel([this] { OnMultiSelection(); });
    if (!_parcelBuilding) return;
    if (_parcelBuilding->IsDoneBuilding()) SetBuildingLayer(SceneLayer::AboveGround);
    Select();
}

void DefaultBaseBuildingController::Select() {
    PlaySound(&SoundsEffects::BuildingPickUpSound);
    Bounce();
    SetUnderBuildingColor(true);
    if (_underBuilding) _underBuilding->Object().SetActive(true);
    if (!_pulse) return;
    if (_upgradableEffect && _upgradableEffect->EffectRunning())
        _pulse->ResetColor();
    else
        _pulse->Animate();
}

void DefaultBaseBuildingController::OnBuildingUnselected() {
    if (_underBuilding) _underBuilding->Object().SetActive(false);
    if (_pulse) {
        _pulse->SetColorValidPosition(true);
        _pulse->StopAnimation();
    }
    SetBuildingLayer(SceneLayer::Default);
    _services.ToggleBubbles.Fire(false);
    _services.EditHandles->Hide();
    _isSelected = false;
}

void DefaultBaseBuildingController::ShrinkBuilding() {
    if (std::exchange(_isShrinkingBuilding, true)) return;
    const QVector3D scale = Object().LocalScale();
    _services.CountLerp
        .CountTo(
            this,
            [this, scale](Decimal more) {
                const auto added = float(more.ToDouble());
                Object().SetLocalScale(scale + QVector3D(added, added, added));
            },
            Decimal(scale.x() / 10), Decimal(0), 0.2f)
        .Then(this, [this] { _isShrinkingBuilding = false; });
}

void DefaultBaseBuildingController::PlaySound(Ref<AudioClip> SoundsEffects::*sound) {
    _services.Sounds.SoundsEffects().Then(this, [this, sound](const Ref<SoundsEffects>& sounds) {
        if (const Ref<AudioClip>& clip = sounds.get()->*sound) _services.SoundService.PlayEffect(clip);
    });
}

// What hangs over it

void DefaultBaseBuildingController::SetupLoadingBar() {
    const Api::Poco::ParcelBuilding& building = *_parcelBuilding;
    if (_loadingBar) {
        _loadingBar->SetStartTime(building.BuildingStartAt);
        _loadingBar->SetFinishTime(building.BuildingAvailableAt);
    } else if (IsOnPlayersBase() && building.BuildingLevel > 0 && !building.IsDoneBuilding()) {
        Palvo::SceneObject& place = Object().AddChild("LoadingBar");
        place.SetLocalPosition({0, _buildingHeight, 0});
        place.SetLayer(SceneLayer::UI);
        _loadingBar = place.Add<BuildingLoadingBarViewModel>(_services.Services, building.BuildingStartAt,
                                                             building.BuildingAvailableAt);
    }
}

void DefaultBaseBuildingController::SetupUpgradeIndicator() {
    const ParcelBuildingTypeEnum kind = _parcelBuilding->ParcelBuildingType;
    if (_parcelBuilding->BuildingLevel == 0 || kind == ParcelBuildingTypeEnum::Wall ||
        kind == ParcelBuildingTypeEnum::EagleTemple)
        return;
    if (!_upgradableEffect)
        _upgradableEffect = Object().Add<BuildingUpgradableEffectController>(_services.Services);
    _upgradableEffect->Setup(_parcelBuilding, _buildingHeight);
}

void DefaultBaseBuildingController::SetupResourceCollectionBubble() {
    if (_parcelBuilding->BuildingLevel == 0) return;
    if (IBuildingBubble* bubble = Bubble()) bubble->Setup(_parcelBuilding);
}

IBuildingBubble* DefaultBaseBuildingController::Bubble() {
    if (!_bubblePlace) {
        _bubblePlace = Object().AddChild("Bubble");
        _bubblePlace->SetLayer(SceneLayer::UI);
        _bubble = _services.Companions->Create(_parcelBuilding->ParcelBuildingType, *_bubblePlace);
    }
    _bubblePlace->SetLocalPosition({0, _buildingHeight, 0});
    return _bubble;
}

void DefaultBaseBuildingController::SetupCharmRank() {
    const Ref<IBase> base = _services.BaseProvider.LoadedBase();
    if (_parcelBuilding->BuildingLevel == 0 || !base) return;
    const int32_t* count = base->AppliedCharmCounts.Find(_parcelBuilding->ParcelBuildingType);
    const int32_t rank = count ? *count : 0;
    if (rank <= 0 && !_charmRankPlace) return;
    if (!_charmRankPlace) {
        _charmRankPlace = Object().AddChild("CharmRank");
        _charmRankPlace->SetLayer(SceneLayer::UI);
    }
    _services.Companions->ShowCharmRank(*_charmRankPlace, rank);
}

// Construction

void DefaultBaseBuildingController::Update() {
    if (!_isUnderConstruction || !_buildingModel || !_parcelBuilding || _parcelBuilding->BuildingLevel == 0 ||
        !IsOnPlayersBase())
        return;
    // A first level grows out of the ground.
    if (_loadingBar && _parcelBuilding->IsConstructingFirstLevel()) {
        QVector3D position = _buildingModel->Position();
        position.setY(9 * _loadingBar->GetPercentageComplete() - 9);
        _buildingModel->SetPosition(position);
    }
    if (_parcelBuilding->IsDoneBuilding()) CompleteConstruction();
}

void DefaultBaseBuildingController::CompleteConstruction() {
    _isUnderConstruction = false;
    if (_scaffolding) _scaffolding->DestroyNow();
    _buildingModel->SetLocalPosition(AboveItsGround);
    Setup();
    if (!_parcelBuilding) return;
    Bounce();
    UpgradeCompleteEffect();
}

// It stretches and squats until it rests.
void DefaultBaseBuildingController::Bounce() {
    _services.CountLerp.CountTo(
        this,
        [this](Decimal count) {
            const auto share = float(count.ToDouble());
            const float stretch = 0.24f * (1 - share) * std::sin(share * 4 * float(M_PI));
            if (_buildingModel)
                _buildingModel->SetLocalScale({1 - stretch / 2, 1 + stretch, 1 - stretch / 2});
        },
        Decimal(0), Decimal(1), 0.7f);
}

void DefaultBaseBuildingController::UpgradeCompleteEffect() {
    try {
        ReportProduction();
    } catch (const std::exception& error) {
        Log::Exception(error, "DefaultBaseBuildingController.UpgradeCompleteEffect()");
    }
    PlayCompletion();
    if (IsCompletionTold()) ShowCompletionText();
}

void DefaultBaseBuildingController::PlayCompletion() {
    _services.Settings.SetLastUpgradeCompletedShownAt(PalvoTime::UtcNow() + TimeSpan::FromSeconds(1));
    _upgradingEffect.Stop();
    _services.Vfx.BuildingUpgradeComplete().Then(this, [this](const Ref<const Asset>& asset) {
        PlayOnce(Object(), _services.Objects, *asset, EffectScale());
    });
    PlaySound(&SoundsEffects::BuildingCompleteSound);
}

// The player now produces more: what all mills or all quarries give together.
void DefaultBaseBuildingController::ReportProduction() {
    const ParcelBuildingTypeEnum kind = _parcelBuilding->ParcelBuildingType;
    const Ref<IBase> base = _services.BaseProvider.LoadedBase();
    if ((kind != ParcelBuildingTypeEnum::LumberMill && kind != ParcelBuildingTypeEnum::StoneQuarry) || !base)
        return;
    int32_t sum = 0;
    for (const auto& [cell, building] : base->ParcelBuildings) {
        if (building->ParcelBuildingType != kind) continue;
        // One that has no figure for its level produces nothing.
        if (const Resource* rate = building->ResourceProduction.Find(building->BuildingLevel))
            sum += rate->ResourceValue;
    }
    _services.Production.UpdateProductionRate(_parcelBuilding->GetProductionResourceItemType(), sum);
}

void DefaultBaseBuildingController::ShowCompletionText() {
    const auto name = std::make_shared<std::string>("Building");
    _services.Texts.GetText(ToString(_parcelBuilding->ParcelBuildingType))
        .Then(this,
              [this, name](const std::string& text) {
                  *name = text;
                  return _services.Texts.GetText(TextWithArgs("BuildingComplete", {text}));
              })
        .Catch(this, [name](const std::exception&) { return *name + " Complete!"; })
        .Then(this, [this](const std::string& text) {
            Palvo::SceneObject& place = Object().AddChild("News");
            place.SetLocalPosition({0, _buildingHeight, 0});
            place.SetLayer(SceneLayer::UI);
            place.Add<BuildingNewsViewModel>(_services.Services, QString::fromStdString(text));
            place.Destroy(BuildingNewsViewModel::Seconds);
        });
}

void DefaultBaseBuildingController::UpdateParcelBuilding(
    const Ref<Api::Poco::ParcelBuilding>& updatedBuilding) {
    if (!_parcelBuilding || !updatedBuilding || updatedBuilding->BuildingId != _parcelBuilding->BuildingId)
        return;
    ParcelBuildingUpdateInfo update;
    update.UpdatedParcelBuilding = updatedBuilding;
    _services.BaseProvider.UpdateBuildingInfo(update)
        .Then(this, [this](const Ref<Api::Poco::ParcelBuilding>& building) { SetParcelBuilding(building); })
        .Catch(this, [](const std::exception&) {}); // the building stays as it is
}

} // namespace Palvo

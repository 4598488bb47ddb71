#include "modules/base/buildings/DefaultBaseBuildingController.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/base/ParcelBase.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/contracts/IDestroyer.h"
#include "engine/render/Collider.h"
#include "foundation/PalvoTime.h"
#include "modules/base/BuildingKinds.h"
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
#include "stores/base/BaseSignals.h"
#include "stores/base/IBaseProvider.h"
#include "stores/base/IBuildingTypeProvider.h"
#include "ui/contracts/ICountLerpController.h"
#include "ui/contracts/ISoundProvider.h"
#include "world/IModels.h"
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

DefaultBaseBuildingController::DefaultBaseBuildingController(const Ref<Poco::ParcelBuilding>& parcelBuilding,
                                                             BuildingServices& services)
    : _services(services), _parcelBuilding(parcelBuilding), _selection(Object(), services),
      _construction(Object(), services, EffectScale()) {
    services.StateSignal.Subscribe(this, [this](BaseViewState state) { OnBaseViewState(state); });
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

void DefaultBaseBuildingController::SetParcelBuilding(const Ref<Poco::ParcelBuilding>& parcelBuilding) {
    _parcelBuilding = parcelBuilding;
    if (parcelBuilding) Setup();
}

bool DefaultBaseBuildingController::IsOnPlayersBase() const { return _services.BaseProvider.ShowsOwnBase(); }

float DefaultBaseBuildingController::EffectScale() const {
    return _parcelBuilding ? float(_parcelBuilding->BuildingSize) / 2 : 1;
}

void DefaultBaseBuildingController::Setup() {
    UpdateModel();
    if (!_parcelBuilding) return; // it was removed for want of a type
    SetInitialRotation();
    PlaceOnGrid(_parcelBuilding->GridPos());
    if (IsOnPlayersBase()) {
        _construction.ShowTimeLeft(*_parcelBuilding, _buildingHeight);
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
    if (IsConstructionShown())
        _construction.Begin(*_parcelBuilding, _buildingHeight);
    else
        _construction.EndIfRefused(*_parcelBuilding);
}

void DefaultBaseBuildingController::ShowModel(const BuildingModel* model, const std::string& name) {
    const bool isNew = !_buildingModel || _buildingModel->Name() != name;
    if (isNew) {
        const bool isReplaced = bool(_buildingModel);
        if (isReplaced) {
            if (_shownSkin == _parcelBuilding->ParcelBuildingSkin) BeforeModelIsReplaced();
            _buildingModel->DestroyNow();
        }
        Palvo::SceneObject& made = _services.Models.Create(Object(), model);
        made.SetName(name);
        _buildingModel = made;
        _shownSkin = _parcelBuilding->ParcelBuildingSkin;
        if (isReplaced) SetRotation(_parcelBuilding->Rotation);
    }
    _buildingModel->SetLocalPosition(AboveItsGround);
    SetupBuildingHeight();
    if (isNew) SetBuildingLayer(_selection.IsOn() ? SceneLayer::AboveGround : SceneLayer::Default);
}

void DefaultBaseBuildingController::SetupBuildingHeight() {
    _buildingHeight = 8;
    if (const auto* collider = _buildingModel ? _buildingModel->Find<Collider>() : nullptr)
        _buildingHeight = collider->Bounds.High[1]; // some reach below the ground
    _construction.SetHeight(_buildingHeight);
    PlaceAlertIcon();
}

void DefaultBaseBuildingController::PlaceAlertIcon() {
    if (_alertIconPlace) _alertIconPlace->SetLocalPosition({0, _buildingHeight, 0});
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
    _services.PlaySound(this, &SoundsEffects::MoveBuildingSound);
    _parcelBuilding->SetGridPos(newPosition);
    PlaceOnGrid(newPosition);
    SetupOccupiedPositions();
    if (_buildingModel)
        _selection.SetValidPosition(*_buildingModel, _parcelBuilding->BuildingSize, isValidPosition);
}

void DefaultBaseBuildingController::RemoveBuilding() {
    if (_selection.IsOn()) _services.EditHandles->Hide(); // they outlive it
    Object().SetPosition({0, -1000, 0});
    if (_parcelBuilding)
        if (const auto entry = FindEntry(_services.BuildingTypes, _parcelBuilding->ParcelBuildingType))
            --entry->CurrentBuildingCount;
    _parcelBuilding = nullptr;
    _services.Destroyer.Destroy(Object());
}

// Selection

void DefaultBaseBuildingController::OnBuildingSelected() {
    _selection.Begin();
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
    _selection.Begin();
    if (!_buildingModel) return WithModel([this] { OnMultiSelection(); });
    if (!_parcelBuilding) return;
    if (_parcelBuilding->IsDoneBuilding()) SetBuildingLayer(SceneLayer::AboveGround);
    Select();
}

void DefaultBaseBuildingController::Select() {
    _services.PlaySound(this, &SoundsEffects::BuildingPickUpSound);
    Bounce();
    const bool hasEffect = _upgradableEffect && _upgradableEffect->EffectRunning();
    _selection.Show(*_buildingModel, _parcelBuilding->BuildingSize, !hasEffect);
}

void DefaultBaseBuildingController::OnBuildingUnselected() {
    _selection.End();
    SetBuildingLayer(SceneLayer::Default);
    _services.ToggleBubbles.Fire(false);
    _services.EditHandles->Hide();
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

// What hangs over it

void DefaultBaseBuildingController::SetupUpgradeIndicator() {
    if (_parcelBuilding->BuildingLevel == 0 || !KindOf(_parcelBuilding->ParcelBuildingType).TellsOfUpgrades)
        return;
    if (!_upgradableEffect)
        _upgradableEffect = Object().Add<BuildingUpgradableEffectController>(_services.Services);
    _upgradableEffect->Setup(_parcelBuilding, _buildingHeight, Bubble());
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
    if (!_construction.IsUnderWay() || !_buildingModel || !_parcelBuilding ||
        _parcelBuilding->BuildingLevel == 0 || !IsOnPlayersBase())
        return;
    if (_parcelBuilding->IsConstructingFirstLevel()) _construction.Grow(*_buildingModel);
    if (_parcelBuilding->IsDoneBuilding()) CompleteConstruction();
}

void DefaultBaseBuildingController::CompleteConstruction() {
    _construction.End();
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
    _construction.PlayCompletion();
    if (IsCompletionTold()) _construction.TellOfCompletion(*_parcelBuilding, _buildingHeight);
}

} // namespace Palvo

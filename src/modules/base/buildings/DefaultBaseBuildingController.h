#pragma once

#include "api/records/base/ParcelBuilding.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "modules/base/buildings/AdBoostEffect.h"
#include "modules/base/buildings/BuildingConstruction.h"
#include "modules/base/buildings/BuildingSelection.h"
#include "modules/base/contracts/BaseViewState.h"
#include "modules/base/contracts/IBaseBuildingController.h"

#include <functional>
#include <optional>
#include <string>

namespace Palvo {

class BuildingUpgradableEffectController;
class IBuildingBubble;
class ModelAnimator;
struct BuildingServices;

// A building of the base view: its model by level and skin, its place on the grid, and what hangs over it.
// Kinds that do more derive from it.
//
// The component's object stands at the building's place and never turns; the model below it does.
class DefaultBaseBuildingController : public Component, public IBaseBuildingController {
public:
    DefaultBaseBuildingController(const Ref<Poco::ParcelBuilding>& parcelBuilding,
                                  BuildingServices& services);

    Ref<Poco::ParcelBuilding> ParcelBuilding() final { return _parcelBuilding; }
    void SetParcelBuilding(const Ref<Poco::ParcelBuilding>& parcelBuilding) final;
    const std::vector<GridPosition>& OccupiedGridPositions() final { return _occupiedGridPositions; }
    Palvo::SceneObject& SceneObject() final { return Object(); }
    bool IsSetup() override { return _initialSetup && _rotationSetup; }
    void MoveBuilding(GridPosition newPosition, bool isValidPosition) override;
    void RemoveBuilding() final;
    void SetRotation(int32_t rotationAmount) final;
    void UpdateModel() override;
    void OnBuildingSelected() override;
    void OnBuildingUnselected() override;
    void OnMultiSelection() override;

protected:
    void Start() override { Setup(); }
    void Update() override;

    virtual void Setup();
    virtual void SetupResourceCollectionBubble();
    virtual void SetupOccupiedPositions();
    virtual void OnBaseViewState(BaseViewState state) { _lastState = state; }
    virtual void UpgradeCompleteEffect();

    // How the model is chosen.
    virtual int32_t ShownLevel() const;
    virtual bool IsConstructionShown() const;
    virtual bool IsRemovedWithoutType() const { return false; } // else it becomes a cube
    virtual bool IsCompletionTold() const { return true; }      // by a line of text
    virtual void BeforeModelIsReplaced() {}                     // unless by the same in another skin

    bool IsOnPlayersBase() const;
    const Poco::ParcelBuilding& Record() const { return *_parcelBuilding; } // until it is removed
    Palvo::SceneObject* Model() const { return _buildingModel.Get(); }
    ModelAnimator* Animator() const; // of the model, if anything moves
    const BuildingSelection& Selection() const { return _selection; }
    BuildingConstruction& Construction() { return _construction; }
    bool HasRotation() const { return _rotationSetup; }
    float EffectScale() const; // effects are made for buildings of two cells
    IBuildingBubble* Bubble();
    void PlaceOnGrid(GridPosition cell);
    void SetInitialRotation(); // that of the record, without a pop
    void Occupy(int32_t size); // a square of cells from the record's own one on

    BuildingServices& _services;

private:
    void ShowModel(const BuildingModel* model, const std::string& name);
    void SetupBuildingHeight();
    void PlaceAlertIcon();
    void SetupUpgradeIndicator();
    void SetupCharmRank();
    void SetBuildingLayer(int layer);
    void Select();
    void ShrinkBuilding();
    void Bounce();
    void CompleteConstruction();
    // Now, or once the model is there.
    void WithModel(std::function<void()> work);

    Ref<Poco::ParcelBuilding> _parcelBuilding;
    BaseViewState _lastState = BaseViewState::Init;
    bool _rotationSetup = false;
    bool _initialSetup = false;
    bool _shrinkOnRotation = false;
    bool _isShrinkingBuilding = false;
    float _buildingHeight = 8;
    std::vector<GridPosition> _occupiedGridPositions;

    SceneRef<Palvo::SceneObject> _buildingModel;
    BuildingSkinEnum _shownSkin{};
    SceneRef<BuildingUpgradableEffectController> _upgradableEffect;
    SceneRef<Palvo::SceneObject> _bubblePlace;
    SceneRef<Palvo::SceneObject> _alertIconPlace;
    SceneRef<Palvo::SceneObject> _charmRankPlace;
    IBuildingBubble* _bubble = nullptr; // on the place above
    BuildingSelection _selection;
    BuildingConstruction _construction;
    std::optional<AdBoostEffect> _boostedEffect;
};

} // namespace Palvo

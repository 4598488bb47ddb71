#pragma once

#include "core/Container.h"
#include "core/GridPosition.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "ui/AlertIconViewModel.h"
#include "ui/overlays/WorldOverlays.h"

#include <vector>

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
struct ParcelBuildingTypeEntry;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class BaseViewStateSignal;
class IBaseProvider;
class IBuildingTypeProvider;
class IEditingBase;
class IGreatHallProvider;
class IPlayerInventory;
class ITutorialService;
class PlayerPlace;

// The buttons over a new building: keep it, or give it up. After a piece of wall the next one follows at once
// while the player can pay for it.
class EditCancelConfirmViewModel final : public WorldOverlayViewModel {
    Q_OBJECT
    COMPUTED(bool, IsShowing)
    PROPERTY(bool, CanClickConfirm, true)
    QUIET_PROPERTY(int, BuildingSize, 1) // in cells
    COMPUTED(bool, DisableCancelButton)
    Q_PROPERTY(QObject* EditCancelConfirmViewModelAlertIcon READ AlertIconForView CONSTANT)
public:
    using IconFactory = Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>;
    EditCancelConfirmViewModel(WorldOverlays& overlays, Lazy<IEditingBase> editingBase,
                               IBuildingTypeProvider& buildingTypes, IGreatHallProvider& greatHall,
                               IPlayerInventory& inventory, BaseViewStateSignal& stateSignal,
                               ITutorialService& tutorial, IBaseProvider& baseProvider,
                               IconFactory alertIcons);

    void ShowOver(SceneObject& building);
    void Hide();
    // Tutorials force it on to point at the confirm button.
    AlertIconViewModel& EditCancelConfirmViewModelAlertIcon() { return *_alertIcon; }

    Q_INVOKABLE void OnConfirmButtonPressed();
    Q_INVOKABLE void OnCancelButtonPressed();

protected:
    void LateUpdate() override;

private:
    void AnnounceShowing();
    Promise<> Confirm(); // the button rests until the server has answered
    void PlaceConsecutiveWall(const ParcelBuilding& wall);
    void PlaceNextWall(const Ref<ParcelBuildingTypeEntry>& type, GridPosition last, const PlayerPlace& here);
    bool IsFirstBuilderHut(const ParcelBuilding& building) const;
    QObject* AlertIconForView() const { return _alertIcon.get(); }

    Lazy<IEditingBase> _editingBase;
    IBuildingTypeProvider& _buildingTypes;
    IGreatHallProvider& _greatHall;
    IPlayerInventory& _inventory;
    BaseViewStateSignal& _stateSignal;
    ITutorialService& _tutorial;
    IBaseProvider& _baseProvider;
    const Owned<AlertIconViewModel> _alertIcon;
    SceneRef<SceneObject> _building;
    float _height = 0;
};

} // namespace Palvo

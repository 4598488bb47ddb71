#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "core/Promise.h"
#include "engine/scene/SceneRef.h"
#include "modules/base/contracts/IEditingBase.h"

#include <functional>

namespace Palvo::inline Api::inline Poco {
struct ParcelBuilding;
}

namespace Palvo {

class EditBuildingViewModel;
class IBaseProvider;
class IConstructionService;
class IPetService;
class IPlayerProduction;
class ITutorialService;
class PromiseTimerRunner;
class SelectBuildingViewModel;

// Says what the selected building is, and on the player's own base which buttons the edit panel has for it.
class SelectedBuildingButtons final : private Owner {
public:
    SelectedBuildingButtons(EditBuildingViewModel& panel, Lazy<SelectBuildingViewModel> label,
                            IBaseProvider& baseProvider, IPetService& pets, IPlayerProduction& production,
                            ITutorialService& tutorial, PromiseTimerRunner& timers,
                            Lazy<IConstructionService> construction);

    void Show(IBaseBuildingController& building); // what its state allows, and again when that changes
    void Show(IBaseBuildingController& building, const EditBuildingButtons& buttons);
    void Hide();

private:
    void ShowLair(IBaseBuildingController& building, EditBuildingButtons buttons);
    void WaitForCompletion(IBaseBuildingController& building);
    void ShowAgainWhen(IBaseBuildingController& building,
                       std::function<bool(const ParcelBuilding&)> isReached);
    void ShowActivationCost(const ParcelBuilding& building);
    void ShowPrice(const ParcelBuilding& building);
    void ShowAdBoost(const ParcelBuilding& building);

    EditBuildingViewModel& _panel;
    Lazy<SelectBuildingViewModel> _label;
    IBaseProvider& _baseProvider;
    IPetService& _pets;
    IPlayerProduction& _production;
    PromiseTimerRunner& _timers;
    Lazy<IConstructionService> _construction;
    bool _hasLabel = false;
    Scope _shown;      // what the buttons wait for
    Scope _completion; // of the building's construction
};

} // namespace Palvo

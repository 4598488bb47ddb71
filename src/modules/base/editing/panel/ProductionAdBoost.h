#pragma once

#include "core/Owner.h"
#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Api::inline Poco {
enum class ResourceItemTypeEnum : int32_t;
struct ResourceBoostItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class BaseViewStateSignal;
class EditBuildingViewModel;
class ErrorNotices;
class IAdBoostConfirmation;
class IAdProvider;
class IGreatHallProvider;
class IPlayerProduction;
struct UpdatedActiveBoostsSignal;

// Lets the player watch an ad for more of what the selected building produces.
class ProductionAdBoost final : private Owner {
public:
    ProductionAdBoost(EditBuildingViewModel& panel, IAdBoostConfirmation& confirmation, IAdProvider& ads,
                      IPlayerProduction& production, IGreatHallProvider& greatHall,
                      BaseViewStateSignal& stateSignal, UpdatedActiveBoostsSignal& boostsUpdated,
                      ErrorNotices& notices);

private:
    using Boosts = std::vector<Ref<ResourceBoostItem>>;

    void OnConfirmed(ResourceItemTypeEnum resource);
    Promise<> Watch(ResourceItemTypeEnum resource);
    Promise<Boosts> FindActiveBoosts();
    void OnBoostsUpdated(const Boosts& boosts);

    EditBuildingViewModel& _panel;
    IAdProvider& _ads;
    IPlayerProduction& _production;
    IGreatHallProvider& _greatHall;
    BaseViewStateSignal& _stateSignal;
    UpdatedActiveBoostsSignal& _boostsUpdated;
    ErrorNotices& _notices;
};

} // namespace Palvo

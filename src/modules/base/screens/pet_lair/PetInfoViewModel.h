#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct PetStatus;
}

namespace Palvo {

class BaseViewStateSignal;
class ErrorNotices;
class IPetService;

// What the pet can do, as shares of what it will be able to at its highest level.
class PetInfoViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, PetLevel, 1)
    QUIET_PROPERTY(float, HitPointPercentage, 0)
    QUIET_PROPERTY(float, DamagePercentage, 0)
    QUIET_PROPERTY(float, FetchRewardPercentage, 0)
    QUIET_PROPERTY(float, RechargeCostPercentage, 0)
    QUIET_PROPERTY(bool, IsLoading, false)
public:
    PetInfoViewModel(BaseViewStateSignal& stateSignal, IPetService& pets)
        : _stateSignal(stateSignal), _pets(pets) {}

    void OnOpened();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    void Compare(const PetStatus& now, const PetStatus& most);

    BaseViewStateSignal& _stateSignal;
    IPetService& _pets;
    Scope _loading;
};

// Nobody lives in the lair yet.
class PetLairLockedViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, ShowLoadingCircle, false)
public:
    PetLairLockedViewModel(BaseViewStateSignal& stateSignal, IPetService& pets, ErrorNotices& notices);

    Q_INVOKABLE void OnUnlockButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    BaseViewStateSignal& _stateSignal;
    IPetService& _pets;
    ErrorNotices& _notices;
};

} // namespace Palvo

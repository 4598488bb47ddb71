#pragma once

#include "core/Owner.h"
#include "engine/views/ViewModel.h"
#include "modules/map/IMapScreen.h"

#include <QVariantList>

namespace Palvo {

class ErrorNotices;
class IPetService;
class MainUIViewModel;
class MappingStateSignal;
struct PetStatusUpdatedSignal;

// Sends the pet out to look for things. It closes once the pet has left.
class PetGoFetchViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, PetLevel, 1)
    QUIET_PROPERTY(bool, IsLoading, false)
    QUIET_PROPERTY(bool, IsSending, false) // the pet
public:
    PetGoFetchViewModel(IPetService& pets, PetStatusUpdatedSignal& petStatusUpdatedSignal,
                        MappingStateSignal& signal, ErrorNotices& notices);

    void OnOpened();
    Q_INVOKABLE void OnGoFetchPressed();
    Q_INVOKABLE void OnCloseButtonPressed();

private:
    IPetService& _pets;
    MappingStateSignal& _signal;
    ErrorNotices& _notices;
    Scope _opening;
};

// Shows what the pet has brought, which the player takes.
class PetFetchRewardViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, PetLevel, 1)
    QUIET_PROPERTY(bool, ShowLoadingCircle, false)
    QUIET_PROPERTY(bool, IsCollecting, false)
    QUIET_PROPERTY(QVariantList, Rewards) // up to three, of each the kind of item and how many
public:
    PetFetchRewardViewModel(IPetService& pets, PetStatusUpdatedSignal& petStatusUpdatedSignal,
                            MappingStateSignal& signal, ErrorNotices& notices);

    void Setup();
    Q_INVOKABLE void OnCollectButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    IPetService& _pets;
    MappingStateSignal& _signal;
    ErrorNotices& _notices;
    Scope _opening;
};

// Nothing leads back to what has been collected.
class PetFetchRewardScreen final : public IMapScreen {
public:
    PetFetchRewardScreen(MainUIViewModel& main, PetFetchRewardViewModel& reward)
        : _main(main), _reward(reward) {}

    MappingState State() const override { return MappingState::PetFetchReward; }
    void Enter(MappingState previous) override;
    bool IsPassing() const override { return true; }

private:
    MainUIViewModel& _main;
    PetFetchRewardViewModel& _reward;
};

} // namespace Palvo

#pragma once

#include "core/DateTime.h"
#include "ui/ComponentViewModel.h"

namespace Palvo {

class ISlowDownService;
class ITime;
class MainUIViewModel;

// Warns a player who travels fast, and covers the game until they slow down or say that they do not drive.
class SlowDownViewModel final : public ComponentViewModel {
    Q_OBJECT
    OWN_PROPERTY(bool, IsActive, false)
public:
    SlowDownViewModel(ISlowDownService& slowDownService, MainUIViewModel& mainUIViewModel, ITime& time);
    Q_INVOKABLE void OnPassengerButtonClicked();

protected:
    void OnEnable() override { OnSlowDownUpdated(); }
    void OnDisable() override { SetIsActive(false); } // the canvas belongs to the other modules as well

private:
    void OnSlowDownUpdated();

    ISlowDownService& _slowDownService;
    MainUIViewModel& _mainUIViewModel;
    ITime& _time;
    bool _canBeActive = true; // off from a passenger's answer until they have slowed down
    DateTime _lastActivated;
};

} // namespace Palvo

#pragma once

#include "core/Container.h"
#include "engine/views/ViewModel.h"
#include "modules/map/MappingState.h"
#include "ui/AlertIconViewModel.h"

#include <vector>

namespace Palvo {

class IPlayerBaseInfoProvider;

// A button that opens one of the map's screens.
class MapButtonViewModel : public ViewModel {
    Q_OBJECT
    Q_PROPERTY(int Place MEMBER _place CONSTANT)
    Q_PROPERTY(QString Icon MEMBER _icon CONSTANT)
    Q_PROPERTY(QString Tint MEMBER _tint CONSTANT) // a colour of the theme
    Q_PROPERTY(QString Text MEMBER _text CONSTANT)
    PROPERTY(bool, IsShown, true)
    PROPERTY(bool, IsPointedAt, false)              // by a tutorial
    PROPERTY(Palvo::AlertIconViewModel*, AlertIcon) // or none
public:
    Q_INVOKABLE void OnPressed() { _mappingStateSignal.Fire(_state); }

protected:
    MapButtonViewModel(MappingStateSignal& signal, MappingState state, int place, const char* icon,
                       const char* tint, const char* text)
        : _mappingStateSignal(signal), _state(state), _place(place), _icon(icon), _tint(tint), _text(text) {}

private:
    MappingStateSignal& _mappingStateSignal;
    const MappingState _state;
    int _place;
    QString _icon, _tint, _text;
};

class PlayerInventoryButtonViewModel final : public MapButtonViewModel {
    Q_OBJECT
public:
    PlayerInventoryButtonViewModel(MappingStateSignal& signal,
                                   const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons)
        : MapButtonViewModel(signal, MappingState::PlayerInventory, 1, "knapsack", "wood", "Bag"),
          _alertIcon(alertIcons.Create({})) {
        SetAlertIcon(_alertIcon.get());
    }

    AlertIconViewModel& InventoryButtonAlertIcon() { return *_alertIcon; } // lit by guides

private:
    const Owned<AlertIconViewModel> _alertIcon;
};

// Hidden until the player has a base. Its badge tells of new events.
class EventsButtonViewModel final : public MapButtonViewModel {
    Q_OBJECT
public:
    EventsButtonViewModel(MappingStateSignal& signal, IPlayerBaseInfoProvider& bases,
                          const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons);

private:
    const Owned<AlertIconViewModel> _alertIcon;
};

// Hidden until the great hall is high enough for empires.
class EmpireButtonViewModel final : public MapButtonViewModel {
    Q_OBJECT
public:
    EmpireButtonViewModel(MappingStateSignal& signal,
                          const Factory<AlertIconViewModel, std::vector<AlertTypeEnum>>& alertIcons);

private:
    const Owned<AlertIconViewModel> _alertIcon;
};

} // namespace Palvo

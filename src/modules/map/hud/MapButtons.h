#pragma once

#include "engine/views/ViewModel.h"
#include "modules/map/MappingState.h"

namespace Palvo {

// A button that opens one of the map's screens.
class MapButtonViewModel : public ViewModel {
    Q_OBJECT
    Q_PROPERTY(int Place MEMBER _place CONSTANT)
    Q_PROPERTY(QString Icon MEMBER _icon CONSTANT)
    Q_PROPERTY(QString Tint MEMBER _tint CONSTANT) // a colour of the theme
    Q_PROPERTY(QString Text MEMBER _text CONSTANT)
    PROPERTY(bool, IsShown, true)
    PROPERTY(bool, IsPointedAt, false) // by a tutorial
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
    explicit PlayerInventoryButtonViewModel(MappingStateSignal& signal)
        : MapButtonViewModel(signal, MappingState::PlayerInventory, 1, "knapsack", "wood", "Items") {}
};

class ObjectiveButtonViewModel final : public MapButtonViewModel {
    Q_OBJECT
public:
    explicit ObjectiveButtonViewModel(MappingStateSignal& signal)
        : MapButtonViewModel(signal, MappingState::Objectives, 4, "scroll-unfurled", "go", "Quests") {}
};

class EventsButtonViewModel final : public MapButtonViewModel {
    Q_OBJECT
public:
    explicit EventsButtonViewModel(MappingStateSignal& signal)
        : MapButtonViewModel(signal, MappingState::Events, 5, "ringing-bell", "map", "Events") {}
};

class OutpostButtonViewModel final : public MapButtonViewModel {
    Q_OBJECT
public:
    explicit OutpostButtonViewModel(MappingStateSignal& signal)
        : MapButtonViewModel(signal, MappingState::Outposts, 6, "tower-flag", "stone", "Outposts") {}
};

// Hidden until the great hall is high enough for empires.
class EmpireButtonViewModel final : public MapButtonViewModel {
    Q_OBJECT
public:
    explicit EmpireButtonViewModel(MappingStateSignal& signal)
        : MapButtonViewModel(signal, MappingState::EmpiresView, 7, "crown", "gold", "Empire") {
        SetIsShown(false);
    }
};

} // namespace Palvo

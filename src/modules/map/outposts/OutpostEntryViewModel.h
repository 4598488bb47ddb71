#pragma once

#include "core/DateTime.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct MapEntity;
}

namespace Palvo {

// The tab of one of the player's slots, with the outpost that it holds.
class OutpostEntryViewModel final : public ViewModel {
    Q_OBJECT
    Q_PROPERTY(int SlotId MEMBER _slotId CONSTANT)
    QUIET_PROPERTY(int, OutpostTierLevel, 0) // OutpostTierLevelEnum; None for an empty slot
    QUIET_PROPERTY(Palvo::DateTime, ReadyAtTime)
    COMPUTED(double, SecondsLeft)
public:
    explicit OutpostEntryViewModel(int slotId) : _slotId(slotId) {}

    Event<int> OnSelected, OnClaimed; // by its slot
    void Show(const Ref<MapEntity>& outpost);
    const std::string& OutpostId() const { return _outpostId; } // empty for an empty slot
    Q_INVOKABLE void OnEntrySelectButtonPressed() { OnSelected.Raise(_slotId); }
    Q_INVOKABLE void OnClaimNewOutpostButtonPressed() { OnClaimed.Raise(_slotId); }

private:
    const int _slotId;
    std::string _outpostId;
};

} // namespace Palvo

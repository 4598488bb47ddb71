#pragma once

#include "core/DateTime.h"
#include "core/Signal.h"
#include "engine/views/ViewModel.h"

#include <QVariantList>

namespace Palvo::inline Api::inline Poco {
struct EventDetails;
}

namespace Palvo {

// One of the two empires of a war, with the strongholds that it destroys, one tier after the other.
class StrongholdWarDetailsEmpireEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, EmpireFlagId, 0)
    QUIET_PROPERTY(QString, EmpireName)
    QUIET_PROPERTY(double, TotalDestructionPercent, 0) // a sum: 5 is everything
    QUIET_PROPERTY(bool, IsLeading, false)
    COMPUTED(double, SecondsSinceBattle) // less than 0 if there was none
    QUIET_PROPERTY(QVariantList, Bases)  // one a tier
public:
    explicit StrongholdWarDetailsEmpireEntryViewModel(bool isOpponent) : _isOpponent(isOpponent) {}

    Event<> OnInfoPressed;
    Event<int> OnBasePressed; // of this tier

    void Show(const EventDetails& war);
    Q_INVOKABLE void OnInfoButtonPressed() { OnInfoPressed.Raise(); }
    Q_INVOKABLE void OnBaseClicked(int tier) { OnBasePressed.Raise(tier); }

private:
    const bool _isOpponent;
    DateTime _lastBattleEndAt;
};

} // namespace Palvo

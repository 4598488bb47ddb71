#pragma once

#include "core/Container.h"
#include "core/DateTime.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"

#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class TroopTypeEnum : int32_t;
}

namespace Palvo::inline Api::inline Poco {
struct BarrackUnit;
}

namespace Palvo {

class ErrorNotices;
class IBarracksHandler;
class ITextProvider;
class ITutorialService;

// Troops of one kind that are trained one after another. The server has not yet confirmed those without an
// id: when they are ready is not known, and they cannot be sent home.
class NowRecruitingListEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, MercenaryType, 0)
    QUIET_PROPERTY(int, SoldierAmount, 0)
    QUIET_PROPERTY(QString, SoldierName)
    QUIET_PROPERTY(QString, TimeLeftText, "Training")
    QUIET_PROPERTY(float, PercentageComplete, 0) // of the first one, from 0 to 1
    QUIET_PROPERTY(bool, CanClickMinus, false)
public:
    using Units = std::vector<Ref<BarrackUnit>>;

    NowRecruitingListEntryViewModel(TroopTypeEnum type, ITextProvider& textProvider, ErrorNotices& notices,
                                    ITutorialService& tutorialService,
                                    Lazy<IBarracksHandler> barracksHandler);

    const Units& BarrackUnits() const { return _barrackUnits; }
    void SetUnits(Units units);
    void AddUnit(const Ref<BarrackUnit>& unit);
    Ref<BarrackUnit> RemoveLastUnit(); // or none
    // When the last one is ready; now if there is none.
    DateTime GetLastAvailableAtTime() const;

    // Shows how far the first one is. Those that are ready leave; true if there were any.
    bool Advance();

    Q_INVOKABLE void OnMinusPressed();

private:
    ErrorNotices& _notices;
    ITutorialService& _tutorialService;
    const Lazy<IBarracksHandler> _barracksHandler;
    Units _barrackUnits;
};

} // namespace Palvo

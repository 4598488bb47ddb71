#include "screens/army/NowRecruitingListEntryViewModel.h"

#include "api/records/army/Army.h"
#include "foundation/PalvoTime.h"
#include "foundation/TimeExtensions.h"
#include "foundation/contracts/ITutorialService.h"
#include "screens/army/IBarracksHandler.h"
#include "screens/army/TroopNames.h"
#include "ui/ErrorNotices.h"

#include <algorithm>

namespace Palvo {

NowRecruitingListEntryViewModel::NowRecruitingListEntryViewModel(TroopTypeEnum type,
                                                                 ITextProvider& textProvider,
                                                                 ErrorNotices& notices,
                                                                 ITutorialService& tutorialService,
                                                                 Lazy<IBarracksHandler> barracksHandler)
    : _valueMercenaryType(int(type)), _notices(notices), _tutorialService(tutorialService),
      _barracksHandler(std::move(barracksHandler)) {
    ShowNameOf(type, textProvider, this, *this, &NowRecruitingListEntryViewModel::SetSoldierName);
}

void NowRecruitingListEntryViewModel::SetUnits(Units units) {
    _barrackUnits = std::move(units);
    SetSoldierAmount(int(_barrackUnits.size()));
    SetCanClickMinus(!_barrackUnits.empty() && !_barrackUnits.back()->Id.empty());
}

void NowRecruitingListEntryViewModel::AddUnit(const Ref<BarrackUnit>& unit) {
    _barrackUnits.push_back(unit);
    SetUnits(std::move(_barrackUnits));
}

Ref<BarrackUnit> NowRecruitingListEntryViewModel::RemoveLastUnit() {
    if (_barrackUnits.empty()) return nullptr;
    const Ref<BarrackUnit> last = _barrackUnits.back();
    _barrackUnits.pop_back();
    SetUnits(std::move(_barrackUnits));
    return last;
}

DateTime NowRecruitingListEntryViewModel::GetLastAvailableAtTime() const {
    const auto last = std::ranges::max_element(_barrackUnits, {}, &BarrackUnit::AvailableAfter);
    return last == _barrackUnits.end() ? PalvoTime::UtcNow() : (*last)->AvailableAfter;
}

bool NowRecruitingListEntryViewModel::Advance() {
    const DateTime now = PalvoTime::UtcNow();
    const auto training =
        std::ranges::find_if(_barrackUnits, [&](const auto& unit) { return unit->AvailableAfter > now; });
    const bool isAnyReady = training != _barrackUnits.begin();
    if (isAnyReady) SetUnits({training, _barrackUnits.end()});
    if (_barrackUnits.empty()) return isAnyReady;

    // Until the server has told the times, the last ones stand.
    const BarrackUnit& first = *_barrackUnits.front();
    if (first.CreatedAt == DateTime::MinValue() || first.AvailableAfter == DateTime::MaxValue())
        return isAnyReady;
    SetTimeLeftText(QString::fromStdString(DateTimeExtensions::ToCountdownText(first.AvailableAfter)));
    const double total = (first.AvailableAfter - first.CreatedAt).TotalSeconds();
    const double passed = (now - first.CreatedAt).TotalSeconds();
    SetPercentageComplete(total > 0 ? float(std::clamp(passed / total, 0.0, 1.0)) : 0);
    return isAnyReady;
}

void NowRecruitingListEntryViewModel::OnMinusPressed() {
    if (_tutorialService.IsInTutorial()) {
        _notices.Show("Cannot stop recruiting during tutorial!", 2);
        return;
    }
    if (GetCanClickMinus()) _barracksHandler->RemoveTroop(RemoveLastUnit());
}

} // namespace Palvo

#include "moc_NowRecruitingListEntryViewModel.cpp"

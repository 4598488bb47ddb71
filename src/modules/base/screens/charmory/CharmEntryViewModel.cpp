/*
 * Turns one research record into what its button in the charm tree shows. The constructor sorts
 * the charm into finished, running or not yet started, and for the last also works out the level
 * lock and whether it can be begun. The computed getters derive from these flags, while the time
 * left is read from the clock at each call. A press hands the record to the info screen and goes
 * there.
 */
#include "modules/base/screens/charmory/CharmEntryViewModel.h"

#include "api/records/army/Army.h"
#include "foundation/PalvoTime.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "modules/base/screens/charmory/Charmory.h"
#include "stores/base/ILabResearchService.h"

namespace Palvo {
namespace {

// Charms of several tiers end in a digit.
QString NumeralOf(ResearchTypeEnum type) {
    static const char* const numerals[] = {"I", "II", "III", "IV", "V"};
    const std::string name = ToString(type);
    // A name ending in 3 gives tier 3 and numerals[2], "III". A final letter falls outside 1 to 5
    // and gives no numeral.
    const int tier = name.empty() ? 0 : name.back() - '0';
    return tier >= 1 && tier <= 5 ? numerals[tier - 1] : "";
}

} // namespace

CharmEntryViewModel::CharmEntryViewModel(const Ref<ResearchStat>& research, bool isNewlyCompleted,
                                         const Needs& needs)
    : _needs(needs), _research(research) {
    SetResearchType(int(research->ResearchType));
    SetTierNumeral(NumeralOf(research->ResearchType));
    SetCost(research->ItemCost.empty() ? 0 : int(research->ItemCost.front().Count));
    SetPlayCompletedEffect(isNewlyCompleted);
    const DateTime now = PalvoTime::UtcNow();
    // A completion time means the research was started: in the past it is finished, otherwise it
    // still runs. The lock and the earlier tier no longer matter then, so both flags keep their
    // false default.
    if (research->AvailableAt) {
        SetFinishedResearching(*research->AvailableAt <= now);
        SetIsResearching(!GetFinishedResearching());
        return;
    }
    SetIsLockedByLabLevel(IsLockedByCharmory(needs.BaseProvider, research->LabLevelRequired));
    SetIsPrevResearchComplete(research->IsPreviousTierUnlocked);
    needs.Researches.GetActiveResearch().Then(this, [this, now](const Ref<ResearchStat>& active) {
        if (!active || !active->AvailableAt || *active->AvailableAt <= now) return;
        SetIsPrevResearchComplete(false); // one at a time
        // Both are computed from the flag just changed and have no setter of their own to announce
        // them.
        for (const char* name : {"IsAvailable", "IsGrayedOut"}) OnPropertyChanged(name);
    });
}

bool CharmEntryViewModel::GetIsAvailable() const {
    return !GetIsResearching() && !GetFinishedResearching() && GetIsPrevResearchComplete();
}
bool CharmEntryViewModel::GetIsGrayedOut() const {
    return !GetIsPrevResearchComplete() && !GetFinishedResearching() && !GetIsResearching();
}
bool CharmEntryViewModel::GetShouldShowPrice() const {
    return !GetIsLockedByLabLevel() && !GetFinishedResearching();
}

double CharmEntryViewModel::GetSecondsLeft() const {
    return GetIsResearching() ? (*_research->AvailableAt - PalvoTime::UtcNow()).TotalSeconds() : 0;
}

float CharmEntryViewModel::GetFillPercentage() const {
    if (!GetIsResearching()) return 0;
    // Without a recorded start, it is reckoned back from the end by the build time. With 200
    // seconds in whole and 50 left, the result is 0.25, so the bar shrinks towards 0.
    const DateTime start = _research->StartedAt.value_or(*_research->AvailableAt - _research->BuildTime);
    const double whole = (*_research->AvailableAt - start).TotalSeconds();
    return whole > 0 ? float(GetSecondsLeft() / whole) : 0;
}

void CharmEntryViewModel::OnButtonPressed() {
    // The charm is selected before the state changes, so the info screen already has it when it
    // opens.
    _needs.Selected.Fire(_research);
    _needs.StateSignal.Fire(BaseViewState::CharmInfo);
}

} // namespace Palvo

#include "moc_CharmEntryViewModel.cpp"

/*
 * Builds the charm tree in tiers and announces finished researches. Opening the screen first asks
 * for the completion alert, then SetupCharmEntries dismisses the alerts, loads all researches and
 * rebuilds the rows. A completion signal takes the same path while the screen is open, and
 * otherwise gives just a notice. _seenUntil is shared by both and keeps a completion from being
 * announced again.
 */
#include "modules/base/screens/charmory/CharmoryViewModel.h"

#include "api/records/army/Army.h"
#include "foundation/PalvoTime.h"
#include "modules/base/contracts/BaseViewSignals.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/base/BaseSignals.h"
#include "stores/base/ILabResearchService.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/ErrorNotices.h"
#include "ui/Texts.h"

#include <algorithm>

namespace Palvo {
namespace {

// These are dismissed together whenever the entries are set up, as the player then sees the news
// in the tree.
const std::vector<AlertTypeEnum> news = {AlertTypeEnum::LabResearchAvailable,
                                         AlertTypeEnum::LabResearchComplete};

ResearchTypeEnum LatestOf(const CharmoryViewModel::Researches& researches, ResearchTypeEnum otherwise) {
    const DateTime now = PalvoTime::UtcNow();
    std::optional<DateTime> latest;
    for (const Ref<ResearchStat>& research : researches) {
        // An empty latest compares less than a date, so the first finished research is taken. With
        // ends at 10:00, 12:00 and 15:00 and the clock at 13:00, the one of 12:00 wins.
        if (!research->AvailableAt || *research->AvailableAt > now || latest >= research->AvailableAt)
            continue;
        latest = research->AvailableAt;
        otherwise = research->ResearchType;
    }
    return otherwise;
}

} // namespace

// Starting at the present keeps researches that ended before this object existed from being
// announced.
CharmoryViewModel::CharmoryViewModel(const Needs& needs) : _needs(needs), _seenUntil(PalvoTime::UtcNow()) {
    needs.Completed.Subscribe(this, &CharmoryViewModel::OnResearchCompleted);
    needs.Researches.OnResearchesChanged.Subscribe(this, [this] {
        if (_isOpen) SetupCharmEntries({}, false);
    });
}

void CharmoryViewModel::OnOpened(std::string_view previous) {
    // Coming back from a charm's details keeps the earlier exit, so the player still returns to
    // where the tree was first opened from.
    if (previous != "CharmInfo")
        _exit = previous == "EditingBase" ? BaseViewState::EditingBase : BaseViewState::PlayerBaseView;
    _isOpen = true;
    // The alert must be read before SetupCharmEntries dismisses it. A failed check counts as no
    // alert.
    _needs.AlertIcons.CheckActiveAlertIcons({AlertTypeEnum::LabResearchComplete})
        .Catch(this, [](const std::exception&) { return 0; })
        .Then(this, [this](int32_t count) { SetupCharmEntries({}, count > 0); });
}

void CharmoryViewModel::OnExitButtonPressed() { _needs.StateSignal.Fire(_exit); }

// Each download of the player's data completes the last research again.
void CharmoryViewModel::OnResearchCompleted(ResearchTypeEnum type) {
    _needs.Researches.GetResearchStat(type).Then(this, [this, type](const Ref<ResearchStat>& research) {
        // Compares the end of the research with the last look, which filters out the repeated
        // signals.
        if (!research->AvailableAt || *research->AvailableAt <= _seenUntil) return;
        // SetupCharmEntries moves _seenUntil and announces by itself, so the lines below are for a
        // closed screen.
        if (_isOpen) return SetupCharmEntries(type, false);
        _seenUntil = PalvoTime::UtcNow();
        Announce(type);
    });
}

void CharmoryViewModel::SetupCharmEntries(ResearchTypeEnum completed, bool hasAlert) {
    _seenUntil = PalvoTime::UtcNow();
    _needs.AlertIcons.DismissAlertIcons(news).Catch(this, [](const std::exception&) {});
    _loading->Run([this, completed, hasAlert](Owner* latest) {
        return _needs.Researches.GetAllResearchStats().Then(
            latest, [this, completed, hasAlert](const Researches& researches) {
                // With an alert, the research that finished last is celebrated, as the caller has
                // no type to give. The default value stands for none and is not announced.
                const ResearchTypeEnum shown = hasAlert ? LatestOf(researches, completed) : completed;
                if (shown != ResearchTypeEnum()) Announce(shown);
                ShowEntries(researches, shown);
            });
    });
}

void CharmoryViewModel::ShowEntries(const Researches& researches, ResearchTypeEnum completed) {
    OwnedRows<CharmTierEntryViewModel>::List tiers;
    // Relies on the list being sorted by tier. Tiers 1, 1, 2, 2, 2, 3 give rows of 2, 3 and 1
    // charms, with CharmsAbove at 0, 2 and 3. The inner loop takes at least one charm, so the
    // outer one ends.
    for (size_t i = 0; i < researches.size();) {
        // A tier lasts until a higher one begins.
        const uint32_t tier = researches[i]->LabTier;
        OwnedRows<CharmEntryViewModel>::List charms;
        // The first charm of a tier speaks for the whole row when HasChild is set below.
        const std::vector<ResearchTypeEnum>& children = researches[i]->ChildResearches;
        for (; i < researches.size() && researches[i]->LabTier <= tier; ++i)
            charms.push_back(MakeOwned<CharmEntryViewModel>(
                researches[i], researches[i]->ResearchType == completed, _needs.Entry));
        auto row = MakeOwned<CharmTierEntryViewModel>();
        // Read before this row is added, while back() is still the tier above.
        row->SetCharmsAbove(tiers.empty() ? 0 : tiers.back()->Charms().Count());
        row->SetHasChild(!children.empty() && children.front() != ResearchTypeEnum());
        row->Charms().Set(std::move(charms));
        tiers.push_back(std::move(row));
    }
    CharmTierEntries().Set(std::move(tiers));
}

void CharmoryViewModel::Announce(ResearchTypeEnum completed) {
    // The name is fetched first because the announcement takes it as its argument.
    GetTextOr(_needs.Texts, this, "Research." + std::to_string(int32_t(completed)), ToString(completed))
        .Then(this,
              [this](const std::string& name) {
                  return GetTextOr(_needs.Texts, this, TextWithArgs("Charmory.ResearchComplete", {name}),
                                   name + " research complete!");
              })
        .Then(this, [this](const std::string& text) { _needs.Notices.Show(text); });
}

} // namespace Palvo

#include "moc_CharmoryViewModel.cpp"

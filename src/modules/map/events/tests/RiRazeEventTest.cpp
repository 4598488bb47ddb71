/*
 * Checks which of three elements the visitor's card shows, depending on the great hall's level,
 * the event's times, its activation and the feathers given. Each row makes a new event and card
 * and joins the three flags to a string such as "b--" for the comparison. Then it presses the
 * popup button and looks at the resulting state.
 */
#include "modules/map/visitor/RiRazeEventViewModel.h"

#include "api/records/events/Events.h"
#include "core/Owned.h"
#include "core/tests/FakeTime.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/PalvoTime.h"
#include "foundation/tests/FakeTextProvider.h"
#include "stores/tests/FakeGreatHall.h"
#include "ui/tests/FakeDialogService.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

TEST(RiRazeEventViewModel, ShowsWhatThePlayerCanDo) {
    FakeTime time;
    const PalvoTime clock(time);
    FakeTextProvider texts;
    FakeDialogService dialogs;
    MappingStateSignal signal;
    FakeGreatHall greatHall;
    const DateTime now = time.Utc;
    // The fourth and fifth rows differ in the feathers alone: two earn the prize after the end,
    // none leaves the way in.
    const struct {
        uint32_t Level;
        int HoursSinceStart, HoursLeft, Feathers;
        bool IsActivated;
        const char* Shown; // the bar, the prize, the way in
    } cases[] = {
        {3, -1, 2, 0, false, "---"}, {3, 1, 1, 2, false, "--w"}, {3, 1, 1, 2, true, "b--"},
        {3, 2, -1, 2, true, "-p-"},  {3, 2, -1, 0, true, "--w"}, {2, 1, 1, 2, true, "--w"},
    };
    for (const auto& one : cases) {
        const auto event = std::make_shared<EventItem>();
        // With -1 hours since the start, the event begins an hour from now.
        event->StartAt = now - TimeSpan::FromHours(one.HoursSinceStart);
        event->EndAt = now + TimeSpan::FromHours(one.HoursLeft);
        if (one.IsActivated) event->ActivatedAt = now - TimeSpan::FromHours(1);
        event->DonationChestTiers = {{0, 1}, {1, 5}};
        event->PlayerContributionAmount = one.Feathers;
        greatHall.Level = one.Level;
        const auto card = MakeOwned<RiRazeEventViewModel>(event, signal, texts, dialogs, greatHall);
        const std::string shown = {card->GetIsCollectionBarVisible() ? 'b' : '-',
                                   card->GetIsPrizeButtonVisible() ? 'p' : '-',
                                   card->GetIsActivateButtonVisible() ? 'w' : '-'};
        EXPECT_EQ(shown, one.Shown);
        EXPECT_EQ(ViewFaults(*card), "");
        // Clears the state left by the row before. Only a level above 2 may lead to the details
        // again.
        signal.Fire(MappingState::Events);
        card->OnViewPopupButtonPressed();
        EXPECT_EQ(signal.CurrentState() == MappingState::RiRazeEventDetails, one.Level > 2);
    }
}

} // namespace
} // namespace Palvo

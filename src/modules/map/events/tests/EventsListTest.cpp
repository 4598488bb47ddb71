/*
 * Tests the events list, its entries and the popups together, on fakes. The fixture keeps the
 * player's world in fields: a test changes the events, the empire, the great hall or the clock,
 * acts on a view model, and then reads its properties, the current state or what the fakes have
 * counted. List, entries and popup share the same signals and clock, so what one of them fires the
 * others can see.
 */
#include "modules/map/events/EventPopupViewModel.h"
#include "modules/map/events/EventsListEntryFactory.h"
#include "modules/map/events/EventsViewModel.h"
#include "modules/map/events/SeasonalEventViewModel.h"
#include "modules/map/events/StrongholdWarLearnMorePopupViewModel.h"
#include "modules/map/events/tests/EventFakes.h"
#include "modules/map/visitor/RiRazeEventViewModel.h"

#include "core/PromiseTimer.h"
#include "core/tests/FakeTime.h"
#include "engine/tools/ViewCheck.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "foundation/tests/FakeTextProvider.h"
#include "screens/tests/BindTravel.h"
#include "stores/events/EventPopupSignal.h"
#include "stores/shop/ILumoraEventService.h"
#include "stores/social/LeaderboardTabSignal.h"
#include "stores/tests/FakeEmpires.h"
#include "stores/tests/FakeEvents.h"
#include "stores/tests/FakeGreatHall.h"
#include "ui/ErrorNotices.h"
#include "ui/tests/FakeDialogService.h"

#include <gtest/gtest.h>

namespace Palvo {
namespace {

using Category = EventCategoryTypeEnum;
using Kind = EventTypeEnum;

struct EventsListTest : testing::Test {
    // Keeps the type of each logged event with a space after it, so one comparison checks both
    // their number and their order.
    struct : ILumoraEventService {
        std::string Told;
        Promise<> Log(const LumoraEvent& event) override {
            Told += event.Type + " ";
            return Promise<>::Resolved();
        }
    } Partner;
    FakeContest Contest;
    FakeCards Cards;
    FakeTime Time;
    // PalvoTime::UtcNow is static, so this object has to live as long as the view models that ask
    // for the time, though no test names it.
    PalvoTime Clock{Time};
    PromiseTimerRunner Timers{Time};
    FakeTextProvider Texts;
    FakeDialogService Dialogs;
    ErrorNotices Notices{Texts, Dialogs};
    FakeEvents Events;
    FakeEmpires Empires;
    FakeGreatHall GreatHall;
    MappingStateSignal Signal;
    GameStateSignal GameState;
    EventPopupSignal PopupSignal;
    LeaderboardTabSignal Tab;
    Container Services;
    // The comma runs BindTravel first, so the binding is there when Travel is resolved. Services
    // has to be declared above, as members are initialized in that order.
    Travel& Way = (BindTravel(Services), Services.Resolve<Travel>());
    const EventsListEntryViewModel::Needs Entries{Signal,  PopupSignal, Tab,   Contest, Empires, GreatHall,
                                                  Partner, Time,        Texts, Notices, Way};
    Owned<EventsViewModel> List =
        MakeOwned<EventsViewModel>(EventsViewModel::Needs{Entries, Events, Empires, Signal});
    // Is given *List, so it stands below it: made later and destroyed earlier.
    Owned<EventPopupViewModel> Popup = MakeOwned<EventPopupViewModel>(EventPopupViewModel::Needs{
        Signal, GameState, PopupSignal, *List, Events, Cards, Partner, Time, Texts, Notices, Timers});

    // It began an hour ago and ends in two.
    Ref<EventItem> Make(const std::string& id, Category category = Category::None,
                        Kind kind = Kind::None) const {
        const auto event = std::make_shared<EventItem>();
        event->EventId = event->Title = id;
        event->EventCategory = category;
        event->EventType = kind;
        event->StartAt = Time.Utc - TimeSpan::FromHours(1);
        event->EndAt = Time.Utc + TimeSpan::FromHours(2);
        return event;
    }
    // The id joins merchant and distance, so two offers of one merchant differ: "a" at 20 becomes
    // "a20", which Make also uses as the title.
    Ref<EventItem> MakeOffer(const std::string& merchant, int32_t order, double distance) const {
        const Ref<EventItem> event = Make(merchant + std::to_string(int(distance)), Category::MerchantPOI);
        event->MerchantId = event->MerchantName = merchant;
        event->Order = order;
        event->Distance = distance;
        return event;
    }
    // The titles are joined in the order of the list, each with a space after it, so one string
    // shows both what is listed and where.
    std::string Shown() {
        List->RefreshEventsList();
        std::string titles;
        for (const auto& entry : List->EventsList())
            titles += entry->GetEventItemSubViewModel()->GetTitle().toStdString() + " ";
        return titles;
    }
    // The event is fired before the state, and ResetView comes last, when both are in place.
    void Open(const Ref<EventItem>& event, MappingState from = MappingState::Events) {
        PopupSignal.Fire(event);
        Signal.Fire(MappingState::EventPopup);
        Popup->ResetView(from);
    }
};

TEST_F(EventsListTest, ShowsTheNearestOfferOfEachMerchantBelowTheRest) {
    EXPECT_EQ(Shown(), "");
    // The quest and the offer with the blank merchant lead, in the order they came. Then c90 with
    // order 1 stands before a20 and b30 with order 2. The offer a70 gives way to the nearer a20,
    // and the donation is not expected at all.
    Events.List = {MakeOffer("b", 2, 30), Make("quest"),
                   MakeOffer("a", 2, 70), MakeOffer("a", 2, 20),
                   MakeOffer("c", 1, 90), Make("donation", Category::EmpireItemDonation),
                   MakeOffer(" ", 0, 0)};
    EXPECT_EQ(Shown(), "quest  0 c90 a20 b30 "); // blanks name no merchant
    EXPECT_TRUE(List->GetIsEventsLoaded());
    // One dismissal for each of the two refreshes, the one with the empty list included.
    EXPECT_EQ(Events.TimesDismissed, 2);
    // Five entries and twelve new merchants would make 17, but the list stops at 12.
    for (int i = 0; i < 12; ++i) Events.List.push_back(MakeOffer("m" + std::to_string(i), 3, i));
    Shown();
    EXPECT_EQ(List->EventsList().Count(), 12u);
    EXPECT_EQ(ViewFaults(*List), "");
}

TEST_F(EventsListTest, HasAnEntryForEachKind) {
    GreatHall.Level = 5;
    // An offer stays a MerchantEvent though its kind is LOCKED_RUNE_CHEST, yet without a category
    // the kind EMPIRE_WARS_ONE is enough for a war entry. Territory wars get their own entry with
    // or without the contest category.
    const struct {
        Category EventCategory;
        Kind EventKind;
        const char* Entry;
    } cases[] = {{Category::None, Kind::None, "QuestEvent"},
                 {Category::None, Kind::EMPIRE_WARS_ONE, "StrongholdWarEvent"},
                 {Category::None, Kind::SEASONAL_CONTEST_TERRITORY_WARS, "TerritoryWarsEvent"},
                 {Category::MerchantPOI, Kind::LOCKED_RUNE_CHEST, "MerchantEvent"},
                 {Category::SinglePlayerItemDonation, Kind::DR_VEVIDE_SINGLE_PLAYER, "RiRazeEvent"},
                 {Category::SeasonalContestItemCollection, Kind::SEASONAL_CONTEST_HALLOWEEN, "SeasonalEvent"},
                 {Category::SeasonalContestItemCollection, Kind::SEASONAL_CONTEST_TERRITORY_WARS,
                  "TerritoryWarsEvent"},
                 {Category::EmpireWars, Kind::None, "StrongholdWarEvent"}};
    for (const auto& one : cases) {
        const auto entry = MakeEventsListEntry(Make("x", one.EventCategory, one.EventKind), Entries);
        // The meta-object is found through a virtual call, so it names the type the factory really
        // made, even through a pointer to the base.
        EXPECT_EQ(entry->metaObject()->className(), "Palvo::" + std::string(one.Entry) + "ViewModel");
        EXPECT_EQ(ViewFaults(*entry), "");
        if (const auto* contest = qobject_cast<SeasonalEventViewModel*>(entry.get()))
            EXPECT_EQ(contest->GetTitle(), "Jack-O-Lantern Event!");
    }
}

TEST_F(EventsListTest, CountsDown) {
    const Ref<EventItem> event = Make("x");
    const auto entry = MakeEventsListEntry(event, Entries);
    EXPECT_EQ(entry->GetDeadlineText(), "Time left: 2h  1s");
    // Without an end, the event lasts a day from its start: it began an hour ago, so 23 hours are
    // left.
    event->EndAt.reset();
    EXPECT_EQ(entry->GetDeadlineText(), "Time left: 23h  1s");
    // Now that day is used up, and the text is empty.
    event->StartAt = Time.Utc - TimeSpan::FromDays(1);
    EXPECT_EQ(entry->GetDeadlineText(), "");
    event->StartAt = Time.Utc + TimeSpan::FromDays(2);
    EXPECT_EQ(entry->GetDeadlineText(), "Event starts in: 2d");
    event->StartAt = Time.Utc - TimeSpan::FromDays(2);
    event->EndAt = Time.Utc;
    EXPECT_EQ(entry->GetDeadlineText(), "Event is over");
    // Once the event is over, Deadline gives its start instead of its end.
    EXPECT_EQ(entry->Deadline(), event->StartAt);
}

TEST_F(EventsListTest, LetsThePlayerHelpTheVisitor) {
    // The row {3, 2, -1, 2, true} ended an hour ago with two feathers given, so the prize shows;
    // with none given, the way in shows instead. At level 2 the bar stays hidden although the
    // event is running and activated.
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
        const Ref<EventItem> event = Make("visitor", Category::SinglePlayerItemDonation);
        event->StartAt = Time.Utc - TimeSpan::FromHours(one.HoursSinceStart);
        event->EndAt = Time.Utc + TimeSpan::FromHours(one.HoursLeft);
        if (one.IsActivated) event->ActivatedAt = Time.Utc - TimeSpan::FromHours(1);
        event->DonationChestTiers = {{0, 1}, {1, 5}};
        event->PlayerContributionAmount = one.Feathers;
        GreatHall.Level = one.Level;
        const auto card = MakeOwned<RiRazeEventViewModel>(event, Entries);
        const std::string shown = {card->GetIsCollectionBarVisible() ? 'b' : '-',
                                   card->GetIsPrizeButtonVisible() ? 'p' : '-',
                                   card->GetIsActivateButtonVisible() ? 'w' : '-'};
        EXPECT_EQ(shown, one.Shown);
        // Puts the state back, so that the details opened by the row before are not taken for the
        // result of this press.
        Signal.Fire(MappingState::Events);
        card->OnViewPopupButtonPressed();
        EXPECT_EQ(Signal.CurrentState() == MappingState::RiRazeEventDetails, one.Level > 2);
    }

    // It ends while the player looks at the list.
    const Ref<EventItem> event = Make("visitor", Category::SinglePlayerItemDonation);
    event->ActivatedAt = event->StartAt;
    event->DonationChestTiers = {{0, 1}};
    event->PlayerContributionAmount = 1;
    GreatHall.Level = 3;
    const auto card = MakeOwned<RiRazeEventViewModel>(event, Entries);
    EXPECT_TRUE(card->GetIsCollectionBarVisible());
    event->EndAt = Time.Utc;
    // Changing the record raises nothing by itself. This notice takes the place of the
    // countdown's, and makes the card judge its state again.
    card->OnPropertyChanged("DeadlineText");
    EXPECT_TRUE(card->GetIsPrizeButtonVisible());
    EXPECT_FALSE(card->GetIsCollectionBarVisible());
}

TEST_F(EventsListTest, AcceptsAnEventOnce) {
    const Ref<EventItem> quest = Make("quest");
    Events.List = {quest};
    Open(quest);
    EXPECT_EQ(ViewFaults(*Popup), "");
    EXPECT_EQ(Popup->GetRewardText(), "Reward of quest");
    Popup->OnAcceptButtonPressed();
    // The second press comes while the first request is unanswered, and must not send another.
    Popup->OnAcceptButtonPressed();
    EXPECT_EQ(Events.TimesAccepted, 1);
    EXPECT_EQ(Signal.CurrentState(), MappingState::Events);
    // The acceptance shows on the event before the server has answered.
    EXPECT_TRUE(quest->IsClaimable());

    // A refusal takes these early marks back, so that the player can try again, and shows one
    // dialog.
    Events.Accepted.Reject(Error("no"));
    EXPECT_FALSE(quest->ActivatedAt || quest->ActivationExpiresAt);
    EXPECT_TRUE(Popup->GetCanBeAccepted());
    EXPECT_FALSE(Popup->GetEventItemSubViewModel()->GetIsClaimable());
    EXPECT_EQ(Dialogs.Count, 1);

    Popup->OnAcceptButtonPressed();
    // The server's answer decides when the activation expires, whatever was set on the event
    // before.
    const DateTime end = Time.Utc + TimeSpan::FromDays(1);
    Events.Accepted.Resolve(end);
    EXPECT_EQ(quest->ActivationExpiresAt, end);
    EXPECT_FALSE(Popup->GetCanBeAccepted());
}

TEST_F(EventsListTest, AnEventEndsWhileItsPopupIsOpen) {
    Open(Make("quest"));
    bool canBeAccepted = Popup->GetCanBeAccepted();
    EXPECT_TRUE(canBeAccepted);
    // The flag is read again at each change notice, so it turns false only if the popup notices
    // the end and also announces it.
    Popup->PropertyChanged.Subscribe(
        nullptr, [&](ViewModel&, const std::string&) { canBeAccepted = Popup->GetCanBeAccepted(); });
    // Two hours from now is exactly when an event from Make ends.
    Time.Advance(2 * 3600);
    Timers.Tick();
    EXPECT_FALSE(canBeAccepted);
}

TEST_F(EventsListTest, AcceptsAnOfferByTheCardThatWasLinkedForIt) {
    const Ref<EventItem> offer = MakeOffer("baker", 1, 5);
    // Goes from the offer to the form for a card, as a player without one does. Each run tells the
    // partner of one card prompt, which makes the two in the last expectation.
    const auto leaveForCard = [&] {
        Open(offer);
        Popup->OnConnectButtonPressed();
        EXPECT_TRUE(Popup->GetIsPreVisaViewVisible());
        EXPECT_EQ(ViewFaults(*Popup), "");
        Popup->OnPreVisaConnectButtonPressed();
        EXPECT_EQ(Signal.CurrentState(), MappingState::AddLumoraCard);
    };
    // The player thinks better of it, and links a card another time.
    leaveForCard();
    Signal.Fire(MappingState::EventPopup);
    // Leaving the popup ends the wait for a card, so one that is linked later must not accept this
    // offer.
    Popup->OnExitButtonPressed();
    Signal.Fire(MappingState::AddLumoraCard);
    Cards.SetHasCard(true);
    EXPECT_EQ(Events.TimesAccepted, 0);

    // The second round again needs a player without a card.
    Cards.SetHasCard(false);
    leaveForCard();
    Cards.SetHasCard(true);
    EXPECT_EQ(Events.TimesAccepted, 1);
    EXPECT_EQ(Signal.CurrentState(), MappingState::AddLumoraCard); // which leads back to the popup
    Events.Accepted.Resolve(Time.Utc + TimeSpan::FromDays(1));
    EXPECT_EQ(Partner.Told, "action_add_card_prompt action_add_card_prompt action_mission_accept ");
}

TEST_F(EventsListTest, LeadsToWhatTheWarTakes) {
    // A container of its own, in which Travel gets the GameState that is checked at the end.
    Container services;
    services.Bind<GameStateSignal>().ToInstance(GameState);
    BindTravel(services);
    const auto popup =
        MakeOwned<StrongholdWarLearnMorePopupViewModel>(StrongholdWarLearnMorePopupViewModel::Needs{
            Signal, services.Resolve<Travel>(), Empires, GreatHall, Texts});
    // The fake empires require level 4, as 3 falls short and 4 suffices. A member gets by with
    // level 1, since Setup does not ask for the level then.
    const struct {
        bool IsInEmpire;
        uint32_t Level;
        const char* Button;
        MappingState Next;
    } cases[] = {{false, 3, "REACH GREAT HALL 4", MappingState::Objectives},
                 {false, 4, "SEARCH FOR EMPIRES", MappingState::EmpiresView},
                 {true, 1, "GO TO EMPIRE", MappingState::Events}};
    for (const auto& one : cases) {
        Empires.IsIn = one.IsInEmpire;
        GreatHall.Level = one.Level;
        // Sets the state to Events, so that each case starts alike. The member's case also ends
        // there, because the way to the city changes the game state instead.
        popup->OnExitButtonPressed();
        popup->Setup();
        EXPECT_EQ(popup->GetButtonText(), one.Button);
        popup->OnButtonPressed();
        EXPECT_EQ(Signal.CurrentState(), one.Next);
    }
    // The fixture's field GameState hides the type of that name, hence the qualified one.
    EXPECT_EQ(GameState.CurrentState(), Palvo::GameState::EmpireCityView);
    EXPECT_EQ(ViewFaults(*popup), "");
}

} // namespace
} // namespace Palvo

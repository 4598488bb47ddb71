/*
 * Answers questions about events from a cached list that belongs to one tile, and asks the server
 * when the list is outdated or the player stands elsewhere. GetEvents goes through Fetch, which
 * shares a pending request, and Ask, which repeats a request that news has overtaken. Keep then
 * stores the answer, clears the marks and brings the map's markers and the seasonal contest in
 * line. Accepting an event and claiming a prize run as paid commands, which can look into a fresh
 * list to find out what became of them.
 */
#include "modules/map/events/EventsProviderBridge.h"

#include "api/contracts/IApiClientEmpires.h"
#include "api/contracts/IApiClientEvents.h"
#include "api/contracts/IResponseHandler.h"
#include "api/records/empire/EmpireEvents.h"
#include "api/records/events/Events.h"
#include "api/records/inbox/Alerts.h"
#include "api/records/map/MapEntity.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "foundation/PalvoTime.h"
#include "foundation/StringExtensions.h"
#include "foundation/contracts/ISettings.h"
#include "foundation/contracts/ITextProvider.h"
#include "modules/map/entities/MapBuilding.h"
#include "modules/map/location/ILocationService.h"
#include "modules/map/tiles/IMapTile.h"
#include "modules/map/tiles/IMapper.h"
#include "modules/map/tiles/ITileEntityProvider.h"
#include "stores/Lists.h"
#include "stores/empire/IEmpireService.h"
#include "stores/events/ISeasonalContestProvider.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/map/MapSignals.h"
#include "stores/shop/ILumoraProvider.h"

#include <algorithm>
#include <cctype>

namespace Palvo {
namespace {

const TimeSpan PopupRest = TimeSpan::FromHours(12);

bool IsSeasonal(const EventItem& event) {
    return event.EventCategory == EventCategoryTypeEnum::SeasonalContestItemCollection;
}

// The kind of a reward as part of a sentence: 1 rune, 3 runes.
std::string NameOfReward(const EventItem& event) {
    std::string name = ToString(event.RewardType);
    // The cast matters because std::tolower is undefined for negative values, which a plain char
    // can have.
    for (char& c : name) c = char(std::tolower(uint8_t(c)));
    return event.RewardCount == 1 ? name : name + "s";
}

// PlaceMerchants creates the marker under this id and RemoveMerchant looks it up by the same one,
// so both have to use this function.
std::string MarkerOf(const EventItem& event) { return "merchant-" + event.EventId; }

template <class F> Ref<EventItem> FirstOf(const std::vector<Ref<EventItem>>& events, F isWanted) {
    const auto found =
        std::ranges::find_if(events, [&](const Ref<EventItem>& event) { return isWanted(*event); });
    return found == events.end() ? nullptr : *found;
}

} // namespace

EventsProviderBridge::EventsProviderBridge(const Needs& needs) : _needs(needs) {
    // Markers for the new tile come from the list as it is, without waiting for the server. The
    // check that follows may replace the list and place markers again.
    needs.OnLoadingNewTileSignal.Subscribe(this, [this](const Vector2& tile) {
        PlaceMerchants(tile);
        CheckForNewEvents();
    });
    needs.LumoraProvider.OnDeleteCreditCard.Subscribe(this, [this] { Outdate(_isStale); });
    needs.Empires.OnPlayerEmpireIdChanged.Subscribe(this, [this] { Outdate(_hasEmpireNews); });
    needs.Empires.OnActiveEventUpdated.Subscribe(this, [this] { Outdate(_hasEmpireNews); });
    needs.ResponseHandler.OnUpdateEventsResponseReceived.Subscribe(
        this, [this](const Events& events) { Merge(events); });
}

// The mark makes the next GetEvents ask the server, and the higher count makes Ask drop an answer
// that is still on its way. Setting the mark alone would not be enough, as Keep clears it when
// that older answer arrives.
void EventsProviderBridge::Outdate(bool& mark) {
    mark = true;
    ++_news;
}

Promise<EventsProviderBridge::Events> EventsProviderBridge::GetEvents() {
    _isLoadingEvents = true;
    return _needs.LocationService.GetTileIdPlayerIsOn()
        .Then(this,
              [this](const Vector2& tile) {
                  // The cached list serves only the tile it was kept for. One step onto the next
                  // tile leads to a request even if nothing else has changed.
                  if (_cachedEventsList && !_isStale && !_hasEmpireNews && tile == _cachedMapTilePlayerIsOn)
                      return Promise<Events>::Resolved(*_cachedEventsList);
                  return Fetch(tile).Then(this, [this, tile](const Events& events) {
                      Keep(events, tile);
                      return events;
                  });
              })
        .Finally(this, [this] { _isLoadingEvents = false; });
}

// Whoever asks meanwhile gets the same answer.
Promise<EventsProviderBridge::Events> EventsProviderBridge::Fetch(const Vector2& tile) {
    // Shares a request only while it is pending and for the same tile. A finished answer is not
    // reused here, since GetEvents has already decided that the cached list will not do.
    if (_fetched && _fetched->first == tile && _fetched->second.IsPending()) return _fetched->second;
    _fetched = {tile, Ask(tile)};
    return _fetched->second;
}

Promise<EventsProviderBridge::Events> EventsProviderBridge::Ask(const Vector2& tile) {
    return _needs.Api.Get(uint32_t(tile.X), uint32_t(tile.Y))
        .Then(this, [this, tile, known = _news](const Ref<EventsRetrieve>& answer) {
            // If the count was 4 when the request went out and an update has made it 5, the answer
            // is dropped and the tile asked for again. This comes before SetHasCard, so that an
            // answer from before a card was deleted cannot report the card as connected.
            if (known != _news) return Ask(tile); // it is older than what has been heard since
            _needs.LumoraProvider.SetHasCard(answer->IsPlayerCreditCardConnected);
            for (const Ref<EventItem>& event : answer->Events) SetDistance(*event);
            return Promise<Events>::Resolved(answer->Events);
        });
}

// The distance is measured when an event arrives and does not follow the player afterwards.
// GetClosestEvent and the order of the list compare these stored values.
void EventsProviderBridge::SetDistance(EventItem& event) const {
    event.Distance = _needs.LocationService.LatLongToDistanceInMeters(
        _needs.LocationService.PlayerCoordinates(), {event.MerchantLocation.X, event.MerchantLocation.Y});
}

// The old list has to be compared before it is overwritten, as it alone tells which markers no
// longer belong on the map. Placing markers and updating the seasonal event read the new list, so
// they come last.
void EventsProviderBridge::Keep(const Events& events, const Vector2& tile) {
    for (const Ref<EventItem>& known : _cachedEventsList.value_or(Events()))
        if (!FindBy(events, &EventItem::EventId, known->EventId)) RemoveMerchant(*known);
    _cachedEventsList = events;
    _cachedMapTilePlayerIsOn = tile;
    _isStale = _hasEmpireNews = false;
    PlaceMerchants();
    UpdateSeasonalEvent();
}

void EventsProviderBridge::RemoveMerchant(const EventItem& event) {
    _needs.TileEntityProvider.GetCreatedBuildingById(MarkerOf(event))
        .Then(this,
              [this](const MapBuilding* marker) {
                  // The tile entity is removed by location, parcel and elevation. The elevation is
                  // known only to the building on the map, hence the lookup by id first.
                  const MapEntity& merchant = *marker->Entity();
                  return _needs.TileEntityProvider.RemoveTileEntityAtElevation(
                      int(merchant.Location.X), int(merchant.Location.Y), int(merchant.ParcelId),
                      marker->ElevationLevel);
              })
        .Catch(this, [](const std::exception&) {}); // it stands on no tile of the map
}

void EventsProviderBridge::CheckForNewEvents() {
    // While the icon is lit the player has yet to look at the last news, so a new tile sends no
    // further request once there is a list. The mark makes sure that opening the list loads it
    // afresh.
    if (_isAlertIconActive) _isStale = true;
    // Without a list the first check goes ahead although _isStale starts as true. With one, a list
    // that is stale or being loaded is left to GetEvents.
    if (_isCheckingForNewEvents || (_cachedEventsList && (_isLoadingEvents || _isStale))) return;
    _isCheckingForNewEvents = true;
    _needs.LocationService.GetTileIdPlayerIsOn()
        .Then(this,
              [this](const Vector2& tile) {
                  if (_cachedEventsList && tile == _cachedMapTilePlayerIsOn) return Promise<>::Resolved();
                  return Fetch(tile).Then(this, [this, tile](const Events& events) {
                      // If the list holds A, B and C and the new tile answers A and B, nothing is
                      // news: the list and its tile stay as they are, and the next GetEvents on
                      // the new tile asks for itself.
                      if (!KnowsAll(events)) {
                          Keep(events, tile);
                          // An empty answer gets here only when there was no list before, since
                          // KnowsAll accepts it otherwise. It is kept, but gives no reason to
                          // light the icon.
                          if (!events.empty()) RaiseEventsListUpdatedAlertIcon();
                      }
                  });
              })
        .Finally(this, [this] { _isCheckingForNewEvents = false; })
        .Catch(this, [](const std::exception&) {}); // the next tile asks again
}

bool EventsProviderBridge::KnowsAll(const Events& events) const {
    return _cachedEventsList && _cachedEventsList->size() >= events.size() &&
           std::ranges::all_of(events, [this](const Ref<EventItem>& event) {
               return FindBy(*_cachedEventsList, &EventItem::EventId, event->EventId);
           });
}

// Without a tile it goes through the whole list, as Keep needs after a new answer; with one it
// handles just the events there.
void EventsProviderBridge::PlaceMerchants(const std::optional<Vector2>& loaded) {
    for (const Ref<EventItem>& event : _cachedEventsList.value_or(Events())) {
        if (loaded && event->TileLocation != *loaded) continue;
        IMapTile* tile = _needs.Map->TryGetTile(event->TileLocation);
        // The map has no such tile at the moment. The marker follows when the signal for that tile
        // arrives.
        if (!tile) continue;
        const auto merchant = std::make_shared<MapEntity>();
        merchant->BuildingType = TileEntityTypeEnum::MerchantPOI;
        merchant->EntityId = MarkerOf(*event);
        merchant->ParcelId = event->ParcelId;
        merchant->Location = event->TileLocation;
        merchant->Rotation = 90;
        merchant->BuildingExpiresAt = event->EndAt;
        _needs.TileEntityProvider.CreateTileEntities({merchant}, *tile);
    }
}

void EventsProviderBridge::Merge(const Events& updatedEvents) {
    if (updatedEvents.empty()) return;
    // An answer still on its way may lack these updates, and Keep would replace the list with it.
    // The higher count makes Ask repeat the request instead.
    ++_news;
    for (const Ref<EventItem>& event : updatedEvents) SetDistance(*event);
    // Starts from an empty list if there is none yet. The marks are left alone, so a list made of
    // updates only is still fetched in full by the next GetEvents.
    _cachedEventsList = Merged(_cachedEventsList.value_or(Events()), updatedEvents, &EventItem::EventId);
    UpdateSeasonalEvent();
}

// Needs a list, which both callers have set just before. Without a seasonal event it passes on
// null, so that the contest provider and the listeners learn that there is none.
void EventsProviderBridge::UpdateSeasonalEvent() {
    const Ref<EventItem> event = FirstOf(*_cachedEventsList, [](const EventItem& one) {
        return IsSeasonal(one) || one.EventType == EventTypeEnum::SEASONAL_CONTEST_TERRITORY_WARS;
    });
    _needs.SeasonalContestProvider.Setup(event);
    RaiseLogged("EventsProviderBridge.OnSeasonalEventUpdated", OnSeasonalEventUpdated, event);
}

// Answers from the list at hand and never asks the server. It fails before there is a list, and
// gives null if the list has no event of the seasonal category.
Promise<Ref<EventItem>> EventsProviderBridge::GetSeasonalEvent() {
    if (!_cachedEventsList)
        return Promise<Ref<EventItem>>::Rejected(
            Error("EventsProviderBridge.GetSeasonalEvent events list is null."));
    return Promise<Ref<EventItem>>::Resolved(FirstOf(*_cachedEventsList, IsSeasonal));
}

Promise<Ref<EventItem>> EventsProviderBridge::GetClosestEvent() {
    return GetEvents().Then(this, [](const Events& events) {
        Ref<EventItem> closest;
        // Events that have not started or are over do not count. At equal distance the earlier one
        // in the list wins, and without a running event the result is null.
        for (const Ref<EventItem>& event : events)
            if (event->IsHappeningNow() && (!closest || event->Distance < closest->Distance)) closest = event;
        return closest;
    });
}

Promise<Ref<EventItem>> EventsProviderBridge::FindOnServer(const std::string& eventId) {
    // Outdating comes first, so that neither the cached list nor a request sent before the command
    // can answer. Either could show the event as it was before.
    Outdate(_isStale);
    return GetEvents().Then(this, [eventId](const Events& events) {
        return FirstOf(events, [&](const EventItem& event) { return event.EventId == eventId; });
    });
}

Promise<DateTime> EventsProviderBridge::AcceptEvent(const std::string& eventId) {
    return _acceptances
        .Run(
            this, eventId,
            [this, eventId] {
                return _needs.Api.Put(eventId).Then(this, [](DateTime expiresAt) {
                    // An empty time is no usable end, so it becomes an error instead of reaching
                    // the caller as the moment the acceptance runs out.
                    if (expiresAt == DateTime()) throw UnreadableAnswerException("The answer lacks its end");
                    return expiresAt;
                });
            },
            [this, eventId] {
                return FindOnServer(eventId).Then(this,
                                                  [](const Ref<EventItem>& event) -> std::optional<DateTime> {
                                                      if (!event || !event->ActivatedAt) return {};
                                                      // An accepted event without an end still gives a
                                                      // value, the empty time. Returning nothing would
                                                      // mean that the event was not accepted.
                                                      return event->ActivationExpiresAt.value_or(DateTime());
                                                  });
            })
        .Catch(this, [this](const std::exception_ptr& error) {
            // After a failure the list may differ from what the server knows, so the next
            // GetEvents asks again. The caller still gets the error.
            _isStale = true;
            return Promise<DateTime>::Rejected(error);
        });
}

Promise<Ref<ClaimEventPrize>> EventsProviderBridge::CollectEventTierReward(const std::string& eventId,
                                                                           const std::string& tier,
                                                                           const std::string& prizeId) {
    // An event whose prize was taken is over. Others end without one.
    using Found = std::optional<Ref<ClaimEventPrize>>;
    // Tells from a fresh list whether the prize was taken. If the event is still there, it was
    // not, and the gains are not even asked for. If it is gone, the gains decide: with one new
    // item the claim counts as done, with nothing new it stays open.
    const auto findOut = [this, eventId](const AskForGains& askForGains) {
        return FindOnServer(eventId).Then(this, [this, askForGains](const Ref<EventItem>& event) {
            if (event) return Promise<Found>::Resolved(Found());
            return askForGains().Then(this, [this](const Ref<GeneratedLootCrateItem>& prize) -> Found {
                if (prize->Resources.empty() && prize->Items.empty()) return {};
                NotifyEventsShouldUpdate(); // whoever asked for it may hear nothing of it any more
                return std::make_shared<ClaimEventPrize>(ClaimEventPrize{.PrizeRewardsCollected = prize});
            });
        });
    };
    // The ids are copied, because the caller's strings may be gone by the time the request is
    // sent.
    const auto send = [=, this](const AskForGains&) {
        return _needs.EmpiresApi.Events.CollectEventTierReward.Put(eventId, tier, prizeId);
    };
    return _claims.RunNoting(
        this, eventId, [this] { return NoteBelongings(this, _needs.PlayerInventory); }, send, findOut);
}

Promise<std::string> EventsProviderBridge::GetRewardText(const EventItem& eventItem) {
    const std::string count = std::to_string(eventItem.RewardCount);
    const std::string reward = NameOfReward(eventItem);
    const std::string merchant =
        StringExtensions::IsBlank(eventItem.MerchantName) ? "" : eventItem.MerchantName;
    // The key starts with the category and gets longer for merchants. A locked chest takes the
    // merchant's name as its sole argument, other offers take count, reward and merchant, and an
    // offer without a name keeps the general key with count and reward.
    TextWithArgs text("Events.RewardText." + ToString(eventItem.EventCategory), {count, reward});
    if (eventItem.EventCategory == EventCategoryTypeEnum::MerchantPOI) {
        if (eventItem.EventType == EventTypeEnum::LOCKED_RUNE_CHEST)
            text = {text.Key + ".LOCKED_RUNE_CHEST", {eventItem.MerchantName}};
        else if (!merchant.empty())
            text = {text.Key + "." + ToString(eventItem.EventType), {count, reward, merchant}};
    }
    // If the text cannot be had, an English sentence stands in: "Complete quest to earn 3 runes at
    // " with the merchant's name and "!", or just the part up to the reward without one.
    return _needs.TextProvider.GetText(text).Catch(this, [=](const std::exception&) {
        return "Complete quest to earn " + count + " " + reward +
               (merchant.empty() ? "" : " at " + merchant + "!");
    });
}

void EventsProviderBridge::ResetStartupGameEventPopupTimer() {
    _needs.Settings.SetShowStartupEventPopupAtTime(PalvoTime::UtcNow() + PopupRest);
}

bool EventsProviderBridge::IsTimeForStartupGameEventPopup() {
    // The first call uses up the one chance of this object, even if the answer is no. With the
    // rest ending at 20:00, a first call at 19:00 gives false, and so does one at 21:00.
    if (std::exchange(_isShownStartupGameEventPopup, true)) return false;
    return _needs.Settings.ShowStartupEventPopupAtTime() < PalvoTime::UtcNow();
}

void EventsProviderBridge::RaiseEventsListUpdatedAlertIcon() {
    // Set before the answer about the icons arrives, so that CheckForNewEvents holds back at once.
    _isAlertIconActive = true;
    _needs.AlertIconService.CheckActiveAlertIcons({AlertTypeEnum::EventsListUpdated})
        .Then(this, [this](int32_t count) {
            // An alert of this kind is already active, and a second one would add nothing.
            if (count) return;
            _needs.AlertIconService.UpdateAlertIcons(
                {std::make_shared<AlertIcon>(AlertTypeEnum::EventsListUpdated, 1)});
        });
}

void EventsProviderBridge::DismissEventsListUpdatedAlertIcon() {
    _isAlertIconActive = false;
    _needs.AlertIconService.DismissAlertIcons({AlertTypeEnum::EventsListUpdated});
}

void EventsProviderBridge::RemoveEventItem(const std::string& eventId) {
    if (!_cachedEventsList) return;
    const auto found = std::ranges::find(*_cachedEventsList, eventId, &EventItem::EventId);
    if (found != _cachedEventsList->end()) _cachedEventsList->erase(found);
}

void EventsProviderBridge::AddEventItem(const Ref<EventItem>& eventItem) {
    // The largest index is cut down to the size of the list, which puts the event at its end.
    InsertEventItem(SIZE_MAX, eventItem);
}

// An index past the end means the end: 7 in a list of three becomes 3. The event stays until the
// next answer from the server replaces the whole list.
void EventsProviderBridge::InsertEventItem(size_t index, const Ref<EventItem>& eventItem) {
    if (!_cachedEventsList) _cachedEventsList.emplace();
    SetDistance(*eventItem);
    _cachedEventsList->insert(
        _cachedEventsList->begin() + ptrdiff_t(std::min(index, _cachedEventsList->size())), eventItem);
}

void EventsProviderBridge::NotifyEventsShouldUpdate() {
    // Has to come before the signal, since a listener such as EventsViewModel calls GetEvents in
    // response and would otherwise get the old list.
    Outdate(_isStale);
    RaiseLogged("EventsProviderBridge.NotifyEventsShouldUpdate failed", OnNotifyEventsShouldUpdate);
}

} // namespace Palvo

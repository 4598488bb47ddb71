/*
 * Declares the events provider that stands between the server, the map and the screens. Its state
 * is one list with the tile it belongs to, marks that tell why the list is outdated, and a count
 * of news that exposes late answers. The marks and the count work together: Outdate changes both,
 * and Keep clears the marks once a current answer is in.
 */
#pragma once

#include "core/Container.h"
#include "core/Owner.h"
#include "core/Vector2.h"
#include "stores/PaidCommand.h"
#include "stores/events/IEventsProvider.h"
#include "stores/inventory/Gains.h"

#include <optional>

namespace Palvo {

class IAlertIconService;
class IEmpireService;
class ILocationService;
class ILumoraProvider;
class IMapper;
class IResponseHandler;
class ISeasonalContestProvider;
class ISettings;
class ITextProvider;
class ITileEntityProvider;
struct IApiClientEmpires;
struct IApiClientEvents;
struct OnLoadingNewTileSignal;

// Keeps the events of the tile that the player stands on, and puts merchants on the map.
class EventsProviderBridge final : public IEventsProvider, private Owner {
public:
    struct Needs {
        IApiClientEvents& Api;
        IApiClientEmpires& EmpiresApi;
        IAlertIconService& AlertIconService;
        ITextProvider& TextProvider;
        ILocationService& LocationService;
        ISettings& Settings;
        ITileEntityProvider& TileEntityProvider;
        Lazy<IMapper> Map;
        ILumoraProvider& LumoraProvider;
        IEmpireService& Empires;
        ISeasonalContestProvider& SeasonalContestProvider;
        IResponseHandler& ResponseHandler;
        IPlayerInventory& PlayerInventory;
        Palvo::OnLoadingNewTileSignal& OnLoadingNewTileSignal;
    };
    explicit EventsProviderBridge(const Needs& needs);

    Promise<std::vector<Ref<EventItem>>> GetEvents() override;
    Promise<DateTime> AcceptEvent(const std::string& eventId) override;
    Promise<std::string> GetRewardText(const EventItem& eventItem) override;
    Promise<Ref<EventItem>> GetClosestEvent() override;
    void ResetStartupGameEventPopupTimer() override;
    bool IsTimeForStartupGameEventPopup() override;
    void RaiseEventsListUpdatedAlertIcon() override;
    void DismissEventsListUpdatedAlertIcon() override;
    void RemoveEventItem(const std::string& eventId) override;
    void AddEventItem(const Ref<EventItem>& eventItem) override;
    void InsertEventItem(size_t index, const Ref<EventItem>& eventItem) override;
    Promise<Ref<EventItem>> GetSeasonalEvent() override;
    Promise<Ref<ClaimEventPrize>> CollectEventTierReward(const std::string& eventId, const std::string& tier,
                                                         const std::string& prizeId) override;
    void NotifyEventsShouldUpdate() override;

private:
    using Events = std::vector<Ref<EventItem>>;

    void Outdate(bool& mark);
    Promise<Events> Fetch(const Vector2& tile);
    Promise<Events> Ask(const Vector2& tile);
    // Costs a request, as it outdates the list first.
    Promise<Ref<EventItem>> FindOnServer(const std::string& eventId); // nothing if it is over
    void Keep(const Events& events, const Vector2& tile);
    void CheckForNewEvents();
    // Compares ids only, so an event whose details have changed still counts as known.
    bool KnowsAll(const Events& events) const;
    // On all tiles, or on one that the map has just loaded.
    void RemoveMerchant(const EventItem& event);
    void PlaceMerchants(const std::optional<Vector2>& loaded = {});
    void Merge(const Events& updatedEvents);
    void SetDistance(EventItem& event) const;
    void UpdateSeasonalEvent();

    Needs _needs;
    // The last request and its tile. It stays here after it has finished, so Fetch checks whether
    // it is still pending.
    std::optional<std::pair<Vector2, Promise<Events>>> _fetched;
    // No value means that nothing has been heard yet, which differs from an empty list:
    // GetSeasonalEvent fails on the former and gives null on the latter.
    std::optional<Events> _cachedEventsList; // in the server's order, updates at the end
    Vector2 _cachedMapTilePlayerIsOn;
    // Starts as true, so that a list made of updates or added events alone does not pass for a
    // full one.
    bool _isStale = true;
    bool _hasEmpireNews = false; // which the list tells, too, but no new tile has to wait for
    // Only compared for equality, so wrapping around to zero does no harm.
    unsigned _news = 0;          // so many have been heard
    bool _isAlertIconActive = false;
    bool _isLoadingEvents = false;
    bool _isCheckingForNewEvents = false;
    bool _isShownStartupGameEventPopup = false;
    PaidCommand<DateTime> _acceptances{Acceptances};
    PaidCommand<Ref<ClaimEventPrize>> _claims;
};

} // namespace Palvo

#include "map/EventRoutes.h"
#include "empire/EmpireEvents.h"
#include "empire/Empires.h"
#include "map/Inhabitants.h"
#include "social/Inbox.h"
#include "world/Figures.h"

#include "protocol/enumerations/Empires.h"

namespace LocalServer {
namespace {

constexpr i32 RunesInChest = 25;
const TimeSpan TimeToBuy = TimeSpan::FromDays(1); // at a merchant's, once the offer was accepted

struct PlannedEvent {
    std::string Id;
    EventCategoryTypeEnum Category;
    EventTypeEnum Type;
    std::string Title, Description, Disclaimer;
    Rhythm When;
    std::pair<ItemTypeEnum, i32> Reward;
    i32 Finds; // of a quest: how many things to pick up on the map
    // Of merchants.
    std::string Merchant, Address;
    i32 Order, MinPurchase;
    u32 Near; // how many free places are nearer to the player's base
    bool IsSoldOut;
};

const std::vector<PlannedEvent>& Plan() {
    static const auto plan = ReadFigures<std::vector<PlannedEvent>>("Events");
    return plan;
}

SavedEvents& EventsOf(SavedPlayer& player) {
    if (!player.Events) player.Events = SavedEvents();
    return *player.Events;
}

SavedPlace FindShop(const Call& call, u32 near) {
    MapPlace home{call.Player.TileX, call.Player.TileY, call.Player.ParcelId};
    if (call.Player.BaseId.empty()) {
        home = StartOfNewcomers(call.Game);
        std::sscanf(ValueOf(call.From.Query, "location").c_str(), "%u,%u", &home.TileX, &home.TileY);
    }
    const auto [x, y, parcel] = home;
    std::vector<u32> spots = SpotsNear(x, y, parcel, BasesOn(call.Game, x, y), false);
    std::erase_if(spots, [&](u32 spot) { return GroundOf(x, y)[spot] != Ground::Free; });
    return {x, y, spots.empty() ? 0 : spots[std::min<size_t>(near, spots.size() - 1)]};
}

void PlaceMerchant(const Call& call, const PlannedEvent& plan, EventItemProto& event) {
    std::optional<SavedPlace>& shop = EventsOf(call.Player).Shops[plan.Id];
    if (!shop || !shop->ParcelId) shop = FindShop(call, plan.Near);
    if (!shop->ParcelId) return;
    event.ParcelId = shop->ParcelId;
    event.TileLocation = std::to_string(shop->TileX) + "," + std::to_string(shop->TileY);
    const auto [latitude, longitude] = MiddleOf({shop->TileX, shop->TileY, shop->ParcelId});
    event.POICoordinates = std::to_string(latitude) + "," + std::to_string(longitude);
}

// Now, or the next time.
Dates DatesOf(const Call& call, const PlannedEvent& plan) {
    if (plan.Category == EventCategoryTypeEnum::EmpireWars)
        return DatesOf(call.Game, FiguresOfEvents().War.When, call.Now);
    if (plan.Category == EventCategoryTypeEnum::EmpireItemDonation)
        return DatesOf(call.Game, FiguresOfEvents().Donation.When, call.Now);
    const DateTime* done = call.Player.Events ? call.Player.Events->Done.Find(plan.Id) : nullptr;
    return DatesOf(call.Game, plan.When, done ? std::max(*done, call.Now) : call.Now);
}

EventItemProto EventOf(const Call& call, const PlannedEvent& plan) {
    EventItemProto event;
    event.EventId = plan.Id;
    event.EventCategory = u32(plan.Merchant.empty() ? plan.Category : EventCategoryTypeEnum::MerchantPOI);
    event.EventType = u32(plan.Type);
    event.Title = plan.Title;
    event.Description = plan.Description;
    event.DisclaimerText = plan.Disclaimer;
    const Dates dates = DatesOf(call, plan);
    event.StartAt = dates.Begins;
    if (dates.Ends != DateTime::MaxValue()) event.EndAt = dates.Ends;
    event.RewardType = u32(plan.Reward.first);
    event.RewardCount = plan.Reward.second;
    const SavedEvents saved = call.Player.Events.value_or(SavedEvents());
    if (const DateTime* end = saved.Ends.Find(plan.Id); end && *end > dates.Begins && *end < dates.Ends)
        event.EndAt = *end;
    if (const DateTime* end = saved.Accepted.Find(plan.Id); end && *end > call.Now) {
        event.ActivatedAt = plan.Finds ? dates.Begins : *end - TimeToBuy;
        event.ActivationExpiresAt = *end;
    }
    if (plan.Merchant.empty()) return event;

    event.MerchantId = "merchant_dev_" + plan.Id;
    event.MerchantStoreId = plan.Id;
    event.MerchantText = plan.Merchant;
    event.Address = plan.Address;
    event.MinPurchase = plan.MinPurchase;
    event.Order = plan.Order;
    const std::string pictures = "http://" + ValueOf(call.From.Headers, "host") + "/pictures/";
    const auto picture = [&](const std::string& own) {
        if (saved.Pictures.empty()) return pictures + plan.Id + own;
        return saved.Pictures.find(':') == std::string::npos ? pictures + saved.Pictures : saved.Pictures;
    };
    event.MerchantLogoUrl = picture("-logo.png");
    event.MerchantThumbnailImageUrl = picture("-thumbnail.png");
    event.MerchantBackgroundImageUrl = picture(".jpg");
    PlaceMerchant(call, plan, event);
    return event;
}

const PlannedEvent& PlanOf(const std::string& id, ErrorTypeEnum refusal) {
    const auto plan = std::ranges::find(Plan(), id, &PlannedEvent::Id);
    if (plan == Plan().end()) throw Refusal(refusal);
    return *plan;
}

void GiveReward(World& world, SavedPlayer& player, const PlannedEvent& plan) {
    const i32 runes = plan.Reward.first == ItemTypeEnum::Rune ? plan.Reward.second : RunesInChest;
    SendMerchantReward(world, player, plan.Merchant.empty() ? plan.Title : plan.Merchant, runes);
}

} // namespace

void AddEvents(const Call& call, std::vector<EventItemProto>& events) {
    const bool isInEmpire = EmpireOf(call.Game, call.Player) != nullptr;
    for (const PlannedEvent& plan : Plan()) {
        const bool isOfEmpires = plan.Category == EventCategoryTypeEnum::EmpireItemDonation ||
                                 plan.Category == EventCategoryTypeEnum::EmpireWars;
        if (!isOfEmpires || !isInEmpire) events.push_back(EventOf(call, plan));
    }
}

void AcceptEvent(Call& call, ActivateEventProtoResponse& response) {
    const PlannedEvent& plan =
        PlanOf(call.From.Capture("event"), ErrorTypeEnum::ActivatingEventNotFoundException);
    const EventItemProto event = EventOf(call, plan);
    if (event.ActivatedAt) throw Refusal(ErrorTypeEnum::ActivatingEventAlreadyActivatedException);
    if (event.StartAt > call.Now) throw Refusal(ErrorTypeEnum::ActivatingEventThatHasNotStartedException);
    if (event.EndAt && *event.EndAt <= call.Now)
        throw Refusal(ErrorTypeEnum::ActivatingEventThatHasEndedException);
    if (!plan.Merchant.empty() && call.Player.PaymentCards.empty())
        throw Refusal(ErrorTypeEnum::ActivatingMerchantPOIWithNoCardsActivatedException);
    if (plan.IsSoldOut) throw Refusal(ErrorTypeEnum::ActivatingInvalidEventException);
    const DateTime end = plan.Finds && event.EndAt ? *event.EndAt : call.Now + TimeToBuy;
    response.ActivationExpiresAt = end;
    EventsOf(call.Player).Accepted.Set(plan.Id, end);
    EventsOf(call.Player).Found.Remove(plan.Id);
    response.UpdatedEvents = {EventOf(call, plan)};
}

void CountFind(Call& call, std::vector<EventItemProto>& updated) {
    SavedEvents& events = EventsOf(call.Player);
    for (const PlannedEvent& plan : Plan()) {
        const DateTime* end = events.Accepted.Find(plan.Id);
        if (!plan.Finds || !end || *end <= call.Now || ++events.Found[plan.Id] < plan.Finds) continue;
        events.Done.Set(plan.Id, DatesOf(call.Game, plan.When, call.Now).Ends);
        events.Accepted.Remove(plan.Id);
        GiveReward(call.Game, call.Player, plan);
        updated.push_back(EventOf(call, plan));
    }
}

void AddMerchantPictures(Router& router) {
    router.On("GET", "pictures/{name}", [](const Request& request) {
        const std::string name = request.Capture("name");
        if (name == "endless.png") return Response{200, std::string(50 << 20, 'x'), "image/png", {}};
        std::string picture = ReadContent("pictures", name);
        if (picture.empty()) return Response::NotFound();
        return Response{200, std::move(picture), name.ends_with(".png") ? "image/png" : "image/jpeg", {}};
    });
}

void ControlEvents(World& world, SavedPlayer& player, const Arguments& wishes) {
    const auto value = [&](const char* name) { return ValueOf(wishes, name); };
    SavedEvents& events = EventsOf(player);
    if (wishes.contains("pictures")) events.Pictures = value("pictures");
    if (const std::string ended = value("event"); !ended.empty())
        events.Ends.Set(PlanOf(ended, ErrorTypeEnum::ActivatingEventNotFoundException).Id,
                        world.Now() + TimeSpan::FromSeconds(std::atoi(value("in").c_str())));
    if (const std::string earned = value("earn"); !earned.empty()) {
        if (!events.Accepted.Find(earned))
            throw Refusal(ErrorTypeEnum::ClaimingPrizeFromNonActivatedEventException);
        events.Accepted.Remove(earned);
        GiveReward(world, player, PlanOf(earned, ErrorTypeEnum::ActivatingEventNotFoundException));
    }
}

} // namespace LocalServer

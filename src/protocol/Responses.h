#pragma once

#include <cstdint>
#include <type_traits>

// What a kind of response tells beside its own result. The client's stores take over each of these lists
// after every successful request; code that is written once for all responses asks for them with
//
//     if constexpr (IBannerResponse<Response>) banners.UseBanners(response.Banners);
namespace Palvo::inline Communication::inline Protobuf {

enum class ErrorTypeEnum : int32_t;
struct CollectRewardProtoRepsonse;
struct CollectTierRewardProtoResponse;
struct ParcelRetrieveProtoResponse;
struct SpecialOffersRetrieveProtoResponse;
struct SpellEquipProtoResponse;

template <class Response, class... Others>
concept IsAnyOf = (std::is_same_v<std::remove_cvref_t<Response>, Others> || ...);

template <class Response>
concept IProtoResponseBase = requires(Response r) {
    r.Success;
    r.ErrorType;
    r.PendingPushNotifications;
};

template <class Response>
concept IResourceResponse = requires(Response r) {
    r.UpdatedPlayerInventory;
    r.InventoryQueue;
    r.InventoryEtag;
};

// Some responses carry a list for their own caller alone, and are left out for that reason.
template <class Response>
concept IAchievementResponse = IProtoResponseBase<Response> && requires(Response r) {
    r.UpdatedAchievements;
} && !IsAnyOf<Response, CollectRewardProtoRepsonse, CollectTierRewardProtoResponse, SpellEquipProtoResponse>;

template <class Response>
concept IAlertIconResponse = IProtoResponseBase<Response> && requires(Response r) {
    r.AlertIcons;
};

template <class Response>
concept IBannerResponse = IProtoResponseBase<Response> && requires(Response r) {
    r.Banners;
} && !IsAnyOf<Response, SpellEquipProtoResponse>;

template <class Response>
concept ISpecialOffersResponse = IProtoResponseBase<Response> && requires(Response r) {
    r.Subscriptions;
} && !IsAnyOf<Response, ParcelRetrieveProtoResponse, SpecialOffersRetrieveProtoResponse>;

template <class Response>
concept IDailyRewardResponse = IProtoResponseBase<Response> && requires(Response r) {
    r.UpdatedDailyRewards;
};

template <class Response>
concept IUpdateInventoryResponse = IProtoResponseBase<Response> && requires(Response r) {
    r.UpdatedInventoryItems;
};

template <class Response>
concept IActiveBoostsUpdateResponse = IProtoResponseBase<Response> && requires(Response r) {
    r.UpdatedActiveBoosts;
};

template <class Response>
concept ITileRefreshResponse = IProtoResponseBase<Response> && requires(Response r) {
    r.IsTileRefreshed;
};

template <class Response>
concept IUpdateEventsResponse = IProtoResponseBase<Response> && requires(Response r) {
    r.UpdatedEvents;
};

template <class Response>
concept IUpdateQuestsResponse = IProtoResponseBase<Response> && requires(Response r) {
    r.UpdatedQuests;
};

// The failure that a response reports in its ErrorType; a code that the client does not know, or none at
// all, counts as UnknownException.
ErrorTypeEnum ErrorTypeOf(uint32_t code);

} // namespace Palvo::inline Communication::inline Protobuf

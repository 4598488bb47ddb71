#pragma once

#include "api/pipeline/HttpApiRequest.h"
#include "api/pipeline/JsonSerializer.h"
#include "core/Container.h"
#include "foundation/contracts/ServerInfo.h"
#include "protocol/Responses.h"
#include "protocol/Schema.h"
#include "protocol/Serializer.h"

// Describes messages and documents to the pipeline. Needs the header of the message's family beside this one.
namespace Palvo {

template <class Response> ResponseUpdates UpdatesOf(const Response& response) {
    ResponseUpdates updates;
    updates.PendingPushNotifications = response.PendingPushNotifications;
    if constexpr (IResourceResponse<Response>) {
        updates.UpdatedPlayerInventory = &response.UpdatedPlayerInventory;
        updates.InventoryQueue = &response.InventoryQueue;
        updates.InventoryEtag = &response.InventoryEtag;
    }
    if constexpr (IUpdateInventoryResponse<Response>)
        updates.UpdatedInventoryItems = &response.UpdatedInventoryItems;
    if constexpr (IAchievementResponse<Response>) updates.UpdatedAchievements = &response.UpdatedAchievements;
    if constexpr (IAlertIconResponse<Response>) updates.AlertIcons = &response.AlertIcons;
    if constexpr (IBannerResponse<Response>) updates.Banners = &response.Banners;
    if constexpr (IActiveBoostsUpdateResponse<Response>)
        updates.UpdatedActiveBoosts = &response.UpdatedActiveBoosts;
    if constexpr (ISpecialOffersResponse<Response>) updates.Subscriptions = &response.Subscriptions;
    if constexpr (IDailyRewardResponse<Response>) updates.UpdatedDailyRewards = &response.UpdatedDailyRewards;
    if constexpr (ITileRefreshResponse<Response>) updates.IsTileRefreshed = response.IsTileRefreshed;
    if constexpr (IUpdateEventsResponse<Response>) updates.UpdatedEvents = &response.UpdatedEvents;
    if constexpr (IUpdateQuestsResponse<Response>) updates.UpdatedQuests = &response.UpdatedQuests;
    return updates;
}

// A JSON document, and what any answer tells beside its content.
template <class Document> struct JsonAnswer : EmptyBody { Document Content; };

// Anything else is a JSON document.
template <class T>
concept IsMessage = requires {
    T::Schema;
};

template <class Response> std::string NameOfResponse() {
    if constexpr (IsMessage<Response>) {
        return Response::Schema.Name;
    } else {
        const std::string name = Detail::NameOf<Response>();
        return name.substr(name.rfind(':') + 1, name.find('>') - name.rfind(':') - 1);
    }
}

template <class Response> ResponseType::Message DecodeResponse(const std::string& body) {
    if constexpr (IsMessage<Response>) {
        const std::shared_ptr<void> message = Response::Schema.Make();
        Serializer::Read(Response::Schema, message.get(), body);
        return message;
    } else {
        auto answer = std::make_shared<Response>();
        static_cast<EmptyBody&>(*answer) = JsonSerializer::Deserialize<EmptyBody>(body);
        if constexpr (requires { answer->Content; })
            answer->Content = JsonSerializer::Deserialize<decltype(answer->Content)>(body);
        return answer;
    }
}

template <class Response>
const ResponseType ResponseTypeOf = {
    .Name = NameOfResponse<Response>(),
    .Type = &typeid(Response),
    .MediaType = IsMessage<Response> ? "application/protobuf" : "application/json",
    .Decode = &DecodeResponse<Response>,
    .IsSuccess = [](const void* message) { return static_cast<const Response*>(message)->Success; },
    .ErrorType = [](const void* message) { return static_cast<const Response*>(message)->ErrorType; },
    .Updates = [](const void* message) { return UpdatesOf(*static_cast<const Response*>(message)); },
};

} // namespace Palvo

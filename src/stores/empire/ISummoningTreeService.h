#pragma once

#include "api/records/empire/SummoningTree.h"
#include "core/Errors.h"
#include "core/Log.h"
#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <string>

namespace Palvo {

// The summoning tree of the player's empire.
class ISummoningTreeService {
public:
    virtual ~ISummoningTreeService() = default;
    UnderWay Gifts; // of troops, by the requests that they are for

    virtual Promise<Ref<SummoningTreeRetrieve>> RetrieveRequest() = 0;
    virtual Promise<> DonateTroops(const OrderedMap<TroopTypeEnum, int32_t>& troopsToDonate,
                                   const std::string& requestId) = 0;
};

// The player's own request for troops. Rejected when there is none.
inline Promise<Ref<TroopSummonRequest>> RetrievePlayerRequest(ISummoningTreeService& summoningTreeService) {
    static const std::string failure =
        "SummoningTreeServiceExtensions.RetrievePlayerRequest failed to retrieve player request!";
    return summoningTreeService.RetrieveRequest()
        .Catch(nullptr,
               [](const std::exception_ptr& error) {
                   Log::Exception(error, failure);
                   return Promise<Ref<SummoningTreeRetrieve>>::Rejected(error);
               })
        .Then(nullptr, [](const Ref<SummoningTreeRetrieve>& tree) {
            for (const Ref<TroopSummonRequest>& request : tree->TroopSummonRequests)
                if (request->IsPlayer) return request;
            throw Error(failure);
        });
}

} // namespace Palvo

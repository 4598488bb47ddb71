#pragma once

#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "stores/UnderWay.h"

#include <cstdint>

namespace Palvo::inline Communication::inline Protobuf {
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Mobile::inline Pets {
enum class PetTypeEnum : int32_t;
} // namespace Palvo::inline Mobile::inline Pets

namespace Palvo::inline Api::inline Poco {
struct GeneratedLootCrateItem;
struct PetStatus;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The player's pet. Each command answers with the pet's new state.
class IPetService {
public:
    virtual ~IPetService() = default;
    using StatusPromise = Promise<Ref<PetStatus>>;
    UnderWay Commands; // by the names of their functions, such as "StartFetch"

    virtual Promise<PetTypeEnum> GetEquippedPet() = 0;
    virtual StatusPromise GetPetStatus(PetTypeEnum petType) = 0;
    virtual StatusPromise GetPetStatus(PetTypeEnum petType,
                                       uint32_t level) = 0; // with the figures of a level
    virtual StatusPromise GetMaxLevelPetStatus(PetTypeEnum petType) = 0;
    virtual StatusPromise UnlockPet(PetTypeEnum petType) = 0;
    virtual StatusPromise StartFetch(PetTypeEnum petType) = 0;
    virtual StatusPromise Recharge(PetTypeEnum petType) = 0;     // for items
    virtual StatusPromise FreeRecharge(PetTypeEnum petType) = 0; // for watching an ad
    virtual StatusPromise Feed(PetTypeEnum petType, const OrderedMap<ItemTypeEnum, int32_t>& fedItems) = 0;
    virtual StatusPromise Upgrade(PetTypeEnum petType) = 0;
    virtual Promise<Ref<GeneratedLootCrateItem>> RetrieveFetchRewards(PetTypeEnum petType) = 0;
    virtual StatusPromise ClaimFetchRewards(PetTypeEnum petType) = 0;
};

} // namespace Palvo

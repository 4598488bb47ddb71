#pragma once

#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "stores/UnderWay.h"

#include <cstdint>
#include <functional>
#include <string>

namespace Palvo::inline Communication::inline Protobuf {
enum class OutpostTierLevelEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct AdInstance;
struct GeneratedLootCrateItem;
struct MapEntity;
struct MapEntitySummary;
struct OutpostTokenDonationTransaction;
struct PlayerOutpostsRetrieve;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The player's outposts on the map, by slot.
class IOutpostService {
public:
    virtual ~IOutpostService() = default;
    Event<uint32_t, const Ref<MapEntity>&> OnOutpostUpdated; // empty: the slot was emptied
    Event<DateTime> OnGenerateTokensAdRewardRespawnsAtUpdated;
    Event<> OnOutpostsUnlocked;
    UnderWay Donations; // by the outposts' ids
    UnderWay Shares;    // by those, a space, and the friends'

    // The caller card that the next outpost is placed with, and the slot that it will fill.
    OutpostTierLevelEnum SelectedOutpostTierLevel{};
    uint32_t SelectedSlotId = 0;
    // Whoever opens the screen of outposts for a certain one names it here. Else it shows the player's.
    Ref<MapEntitySummary> OutpostToShow;
    std::function<void()> WayBack; // from there, for somebody who comes from another module

    static constexpr uint32_t SlotCount = 4;
    // The first slot without an outpost, or 0. The server may leave out the empty ones.
    Promise<uint32_t> GetFreeSlot() {
        return GetAllOutposts().Then(nullptr, [](const OrderedMap<uint32_t, Ref<MapEntity>>& outposts) {
            for (uint32_t slot = 1; slot <= SlotCount; ++slot) {
                const Ref<MapEntity>* outpost = outposts.Find(slot);
                if (!outpost || !*outpost) return slot;
            }
            return 0u;
        });
    }

    virtual void Setup(const Ref<PlayerOutpostsRetrieve>& playerOutpostsRetrieve) = 0; // may be empty
    virtual Promise<> Setup() = 0;                                                     // asks the server
    virtual Promise<bool> GetIsOutpostsUnlocked() = 0;
    virtual Promise<DateTime> GetGenerateTokensAdRewardRespawnsAt() = 0;
    virtual Promise<OrderedMap<uint32_t, Ref<MapEntity>>> GetAllOutposts() = 0;
    virtual Promise<uint32_t> GetSlotId(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                        const std::string& outpostId) = 0;
    virtual Promise<bool> HasOutpost(uint32_t slotId) = 0;
    virtual Promise<Ref<MapEntity>> GetOutpost(uint32_t slotId) = 0;
    virtual Promise<Ref<MapEntity>> GetOutpost(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                               const std::string& outpostId) = 0;
    virtual Promise<Ref<OutpostTokenDonationTransaction>> Donate(int32_t tileIdX, int32_t tileIdY,
                                                                 int32_t parcelId,
                                                                 const std::string& outpostId,
                                                                 uint32_t tokenCount) = 0;
    virtual Promise<Ref<GeneratedLootCrateItem>> CollectOutpost(uint32_t slotId) = 0;
    virtual Promise<Ref<MapEntity>> CreateOutpost(int32_t tileIdX, int32_t tileIdY, int32_t parcelId) = 0;
    virtual Promise<Ref<AdInstance>> CreateGenerateTokensAd() = 0;
    virtual Promise<> ShareOutpost(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                   const std::string& outpostId, const std::string& friendId) = 0;
};

} // namespace Palvo

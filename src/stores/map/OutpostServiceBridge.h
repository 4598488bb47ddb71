#pragma once

#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/inventory/Gains.h"
#include "stores/map/IOutpostService.h"

namespace Palvo::inline Api::inline Poco {
struct AppliedInventoryItem;
}

namespace Palvo {

class IGreatHallProvider;
class IPlayerInventory;
struct IApiClientPlayer;
struct IApiClientTile;
struct UpdateOutpostCommandSignal;

class OutpostServiceBridge final : public IOutpostService, private Store {
public:
    OutpostServiceBridge(IApiClientPlayer& api, IApiClientTile& tileApi,
                         IGreatHallProvider& greatHallProvider, IPlayerInventory& playerInventory,
                         UpdateOutpostCommandSignal& updateOutpostCommandSignal, PromiseTimerRunner& timers,
                         LogoutSignal& logoutSignal);

    void Setup(const Ref<PlayerOutpostsRetrieve>& playerOutpostsRetrieve) override;
    Promise<> Setup() override;
    Promise<bool> GetIsOutpostsUnlocked() override;
    Promise<DateTime> GetGenerateTokensAdRewardRespawnsAt() override;
    Promise<OrderedMap<uint32_t, Ref<MapEntity>>> GetAllOutposts() override;
    Promise<uint32_t> GetSlotId(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                const std::string& outpostId) override;
    Promise<bool> HasOutpost(uint32_t slotId) override;
    Promise<Ref<MapEntity>> GetOutpost(uint32_t slotId) override;
    Promise<Ref<MapEntity>> GetOutpost(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                       const std::string& outpostId) override;
    Promise<Ref<OutpostTokenDonationTransaction>> Donate(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                                         const std::string& outpostId,
                                                         uint32_t tokenCount) override;
    Promise<Ref<GeneratedLootCrateItem>> CollectOutpost(uint32_t slotId) override;
    Promise<Ref<MapEntity>> CreateOutpost(int32_t tileIdX, int32_t tileIdY, int32_t parcelId) override;
    Promise<Ref<AdInstance>> CreateGenerateTokensAd() override;
    Promise<> ShareOutpost(int32_t tileIdX, int32_t tileIdY, int32_t parcelId, const std::string& outpostId,
                           const std::string& friendId) override;

private:
    void OnGreatHallLevelChanged(uint32_t newGreatHallLevel);
    void OnUpdateOutpostCommand(const std::string& outpostId);
    // The outpost in a slot that is not empty.
    const MapEntity& In(uint32_t slotId) const;
    void Put(uint32_t slotId, const Ref<MapEntity>& outpost);
    void AnnounceChanges(const OrderedMap<uint32_t, Ref<MapEntity>>& before);

    // What was there before a donation: without an answer, this tells whether it has arrived.
    struct Tokens {
        uint32_t Slot = 0; // of the player's; 0 for the outpost of somebody else
        uint32_t InOutpost = 0;
        int32_t Owned = 0;
    };
    using Donation = Ref<OutpostTokenDonationTransaction>;
    Promise<Tokens> CountTokens(const std::string& outpostId);
    Promise<std::optional<Donation>> FindDonation(const std::string& outpostId, const Tokens& before);

    Promise<std::optional<Ref<GeneratedLootCrateItem>>> FindLoot(const std::string& outpostId,
                                                                 const AskForGains& askForGains);
    // The slot of the first outpost that fits, or 0.
    template <class F> uint32_t SlotOf(F fits) const {
        for (const auto& [slotId, outpost] : _playerOutposts)
            if (outpost && fits(*outpost)) return slotId;
        return 0;
    }
    uint32_t SlotOf(const std::string& outpostId) const;

    IApiClientPlayer& _api;
    IApiClientTile& _tileApi;
    IGreatHallProvider& _greatHallProvider;
    IPlayerInventory& _playerInventory;
    OrderedMap<uint32_t, Ref<MapEntity>> _playerOutposts; // an empty one is an empty slot
    PaidCommand<Donation> _donations{Donations};
    PaidCommand<Ref<GeneratedLootCrateItem>> _collections;
    PaidCommand<Ref<AppliedInventoryItem>> _calls; // of new outposts
    PaidCommand<> _shares{Shares};
    uint32_t _requiredGreatHallLevel = 1;
    Watched<DateTime> _generateTokensAdRewardRespawnsAt{
        OnGenerateTokensAdRewardRespawnsAtUpdated,
        "OutpostServiceBridge.OnGenerateTokensAdRewardRespawnsAtUpdated event failed!"};
};

} // namespace Palvo

/*
 * Answers questions about the player's outposts from one stored record and turns down the
 * operations it does not support. The record is either handed in through one Setup or fetched from
 * the server by the other, which ends by calling the first. The getters that read it go through
 * WhenSetup, so they depend on FinishSetup having been called; the unlock test also asks the great
 * hall provider for a level. The other operations return NotAvailable and touch neither the record
 * nor the API.
 */
#pragma once

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/inventory/LootCrates.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "api/records/shop/Ads.h"
#include "stores/StandIn.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/map/IOutpostService.h"

namespace Palvo {

class OutpostStandIn final : public IOutpostService, private Store {
public:
    OutpostStandIn(IApiClientPlayer& api, IGreatHallProvider& greatHall, PromiseTimerRunner& timers)
        : Store(timers), _api(api), _greatHall(greatHall) {}

    // A null argument leaves a default record and still finishes the setup, so the getters answer
    // from default values. Otherwise the record is copied, and replacing the map in the caller's
    // object later does not show here.
    void Setup(const Ref<PlayerOutpostsRetrieve>& playerOutpostsRetrieve) override {
        _record = playerOutpostsRetrieve ? *playerOutpostsRetrieve : PlayerOutpostsRetrieve();
        FinishSetup();
    }
    Promise<> Setup() override {
        return Reload([this] { return _api.Outposts.Get(); },
                      [this](const Ref<PlayerOutpostsRetrieve>& outposts) { Setup(outposts); });
    }
    // The level is compared with the bound included: if 10 is required, level 9 gives false and
    // level 10 gives true.
    Promise<bool> GetIsOutpostsUnlocked() override {
        return WhenSetup([this] {
            return _greatHall.GetGreatHallLevel().Then(
                this, [this](uint32_t level) { return level >= _record.OutpostGhLevelRequired; });
        });
    }
    Promise<DateTime> GetGenerateTokensAdRewardRespawnsAt() override {
        return WhenSetup([this] { return _record.GenerateTokensAdRewardRespawnsAt; });
    }
    Promise<OrderedMap<uint32_t, Ref<MapEntity>>> GetAllOutposts() override {
        return WhenSetup([this] { return _record.PlayerOutposts; });
    }
    Promise<bool> HasOutpost(uint32_t slotId) override {
        return WhenSetup([this, slotId] {
            // A slot may be listed with a null entity, so both the entry and the reference inside
            // it are tested.
            const Ref<MapEntity>* outpost = _record.PlayerOutposts.Find(slotId);
            return outpost && *outpost;
        });
    }
    Promise<uint32_t> GetSlotId(int32_t, int32_t, int32_t, const std::string&) override {
        return NotAvailable();
    }
    Promise<Ref<MapEntity>> GetOutpost(uint32_t) override { return NotAvailable(); }
    Promise<Ref<MapEntity>> GetOutpost(int32_t, int32_t, int32_t, const std::string&) override {
        return NotAvailable();
    }
    Promise<Ref<OutpostTokenDonationTransaction>> Donate(int32_t, int32_t, int32_t, const std::string&,
                                                         uint32_t) override {
        return NotAvailable();
    }
    Promise<Ref<GeneratedLootCrateItem>> CollectOutpost(uint32_t) override { return NotAvailable(); }
    Promise<Ref<MapEntity>> CreateOutpost(int32_t, int32_t, int32_t) override { return NotAvailable(); }
    Promise<Ref<AdInstance>> CreateGenerateTokensAd() override { return NotAvailable(); }
    Promise<> ShareOutpost(int32_t, int32_t, int32_t, const std::string&, const std::string&) override {
        return NotAvailable();
    }

private:
    IApiClientPlayer& _api;
    IGreatHallProvider& _greatHall;
    PlayerOutpostsRetrieve _record;
};

} // namespace Palvo

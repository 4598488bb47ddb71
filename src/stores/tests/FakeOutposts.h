#pragma once

#include "api/records/inventory/LootCrates.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "stores/map/IOutpostService.h"

namespace Palvo {

// Has the outposts that a test gives it, and notes what it is asked for.
struct FakeOutposts : IOutpostService {
    OrderedMap<uint32_t, Ref<MapEntity>> Own;
    Promise<Ref<MapEntity>> Foreign;
    Promise<Ref<OutpostTokenDonationTransaction>> Donated;
    Promise<Ref<GeneratedLootCrateItem>> Collected;
    Promise<> Shared;
    std::string Asked;
    bool IsUnlocked = true;
    bool IsReloading = false; // and tells nothing of the player's outposts

    void Setup(const Ref<PlayerOutpostsRetrieve>&) override {}
    Promise<> Setup() override { return {}; }
    Promise<bool> GetIsOutpostsUnlocked() override { return Promise<bool>::Resolved(IsUnlocked); }
    Promise<DateTime> GetGenerateTokensAdRewardRespawnsAt() override {
        return Promise<DateTime>::Resolved(DateTime());
    }
    Promise<OrderedMap<uint32_t, Ref<MapEntity>>> GetAllOutposts() override {
        if (IsReloading) return {};
        return Promise<OrderedMap<uint32_t, Ref<MapEntity>>>::Resolved(Own);
    }
    Promise<uint32_t> GetSlotId(int32_t, int32_t, int32_t, const std::string&) override { return {}; }
    Promise<bool> HasOutpost(uint32_t slot) override {
        return Promise<bool>::Resolved(Own.Find(slot) && Own.At(slot));
    }
    Promise<Ref<MapEntity>> GetOutpost(uint32_t slot) override {
        return Promise<Ref<MapEntity>>::Resolved(Own.At(slot));
    }
    Promise<Ref<MapEntity>> GetOutpost(int32_t, int32_t, int32_t, const std::string&) override {
        return Foreign;
    }
    Promise<Ref<OutpostTokenDonationTransaction>> Donate(int32_t, int32_t, int32_t, const std::string& id,
                                                         uint32_t tokens) override {
        Asked += id + ":" + std::to_string(tokens) + " ";
        Donations.Begin(id);
        return Donated.Finally(nullptr, [this, id] { Donations.End(id); });
    }
    Promise<Ref<GeneratedLootCrateItem>> CollectOutpost(uint32_t slot) override {
        Asked += "collect " + std::to_string(slot);
        return Collected;
    }
    Promise<Ref<MapEntity>> CreateOutpost(int32_t, int32_t, int32_t) override { return {}; }
    Promise<Ref<AdInstance>> CreateGenerateTokensAd() override { return {}; }
    Promise<> ShareOutpost(int32_t, int32_t, int32_t, const std::string&, const std::string& id) override {
        Asked += "share " + id + " ";
        return Shared;
    }
};

} // namespace Palvo

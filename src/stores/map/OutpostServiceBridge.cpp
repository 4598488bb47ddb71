#include "stores/map/OutpostServiceBridge.h"

#include "api/EnumExtensions.h"
#include "api/contracts/IApiClientPlayer.h"
#include "api/contracts/IApiClientTile.h"
#include "api/records/inventory/Inventory.h"
#include "api/records/map/MapBuildings.h"
#include "api/records/map/MapEntity.h"
#include "api/records/player/Player.h"
#include "api/records/shop/Ads.h"
#include "core/Errors.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/ApiExceptions.h"
#include "protocol/messages/Shop.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/inventory/IPlayerInventory.h"
#include "stores/map/MapSignals.h"

#include <stdexcept>

namespace Palvo {
namespace {

// The loot tier whose requirement the donation has passed, or 0.
uint32_t TierPassedBy(uint32_t donated, const MapEntity& outpost) {
    if (outpost.TokenCount <= donated) return 0;
    for (const uint32_t tier : {1, 2, 3, 4}) {
        const TierCrateStats* loot = outpost.TieredLoot.Find(tier);
        if (loot && outpost.TokenCount - donated < loot->TokensRequired &&
            loot->TokensRequired < outpost.TokenCount)
            return tier;
    }
    return 0;
}

void CountDonation(uint32_t donated, const MapEntity& outpost, bool isOwn) {
    AttributionEvents::Log("OutpostTokensDonated");
    AttributionEvents::Log(isOwn ? "OutpostTokensDonated.Own" : "OutpostTokensDonated.Other");
    if (const uint32_t tier = TierPassedBy(donated, outpost))
        AttributionEvents::Log("OutpostLootTier" + std::to_string(tier) + "." +
                               ToString(outpost.OutpostTierLevel));
}

} // namespace

OutpostServiceBridge::OutpostServiceBridge(IApiClientPlayer& api, IApiClientTile& tileApi,
                                           IGreatHallProvider& greatHallProvider,
                                           IPlayerInventory& playerInventory,
                                           UpdateOutpostCommandSignal& updateOutpostCommandSignal,
                                           PromiseTimerRunner& timers, LogoutSignal& logoutSignal)
    : Store(timers), _api(api), _tileApi(tileApi), _greatHallProvider(greatHallProvider),
      _playerInventory(playerInventory) {
    updateOutpostCommandSignal.Subscribe(this, &OutpostServiceBridge::OnUpdateOutpostCommand);
    ForgetSetupAfter(logoutSignal);
}

void OutpostServiceBridge::Setup(const Ref<PlayerOutpostsRetrieve>& playerOutpostsRetrieve) {
    PlayerOutpostsRetrieve record{{}, PalvoTime::UtcNow(), 1};
    if (playerOutpostsRetrieve) record = *playerOutpostsRetrieve;
    const bool isKnown = HasData();
    const auto before = std::exchange(_playerOutposts, record.PlayerOutposts);
    _requiredGreatHallLevel = record.OutpostGhLevelRequired;
    _generateTokensAdRewardRespawnsAt.SetSilently(record.GenerateTokensAdRewardRespawnsAt);
    FinishSetup();
    if (isKnown) {
        _generateTokensAdRewardRespawnsAt.Announce();
        AnnounceChanges(before);
    }
    GetIsOutpostsUnlocked().Then(this, [this](bool isUnlocked) {
        auto& changed = _greatHallProvider.OnGreatHallLevelChanged;
        if (!isUnlocked && !changed.IsSubscribed(this, &OutpostServiceBridge::OnGreatHallLevelChanged))
            changed.Subscribe(this, &OutpostServiceBridge::OnGreatHallLevelChanged);
    });
}

// After a lost answer this is how screens hear of what it was about.
void OutpostServiceBridge::AnnounceChanges(const OrderedMap<uint32_t, Ref<MapEntity>>& before) {
    const auto in = [](const auto& outposts, uint32_t slot) {
        const Ref<MapEntity>* outpost = outposts.Find(slot);
        return outpost ? *outpost : nullptr;
    };
    for (uint32_t slot = 1; slot <= SlotCount; ++slot) {
        const Ref<MapEntity> was = in(before, slot), is = in(_playerOutposts, slot);
        const bool isSame =
            was && is ? was->EntityId == is->EntityId && was->TokenCount == is->TokenCount : was == is;
        if (!isSame) Put(slot, is);
    }
}

Promise<> OutpostServiceBridge::Setup() {
    return Reload(
        [this] {
            return _api.Get().Then(this, [this](const Ref<PlayerRetrieve>& player) {
                return _api.Outposts.Get().Then(
                    this, [known = player->PlayerOutposts](const Ref<PlayerOutpostsRetrieve>& slots) {
                        const auto outposts = std::make_shared<PlayerOutpostsRetrieve>(*known);
                        outposts->PlayerOutposts = slots->PlayerOutposts;
                        return outposts;
                    });
            });
        },
        [this](const Ref<PlayerOutpostsRetrieve>& outposts) { Setup(outposts); });
}

void OutpostServiceBridge::OnGreatHallLevelChanged(uint32_t newGreatHallLevel) {
    if (newGreatHallLevel < _requiredGreatHallLevel) return;
    _greatHallProvider.OnGreatHallLevelChanged.Unsubscribe(this,
                                                           &OutpostServiceBridge::OnGreatHallLevelChanged);
    RaiseLogged("OutpostServiceBridge.OnOutpostsUnlocked event failed!", OnOutpostsUnlocked);
}

Promise<bool> OutpostServiceBridge::GetIsOutpostsUnlocked() {
    return WhenSetup([this] {
        return _greatHallProvider.GetGreatHallLevel().Then(
            this, [this](uint32_t level) { return level >= _requiredGreatHallLevel; });
    });
}

Promise<DateTime> OutpostServiceBridge::GetGenerateTokensAdRewardRespawnsAt() {
    return WhenSetup([this] { return _generateTokensAdRewardRespawnsAt.Get(); });
}

Promise<OrderedMap<uint32_t, Ref<MapEntity>>> OutpostServiceBridge::GetAllOutposts() {
    return WhenSetup([this] { return _playerOutposts; });
}

Promise<uint32_t> OutpostServiceBridge::GetSlotId(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                                  const std::string& outpostId) {
    return WhenSetup([=, this] {
        for (const auto& [slotId, outpost] : _playerOutposts)
            if (outpost && int32_t(outpost->Location.X) == tileIdX &&
                int32_t(outpost->Location.Y) == tileIdY && int32_t(outpost->ParcelId) == parcelId &&
                outpost->EntityId == outpostId)
                return slotId;
        throw Error("No slot id found for an outpost at location: " + std::to_string(tileIdX) + "," +
                    std::to_string(tileIdY) + " and parcel: " + std::to_string(parcelId));
    });
}

Promise<bool> OutpostServiceBridge::HasOutpost(uint32_t slotId) {
    return WhenSetup([this, slotId] {
        const Ref<MapEntity>* outpost = _playerOutposts.Find(slotId);
        return outpost && *outpost;
    });
}

const MapEntity& OutpostServiceBridge::In(uint32_t slotId) const {
    const Ref<MapEntity>* outpost = _playerOutposts.Find(slotId);
    if (!outpost || !*outpost) throw std::out_of_range("slotId");
    return **outpost;
}

uint32_t OutpostServiceBridge::SlotOf(const std::string& outpostId) const {
    return SlotOf([&](const MapEntity& outpost) { return outpost.EntityId == outpostId; });
}

void OutpostServiceBridge::Put(uint32_t slotId, const Ref<MapEntity>& outpost) {
    _playerOutposts.Set(slotId, outpost);
    RaiseLogged("OutpostServiceBridge.OnOutpostUpdated event failed!", OnOutpostUpdated, slotId, outpost);
}

Promise<Ref<MapEntity>> OutpostServiceBridge::GetOutpost(uint32_t slotId) {
    return WhenSetup([this, slotId] {
        const MapEntity& known = In(slotId);
        return GetOutpost(int32_t(known.Location.X), int32_t(known.Location.Y), int32_t(known.ParcelId),
                          known.EntityId)
            .Then(this, [this, slotId](const Ref<MapEntity>& outpost) {
                // An answer that comes late brings back no outpost that was collected, and takes no tokens.
                const uint32_t slot = SlotOf([&](const MapEntity& own) {
                    return own.EntityId == outpost->EntityId && own.TokenCount <= outpost->TokenCount;
                });
                if (slot == slotId) Put(slotId, outpost);
                return outpost;
            });
    });
}

Promise<Ref<MapEntity>> OutpostServiceBridge::GetOutpost(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                                         const std::string& outpostId) {
    return _tileApi.Parcel.Outpost.Get(uint32_t(tileIdX), uint32_t(tileIdY), uint32_t(parcelId), outpostId)
        .Then(this, [](const Ref<TileBuildingRetrieve>& answer) {
            if (!answer->TileBuilding) throw Error("TileBuilding response is null!");
            return answer->TileBuilding;
        });
}

void OutpostServiceBridge::OnUpdateOutpostCommand(const std::string& outpostId) {
    if (!IsSetup()) return;
    for (const auto& [slotId, outpost] : _playerOutposts) {
        if (!outpost || outpost->EntityId != outpostId) continue;
        GetOutpost(slotId);
        return;
    }
}

Promise<Ref<OutpostTokenDonationTransaction>> OutpostServiceBridge::Donate(int32_t tileIdX, int32_t tileIdY,
                                                                           int32_t parcelId,
                                                                           const std::string& outpostId,
                                                                           uint32_t tokenCount) {
    const auto give = [=, this](const Tokens&) {
        return Changing(_tileApi.Parcel.Outpost.Tokens.Put(uint32_t(tileIdX), uint32_t(tileIdY),
                                                           uint32_t(parcelId), outpostId, tokenCount))
            .Then(this, [](const Donation& donation) {
                if (!donation->UpdatedOutpost || donation->UpdatedOutpost->EntityId.empty())
                    throw UnreadableAnswerException("The answer lacks the outpost");
                return donation;
            });
    };
    return _donations
        .RunNoting(
            this, outpostId, [=, this] { return CountTokens(outpostId); }, give,
            [=, this](const Tokens& before) { return FindDonation(outpostId, before); },
            std::to_string(tokenCount))
        .Then(this, [this, tokenCount](const Donation& donation) {
            const Ref<MapEntity>* own = _playerOutposts.Find(donation->OutpostSlotId);
            CountDonation(tokenCount, *donation->UpdatedOutpost, own && *own);
            Put(donation->OutpostSlotId, donation->UpdatedOutpost);
            return donation;
        });
}

Promise<OutpostServiceBridge::Tokens> OutpostServiceBridge::CountTokens(const std::string& outpostId) {
    return _playerInventory.GetResourceItem(ResourceItemTypeEnum::Token)
        .Catch(this, [](const std::exception&) { return Resource(); })
        .Then(this, [this, outpostId](const Resource& owned) {
            const uint32_t slot = SlotOf(outpostId);
            return Tokens{slot, slot ? _playerOutposts.At(slot)->TokenCount : 0, owned.ResourceValue};
        });
}

// The outpost of somebody else lies in a slot of the player's once they have given to it. One that did so
// before has more tokens now, but others give to it as well: the player must have another number, too.
Promise<std::optional<OutpostServiceBridge::Donation>>
OutpostServiceBridge::FindDonation(const std::string& outpostId, const Tokens& before) {
    return All({_playerInventory.Setup(), Setup()})
        .Then(this, [=, this] { return CountTokens(outpostId); })
        .Then(this, [=, this](const Tokens& now) -> std::optional<Donation> {
            const bool hasGiven = now.InOutpost > before.InOutpost && now.Owned != before.Owned;
            if (!now.Slot || (before.Slot && !hasGiven)) return {};
            return std::make_shared<OutpostTokenDonationTransaction>(
                OutpostTokenDonationTransaction{_playerOutposts.At(now.Slot), now.Slot});
        });
}

Promise<Ref<GeneratedLootCrateItem>> OutpostServiceBridge::CollectOutpost(uint32_t slotId) {
    return WhenFilled([this, slotId] {
        const MapEntity outpost = In(slotId);
        const auto collect = [this, outpost](const AskForGains&) {
            return Changing(_tileApi.Parcel.Outpost.Put(uint32_t(outpost.Location.X),
                                                        uint32_t(outpost.Location.Y), outpost.ParcelId,
                                                        outpost.EntityId));
        };
        return _collections
            .RunNoting(
                this, outpost.EntityId, [this] { return NoteBelongings(this, _playerInventory); }, collect,
                [this, id = outpost.EntityId](const AskForGains& askForGains) {
                    return FindLoot(id, askForGains);
                })
            .Then(this, [this, slotId](const Ref<GeneratedLootCrateItem>& loot) {
                AttributionEvents::Log("OutpostCollected");
                Put(slotId, nullptr);
                return loot;
            });
    });
}

// An outpost that is still there was not collected.
Promise<std::optional<Ref<GeneratedLootCrateItem>>>
OutpostServiceBridge::FindLoot(const std::string& outpostId, const AskForGains& askForGains) {
    using Found = std::optional<Ref<GeneratedLootCrateItem>>;
    return Setup().Then(this, [=, this] {
        if (SlotOf(outpostId)) return Promise<Found>::Resolved(Found());
        return askForGains().Then(this, [](const Ref<GeneratedLootCrateItem>& loot) { return Found(loot); });
    });
}

Promise<Ref<MapEntity>> OutpostServiceBridge::CreateOutpost(int32_t tileIdX, int32_t tileIdY,
                                                            int32_t parcelId) {
    ApplyInventoryItemArgs args;
    args.TileIdX = uint32_t(tileIdX);
    args.TileIdY = uint32_t(tileIdY);
    args.ParcelId = uint32_t(parcelId);
    const OutpostTierLevelEnum tier = SelectedOutpostTierLevel == OutpostTierLevelEnum::None
                                          ? OutpostTierLevelEnum::Common
                                          : SelectedOutpostTierLevel;
    args.ItemType = ItemTypeEnum(OutpostTierLevelEnumExtensions::ToInventoryItemType(tier));
    args.OutpostSlot = SelectedSlotId;
    using Found = std::optional<Ref<AppliedInventoryItem>>;
    const auto findOut = [=, this] {
        return All({_playerInventory.Setup(), Setup()}).Then(this, [=, this]() -> Found {
            const uint32_t slot = SlotOf([&](const MapEntity& outpost) {
                return int32_t(outpost.ParcelId) == parcelId && int32_t(outpost.Location.X) == tileIdX &&
                       int32_t(outpost.Location.Y) == tileIdY;
            });
            if (!slot) return {};
            const auto applied = std::make_shared<AppliedInventoryItem>();
            applied->RetrievedCardDealer = _playerOutposts.At(slot);
            applied->SlotId = slot;
            return applied;
        });
    };
    const auto apply = [this, args, findOut] {
        return Changing(_playerInventory.ApplyInventoryItem(args))
            .Then(this, [this, findOut](const Ref<AppliedInventoryItem>& applied) {
                if (applied->RetrievedCardDealer)
                    return Promise<Ref<AppliedInventoryItem>>::Resolved(applied);
                // The answer may leave it out: then the player's outposts tell.
                return findOut().Then(this,
                                      [applied](const Found& found) { return found.value_or(applied); });
            });
    };
    return _calls
        .Run(this, "outpost", apply, findOut,
             ToString(tier) + std::to_string(tileIdX) + "," + std::to_string(tileIdY) + "," +
                 std::to_string(parcelId))
        .Then(this, [this, chosen = args.OutpostSlot](const Ref<AppliedInventoryItem>& applied) {
            const Ref<MapEntity> outpost = applied->RetrievedCardDealer;
            AttributionEvents::Log("OutpostPlaced");
            if (outpost) AttributionEvents::Log("OutpostPlaced." + ToString(outpost->OutpostTierLevel));
            Put(applied->SlotId, outpost);
            if (SelectedSlotId == chosen) SelectedSlotId = 0; // else it is for another one
            return outpost;
        });
}

Promise<Ref<AdInstance>> OutpostServiceBridge::CreateGenerateTokensAd() {
    return _api.Ad.Post(AdTypeEnum::GenerateTokens, {})
        .Then(this,
              [this](const Ref<AdInstance>& ad) {
                  _generateTokensAdRewardRespawnsAt.Set(ad->RewardRespawnsAt);
                  return ad;
              })
        .Catch(this, [this](const std::exception_ptr& error) {
            if (MayBeDone(error)) Setup(); // the wait for the next one may have begun
            return Promise<Ref<AdInstance>>::Rejected(error);
        });
}

// A friend is asked once: a second request tells what became of one without an answer.
Promise<> OutpostServiceBridge::ShareOutpost(int32_t tileIdX, int32_t tileIdY, int32_t parcelId,
                                             const std::string& outpostId, const std::string& friendId) {
    const auto isRefused = std::make_shared<bool>(false);
    const auto ask = [=, this] { return _api.Outposts.Post(outpostId, friendId); };
    const auto send = [=, this] {
        return GetOutpost(tileIdX, tileIdY, parcelId, outpostId)
            .Then(this, [ask](const Ref<MapEntity>&) { return ask(); })
            .Catch(this, [isRefused](const ApiResponseException&) {
                *isRefused = true;
                throw;
            });
    };
    const auto findOut = [=, this] {
        if (*isRefused) return Promise<bool>::Resolved(false);
        return ask().Then(this, [] { return true; }).Catch(this, [](const ApiResponseException& refusal) {
            if (refusal.ApiErrorType != ErrorTypeEnum::SharedOutpostAlreadySentToFriendException) throw;
            return true;
        });
    };
    return _shares.Run(this, outpostId + " " + friendId, send, findOut);
}

} // namespace Palvo

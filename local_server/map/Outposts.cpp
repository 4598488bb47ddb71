#include "map/Outposts.h"
#include "map/ExplorerRoutes.h"
#include "map/LandRoutes.h"
#include "map/TileRoutes.h"
#include "shop/Shop.h"
#include "social/Friends.h"

#include "protocol/enumerations/Notifications.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Map.h"

#include <algorithm>

namespace LocalServer {
namespace {

constexpr u32 SlotCount = 4;
const TimeSpan LifeOfInvented = TimeSpan::FromDays(3);
const i32 TokensOfTiers[] = {1, 3, 6, 10}; // times the level of the outpost

u32 LevelOf(const SavedThing& outpost) { return std::max(1u, u32(outpost.Level) / 10); }

u32 TokensIn(const SavedThing& outpost) {
    u32 tokens = 0;
    for (const auto& [name, count] : outpost.Tokens) tokens += count;
    return tokens;
}

u32 SlotOf(const SavedPlayer& player, const std::string& outpostId) { // 0 for none
    for (const auto& [slot, id] : player.OutpostSlots)
        if (id == outpostId) return slot;
    return 0;
}

// What waits in it, for so many tokens. Even without any it is worth the walk.
GeneratedLootCrateItemProto LootOf(const SavedThing& outpost, u32 tokens) {
    const i32 level = i32(LevelOf(outpost));
    i32 tier = 0;
    for (const i32 needed : TokensOfTiers) tier += i32(tokens) >= needed * level;
    GeneratedLootCrateItemProto loot;
    loot.LootCrateType = u32(ItemTypeEnum::OutpostCommonCrate) + 5 * (u32(level) - 1) + u32(tier);
    loot.Resources = {{u32(ItemTypeEnum::Gold), 200 * level * (1 + tier), 0}};
    if (tier > 0) loot.Resources.push_back({u32(ItemTypeEnum::Wood), 150 * level * tier, 0});
    if (tier > 1) loot.Resources.push_back({u32(ItemTypeEnum::Rune), level * tier, 0});
    if (tier > 0) loot.Items.push_back(ItemsOf(ItemTypeEnum::AvatarToken, u32(tier)));
    if (tier > 2) loot.Items.push_back(ItemsOf(ItemTypeEnum::Raider, u32(level)));
    if (IsHotspot(outpost.ParcelId))
        for (ResourceProto& part : loot.Resources)
            if (part.ResourceType != u32(ItemTypeEnum::Rune)) part.ResourceValue *= 2;
    return loot;
}

struct Place {
    SavedTile* Tile = nullptr;
    SavedThing* Outpost = nullptr;
};

Place Find(World& world, const std::string& id) {
    for (SavedTile& tile : world.Tiles())
        if (SavedThing* thing = FindThing(tile, id)) return {&tile, thing};
    return {};
}

Place OutpostIn(const Call& call) {
    SavedTile& tile = TileOf(call);
    SavedThing* outpost = FindThing(tile, call.From.Capture("outpost"));
    if (!outpost || outpost->Type != u32(TileEntityTypeEnum::Outpost))
        throw Refusal(ErrorTypeEnum::TileEntityHasMovedException);
    return {&tile, outpost};
}

bool IsOver(const SavedThing& outpost, DateTime now) {
    return !outpost.ExpiresAt || *outpost.ExpiresAt <= now;
}

void Retrieve(Call& call, TileBuildingRetrieveProtoResponse& response) {
    const Place place = OutpostIn(call);
    response.TileBuilding = Shown(call, *place.Tile, *place.Outpost);
}

// One for each outpost whose loot is still to be taken.
void UpdateBadges(Call& call) {
    RemoveBadges(call.Player, {AlertTypeEnum::OutpostCompleted});
    for (const auto& [slot, id] : call.Player.OutpostSlots)
        if (const auto [tile, outpost] = Find(call.Game, id); outpost)
            AddBadge(call.Player, AlertTypeEnum::OutpostCompleted, outpost->ExpiresAt.value_or(call.Now));
}

void Donate(Call& call, OutpostTokenDonationProtoResponse& response) {
    const auto [tile, outpost] = OutpostIn(call);
    const u32 offered = u32(std::atoi(ValueOf(call.From.Query, "tokenAmount").c_str()));
    if (offered == 0) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    if (IsOver(*outpost, call.Now)) throw Refusal(ErrorTypeEnum::DonatingToExpiredOutpostException);
    const u32 given = TokensIn(*outpost), most = u32(TokensOfTiers[3]) * LevelOf(*outpost);
    if (given >= most) throw Refusal(ErrorTypeEnum::DonatingToFullOutpostException);
    const u32 tokens = std::min(offered, most - given); // others may have given since the player looked
    u32 slot = SlotOf(call.Player, outpost->Id);
    if (!slot)
        slot = FreeSlot(call, 0, ErrorTypeEnum::AttemptingToDonateToNewOutpostWithNoFreeSlotsException);
    Pay(call.Player, {{u32(ItemTypeEnum::Token), i32(tokens), 0}},
        ErrorTypeEnum::InsufficientTokensForDonationException);
    call.Player.OutpostSlots.Set(slot, outpost->Id);
    outpost->Tokens[call.Player.NickName] += tokens;
    UpdateBadges(call);
    response.UpdatedOutpost = Shown(call, *tile, *outpost);
    response.OutpostSlotId = slot;
}

void Collect(Call& call, OutpostLootCollectProtoResponse& response) {
    const auto [tile, outpost] = OutpostIn(call);
    const u32 slot = SlotOf(call.Player, outpost->Id);
    if (!slot) throw Refusal(ErrorTypeEnum::CollectingFromNonReferencedOutpostException);
    if (!IsOver(*outpost, call.Now)) throw Refusal(ErrorTypeEnum::CollectingFromOutpostNotCompletedException);
    response.OriginalPlayerInventory = ResourcesOf(call.Player);
    response.OutpostLoot = LootOf(*outpost, TokensIn(*outpost));
    Unpack(call.Player, *response.OutpostLoot, Give);
    call.Player.OutpostSlots.Remove(slot);
    UpdateBadges(call);
    TileAt(call.Game, tile->X, tile->Y); // it goes with the last who held it
}

void Share(Call& call, ShareOutpostProtoResponse&) {
    const auto [tile, outpost] = Find(call.Game, call.From.Capture("outpost"));
    if (!outpost || !SlotOf(call.Player, outpost->Id))
        throw Refusal(ErrorTypeEnum::SharingNonReferencedOutpostException);
    if (IsOver(*outpost, call.Now)) throw Refusal(ErrorTypeEnum::SharingExpiredOutpostException);
    const auto friendship = std::ranges::find(
        call.Player.Friends, call.Body<ShareOutpostProtoRequest>().FriendId, &FriendItemProto::ItemId);
    SavedPlayer* asked = friendship == call.Player.Friends.end()
                             ? nullptr
                             : FindByName(call.Game, friendship->UserName.value_or(""));
    if (!asked) throw Refusal(ErrorTypeEnum::FriendNotFoundException);
    if (SlotOf(*asked, outpost->Id))
        throw Refusal(ErrorTypeEnum::SharedOutpostAlreadyInFriendsOutpostSlotException);
    if (std::ranges::count(outpost->AskedPlayers, asked->Id))
        throw Refusal(ErrorTypeEnum::SharedOutpostAlreadySentToFriendException);
    if (GreatHallLevel(*asked, call.Now) < GreatHallLevelForOutposts)
        throw Refusal(ErrorTypeEnum::SharingOutpostWithLowLevelFriendException);
    outpost->AskedPlayers.push_back(asked->Id);
    InboxItemProto mail;
    mail.InboxItemType = u32(NotificationTypeEnum::SharedOutpost);
    mail.SharedOutpostData = SharedOutpostInboxItemProto{
        outpost->Id,         std::to_string(tile->X) + "," + std::to_string(tile->Y),
        outpost->ParcelId,   u32(outpost->Level),
        *outpost->ExpiresAt, call.Player.NickName};
    Deliver(call.Game, *asked, mail);
}

void RetrieveSlots(Call& call, PlayerOutpostsRetrieveProtoResponse& response) {
    FillOutposts(call, response.PlayerOutposts);
}

} // namespace

u32 FreeSlot(const Call& call, u32 wanted, ErrorTypeEnum refusal) {
    if (GreatHallLevel(call.Player, call.Now) < GreatHallLevelForOutposts)
        throw Refusal(ErrorTypeEnum::BuildingOutpostWhileNotAtRequiredGhLevelException);
    const auto& taken = call.Player.OutpostSlots;
    if (wanted >= 1 && wanted <= SlotCount && !taken.Contains(wanted)) return wanted;
    for (u32 slot = 1; slot <= SlotCount; ++slot)
        if (!taken.Contains(slot)) return slot;
    throw Refusal(refusal);
}

void FillOutposts(const Call& call, map<u32, optional<BuildingProto>>& slots) {
    for (u32 slot = 1; slot <= SlotCount; ++slot) slots.Set(slot, {}); // free
    for (const auto& [slot, id] : call.Player.OutpostSlots)
        if (const auto [tile, outpost] = Find(call.Game, id); outpost)
            slots.Set(slot, Shown(call, *tile, *outpost));
}

void ShowOutpost(const SavedThing& outpost, BuildingProto& shown) {
    for (const auto& [name, count] : outpost.Tokens) {
        ContributorItemProto contributor;
        contributor.UserName = name;
        contributor.TotalContributed = count;
        contributor.ItemType = u32(ItemTypeEnum::Token);
        shown.TopContributors.push_back(contributor);
    }
    std::ranges::stable_sort(shown.TopContributors, std::greater(), &ContributorItemProto::TotalContributed);
    shown.TokenCount = TokensIn(outpost);
    for (u32 tier = 1; tier <= std::size(TokensOfTiers); ++tier) {
        const u32 tokens = u32(TokensOfTiers[tier - 1]) * LevelOf(outpost);
        shown.TieredLoot.Set(tier, TierCrateStatsProto{LootOf(outpost, tokens), tokens});
    }
}

bool EndOutpost(World& world, SavedThing& outpost) {
    for (const SavedPlayer& player : world.Players())
        if (SlotOf(player, outpost.Id)) return false;
    const SavedPlayer* owner = world.FindPlayer(outpost.OwnerId);
    if (!owner || !owner->IsNpc) return true;
    outpost.ExpiresAt = world.Now() + LifeOfInvented;
    outpost.Tokens.Clear();
    outpost.Tokens[owner->NickName] = LevelOf(outpost);
    outpost.AskedPlayers.clear();
    return false;
}

void AddOutpostRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/player/outposts", RetrieveSlots);
    routes.On("POST", "api/player/outposts/{outpost}/share", Share);
    routes.On("GET", "api/tile/{x},{y}/parcel/{parcel}/outpost/{outpost}", Retrieve);
    routes.On("PUT", "api/tile/{x},{y}/parcel/{parcel}/outpost/{outpost}", Collect);
    routes.On("PUT", "api/tile/{x},{y}/parcel/{parcel}/outpost/{outpost}/tokens", Donate);
}

void ControlOutpost(SavedThing& outpost, const Arguments& wishes) {
    const u32 tokens = u32(std::atoi(ValueOf(wishes, "give").c_str()));
    const int count = std::atoi(ValueOf(wishes, "count").c_str());
    const std::string name = ValueOf(wishes, "name");
    if (count < 2) outpost.Tokens[name.empty() ? "Old Ferry" : name] += tokens;
    for (int i = 1; i <= count; ++i) outpost.Tokens["Wanderer " + std::to_string(i)] += tokens;
}

} // namespace LocalServer

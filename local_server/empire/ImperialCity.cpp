#include "empire/ImperialCity.h"
#include "empire/Empires.h"
#include "social/Friends.h"
#include "world/Figures.h"

#include "protocol/messages/Empire.h"
#include "protocol/messages/Map.h"

#include <algorithm>
#include <cmath>

namespace LocalServer {
namespace {

using Type = ImperialBuildingTypeEnum;

struct ImperialBuildingKind {
    ImperialBuildingTypeEnum Type{};
    std::vector<std::pair<ItemTypeEnum, i32>> Needs;
    double GivenAtStart = 0; // of all that, to the empire that is there from the beginning
};

struct ImperialCityFigures {
    std::vector<ImperialBuildingKind> Buildings;
    double BonusOfAnAd = 0;
    i32 VillagesElsewhere = 0; // that each empire of the beginning holds
    double HoursBetweenGifts = 24;
    std::vector<ItemTypeEnum> Gifts; // each village sends one of them
};

const ImperialCityFigures& Figures() {
    static const auto figures = ReadFigures<ImperialCityFigures>("ImperialCity");
    return figures;
}

const struct {
    Type Building;
    AlertTypeEnum Badge;
} Unlocked[] = {{Type::TradingHut, AlertTypeEnum::ImperialTradingHutUnlocked},
                {Type::SpellLab, AlertTypeEnum::ImperialSpellLabUnlocked},
                {Type::ImperialPort, AlertTypeEnum::ImperialPortUnlocked},
                {Type::ImperialVillage, AlertTypeEnum::ImperialVillageUnlocked},
                {Type::SummoningTree, AlertTypeEnum::ImperialSummoningTreeUnlocked}};

SavedImperialBuilding& BuildingIn(SavedEmpire& empire, Type type) {
    const auto found = std::ranges::find(empire.Buildings, u32(type), &SavedImperialBuilding::Type);
    if (found != empire.Buildings.end()) return *found;
    empire.Buildings.emplace_back().Type = u32(type);
    return empire.Buildings.back();
}

i32 GivenTo(const SavedImperialBuilding& building, ItemTypeEnum item) {
    i32 given = 0;
    for (const ContributorItemProto& gift : building.Gifts)
        if (gift.ItemType == u32(item)) given += i32(gift.TotalContributed);
    return given;
}

// What the building still lacks; 0 as well for what it never needs.
i32 MissingIn(const SavedImperialBuilding& building, const ImperialBuildingKind& kind, ItemTypeEnum item) {
    for (const auto& [needed, count] : kind.Needs)
        if (needed == item) return std::max(0, count - GivenTo(building, item));
    return 0;
}

// The newest giver stands first. The last gift lets the building rise, and every member hears of it.
void Add(World& world, SavedEmpire& empire, const ImperialBuildingKind& kind, const std::string& giver,
         ItemTypeEnum item, i32 amount) {
    SavedImperialBuilding& building = BuildingIn(empire, kind.Type);
    amount = std::min(amount, MissingIn(building, kind, item));
    if (amount < 1) return;
    ContributorItemProto gift{giver, 0, u32(item)};
    std::erase_if(building.Gifts, [&](const ContributorItemProto& old) {
        if (old.UserName != giver || old.ItemType != u32(item)) return false;
        gift.TotalContributed = old.TotalContributed;
        return true;
    });
    gift.TotalContributed += u32(amount);
    building.Gifts.insert(building.Gifts.begin(), gift);
    for (const auto& [needed, count] : kind.Needs)
        if (MissingIn(building, kind, needed) > 0) return;
    building.IsRebuilt = true;
    for (const auto& [type, badge] : Unlocked)
        if (type == kind.Type)
            for (const SavedMember& member : empire.Members)
                AddBadge(*world.FindPlayer(member.PlayerId), badge, world.Now());
}

const ImperialBuildingKind* KindOf(Type type) {
    const auto& kinds = Figures().Buildings;
    const auto kind = std::ranges::find(kinds, type, &ImperialBuildingKind::Type);
    return kind == kinds.end() ? nullptr : &*kind;
}

const ImperialBuildingKind& KindIn(const Call& call, ErrorTypeEnum refusal) {
    if (const ImperialBuildingKind* kind = KindOf(Type(call.From.Number("building")))) return *kind;
    throw Refusal(refusal);
}

void Show(const SavedImperialBuilding& building, const ImperialBuildingKind& kind,
          std::vector<ResourceProto>& resources, std::vector<ResourceProto>& items) {
    for (const auto& [item, count] : kind.Needs)
        (IsResource(item) ? resources : items).push_back({u32(item), GivenTo(building, item), count});
}

void RetrieveDonations(Call& call, ImperialBuildingDonationsRetrieveProtoResponse& response) {
    SavedEmpire& empire =
        OwnEmpire(call, ErrorTypeEnum::RetrievingImperialBuildingDonationsWhileNotAMemberException);
    const ImperialBuildingKind& kind =
        KindIn(call, ErrorTypeEnum::RetrievingInvalidImperialBuildingException);
    const SavedImperialBuilding& building = BuildingIn(empire, kind.Type);
    Show(building, kind, response.ResourcesDonated, response.ItemsDonated);
    response.Contributions = building.Gifts;
}

void Donate(Call& call, ImperialBuildingDonationProtoResponse& response) {
    SavedEmpire& empire = OwnEmpire(call, ErrorTypeEnum::DonatingToImperialBuildingWhileNotAMemberException);
    const ImperialBuildingKind& kind =
        KindIn(call, ErrorTypeEnum::DonatingToInvalidImperialBuildingException);
    const auto body = call.Body<ImperialBuildingDonationProtoRequest>();
    const auto item = ItemTypeEnum(body.DonationItemType);
    if (!std::ranges::count(kind.Needs, item, [](const auto& need) { return need.first; }))
        throw Refusal(ErrorTypeEnum::DonatingUnrequiredItemToImperialBuildingException);
    if (body.DonationAmount < 1) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    const SavedImperialBuilding& building = BuildingIn(empire, kind.Type);
    const i32 amount = std::min(body.DonationAmount, MissingIn(building, kind, item));
    if (amount < 1) throw Refusal(ErrorTypeEnum::DonatingToImperialBuildingWhileAlreadyFullException);
    constexpr auto tooLittle = ErrorTypeEnum::DonatingToImperialBuildingWithInsufficientFundsException;
    if (IsResource(item))
        Pay(call.Player, {{u32(item), amount, 0}}, tooLittle);
    else
        Spend(call.Player, {ItemsOf(item, u32(amount))}, tooLittle);
    Add(call.Game, empire, kind, call.Player.NickName, item, amount);
    if (body.IsAdBonusEnabled) {
        response.AdInstanceId = call.Game.NewId("ad");
        call.Player.Ads.push_back({*response.AdInstanceId, u32(AdTypeEnum::BoostImperialBuildingDonation)});
        call.Player.LastGift = SavedGift{u32(kind.Type), u32(item), amount};
    }
    Show(building, kind, response.ResourceDonations, response.ItemDonations);
    response.Contributions = building.Gifts;
}

// The vault

DateTime LastGiftsAt(const World& world) {
    const TimeSpan age = world.Now() - world.FirstDay();
    const TimeSpan period = TimeSpan::FromHours(Figures().HoursBetweenGifts);
    return world.FirstDay() + TimeSpan(age.Ticks() / period.Ticks() * period.Ticks());
}

// That the empire has held at that time or since.
i32 VillagesOf(World& world, const SavedEmpire& empire, DateTime since) {
    i32 villages = empire.IsFounded ? 0 : Figures().VillagesElsewhere;
    for (const SavedTile& tile : world.Tiles())
        for (const SavedThing& thing : tile.Things)
            villages += thing.EmpireId == empire.Id && thing.ResetAt > since;
    return villages;
}

// A village that is free again by now has sent its gift of the day all the same.
i32 GiftsLeftFor(World& world, const SavedEmpire& empire, const SavedPlayer& player) {
    const DateTime last = LastGiftsAt(world);
    return player.GiftsTakenAt >= last ? 0 : VillagesOf(world, empire, last);
}

SavedEmpire& WithVault(const Call& call, ErrorTypeEnum noMember, ErrorTypeEnum locked) {
    SavedEmpire& empire = OwnEmpire(call, noMember);
    if (!BuildingIn(empire, Type::ImperialVillage).IsRebuilt) throw Refusal(locked);
    return empire;
}

void RetrieveGifts(Call& call, ImperialVillageGiftsRetrieveProtoResponse& response) {
    const SavedEmpire& empire = WithVault(call, ErrorTypeEnum::RetrievingVillageGiftsWhileNotAMemberException,
                                          ErrorTypeEnum::RetrievingGiftsWhileImperialVillageLockedException);
    ImperialVillageDataProto data;
    data.VillageCount = VillagesOf(call.Game, empire, call.Now);
    data.GiftsResetAt = LastGiftsAt(call.Game) + TimeSpan::FromHours(Figures().HoursBetweenGifts);
    data.GiftsRemaining = GiftsLeftFor(call.Game, empire, call.Player);
    for (const ItemTypeEnum gift : Figures().Gifts) data.SelectableGiftItemTypes.push_back(u32(gift));
    response.ImperialVillageData = data;
}

void ClaimGifts(Call& call, ClaimImperialVillageGiftsProtoResponse&) {
    const SavedEmpire& empire =
        WithVault(call, ErrorTypeEnum::ClaimingImperialVillageGiftsWhileNotAMemberException,
                  ErrorTypeEnum::ClaimingGiftsWhileImperialVillageLockedException);
    const i32 left = GiftsLeftFor(call.Game, empire, call.Player);
    if (left < 1) throw Refusal(ErrorTypeEnum::GiftsAlreadyClaimedForDayException);
    i32 taken = 0;
    for (const auto& [item, count] : call.Body<ClaimImperialVillageGiftsProtoRequest>().GiftsSelected) {
        if (count < 1 || count > left || !std::ranges::count(Figures().Gifts, ItemTypeEnum(item)))
            throw Refusal(ErrorTypeEnum::ClaimingInvalidImperialVillageGiftsException);
        taken += count;
        ItemOf(call.Player, ItemTypeEnum(item)).Count += u32(count);
    }
    if (taken != left) throw Refusal(ErrorTypeEnum::ClaimingIncorrectAmountOfVillageGiftsException);
    call.Player.GiftsTakenAt = call.Now;
}

} // namespace

void AddImperialCityRoutes(PlayerRoutes& routes) {
    const char* const donations = "api/empires/{empire}/imperialCity/buildings/{building}/donations";
    routes.On("GET", donations, RetrieveDonations);
    routes.On("PUT", donations, Donate);
    routes.On("GET", "api/empires/{empire}/imperialCity/villageGifts", RetrieveGifts);
    routes.On("PUT", "api/empires/{empire}/imperialCity/villageGifts", ClaimGifts);
}

std::vector<u32> RebuiltIn(const SavedEmpire& empire) {
    std::vector<u32> rebuilt;
    for (const SavedImperialBuilding& building : empire.Buildings)
        if (building.IsRebuilt) rebuilt.push_back(building.Type);
    return rebuilt;
}

void BeginCity(World& world, SavedEmpire& empire) {
    for (const ImperialBuildingKind& kind : Figures().Buildings) {
        SavedImperialBuilding& building = BuildingIn(empire, kind.Type);
        building.IsRebuilt = kind.GivenAtStart >= 1;
        for (size_t i = 0; i < kind.Needs.size(); ++i) {
            const auto& [item, count] = kind.Needs[i];
            const u32 given = u32(count * kind.GivenAtStart);
            const SavedMember& member = empire.Members[i % empire.Members.size()];
            const SavedPlayer* giver = world.FindPlayer(member.PlayerId);
            if (given > 0 && giver) building.Gifts.push_back({giver->NickName, given, u32(item)});
        }
    }
}

void RewardGift(World& world, SavedPlayer& player) {
    SavedEmpire* empire = EmpireOf(world, player);
    const auto gift = std::exchange(player.LastGift, std::nullopt); // once
    if (!gift || !empire) return;
    if (const ImperialBuildingKind* kind = KindOf(Type(gift->Building)))
        Add(world, *empire, *kind, player.NickName, ItemTypeEnum(gift->Item),
            i32(std::floor(gift->Amount * Figures().BonusOfAnAd)));
}

double BonusOnGifts() { return Figures().BonusOfAnAd; }

void ControlImperialCity(World& world, SavedPlayer& player, const Arguments& wishes) {
    if (!ValueOf(wishes, "gifts").empty()) player.GiftsTakenAt = {};
    const auto to = Palvo::Parse<Type>(ValueOf(wishes, "to"));
    SavedEmpire* empire = EmpireOf(world, player);
    const ImperialBuildingKind* kind = to ? KindOf(*to) : nullptr;
    if (!empire || !kind) return;
    const auto of = Palvo::Parse<ItemTypeEnum>(ValueOf(wishes, "of"));
    for (const auto& [item, count] : kind->Needs)
        if (!of || *of == item)
            Add(world, *empire, *kind, player.NickName, item,
                of ? std::atoi(ValueOf(wishes, "donate").c_str()) : count);
}

} // namespace LocalServer

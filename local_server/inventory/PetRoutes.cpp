#include "world/PlayerRoutes.h"

namespace LocalServer {
namespace {

void UnlockPet(Call& call, UnlockPetProtoResponse&) {
    if (ItemOf(call.Player, ItemTypeEnum::PetAlpha).Count > 0)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    Spend(call.Player, PetStatsOf(1).UnlockItemCost, ErrorTypeEnum::InsufficientFundsToUnlockPetException);
    ItemOf(call.Player, ItemTypeEnum::PetAlpha).Count = 1;
}

void SendPet(Call& call, StartFetchProtoResponse&) {
    InventoryItemProto& pet = call.Pet();
    if (pet.ActiveAt > call.Now) throw Refusal(ErrorTypeEnum::StartingFetchWhilePetRechargingException);
    if (pet.IsFetchRewardPending) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    for (const ParcelBuildingProto& building : call.Player.Buildings)
        if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::Lair) &&
            building.LevelAvailableAt > call.Now)
            throw Refusal(ErrorTypeEnum::StartingFetchWhileLairCurrentlyUpgradingException);
    pet.IsFetchRewardPending = true;
    pet.FetchCompleteAt = call.Now + PetStatsOf(pet.CurrentLevel).FetchDuration;
}

GeneratedLootCrateItemProto BroughtBy(const InventoryItemProto& pet, DateTime now) {
    if (!pet.IsFetchRewardPending || pet.FetchCompleteAt > now)
        throw Refusal(ErrorTypeEnum::InvalidRequestException);
    GeneratedLootCrateItemProto brought;
    brought.Resources = {{u32(ItemTypeEnum::Gold), i32(100 * pet.CurrentLevel), 0}};
    return brought;
}

void ShowWhatPetBrought(Call& call, GetFetchRewardsProtoResponse& response) {
    response.Rewards = BroughtBy(call.Pet(), call.Now);
}

void TakeWhatPetBrought(Call& call, ClaimFetchRewardsProtoResponse&) {
    InventoryItemProto& pet = call.Pet();
    for (const ResourceProto& resource : BroughtBy(pet, call.Now).Resources)
        GiveAll(call.Player, ItemTypeEnum(resource.ResourceType), resource.ResourceValue);
    pet.IsFetchRewardPending = false;
    pet.ActiveAt = call.Now + PetStatsOf(pet.CurrentLevel).RechargeDuration;
}

void RechargePet(Call& call, RechargePetProtoResponse&) {
    const u32 level = call.Pet().CurrentLevel;
    Spend(call.Player, PetStatsOf(level).RechargeItemCost, ErrorTypeEnum::InvalidRequestException);
    call.Pet().ActiveAt = call.Now;
}

void FeedPet(Call& call, FeedPetProtoResponse&) {
    std::vector<InventoryItemProto> food;
    for (const auto& [type, count] : call.Body<FeedPetProtoRequest>().ItemsFed) {
        if (count < 0) throw Refusal(ErrorTypeEnum::InvalidRequestException);
        food.push_back(ItemsOf(ItemTypeEnum(type), u32(count)));
    }
    Spend(call.Player, food, ErrorTypeEnum::InvalidRequestException);
    for (const InventoryItemProto& part : food) call.Pet().ItemsFed[part.ItemType] += i32(part.Count);
}

// A lair has room for a pet one level above its own.
void UpgradePet(Call& call, UpgradePetProtoResponse&) {
    InventoryItemProto& pet = call.Pet();
    if (pet.CurrentLevel >= HighestTroopLevel) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    const TroopUnitProto next = PetStatsOf(pet.CurrentLevel + 1);
    for (const ParcelBuildingProto& building : call.Player.Buildings)
        if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::Lair) &&
            next.Level > building.BuildingLevel + 1)
            throw Refusal(ErrorTypeEnum::LairAtInsufficientLevelForPetUpgradeException);
    for (const InventoryItemProto& part : next.UnlockItemCost)
        if (pet.ItemsFed[part.ItemType] < i32(part.Count))
            throw Refusal(ErrorTypeEnum::InvalidRequestException);
    Spend(call.Player, next.UpgradeRequiredItems, ErrorTypeEnum::InvalidRequestException);
    ++call.Pet().CurrentLevel;
    call.Pet().ItemsFed.Clear();
}

} // namespace

void AddPetRoutes(PlayerRoutes& routes) {
    routes.On("POST", "api/player/pets/{pet}", UnlockPet);
    routes.On("POST", "api/player/pets/{pet}/fetch", SendPet);
    routes.On("GET", "api/player/pets/{pet}/fetch", ShowWhatPetBrought);
    routes.On("PUT", "api/player/pets/{pet}/fetch", TakeWhatPetBrought);
    routes.On("PUT", "api/player/pets/{pet}/recharge", RechargePet);
    routes.On("PUT", "api/player/pets/{pet}/feed", FeedPet);
    routes.On("PUT", "api/player/pets/{pet}/upgrade", UpgradePet);
}

} // namespace LocalServer

#include "player/Profile.h"
#include "army/Battles.h"
#include "empire/EmpireEvents.h"
#include "empire/Empires.h"
#include "empire/ImperialCity.h"
#include "map/LandRoutes.h"
#include "map/Outposts.h"
#include "map/TileRoutes.h"
#include "player/Objectives.h"
#include "player/Rewards.h"
#include "social/Friends.h"

#include "protocol/messages/Inbox.h"
#include "protocol/messages/Map.h"

#include <QString>

namespace LocalServer {
namespace {

constexpr const char* TutorialOfNewcomers = "7c0a4e1d-52b6-4d0f-9d7e-3b1f60a8c294"; // FirstHour.json

ResourceProto PriceOfName(const SavedPlayer& player) {
    return {u32(ItemTypeEnum::Rune), player.HasOwnName ? 50 : 0, 0};
}

void RenamePlayer(Call& call, PlayerUpdateProtoResponse& response) {
    const std::string name = call.From.Capture("name");
    const auto isPlain = [](char32_t c) { return QChar::isLetterOrNumber(c) || c == ' '; };
    if (LettersIn(name) < 4) throw Refusal(ErrorTypeEnum::UserNameTooShortException);
    if (LettersIn(name) > 18) throw Refusal(ErrorTypeEnum::UserNameTooLongException);
    if (!std::ranges::all_of(QString::fromStdString(name).toStdU32String(), isPlain) ||
        Contains(name, "barbarian"))
        throw Refusal(ErrorTypeEnum::InvalidUserNameException);
    const SavedPlayer* other = FindByName(call.Game, name);
    if (other && other->Id != call.Player.Id) throw Refusal(ErrorTypeEnum::UserNameAlreadyTakenException);
    if (call.Player.TutorialCheckpoint == LastCheckpoint) // which may ask for it more than once
        Pay(call.Player, {PriceOfName(call.Player)},
            ErrorTypeEnum::InsufficientResourcesForNameChangeException);
    call.Player.NickName = name;
    call.Player.HasOwnName = true;
    response.ChangeUsernameCost = {PriceOfName(call.Player)};
    response.UpdatedPlayerInventory = ResourcesOf(call.Player);
}

void ClaimCitizen(Call& call, ClaimCitizenProtoResponse& response) {
    SavedPlayer& player = call.Player;
    if (player.NextCitizenAvailableAt > call.Now)
        throw Refusal(ErrorTypeEnum::ClaimingCitizenCurrentlyGeneratingException);
    for (ParcelBuildingProto& building : player.Buildings) // they pay from now on, not for what was before
        if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::CenterTower))
            SetReserve(player, building, ReserveOf(player, building, call.Now).ResourceValue, call.Now);
    const int32_t before = AmountOf(player, ItemTypeEnum::Citizen);
    Give(player, ItemTypeEnum::Citizen, 1);
    if (AmountOf(player, ItemTypeEnum::Citizen) == before)
        throw Refusal(ErrorTypeEnum::ClaimingCitizenWhileAtCitizenCapacityException);
    CountObjective(player, AchievementTypeEnum::FirstResident);
    player.NextCitizenStartAt = call.Now;
    player.NextCitizenAvailableAt = call.Now + TimeSpan::FromMinutes(5);
    ExpectCitizen(player, call.Now);
    for (const ParcelBuildingProto& building : player.Buildings)
        if (building.ParcelBuildingType == u32(ParcelBuildingTypeEnum::CenterTower))
            response.UpdatedGreatHall = Shown(player, building, call.Now);
    response.NextCitizenStartAt = player.NextCitizenStartAt;
    response.NextCitizenAvailableAt = player.NextCitizenAvailableAt;
    response.TaxProductionRate = TaxRate(player, call.Now);
    response.MatchMakingCost = {{u32(ItemTypeEnum::Gold), 50, 0}};
}

// What others see of a player.
void RetrieveProfile(Call& call, PlayerProfileRetrieveProtoRepsonse& response) {
    SavedPlayer* player = FindByName(call.Game, call.From.Capture("name"));
    if (!player) throw Refusal(ErrorTypeEnum::PlayerMetaNotFoundException);
    response.BaseId = player->BaseId;
    response.BaseTileLocation = std::to_string(player->TileX) + "," + std::to_string(player->TileY);
    response.BaseParcelId = player->ParcelId;
    response.Avatar = u32(player->Avatar);
    response.TotalCrowns = FightsOf(*player).Crowns;
    for (const SavedEmpire& empire : call.Game.Empires()) // or the one that has invited them
        if (std::ranges::count(empire.Members, player->Id, &SavedMember::PlayerId))
            response.EmpireId = empire.Id;
    if (const SavedEmpire* empire = EmpireOf(call.Game, *player)) response.EmpireId = empire->Id;
    const SavedFights& fights = FightsOf(*player);
    response.TotalBattles = fights.Battles;
    if (fights.Battles) response.BattleWinPercentage = double(fights.Won) / fights.Battles;
}

void SaveCheckpoint(Call& call, PlayerTutorialUpdateProtoResponse&) {
    SavedPlayer& player = call.Player;
    const u32 before = std::exchange(player.TutorialCheckpoint, u32(call.From.Number("checkpoint")));
    if (before == LastCheckpoint || player.TutorialCheckpoint != LastCheckpoint) return;
    // The elder has a hint on what to do next.
    const ParcelBuildingProto* hall = GreatHallOf(player);
    if (hall && hall->BuildingLevel == 1)
        for (const AlertTypeEnum hint :
             {AlertTypeEnum::UpgradeGreatHall, AlertTypeEnum::GuideToUpgradeGreatHall})
            AddBadge(player, hint, call.Now);
    if (!std::ranges::count(player.Buildings, u32(ParcelBuildingTypeEnum::Treasury),
                            &ParcelBuildingProto::ParcelBuildingType))
        AddBadge(player, AlertTypeEnum::BuildGoldStorage, call.Now);
}

} // namespace

void RetrievePlayer(Call& call, PlayerRetrieveProtoResponse& response) {
    OpenResearches(call.Player, call.Now);
    WelcomeBack(call);
    SettleEventBadges(call.Game, call.Player);
    const SavedPlayer& player = call.Player;
    response.NickName = player.NickName;
    response.Avatar = player.Avatar;
    response.TotalCrowns = FightsOf(call.Player).Crowns;
    response.TroopStats = AllTroopStats();
    response.NextCitizenStartAt = player.NextCitizenStartAt;
    response.NextCitizenAvailableAt = player.NextCitizenAvailableAt;
    response.CitizenCount = u32(AmountOf(player, ItemTypeEnum::Citizen));
    if (const ParcelBuildingProto* hall = GreatHallOf(player)) {
        response.GreatHallLevel = hall->BuildingLevel;
        response.GhLevelEndAt = hall->LevelAvailableAt;
        response.PlayableRadius = RadiusOf(hall->BuildingLevel);
        response.PreviousPlayableRadius = RadiusOf(hall->BuildingLevel - 1);
        response.TaxReserve = ReserveOf(player, *hall, call.Now).ResourceValue;
    }
    response.TaxLastCollectedAt = call.Now;
    response.CitizenTaxProductionRate = TaxRate(player, call.Now);
    response.TaxBoostMultiplier = 2;
    response.TaxMaxDuration = 8;
    response.MatchMakingCost = {{u32(ItemTypeEnum::Gold), 50, 0}};
    response.TutorialId = player.TutorialId.empty() ? TutorialOfNewcomers : player.TutorialId;
    response.TutorialCheckpoint = player.TutorialCheckpoint;
    response.ChangeUsernameCost = {PriceOfName(player)};
    response.PlayerStats = PlayerStatsProto();
    if (std::ranges::count(player.Badges, u32(AlertTypeEnum::RecievedLoyaltyRewards),
                           &AlertIconProto::AlertType))
        response.LoyaltyRewards = {{u32(ItemTypeEnum::Rune), RunesForLoyalty, 0}};
    response.OutpostGhLevelRequired = GreatHallLevelForOutposts;
    response.GenerateTokensAdRewardRespawnsAt = player.TokenAdAt;
    FillOutposts(call, response.PlayerOutposts);
    response.AvailableEmpireBanners = FlagsOfEmpires();
    if (const SavedEmpire* empire = EmpireInRecordOf(call.Game, player)) response.EmpireId = empire->Id;
    response.IsEmpireChatViewable = EmpireOf(call.Game, player) != nullptr;
    // Members find the way to their empire at any level.
    response.EmpireGhLevelRequired = response.IsEmpireChatViewable ? 1 : GreatHallLevelForEmpires();
    response.Friends = player.Friends;
    response.ResearchStats = player.Researches;
    for (const ResourceBoostItemProto& boost : player.Boosts)
        if (boost.BoostEndAt > call.Now) {
            response.ActiveResourceBoosts.push_back(boost);
            if (boost.ResourceType != u32(ItemTypeEnum::Gold)) continue;
            response.TaxBoostStartAt = boost.BoostEndAt - TaxBoostOfAnAd;
            response.TaxBoostEndAt = boost.BoostEndAt;
        }
    for (const ResearchStatProto& research : player.Researches)
        if (research.AvailableAt > call.Now) response.CurrentResearchStat = research;
    response.MoveBaseResourceCost = MoveCost(player, call.Now);
    response.MoveBaseCostResetsAt = MoveCostResetsAt(player, call.Now);
    AdBonusTypeStatsProto fuel;
    fuel.BonusDuration = FuelOfAnAd;
    response.AdBonusStats.Set(u32(AdTypeEnum::EnableBonfire), fuel);
    AdBonusTypeStatsProto tokens;
    tokens.BonusValue = BonusOfAnAd;
    response.AdBonusStats.Set(u32(AdTypeEnum::BoostTokenCollection), tokens);
    tokens.BonusValue = TokensOfAnAd;
    response.AdBonusStats.Set(u32(AdTypeEnum::GenerateTokens), tokens);
    AdBonusTypeStatsProto gifts;
    gifts.BonusValue = BonusOnGifts();
    gifts.BonusOperator = u32(BuffOperatorEnum::Multiplier);
    response.AdBonusStats.Set(u32(AdTypeEnum::BoostImperialBuildingDonation), gifts);
    for (const ParcelBuildingProto& building : player.Buildings) {
        const BuildingKind& kind = call.KindOf(building);
        const i32 rate = ProductionOf(player, kind, LevelAt(building, call.Now), call.Now).ResourceValue;
        if (kind.Makes == ItemTypeEnum::Wood) response.WoodProductionRate += rate;
        if (kind.Makes == ItemTypeEnum::Stone) response.StoneProductionRate += rate;
        if (kind.Type == ParcelBuildingTypeEnum::Barrack)
            response.PlayerBarracks.push_back(Shown(player, building, call.Now));
        if (kind.Type == ParcelBuildingTypeEnum::Lab) {
            response.LabLevel = building.BuildingLevel;
            response.LabLevelAvailableAt = building.LevelAvailableAt;
        }
    }
    if (!player.BaseId.empty()) {
        const BuildingProto base = TileBuildingOf(player, player, call.Now);
        response.TileBuildings = {base};
        response.PlayerBaseInfo = TileEntitySummaryProto();
        response.PlayerBaseInfo->Id = player.BaseId;
        response.PlayerBaseInfo->Location = base.Location;
        response.PlayerBaseInfo->ParcelId = player.ParcelId;
        response.PlayerBaseInfo->EntityType = base.BuildingType;
        response.PlayerBaseInfo->CityName = base.CityName;
    }
}

void AddProfileRoutes(PlayerRoutes& routes) {
    routes.On("GET", "api/player", RetrievePlayer);
    routes.On("GET", "api/player/profile/{name}", RetrieveProfile);
    routes.On("PUT", "api/player/profile/nickname/{name}", RenamePlayer);
    routes.On("PUT", "api/player/citizen", ClaimCitizen);
    routes.On("PUT", "api/player/tutorial/{checkpoint}", SaveCheckpoint);
}

} // namespace LocalServer

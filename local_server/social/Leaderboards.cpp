#include "social/Leaderboards.h"
#include "army/Battles.h"
#include "empire/EmpireRules.h"
#include "social/Inbox.h"
#include "world/Calendar.h"

#include "protocol/enumerations/Empires.h"

#include <cstdio>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>

namespace LocalServer {
namespace {

using Json = nlohmann::json;

constexpr Rhythm Seasons{-3, 15, 15};
constexpr size_t LastPlaceWithPrize = 20;

// Those whom nobody plays find some, too, from day to day.
i32 GiftsOf(SavedPlayer& player, double shareOfSeason) {
    return player.IsNpc ? i32(FightsOf(player).Crowns / 60 * shareOfSeason)
                        : player.Explorer.value_or(SavedExplorer()).HolidayGifts;
}

struct Board {
    const char* Name;
    const char* List;  // the entry of the document that holds the places
    const char* Value; // ... and of a place what counts
    bool IsOfEmpires = false;
    bool IsOfContest = false;
    std::map<std::string, i32> Changed; // by names
    std::string Text;                   // sent as it is, if there is one
    std::string Last;
    DateTime ChangedAt;
};

std::vector<Json> PlayersOn(const Board& board, World& world) {
    std::vector<Json> places;
    const double share =
        (world.Now() - DatesOf(world, Seasons, world.Now()).Begins).TotalDays() / Seasons.Days;
    for (SavedPlayer& player : world.Players()) {
        if (player.BaseId.empty()) continue;
        places.push_back(
            {{"UserName", player.NickName},
             {"Avatar", player.Avatar},
             {board.Value, board.IsOfContest ? GiftsOf(player, share) : FightsOf(player).Crowns},
             {"BaseId", player.BaseId},
             {"BaseTileLocation", std::to_string(player.TileX) + "," + std::to_string(player.TileY)},
             {"BaseParcelId", player.ParcelId}});
    }
    return places;
}

std::vector<Json> EmpiresOn(const Board& board, World& world) {
    std::vector<Json> places;
    for (const SavedEmpire& empire : world.Empires()) {
        i32 crowns = 0, land = 0;
        for (const SavedMember& member : empire.Members) {
            SavedPlayer& player = *world.FindPlayer(member.PlayerId);
            if (!IsActive(member)) continue;
            crowns += FightsOf(player).Crowns;
            land += i32(GreatHallLevel(player, world.Now())); // the wider they build
        }
        places.push_back({{"Name", empire.Name},
                          {"FlagId", empire.FlagId},
                          {"Id", empire.Id},
                          {board.Value, board.IsOfContest ? land : crowns}});
    }
    return places;
}

std::string Write(const Board& board, World& world) {
    std::vector<Json> places = board.IsOfEmpires ? EmpiresOn(board, world) : PlayersOn(board, world);
    for (Json& place : places) {
        const auto changed = board.Changed.find(place[board.IsOfEmpires ? "Name" : "UserName"]);
        if (changed != board.Changed.end()) place[board.Value] = changed->second;
    }
    std::ranges::stable_sort(places, std::greater(),
                             [&](const Json& place) { return place[board.Value].get<i32>(); });
    return Json{{board.List, places}}.dump();
}

std::string AsHttpDate(DateTime date) {
    int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0;
    std::sscanf(date.ToIsoString().c_str(), "%d-%d-%dT%d:%d:%d", &year, &month, &day, &hour, &minute,
                &second);
    char text[40];
    std::snprintf(text, sizeof text, "Thu, %02d %.3s %04d %02d:%02d:%02d GMT", day,
                  &"JanFebMarAprMayJunJulAugSepOctNovDec"[3 * (month - 1)], year, hour, minute, second);
    return text;
}

} // namespace

void AddLeaderboards(Router& router, World& world) {
    const auto boards = std::make_shared<std::vector<Board>>(std::vector<Board>{
        {.Name = "leaderboard", .List = "TopCrownPlayers", .Value = "CrownCount"},
        {.Name = "empire-leaderboard", .List = "TopCrownEmpires", .Value = "Crowns", .IsOfEmpires = true},
        {.Name = "seasonal-leaderboard", .List = "TopSeasonalPlayers", .Value = "Count", .IsOfContest = true},
        {.Name = "territory-wars-leaderboard",
         .List = "TopTerritoryEmpires",
         .Value = "OwnedLandSize",
         .IsOfEmpires = true,
         .IsOfContest = true}});
    const auto find = [boards](const std::string& name) -> Board* {
        const auto found = std::ranges::find(*boards, name, &Board::Name);
        return found == boards->end() ? nullptr : &*found;
    };
    for (const char* method : {"GET", "HEAD"})
        router.On(method, "leaderboards/{name}.json", [find, &world, method](const Request& request) {
            Board* board = find(request.Capture("name"));
            if (!board) return Response::NotFound();
            std::string text = board->Text.empty() ? Write(*board, world) : board->Text;
            if (text != board->Last) {
                board->ChangedAt = world.Now();
                board->Last = text;
            }
            if (method == std::string("GET")) world.Tell(std::string("Downloaded: ") + board->Name);
            Response response = Response::Json(std::move(text));
            response.Headers["last-modified"] = AsHttpDate(board->ChangedAt);
            return response;
        });
    router.On("GET", "control/leaderboard", [find](const Request& request) {
        const auto value = [&](const char* name) { return ValueOf(request.Query, name); };
        Board* board = find(value("board"));
        if (!board) return Response{404, "There is no such board", "text/plain", {}};
        if (!value("name").empty()) board->Changed[value("name")] = std::atoi(value("value").c_str());
        board->Text = value("text");
        return Response::Text("ok");
    });
}

void EndSeason(World& world) {
    const DateTime end = DatesOf(world, Seasons, world.Now()).Ends;
    if (world.SeasonEndsAt() >= end) return;
    const DateTime last = std::exchange(world.SeasonEndsAt(), end);
    if (last == DateTime()) return; // the first
    std::vector<std::pair<i32, SavedPlayer*>> places;
    for (SavedPlayer& player : world.Players())
        if (const i32 gifts = player.BaseId.empty() ? 0 : GiftsOf(player, 1))
            places.push_back({gifts, &player});
    std::ranges::stable_sort(places, std::greater(), &std::pair<i32, SavedPlayer*>::first);
    for (size_t i = 0; i < std::min(places.size(), LastPlaceWithPrize); ++i) {
        SavedPlayer& winner = *places[i].second;
        if (winner.IsNpc) continue;
        SendContestPrize(world, winner, i32(i + 1));
        winner.Inbox.back().SentToInboxAt = last;
    }
    for (SavedPlayer& player : world.Players())
        if (player.Explorer) player.Explorer->HolidayGifts = 0;
    world.Save();
}

EventItemProto ContestOf(World& world, const SavedPlayer& player) {
    const bool isWar = player.Contest == u32(EventTypeEnum::SEASONAL_CONTEST_TERRITORY_WARS);
    const Dates dates = DatesOf(world, Seasons, world.Now());
    const bool isChristmas = dates.Begins.ToCalendar().Month == 12;
    EventItemProto event;
    event.EventType = player.Contest ? player.Contest
                      : isChristmas  ? u32(EventTypeEnum::SEASONAL_CONTEST_CHRISTMAS)
                                     : u32(EventTypeEnum::None); // whose name fits any month
    event.EventId = isWar ? "war" : "contest";
    event.EventCategory = u32(EventCategoryTypeEnum::SeasonalContestItemCollection);
    if (isWar) { // the game has texts of its own for the others
        event.Title = "Territory Wars!";
        event.Description = "Claim more land than anyone else before the season ends to win free runes!";
    }
    event.StartAt = dates.Begins;
    event.EndAt = dates.Ends;
    event.PlayerContributionAmount = player.Explorer.value_or(SavedExplorer()).HolidayGifts;
    event.ContributionItemTypeRequired =
        u32(isChristmas ? ItemTypeEnum::SeasonalChristmasCrate : ItemTypeEnum::SeasonalCommonCrate);
    const auto prize = [](int from, int to) {
        ContestPrizeItemProto item;
        item.TopPlace = from;
        item.BottomPlace = to;
        return item;
    };
    event.ContestPrizes = {prize(1, 1), prize(2, 2), prize(3, 3), prize(4, i32(LastPlaceWithPrize))};
    event.ContestPrizes[0].Items = {ItemsOf(ItemTypeEnum::Dollar, 100)};
    i32 runes = 800;
    for (size_t i = isWar ? 0 : 1; i < event.ContestPrizes.size(); ++i, runes /= 2) {
        event.ContestPrizes[i].Items.clear();
        event.ContestPrizes[i].Resources = {{u32(ItemTypeEnum::Rune), runes, 0}};
    }
    return event;
}

void ControlContest(SavedPlayer& player, const Arguments& wishes) {
    if (const auto type = Palvo::Parse<EventTypeEnum>(ValueOf(wishes, "contest")))
        player.Contest = u32(*type);
}

} // namespace LocalServer

#include "social/Leaderboards.h"
#include "army/Battles.h"

#include "protocol/enumerations/Empires.h"

#include <cstdio>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>

namespace LocalServer {
namespace {

using Json = nlohmann::json;

struct Place {
    std::string Name;
    i32 Icon = 1;
    i32 Value = 0;
    const SavedPlayer* Player = nullptr;
    std::string EmpireId = {}; // of one that can be visited
};

struct Board {
    const char* Name;
    const char* List;  // the entry of the document that holds the places
    const char* Value; // ... and of a place what counts
    bool IsOfEmpires = false;
    int Rows = 100;
    std::map<std::string, i32> Changed; // by names
    std::string Text;                   // sent as it is, if there is one
    std::string Last;
    DateTime ChangedAt;
};

std::string InventedName(int index, bool isEmpire) {
    static const char* first[] = {"Amber", "Birch", "Cinder", "Dusk", "Ember",
                                  "Fern",  "Gale",  "Hazel",  "Iris", "Juniper"};
    static const char* second[] = {"hold", "wick", "mere", "ford", "crest",
                                   "vale", "moor", "gate", "bury", "thorn"};
    std::string name = std::string(first[index % 10]) + second[index / 10 % 10];
    if (index >= 100) name += std::to_string(index / 100);
    return isEmpire ? "House " + name : name;
}

std::vector<Place> PlacesOn(const Board& board, World& world) {
    std::vector<Place> places;
    if (board.IsOfEmpires)
        for (const SavedEmpire& empire : world.Empires())
            places.push_back(
                {empire.Name, i32(empire.FlagId), i32(100 * empire.Members.size()), nullptr, empire.Id});
    else
        for (SavedPlayer& player : world.Players())
            places.push_back({player.NickName, player.Avatar, FightsOf(player).Crowns + 40, &player});
    for (int i = 0; i < board.Rows; ++i)
        places.push_back({InventedName(i, board.IsOfEmpires), 1 + i % (board.IsOfEmpires ? 6 : 15),
                          std::max(3, 4800 - 47 * i)});
    for (const auto& [name, value] : board.Changed) {
        const auto known = std::ranges::find(places, name, &Place::Name);
        known == places.end() ? places.push_back({name, 1, value}) : void(known->Value = value);
    }
    std::ranges::stable_sort(places, std::greater(), &Place::Value);
    return places;
}

std::string Write(const Board& board, World& world) {
    Json rows = Json::array();
    for (const Place& place : PlacesOn(board, world)) {
        Json row{{board.IsOfEmpires ? "Name" : "UserName", place.Name},
                 {board.IsOfEmpires ? "FlagId" : "Avatar", place.Icon},
                 {board.Value, place.Value}};
        const SavedPlayer& home = place.Player ? *place.Player : world.Players()[1];
        row["BaseId"] = home.BaseId;
        row["BaseTileLocation"] = std::to_string(home.TileX) + "," + std::to_string(home.TileY);
        row["BaseParcelId"] = home.ParcelId;
        if (board.IsOfEmpires) row["Id"] = place.EmpireId;
        rows.push_back(row);
    }
    return Json{{board.List, rows}}.dump();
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
        {.Name = "seasonal-leaderboard", .List = "TopSeasonalPlayers", .Value = "Count"},
        {.Name = "territory-wars-leaderboard",
         .List = "TopTerritoryEmpires",
         .Value = "OwnedLandSize",
         .IsOfEmpires = true}});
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
        if (!value("rows").empty()) board->Rows = std::atoi(value("rows").c_str());
        board->Text = value("text");
        return Response::Text("ok");
    });
}

EventItemProto ContestOf(const SavedPlayer& player, DateTime now) {
    const bool isWar = player.Contest == u32(EventTypeEnum::SEASONAL_CONTEST_TERRITORY_WARS);
    EventItemProto event;
    event.EventType = player.Contest ? player.Contest : u32(EventTypeEnum::SEASONAL_CONTEST_CHRISTMAS);
    event.EventId = isWar ? "war" : "contest";
    event.EventCategory = u32(EventCategoryTypeEnum::SeasonalContestItemCollection);
    event.StartAt = now - TimeSpan::FromDays(3);
    event.EndAt = now.Date() + TimeSpan::FromDays(12);
    event.PlayerContributionAmount = 14;
    event.ContributionItemTypeRequired = u32(ItemTypeEnum::MagicalClock);
    const auto prize = [](int from, int to) {
        ContestPrizeItemProto item;
        item.TopPlace = from;
        item.BottomPlace = to;
        return item;
    };
    event.ContestPrizes = {prize(1, 1), prize(2, 2), prize(3, 3), prize(4, 20)};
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

// Plays the local server at random while days pass, as its players could: with whatever it has told them, in
// routes and bodies in which that fits. From time to time it starts anew. It ends early where the server
// fails.
//
//     cmake -S . -B build-days -G Ninja -DSANITIZE=address,undefined
//     ninja -C build-days random_days && build-days/bin/random_days [DAYS [SEED]]
#include "army/Army.h"
#include "empire/Empires.h"
#include "world/GameRoutes.h"

#include "api/tests/ApiFakes.h"
#include "battle/BattleFactory.h"
#include "protocol/MessageJson.h"
#include "protocol/messages/Army.h"

#include <nlohmann/json.hpp>

#include <filesystem>
#include <iostream>
#include <random>

using namespace LocalServer;
using Json = nlohmann::json;
using Palvo::Route;

namespace {

struct Server {
    Server(const std::string& folder, DateTime& now) : Game(folder, [&now] { return now; }) {
        AddGameRoutes(Routes, Wrong, Game);
    }
    World Game;
    Faults Wrong;
    Router Routes;
};

class Days {
public:
    Days(const std::string& folder, unsigned seed) : _folder(folder), _random(seed) { Restart(); }

    void Play(double days) {
        for (const DateTime end = _now + TimeSpan::FromDays(days); _now < end; ++_requests) {
            // Some act by the second, and some come back on another day.
            _now += TimeSpan::FromSeconds(OneIn(400) ? 20'000 * Share() : 20 * Share());
            if (OneIn(2000)) Restart();
            if (OneIn(300)) SignIn();
            Ask(_routes[Below(_routes.size())]);
        }
        std::cout << _requests << " requests, " << _granted << " of them granted\n";
    }

private:
    size_t Below(size_t count) { return _random() % count; }
    bool OneIn(size_t count) { return Below(count) == 0; }
    double Share() { return double(_random()) / double(std::mt19937::max()); }

    void Restart() {
        _server.reset();
        _server = std::make_unique<Server>(_folder, _now);
        SignIn();
    }
    void SignIn() {
        const char* const names[] = {"player-1", "player-2", "player-3", "newcomer"};
        _player = _server->Game.FindPlayer(names[Below(4)]);
        _own = {};
        _jwt = _server->Game.SignIn(*_player).Jwt;
        for (const ItemTypeEnum kind : {ItemTypeEnum::Gold, ItemTypeEnum::Rune, ItemTypeEnum::Token})
            Give(*_player, kind, 200);
    }

    // Keeps each figure and name by that of its field, and things on the map as a whole.
    void Learn(const Json& told, const std::string& field = "") {
        if (told.contains("Location") && told.contains("ParcelId")) {
            _things[Below(_things.size())] = told;
            Learn(told["Location"], "TileLocation");
        }
        if (told.is_structured())
            for (const auto& [name, value] : told.items()) Learn(value, told.is_array() ? field : name);
        else if (auto& known = _known[field]; known.size() < 100)
            known.push_back(told);
        else
            known[Below(known.size())] = told;
    }
    Json Recall(const std::string& field) {
        if (field.ends_with("ParcelId") && OneIn(2)) return Below(ParcelsPerSide * ParcelsPerSide);
        std::vector<SavedPlayer>& players = _server->Game.Players();
        if (field.ends_with("PlayerId")) return players[Below(4)].Id;
        if (field.ends_with("ame"))
            return players[Below(5)].NickName + (OneIn(4) ? std::to_string(Below(99)) : "");
        const auto known = _known.find(field);
        if (known == _known.end() || OneIn(20)) return Below(40);
        return known->second[Below(known->second.size())];
    }

    // What the player owns is named by the part of the path before it.
    Json RecallOwn(const std::string& path, const std::string& name) {
        static const char* const lists[][3] = {{"/inbox/", "Inbox", "ItemId"},
                                               {"/building/", "Buildings", "BuildingId"},
                                               {"/friends/", "Friends", "ItemId"},
                                               {"/troops/", "AvailableTroops", "Id"},
                                               {"/inventory/", "Items", "ItemType"},
                                               {"/spells/", "Items", "ItemType"},
                                               {"/pets/", "Items", "ItemType"},
                                               {"/researches/", "Researches", "ResearchType"},
                                               {"/resources/", "Resources", "ResourceType"}};
        if (_requests % 20 == 0 || _own.is_null()) _own = Json::parse(ToJson(SavedPlayer::Schema, _player));
        for (const auto& [part, list, field] : lists)
            if (path.find(part) != path.npos && _own.contains(list)) {
                const Json& one = _own[list][Below(_own[list].size())];
                return one.value(field, Json(0));
            }
        const std::vector<SavedEmpire>& empires = _server->Game.Empires();
        const SavedEmpire* own = EmpireOf(_server->Game, *_player);
        if (name == "EmpireId") return own && !OneIn(4) ? own->Id : empires[Below(empires.size())].Id;
        if (name == "Tier" || name == "PrizeId") return Below(3) + 1;
        return Recall(name);
    }

    // Values for the places of a path. Those on the map fit each other.
    std::string Fill(std::string path) {
        const Json& thing = _things[Below(_things.size())];
        const bool isThere = path.starts_with("api/tile/") && !thing.is_null() && !OneIn(5);
        std::string tile =
            std::to_string(_player->TileX + Below(3)) + "," + std::to_string(_player->TileY - Below(3));
        if (isThere) tile = thing["Location"];
        for (size_t begin = path.find('{'); begin != path.npos; begin = path.find('{', begin + 1)) {
            const size_t end = path.find('}', begin);
            std::string name = path.substr(begin + 1, end - begin - 1);
            name[0] = char(std::toupper(name[0]));
            Json value = RecallOwn(path.substr(0, begin), name);
            if (name.starts_with("Tile") && name.size() == 5)
                value = name == "TileX" ? tile.substr(0, tile.find(',')) : tile.substr(tile.find(',') + 1);
            else if (isThere && name == "ParcelId")
                value = thing["ParcelId"];
            else if (isThere && name.ends_with("Id") && thing.contains("ItemId"))
                value = thing["ItemId"];
            path.replace(begin, end - begin + 1, value.is_string() ? value.get<std::string>() : value.dump());
        }
        return path;
    }
    Json Invent(const MessageSchema& schema, int depth = 0) {
        using Kind = Palvo::Communication::ValueKind;
        Json message = Json::object();
        for (const FieldSchema& field : schema) {
            const ValueType& type = *field.Type;
            Json value = Recall(field.Name);
            if (type.Kind == Kind::Bool || type.Element == Kind::Bool)
                value = OneIn(2);
            else if (type.Message && type.Kind != Kind::Map && depth < 2)
                value = Invent(*type.Message, depth + 1);
            if (type.Kind == Kind::List || type.Kind == Kind::Records) value = Json::array({value});
            try { // a name may be where a figure belongs
                FromJson(schema, schema.Make().get(), Json{{field.Name, value}}.dump());
                if (!OneIn(4)) message[field.Name] = value;
            } catch (const std::exception&) {
            }
        }
        return message;
    }
    // Some troops on the western edge.
    BattleValidateProtoRequest Fight() {
        BattleValidateProtoRequest request;
        if (_server->Game.Battles().empty()) return request;
        const SavedBattle& battle = _server->Game.Battles().back();
        request.ClientBattleInput = battle.Input;
        request.ClientBattleInput->BattleVersion = Palvo::Battle::BattleEngine::Version().ToString();
        for (const BarrackUnitProto& troop : battle.Troops) {
            BattleUnitEntryProto& unit = request.ClientBattleInput->UnitsAddedDuringBattle.emplace_back();
            unit.TroopType = troop.UnitType;
            unit.BattleUnitLevel = std::max(LevelOf(*_player, troop.UnitType), 1u);
            unit.DeployAtTime = float(1 + Below(30));
            unit.PlacedAt = "-4," + std::to_string(Below(120));
            unit.Id = troop.Id;
        }
        return request;
    }

    void Ask(const Route& route) {
        Request request;
        request.Method = Palvo::ToString(route.Method);
        std::ranges::transform(request.Method, request.Method.begin(), ::toupper);
        request.Path = Fill(
            route.Path.substr(route.Path.find('a'), route.Path.find_first_of("?[") - route.Path.find('a')));
        request.Headers = {{"authorization", "Bearer " + _jwt}, {"host", "127.0.0.1"}};
        if (route.Request == &BattleValidateProtoRequest::Schema && !OneIn(5)) {
            request.Body = Serializer::Serialize(Fight());
            if (!_server->Game.Battles().empty())
                request.Path.replace(request.Path.rfind('/') + 1, request.Path.npos,
                                     _server->Game.Battles().back().Id);
        } else if (route.Request) {
            const auto body = route.Request->Make();
            FromJson(*route.Request, body.get(), Invent(*route.Request).dump());
            request.Body = Serializer::Write(*route.Request, body.get());
        }
        Response response;
        try {
            response = _server->Routes.Answer(request);
        } catch (const std::exception& error) {
            throw std::runtime_error(request.Method + " " + request.Path + ": " + error.what());
        }
        if (response.Status == 401) SignIn();
        const MessageSchema* schema = Serializer::Find(route.Response->Name);
        if (response.Status != 200 || !schema) return;
        const auto answer = schema->Make();
        Serializer::Read(*schema, answer.get(), response.Body);
        const Json told = Json::parse(ToJson(*schema, answer.get()));
        _granted += told.value("Success", false);
        Learn(told);
    }

    const std::string _folder;
    std::mt19937 _random;
    DateTime _now{2026, 5, 1};
    std::unique_ptr<Server> _server;
    SavedPlayer* _player = nullptr;
    std::string _jwt;
    Palvo::ApiOver<Palvo::FakeHttpTransport> _api;
    const std::vector<Route>& _routes = _api.Client.Routes();
    std::map<std::string, std::vector<Json>> _known;
    Json _own;
    std::vector<Json> _things = std::vector<Json>(100);
    int _requests = 0, _granted = 0;
};

} // namespace

int main(int argc, char** argv) {
    if (argc > 1 && std::atof(argv[1]) <= 0) {
        std::cerr << "random_days [DAYS [SEED]]\n";
        return 2;
    }
    const auto folder =
        std::filesystem::temp_directory_path() / ("random_days_" + std::to_string(std::random_device()()));
    int status = 0;
    try {
        Days(folder, argc > 2 ? unsigned(std::atoi(argv[2])) : 1).Play(argc > 1 ? std::atof(argv[1]) : 30);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        status = 1;
    }
    std::filesystem::remove_all(folder);
    return status;
}

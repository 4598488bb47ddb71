#include "army/BattleRecords.h"

#include "api/records/Convert.h"
#include "battle/BattleFactory.h"
#include "battle/BattleInputConversions.h"
#include "battle/BattleInputJson.h"

#include <filesystem>
#include <fstream>
#include <iterator>

namespace LocalServer {
namespace {

using namespace Palvo;
using namespace Palvo::Battle;

const DateTime FoughtAt(2020, 1, 1);

// A fire that burned in the battle burns whenever it is watched, and one that was out stays out.
void KeepFires(BattleInput& input) {
    for (BattleBuildingEntry& entry : input.BattleBuildingEntries)
        entry.SpecialDefenseEndAt =
            entry.SpecialDefenseEndAt > FoughtAt ? DateTime(9000, 1, 1) : DateTime(1900, 1, 1);
}

// Records may be broken on purpose.
float DurationOf(const BattleInput& input) try {
    const auto battle = BattleFactory::CreateBattle(input, FoughtAt);
    while (battle->BattleState() != BattleState::Finished) battle->Tick(1);
    return battle->CurBattleTime();
} catch (const std::out_of_range&) {
    return 0;
}

} // namespace

void RetrieveBattle(Call& call, BattleRetrieveProtoResponse& response) {
    const std::string id = call.From.Capture("battle");
    const auto& battles = call.Game.Battles();
    const auto fought = std::find_if(battles.rbegin(), battles.rend(), [&id](const SavedBattle& battle) {
        return battle.Verdict && (battle.Id == id || id == "last");
    });
    if (fought != battles.rend()) {
        response.BattleInputProto = fought->Input;
        return;
    }
    const bool isName = std::all_of(id.begin(), id.end(), [](char c) { return std::isalnum(uint8_t(c)); });
    std::ifstream file(std::string(CONTENT_FOLDER "/battles/") + id + ".json", std::ios::binary);
    if (!isName || !file) throw Refusal(ErrorTypeEnum::InvalidRequestException);
    BattleInput input = ReadBattleInput(std::string(std::istreambuf_iterator<char>(file), {}));
    KeepFires(input);

    BattleInputProto& stored = response.BattleInputProto.emplace(To<Protobuf::BattleInputProto>(input));
    stored.BattleDuration = DurationOf(input);
    stored.AttackerUsername = "Ragna";
    stored.DefenderUsername = call.Player.NickName;
    stored.BattleVersion = BattleEngine::Version().ToString();
    for (const BattleUnitEntry& unit : input.UnitsAddedDuringBattle)
        ++stored.FullPlayerArmy[u32(unit.TroopType)];
    for (const BattleSpellEntry& spell : input.SpellsAddedDuringBattle)
        ++stored.FullSpellCounts[u32(spell.SpellType)];
}

} // namespace LocalServer

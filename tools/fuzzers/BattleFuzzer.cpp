// Fights battles from damaged inputs, as replays bring them. They may be refused, and end like all others.
//
//     build-fuzz/bin/battle_fuzzer -max_len=20000 -timeout=20 -max_total_time=600
#include "fuzzers/MessageHands.h"

#include "api/records/Conversions.h"
#include "api/records/army/BattleInput.h"
#include "battle/BattleFactory.h"
#include "battle/BattleInputConversions.h"
#include "battle/BattleInputJson.h"
#include "protocol/Serializer.h"
#include "protocol/messages/Shared.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>

using namespace Palvo;
using namespace Palvo::Battle;

namespace {

// The fuzzer works on serialized messages, so the JSON of the content is converted to that form
// first. Nothing is caught here: a battle that cannot be read ends the run at its start.
std::vector<std::string> ReadSoundBattles() {
    std::vector<std::string> battles;
    for (const auto& path : std::filesystem::directory_iterator(CONTENT_FOLDER "/battles")) {
        std::ifstream file(path.path(), std::ios::binary);
        const std::string json(std::istreambuf_iterator<char>(file), {});
        battles.push_back(Serializer::Serialize(To<BattleInputProto>(ReadBattleInput(json))));
    }
    return battles;
}

} // namespace

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t most, unsigned seed) {
    // Read at the first call and kept for the later ones. The folder must hold at least one
    // battle, as the seed is reduced by their number.
    static const std::vector<std::string> sound = ReadSoundBattles();
    return Damage(BattleInputProto::Schema, sound[seed % sound.size()], data, size, most, seed);
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    // Declared outside the try block, so that the fight can run after it. An exception while the
    // battle is made is a refusal, but one from Tick leaves this function and ends the run as a
    // finding. A battle that does not finish is caught by -timeout.
    std::unique_ptr<SimpleBattle> battle;
    try {
        const auto message =
            Serializer::Deserialize<BattleInputProto>({reinterpret_cast<const char*>(data), size});
        // The date is fixed, so the same bytes do not depend on the day they are tried.
        battle =
            BattleFactory::CreateBattle(To<BattleInput>(To<BattleInputData>(message)), DateTime(2020, 1, 1));
    } catch (const std::exception&) {
        return 0;
    }
    while (battle->BattleState() != BattleState::Finished) battle->Tick(1);
    return 0;
}

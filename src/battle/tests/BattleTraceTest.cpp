/*
 * Holds battles to the same course wherever and however they are fought. Sample battles are read
 * from JSON and traced to text, and the traces are compared with known hashes, with live battles
 * on worker pools and with battles whose input went through the messages. The later tests hold the
 * parts on which this rests to their rules: the order of pending entries, the random numbers, and
 * the reading of the input with its errors.
 */
#include "battle/BattleTrace.h"
#include "api/records/Conversions.h"
#include "api/records/army/Battle.h"
#include "battle/BattleInputConversions.h"
#include "battle/BattleInputJson.h"
#include "battle/BattleRandom.h"
#include "battle/PendingTable.h"
#include "protocol/Serializer.h"
#include "protocol/messages/Army.h"

#include <gtest/gtest.h>

#include <fstream>
#include <iterator>
#include <random>

namespace Palvo::Battle {
namespace {

// Fixed, so that no trace depends on the day on which the tests run.
constexpr DateTime Now(637'134'336'000'000'000); // 2020-01-01

BattleInput ReadSample(const std::string& name) {
    // Binary, so that the text arrives unchanged on all platforms. A file that cannot be opened
    // gives an empty text here, not an error.
    std::ifstream file(CONTENT_FOLDER "/battles/" + name + ".json", std::ios::binary);
    return ReadBattleInput(std::string(std::istreambuf_iterator<char>(file), {}));
}

// FNV-1a with 64 bits. Unlike std::hash it gives the same number with each standard library, and
// the product wraps around as unsigned numbers do.
uint64_t HashOf(const std::string& text) {
    uint64_t hash = 0xcbf29ce484222325;
    // Without the cast, a char above 127 would be negative where char is signed, and would change
    // the upper bits too.
    for (const char c : text) hash = (hash ^ uint8_t(c)) * 0x100000001b3;
    return hash;
}

// Every compiler and every processor must reach these numbers: players fight against the server's arithmetic.
// They may change only together with the major number of the engine's version.
TEST(BattleTrace, IsTheSameEverywhere) {
    const std::pair<const char*, uint64_t> samples[] = {{"village", 733360727584866128},
                                                        {"stronghold", 12002885780924462921u},
                                                        {"surrender", 2785372570915768861}};
    for (const auto& [name, hash] : samples) {
        const std::string trace = TraceBattle(ReadSample(name), Now, TraceLength::Full);
        // The end of the trace is shown on failure, as a hash alone does not tell how the battle
        // went.
        EXPECT_EQ(HashOf(trace), hash) << name << " ends with " << trace.substr(trace.rfind("end"));
    }
}

TEST(BattleTrace, IsTheSameLiveAndReplayed) {
    const BattleInput input = ReadSample("stronghold");
    const std::string replayed = TraceBattle(input, Now, TraceLength::Full);
    // One thread and several, since the order in which workers finish must not show in the trace.
    for (const int threads : {1, 3}) {
        WorkerPool pool(threads);
        EXPECT_EQ(TraceLiveBattle(input, Now, TraceLength::Full, pool), replayed) << threads << " threads";
    }
}

// As a replay gets it: written by the server, sent, read into records, and fought.
TEST(BattleTrace, IsTheSameAfterItsInputWasSent) {
    using namespace Communication::Protobuf;
    for (const char* name : {"village", "stronghold", "surrender"}) {
        const BattleInput input = ReadSample(name);
        BattleRetrieveProtoResponse answer;
        // The whole way there and back: input to message, to bytes, to message, to record, to
        // input. A value that is lost or rounded at any stage can change the battle.
        answer.BattleInputProto = To<BattleInputProto>(input);
        const auto received =
            Serializer::Deserialize<BattleRetrieveProtoResponse>(Serializer::Serialize(answer));
        const auto stored = To<BattleRetrieve>(received);
        // Compared with a fresh trace, not with the known hash, so that a failure here points to
        // the conversions and not to the engine.
        EXPECT_EQ(TraceBattle(To<BattleInput>(stored.Input), Now, TraceLength::Full),
                  TraceBattle(input, Now, TraceLength::Full))
            << name;
    }
}

// Placements made one by one enter in the order in which a replay, which knows them all, lets them enter.
TEST(PendingTable, KeepsTheOrderOfTheRecord) {
    std::minstd_rand random(1);
    for (int battle = 0; battle < 2000; ++battle) {
        std::vector<int> times;
        // The limit is drawn anew before each round. 0 is always below it and 8 never, so there
        // are one to eight times. Drawn from only twelve values, they often coincide, which is the
        // case where order matters.
        for (unsigned i = 0; i < 1 + random() % 8; ++i) times.push_back(int(random() % 12));
        std::sort(times.begin(), times.end());
        const int summonedAt = int(random() % 12);

        std::vector<int> entered[2];
        for (const bool isLive : {false, true}) {
            PendingTable<int> table;
            const auto place = [&](size_t i) {
                // Only live placements carry their index; a replay relies on the order in which it
                // adds them.
                table.Add(std::make_unique<int>(int(i)), float(times[i]),
                          isLive ? std::optional(i) : std::nullopt);
            };
            // A replay knows all placements before the first step.
            for (size_t i = 0; !isLive && i < times.size(); ++i) place(i);
            for (int step = 0; step < 20; ++step) {
                // Live, a placement is added in the very step in which it is due, just before the
                // due ones are taken.
                for (size_t i = 0; isLive && i < times.size(); ++i)
                    if (times[i] == step) place(i);
                table.TakeDue(float(step),
                              [&](std::unique_ptr<int> entry) { entered[isLive].push_back(*entry); });
                // Summoned without an index, and due one step later. With summonedAt 3 and a
                // placement at 4, the replay has held the placement since the start, but live it
                // is added after these five. Only its index can still put it before 100.
                if (step == summonedAt)
                    for (int i = 100; i < 105; ++i) table.Add(std::make_unique<int>(i), float(step + 1));
            }
        }
        // All have entered by now: the last placement is due in step 11, the last summoned in step
        // 12, and there are 20 steps.
        ASSERT_EQ(entered[0], entered[1]);
    }
}

TEST(BattleRandom, DrawsTheKnownNumbers) {
    // The seed 294 is the hash of "abc", as checked below.
    const std::pair<int32_t, std::vector<int32_t>> seeds[] = {{0, {1559595546, 1755192844, 1649316166}},
                                                              {294, {685660694, 176950357, 580876910}},
                                                              {46290, {1705181655, 354621713, 1980198744}}};
    for (const auto& [seed, numbers] : seeds) {
        BattleRandom random(seed);
        for (const int32_t number : numbers) EXPECT_EQ(random.Next(0, INT32_MAX), number);
    }
    // The seed and the range with which the summoning tree at (3, 4) picks cells from its ring of
    // twelve in the attackers' tests.
    BattleRandom random(9066);
    for (const int32_t number : {0, 11, 9, 7, 4}) EXPECT_EQ(random.Next(0, 12), number);
    // An empty range gives its lower end.
    EXPECT_EQ(random.Next(5, 5), 5);

    EXPECT_EQ(GetSimpleHash("abc"), 294);
    // The hash adds up UTF-16 units, not bytes or whole characters: U+1F600 counts as its two
    // surrogates, 0xD83D and 0xDE00.
    EXPECT_EQ(GetSimpleHash("\u00e9\u20ac\U0001F600"), 0xE9 + 0x20AC + 0xD83D + 0xDE00);
}

// A wait of less than nothing gave the troop weeks of fighting in one step, which filled the stack.
TEST(BattleInputJson, ABattleEndsWithANegativeWait) {
    // One hit of 1 brings down a building, and the second building keeps the battle going after
    // that.
    const BattleInput input = ReadBattleInput(R"({
        "BattleBuildingStats": {"6": {"BuildingSize": 2, "BuildingHp": {"1": 1}}},
        "BattleBuildingEntries": [{"BuildingType": 6, "BuildingLevel": 1, "GridPosition": "10,10"},
                                  {"BuildingType": 6, "BuildingLevel": 1, "GridPosition": "20,10"}],
        "TroopStats": {"11": {"1": {"Hp": 1, "Damage": 1, "Speed": 6, "Range": 1, "HitSpeed": 1,
                                    "TargetDeathExtraWaitTimeMinMilliseconds": -2000000000}}},
        "UnitsAddedDuringBattle": [{"TroopType": 11, "BattleUnitLevel": 1, "PlacedAt": "39,41"}],
        "TotalAvailableTroopCount": 1})");
    // That the trace returns at all is what counts; its content does not matter.
    EXPECT_NE(TraceBattle(input, Now, TraceLength::End), "");
}

TEST(BattleInputJson, NamesWhatItDoesNotKnow) {
    // The messages give the path to the fault, with entries of lists counted from 0: the empty
    // first entry is accepted, so the fault lies in entry 1.
    const std::pair<const char*, const char*> faults[] = {
        {R"({"Troops": 1})", "The battle has the unknown member Troops"},
        {R"({"TroopStats": {"11": {"1": {"Hp": 1, "Level": 1}}}})",
         "TroopStats.11.1 has the unknown member Level"},
        {R"({"UnitsAddedDuringBattle": [{}, {"PlacedAt": "4;5"}]})",
         "UnitsAddedDuringBattle.1.PlacedAt must be formated as such: \"X,Y\""},
        {R"({"TotalAvailableTroopCount": 1.5})", "TotalAvailableTroopCount is no whole number"},
        {R"({"SpellCurrentLevels": {"71": -1}})", "SpellCurrentLevels.71 is out of range"}};
    for (const auto& [json, message] : faults) {
        try {
            ReadBattleInput(json);
            // Reached only if nothing was thrown. An exception of another type passes the handler
            // and fails the test as well.
            ADD_FAILURE() << json;
        } catch (const std::invalid_argument& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
    // For text that is not JSON only the type of the exception is fixed, not its message.
    EXPECT_THROW(ReadBattleInput("{"), std::invalid_argument);
}

} // namespace
} // namespace Palvo::Battle

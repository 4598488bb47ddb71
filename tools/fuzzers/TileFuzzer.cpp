// Makes the ground of damaged map tiles. They may be refused, and nothing more.
//
//     build-fuzz/bin/tile_fuzzer -max_len=100000 -timeout=20 -max_total_time=600
#include "fuzzers/MessageHands.h"

#include "modules/map/ground/Planting.h"
#include "modules/map/ground/TileMesher.h"
#include "protocol/messages/VectorTile.h"
#include "town/Town.h"

#include <fstream>
#include <iterator>

using namespace Palvo;

extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t most, unsigned seed) {
    // Drawn at the first call and kept, as the mutator runs for a great many inputs.
    static const std::string sound = LocalServer::DrawTownTile(9647, 12320);
    return Communication::Damage(VectorTile::Schema, sound, data, size, most, seed);
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    // The look is the same for every input, so it is read once. The function given here finds each
    // document by its name in the content.
    static const auto look = ReadMapConfiguration("NightMapConfig0", [](const std::string& name) {
        std::ifstream file(CONTENT_FOLDER "/mapping/Document/" + name + ".json");
        return std::string(std::istreambuf_iterator<char>(file), {});
    });
    // DamagedTileError is the one way to refuse a tile. Any other exception leaves this function
    // and ends the run as a finding.
    try {
        const MapFeatures features =
            ReadVectorTile({reinterpret_cast<const char*>(data), size}, look->Wanted());
        // The tile is made for two different parts. Each starts from its own cut of the unchanged
        // features, which is planted first and then made into ground.
        for (const TilePart& part : {TilePart(), TilePart{4, 1, 2}}) {
            MapFeatures cut = CutOut(features, look->Wanted(), part);
            PlantTile(cut, *look, 611);
            BuildTileGround(cut, *look, 611);
        }
    } catch (const DamagedTileError&) {
    }
    return 0;
}

// Compares the time that it takes to read large answers with the time to make records of them.
#include "api/records/Conversions.h"
#include "api/records/army/Army.h"
#include "api/records/base/ParcelBase.h"
#include "api/records/player/Player.h"
#include "protocol/Serializer.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Player.h"
#include "protocol/tests/Samples.h"

#include <algorithm>
#include <chrono>
#include <cstdio>

using namespace Palvo;

namespace {

// The quickest of many runs, in microseconds: the one that other programs disturbed least.
template <class F> double BestTime(F&& run) {
    double best = 1e9;
    for (int i = 0; i < 300; ++i) {
        const auto start = std::chrono::steady_clock::now();
        run();
        const std::chrono::duration<double, std::micro> elapsed = std::chrono::steady_clock::now() - start;
        best = std::min(best, elapsed.count());
    }
    return best;
}

template <class Record, class Message> void Compare(const char* what, const Message& sample) {
    const std::string body = Serializer::Serialize(sample);
    Message message;
    const double reading = BestTime([&] { message = Serializer::Deserialize<Message>(body); });
    const double converting = BestTime([&] { To<Ref<Record>>(message); });
    std::printf("%-16s %4zu KB   decode %5.0f us   convert %5.0f us   ratio %.2f\n", what, body.size() / 1024,
                reading, converting, converting / reading);
}

} // namespace

int main() {
    Communication::Samples samples(14, 3);
    const auto player = samples.Make<PlayerRetrieveProtoResponse>();
    Compare<PlayerRetrieve>("player snapshot", player);
    Compare<Army>("its army", player);

    // A base of 200 buildings with the figures of 14 levels.
    auto base = samples.Make<ParcelRetrieveProtoResponse>();
    const auto building = samples.Make<ParcelBuildingProto>();
    base.ParcelBuildings.assign(200, building);
    for (uint32_t i = 0; i < 200; ++i) base.ParcelBuildings[i].LotId = i;
    Compare<ParcelBase>("base", base);
}

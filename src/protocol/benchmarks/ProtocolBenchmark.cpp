// Reads and writes a large player snapshot with our codec and with generated code, and prints the ratios.
#include "protocol/Serializer.h"
#include "protocol/messages/Player.h"
#include "protocol/tests/Samples.h"
#include "snapshot.pb.h"

#include <algorithm>
#include <chrono>
#include <climits>
#include <cstdio>
#include <malloc.h>

using namespace Palvo;

namespace {

// The time of the quickest of many runs, in microseconds: the one that other programs disturbed least.
class Stopwatch {
public:
    template <class F> void Run(F&& f) {
        const auto start = std::chrono::steady_clock::now();
        f();
        const std::chrono::duration<double, std::micro> elapsed = std::chrono::steady_clock::now() - start;
        _best = std::min(_best, elapsed.count());
    }
    double Best() const { return _best; }

private:
    double _best = 1e9;
};

void Print(const char* what, const Stopwatch& ours, const Stopwatch& generated) {
    std::printf("%s  ours %6.0f us   generated %6.0f us   ratio %.2f\n", what, ours.Best(), generated.Best(),
                ours.Best() / generated.Best());
}

} // namespace

int main() {
    // Memory that is given back to the system between two runs costs more than either of them, and whether it
    // is depends on what else lies in it.
    mallopt(M_TRIM_THRESHOLD, INT_MAX);
    mallopt(M_MMAP_THRESHOLD, 32 << 20); // the most that is allowed
    const std::string body =
        Serializer::Serialize(Communication::Samples(11, 3).Make<PlayerRetrieveProtoResponse>());
    std::printf("A player snapshot of %zu KB\n", body.size() / 1024);

    Stopwatch read, generatedRead, write, generatedWrite;
    for (int turn = 0; turn < 30; ++turn) {
        // The first run of a turn tidies up the memory that the other side has freed; the rest are alone.
        for (int i = 0; i < 10; ++i) {
            PlayerRetrieveProtoResponse message;
            std::string written;
            read.Run([&] { message = Serializer::Deserialize<PlayerRetrieveProtoResponse>(body); });
            write.Run([&] { written = Serializer::Serialize(message); });
            if (written != body) return std::puts("The snapshot came out differently"), 1;
        }
        for (int i = 0; i < 10; ++i) {
            Standard::PlayerRetrieveProtoResponse message;
            std::string written;
            generatedRead.Run([&] {
                if (!message.ParseFromString(body)) std::abort();
            });
            generatedWrite.Run([&] { message.SerializeToString(&written); });
        }
    }
    Print("decode", read, generatedRead);
    Print("encode", write, generatedWrite);
}

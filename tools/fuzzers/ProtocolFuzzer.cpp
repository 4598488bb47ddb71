// Feeds arbitrary bytes to the reader of messages. What it accepts has to survive being written and read
// again, also as JSON.
//
//     cmake -S . -B build-fuzz -G Ninja -DSANITIZE=fuzzer-no-link,address,undefined
//     ninja -C build-fuzz protocol_fuzzer && build-fuzz/bin/protocol_fuzzer -max_total_time=600
#include "protocol/MessageJson.h"
#include "protocol/Schema.h"
#include "protocol/Serializer.h"

#include <cstdlib>

using namespace Palvo;
using namespace Palvo::Communication;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    if (size < 2) return 0;
    const auto messages = Serializer::KnownTypes();
    const MessageSchema& message = *messages[(data[0] | data[1] << 8) % messages.size()];

    const auto object = message.Make(), again = message.Make(), fromJson = message.Make();
    try {
        Serializer::Read(message, object.get(), {reinterpret_cast<const char*>(data + 2), size - 2});
    } catch (const ProtocolError&) {
        return 0;
    }
    const std::string written = Serializer::Write(message, object.get());
    Serializer::Read(message, again.get(), written);
    if (Serializer::Write(message, again.get()) != written) std::abort();
    const std::string json = ToJson(message, object.get());
    FromJson(message, fromJson.get(), json);
    if (ToJson(message, fromJson.get()) != json) std::abort();
    // JSON has but one of the many numbers that are none.
    const bool isExact = json.find("\"NaN\"") == json.npos;
    if (isExact && Serializer::Write(message, fromJson.get()) != written) std::abort();
    return 0;
}

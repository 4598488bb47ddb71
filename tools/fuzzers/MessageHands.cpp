/*
 * Makes damaged messages for the fuzzers, either byte by byte or with one number exchanged. For
 * the second way Damage reads the bytes by their schema, turns them into JSON, lets ChangeFigure
 * replace a number there and writes the result back as bytes. Such an input still reads as a
 * message, so it gets past the parser to the code that works with the values. The choices made
 * here follow from the seed, so a call with the same seed makes them again.
 */
#include "fuzzers/MessageHands.h"

#include "core/Errors.h"
#include "protocol/MessageJson.h"
#include "protocol/Schema.h"
#include "protocol/Serializer.h"

#include <algorithm>
#include <random>
#include <string_view>
#include <vector>

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t most);

namespace Palvo::inline Communication {
namespace {

constexpr const char* AbsurdFigures[] = {"0",       "1",          "-1",          "3",          "100",
                                         "100000",  "2147483647", "-2147483648", "4294967295", "0.000001",
                                         "-0.0001", "1e9",        "1e30",        "-1e30",      "1e300"};

// Replaces one number of the text, wherever it stands.
void ChangeFigure(std::string& json, std::minstd_rand& random) {
    constexpr std::string_view digits = "0123456789";
    std::vector<size_t> figures;
    // Notes where each run of digits and points begins. In {"a":12.5,"b":7} these are 5 and 14,
    // and putting 100 at the first gives {"a":100,"b":7}.
    for (size_t at = json.find_first_of(digits); at != json.npos; at = json.find_first_of(digits, at)) {
        figures.push_back(at);
        // A number may reach to the end of the text, where the search gives npos. The size in its
        // stead lets the next search end the loop.
        at = std::min(json.find_first_not_of("0123456789.", at), json.size());
    }
    if (figures.empty()) return;
    const size_t at = figures[random() % figures.size()];
    const size_t end = std::min(json.find_first_not_of("0123456789.", at), json.size());
    json.replace(at, end - at, AbsurdFigures[random() % std::size(AbsurdFigures)]);
}

} // namespace

size_t Damage(const MessageSchema& schema, const std::string& sound, uint8_t* data, size_t size, size_t most,
              unsigned seed) {
    std::minstd_rand random(seed);
    if (size < 2 || random() % 100 == 0) {
        // The copy is not returned as it is but goes on to be damaged below.
        size = std::min(sound.size(), most);
        std::copy_n(sound.begin(), size, data);
    }
    if (random() % 3 == 0) return LLVMFuzzerMutate(data, size, most);
    try {
        // The second message starts out empty, so it holds just what the changed JSON gives it.
        const auto message = schema.Make(), changed = schema.Make();
        Serializer::Read(schema, message.get(), {reinterpret_cast<const char*>(data), size});
        std::string json = ToJson(schema, message.get());
        ChangeFigure(json, random);
        FromJson(schema, changed.get(), json);
        const std::string written = Serializer::Write(schema, changed.get());
        // Too long for the buffer: data keeps the message from before the change, and size still
        // fits it.
        if (written.size() > most) return size;
        std::copy(written.begin(), written.end(), data);
        return written.size();
    } catch (const std::exception&) {
        // Bytes that no longer read as this message, or JSON that cannot be taken back, are
        // damaged as bytes instead.
        return LLVMFuzzerMutate(data, size, most);
    }
}

} // namespace Palvo::inline Communication

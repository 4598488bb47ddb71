#include "core/Guid.h"

#include <random>

namespace Palvo {

std::string NewGuid() {
    thread_local std::mt19937_64 random{std::random_device()()};
    std::string guid = "xxxxxxxx-xxxx-4xxx-Nxxx-xxxxxxxxxxxx"; // 4 and N tell that it is random
    uint64_t bits = 0;
    int digitsLeft = 0;
    for (char& digit : guid) {
        if (digit != 'x' && digit != 'N') continue;
        if (digitsLeft-- == 0) {
            bits = random();
            digitsLeft = 15;
        }
        digit = "0123456789abcdef"[digit == 'N' ? 8 + bits % 4 : bits % 16];
        bits >>= 4;
    }
    return guid;
}

} // namespace Palvo

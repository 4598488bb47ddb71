#pragma once

#include <cstddef>
#include <cstdint>
#include <string>

namespace Palvo::inline Communication {

struct MessageSchema;

// Damages a message as a server might that is broken or means harm: single bytes, or one figure, which
// becomes absurd. It begins with a sound message, and returns to it from time to time.
size_t Damage(const MessageSchema& schema, const std::string& sound, uint8_t* data, size_t size, size_t most,
              unsigned seed);

} // namespace Palvo::inline Communication

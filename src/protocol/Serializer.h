#pragma once

#include "core/Errors.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace Palvo::inline Communication {
struct MessageSchema;
}

namespace Palvo::inline Communication::inline Protobuf {

// A body that is not a message of the expected kind.
struct ProtocolError : Error {
    ProtocolError() : Error("The message is malformed") {}
};

// Turns messages into the bodies of requests and the bodies of answers into messages.
//
//     std::string body = Serializer::Serialize(request);
//     const auto answer = Serializer::Deserialize<TileRetrieveProtoResponse>(body);
//
// Needs the header of the message's family beside this one.
class Serializer {
public:
    template <class Message> static std::string Serialize(const Message& message) {
        return Write(Message::Schema, &message);
    }
    // Throws a ProtocolError for anything that is not such a message, and for what would take far more
    // memory than it has bytes. Unknown fields are skipped.
    template <class Message> static Message Deserialize(std::string_view body) {
        Message message;
        Read(Message::Schema, &message, body);
        return message;
    }

    // The same for a message that is known by its schema alone. Read expects a new message, and leaves it
    // half read if it throws.
    static std::string Write(const MessageSchema& schema, const void* message);
    static void Read(const MessageSchema& schema, void* message, std::string_view body);

    // Every message there is, by key, and the one of a name, or null.
    static std::span<const MessageSchema* const> KnownTypes();
    static const MessageSchema* Find(std::string_view name);
};

} // namespace Palvo::inline Communication::inline Protobuf

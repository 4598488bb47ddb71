#pragma once

#include "core/DateTime.h"

#include <string>
#include <string_view>

// Messages as text that people can read and write: for tools, tests and the local server.
//
//     {"Success": true, "Buildings": [{"BuildingType": 3, "CreatedAt": "2020-02-29T12:00:00Z"}]}
//
// Fields without a value are left out, as on the wire. Times are ISO 8601 dates, spans are days and clock
// time ("1.02:30:00"), and the keys of maps are texts.
namespace Palvo::inline Communication {

struct MessageSchema;

std::string ToJson(const MessageSchema& schema, const void* message);

// Fills a new message. Throws an Error that names the field if the text does not fit the message.
void FromJson(const MessageSchema& schema, void* message, std::string_view json);

std::string SpanToText(TimeSpan span);

} // namespace Palvo::inline Communication

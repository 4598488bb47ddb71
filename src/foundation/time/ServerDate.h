#pragma once

#include "core/HttpDate.h"
#include "core/ITime.h"
#include "engine/contracts/IHttpTransport.h"

namespace Palvo {

// Where no time server can be asked, the answers of the game's own tell what time it is. One that was kept on
// the way is as old as it says.
inline void NoteServerDate(ITime& time, DateTime sentAt, const HttpResponse& answer) {
    const std::optional<DateTime> date = ReadHttpDate(answer.Header("date"));
    if (date && answer.Header("age").empty()) time.NoteServerDate(*date, sentAt);
}

} // namespace Palvo

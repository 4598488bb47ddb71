#pragma once

#include "protocol/Schema.h"

#include <type_traits>

// What the reader and the writer of messages share.
namespace Palvo::inline Communication {

enum WireType : uint32_t { Varint = 0, Fixed64 = 1, Bytes = 2, Group = 3, EndGroup = 4, Fixed32 = 5 };

constexpr uint32_t HeaderOf(uint32_t number, WireType type) { return number << 3 | type; }

template <class T> constexpr WireType WireTypeOf() {
    if constexpr (std::is_same_v<T, double>)
        return Fixed64;
    else if constexpr (std::is_same_v<T, float>)
        return Fixed32;
    else if constexpr (std::is_arithmetic_v<T>)
        return Varint;
    else
        return Bytes;
}

// A time travels as a record of a count and its unit. Lesser units have higher codes.
enum class TimeUnit : uint32_t { Days, Hours, Minutes, Seconds, Milliseconds, Ticks, Extreme = 15 };
constexpr int64_t TicksPerUnit[] = {TimeSpan::TicksPerDay,         TimeSpan::TicksPerHour,
                                    TimeSpan::TicksPerMinute,      TimeSpan::TicksPerSecond,
                                    TimeSpan::TicksPerMillisecond, 1};

// Calls f.operator()<T>() with the type that a single value has in memory.
template <class F> decltype(auto) WithTypeOf(ValueKind kind, F&& f) {
    switch (kind) {
    case ValueKind::U32:
        return f.template operator()<uint32_t>();
    case ValueKind::I32:
        return f.template operator()<int32_t>();
    case ValueKind::I64:
        return f.template operator()<int64_t>();
    case ValueKind::U16:
        return f.template operator()<uint16_t>();
    case ValueKind::Bool:
        return f.template operator()<bool>();
    case ValueKind::F32:
        return f.template operator()<float>();
    case ValueKind::F64:
        return f.template operator()<double>();
    case ValueKind::Date:
        return f.template operator()<DateTime>();
    case ValueKind::Span:
        return f.template operator()<TimeSpan>();
    case ValueKind::String:
        return f.template operator()<std::string>();
    default:
        __builtin_unreachable();
    }
}

} // namespace Palvo::inline Communication

#pragma once

#include "core/DateTime.h"
#include "core/OrderedMap.h"

#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// How messages are declared: one line a field, with its number on the wire, its name and its type.
//
//     MESSAGE(ResourceProto,
//         FIELD(1, ResourceType, u32) // ItemTypeEnum
//         FIELD(2, ResourceValue, i32))
//
// Members of enumerations travel as plain numbers; a comment beside the field names their enumeration.
//
// A message is a plain struct of these members. An answer that lacks a field leaves its member as it was
// made: zero, false, empty, or the earliest date. Texts, records and optional<...> also tell whether the
// field was there at all; for a list or a map, empty and absent are one and the same, as on the wire.
#define MESSAGE(Message, ...)                                                                                \
    struct Message {                                                                                         \
        PROTOCOL_EACH(PROTOCOL_MEMBER, __VA_ARGS__)                                                          \
                                                                                                             \
        /* Calls visit(FieldName, pointer to member) for every field, in ascending order. */                 \
        template <class Visitor> static constexpr void ForEachField([[maybe_unused]] Visitor&& visit) {      \
            using Self [[maybe_unused]] = Message;                                                           \
            PROTOCOL_EACH(PROTOCOL_VISIT, __VA_ARGS__)                                                       \
        }                                                                                                    \
        static const ::Palvo::Communication::MessageSchema Schema;                                           \
    };
#define FIELD(Number, Name, ...) (Number, Name, __VA_ARGS__)

// What most responses begin with. The others have the same fields under other numbers.
#define RESPONSE_HEADER                                                                                      \
    FIELD(1, Success, bool)                                                                                  \
    FIELD(2, ErrorDetails, text)                                                                             \
    FIELD(3, ErrorType, u32)                                                                                 \
    FIELD(4, RequestUnitCharge, f64)                                                                         \
    FIELD(5, CorrelationId, text)                                                                            \
    FIELD(6, PendingPushNotifications, bool)

#define PROTOCOL_MEMBER(Number, Name, ...) __VA_ARGS__ Name{};
#define PROTOCOL_VISIT(Number, Name, ...)                                                                    \
    visit(::Palvo::Communication::FieldOf<Number>{{Number, #Name, #__VA_ARGS__, offsetof(Self, Name)}},      \
          &Self::Name);

// PROTOCOL_EACH(DO, (a, b)(c, d)) expands to DO(a, b) DO(c, d). The preprocessor knows no loops, so two
// macros take turns in calling each other.
#define PROTOCOL_EACH(Do, ...) PROTOCOL_END(Do##_1 __VA_ARGS__)
#define PROTOCOL_END(...) PROTOCOL_APPEND_END(__VA_ARGS__)
#define PROTOCOL_APPEND_END(...) __VA_ARGS__##_END
#define PROTOCOL_MEMBER_1(...) PROTOCOL_MEMBER(__VA_ARGS__) PROTOCOL_MEMBER_2
#define PROTOCOL_MEMBER_2(...) PROTOCOL_MEMBER(__VA_ARGS__) PROTOCOL_MEMBER_1
#define PROTOCOL_MEMBER_1_END
#define PROTOCOL_MEMBER_2_END
#define PROTOCOL_VISIT_1(...) PROTOCOL_VISIT(__VA_ARGS__) PROTOCOL_VISIT_2
#define PROTOCOL_VISIT_2(...) PROTOCOL_VISIT(__VA_ARGS__) PROTOCOL_VISIT_1
#define PROTOCOL_VISIT_1_END
#define PROTOCOL_VISIT_2_END

// The types of fields. They lie one namespace above the messages, so that code which uses the messages does
// not see these short names.
namespace Palvo::inline Communication {

struct MessageSchema;

struct FieldName {
    uint16_t Number;
    const char* Name;
    const char* Type; // as declared
    size_t Offset;
};

// The same with the number in its type, for visitors that choose fields as they are compiled.
template <uint16_t> struct FieldOf : FieldName {};

// A map that refuses an answer with a repeated key, and sends keys and values even if they are zero. Maps of
// lists and maps of maps do so by themselves; this one is for the field of numbers that does it as well.
template <class Key, class Value> struct UniqueMap : OrderedMap<Key, Value> {
    using OrderedMap<Key, Value>::OrderedMap;
};

using u16 = uint16_t;
using u32 = uint32_t;
using i32 = int32_t;
using i64 = int64_t;
using f32 = float;
using f64 = double;
using date = DateTime;
using span = TimeSpan;
using string = std::string;
using text = std::optional<std::string>;
using std::optional;
template <class T> using list = std::vector<T>;
template <class Key, class Value> using map = OrderedMap<Key, Value>;
template <class Key, class Value> using unique_map = UniqueMap<Key, Value>;

} // namespace Palvo::inline Communication

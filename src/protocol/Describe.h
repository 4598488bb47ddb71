#pragma once

#include "protocol/Schema.h"

#include <array>
#include <span>

// Makes the tables of messages from their declarations. Only the source file of a family includes this:
//
//     MESSAGES(InboxMessages,
//         (232, InboxItemProto)
//         (233, BattleInboxItemProto))
//
// The numbers are the keys by which the messages are known in the list of all; they are never sent.
#define MESSAGES(Family, ...)                                                                                \
    PROTOCOL_EACH(PROTOCOL_DEFINE, __VA_ARGS__)                                                              \
    static constexpr const MessageSchema* Family##Table[] = {PROTOCOL_EACH(PROTOCOL_LIST, __VA_ARGS__)};     \
    extern const std::span<const MessageSchema* const> Family;                                               \
    constinit const std::span<const MessageSchema* const> Family = Family##Table;

#define PROTOCOL_DEFINE(Key, Name) constinit const MessageSchema Name::Schema = Describe<Name>(Key, #Name);
#define PROTOCOL_DEFINE_1(...) PROTOCOL_DEFINE(__VA_ARGS__) PROTOCOL_DEFINE_2
#define PROTOCOL_DEFINE_2(...) PROTOCOL_DEFINE(__VA_ARGS__) PROTOCOL_DEFINE_1
#define PROTOCOL_DEFINE_1_END
#define PROTOCOL_DEFINE_2_END
#define PROTOCOL_LIST(Key, Name) &Name::Schema,
#define PROTOCOL_LIST_1(...) PROTOCOL_LIST(__VA_ARGS__) PROTOCOL_LIST_2
#define PROTOCOL_LIST_2(...) PROTOCOL_LIST(__VA_ARGS__) PROTOCOL_LIST_1
#define PROTOCOL_LIST_1_END
#define PROTOCOL_LIST_2_END

namespace Palvo::inline Communication {

template <class T> inline constexpr ValueKind KindOf = ValueKind::Record;
template <> inline constexpr ValueKind KindOf<uint32_t> = ValueKind::U32;
template <> inline constexpr ValueKind KindOf<int32_t> = ValueKind::I32;
template <> inline constexpr ValueKind KindOf<int64_t> = ValueKind::I64;
template <> inline constexpr ValueKind KindOf<uint16_t> = ValueKind::U16;
template <> inline constexpr ValueKind KindOf<bool> = ValueKind::Bool;
template <> inline constexpr ValueKind KindOf<float> = ValueKind::F32;
template <> inline constexpr ValueKind KindOf<double> = ValueKind::F64;
template <> inline constexpr ValueKind KindOf<DateTime> = ValueKind::Date;
template <> inline constexpr ValueKind KindOf<TimeSpan> = ValueKind::Span;
template <> inline constexpr ValueKind KindOf<std::string> = ValueKind::String;

template <class T> struct TypeOf { static constexpr ValueType Type{.Kind = KindOf<T>}; };

template <> struct TypeOf<text> { static constexpr ValueType Type{.Kind = ValueKind::Text}; };

template <class T>
requires(KindOf<T> != ValueKind::Record) struct TypeOf<std::optional<T>> {
    static constexpr ValueType Type{.Kind = ValueKind::Optional, .Element = KindOf<T>};
};

template <class T>
requires(KindOf<T> != ValueKind::Record) struct TypeOf<std::vector<T>> {
    static constexpr ValueType Type{.Kind = ValueKind::List, .Element = KindOf<T>};
};

template <class T>
requires(KindOf<T> == ValueKind::Record) struct TypeOf<std::optional<T>> {
    static constexpr ValueType Type{
        .Kind = ValueKind::Record,
        .Message = &T::Schema,
        .Size = sizeof(T),
        .GetElements = [](const void* field) -> Elements {
            const auto& record = *static_cast<const std::optional<T>*>(field);
            return {record ? reinterpret_cast<const char*>(&*record) : nullptr, record.has_value()};
        },
        .Add = [](void* field, size_t) -> void* {
            auto& record = *static_cast<std::optional<T>*>(field);
            return record ? &*record : &record.emplace();
        },
    };
};

template <class T>
requires(KindOf<T> == ValueKind::Record) struct TypeOf<std::vector<T>> {
    static constexpr ValueType Type{
        .Kind = ValueKind::Records,
        .Message = &T::Schema,
        .Size = sizeof(T),
        .GetElements = [](const void* field) -> Elements {
            const auto& records = *static_cast<const std::vector<T>*>(field);
            return {reinterpret_cast<const char*>(records.data()), records.size()};
        },
        .Add = [](void* field, size_t count) -> void* {
            auto& records = *static_cast<std::vector<T>*>(field);
            records.resize(records.size() + count);
            return records.data() + (records.size() - count);
        },
    };
};

// What a map holds is strict if it is a map itself.
template <class T> struct TypeInMap : TypeOf<T> {};

template <class Key, class Value, bool Strict> struct MapType {
    using Map = OrderedMap<Key, Value>;
    using Entry = typename Map::Entry;

    static constexpr FieldSchema Fields[] = {
        {},
        {&TypeOf<Key>::Type, "Key", "", 0, 1, TypeOf<Key>::Type.Kind, Strict},
        {&TypeInMap<Value>::Type, "Value", "", offsetof(Entry, second), 2, TypeOf<Value>::Type.Kind, Strict},
    };
    static constexpr uint8_t FieldsByNumber[] = {0, 1, 2};
    static constexpr MessageSchema EntrySchema{
        .Name = "Entry",
        .Size = sizeof(Entry),
        .FieldCount = 2,
        .LastNumber = 2,
        .Fields = Fields,
        .FieldsByNumber = FieldsByNumber,
    };
    static constexpr ValueType Type{
        .Kind = ValueKind::Map,
        .Message = &EntrySchema,
        .Size = sizeof(Entry),
        .GetElements = [](const void* field) -> Elements {
            const auto& map = *static_cast<const Map*>(field);
            return {map.IsEmpty() ? nullptr : reinterpret_cast<const char*>(&*map.begin()), map.Count()};
        },
        .Add = [](void* field, size_t count) -> void* { return static_cast<Map*>(field)->Extend(count); },
        .Settle = [](void* field, size_t added) { return static_cast<Map*>(field)->Settle(added); },
        .Strict = Strict,
        .NeedsKey = Strict && std::is_same_v<Key, std::string>,
    };
};

template <class T> inline constexpr bool IsMapOrList = false;
template <class T> inline constexpr bool IsMapOrList<std::vector<T>> = true;
template <class Key, class Value> inline constexpr bool IsMapOrList<OrderedMap<Key, Value>> = true;

template <class Key, class Value>
struct TypeOf<OrderedMap<Key, Value>> : MapType<Key, Value, IsMapOrList<Value>> {};
template <class Key, class Value> struct TypeOf<UniqueMap<Key, Value>> : MapType<Key, Value, true> {};
template <class Key, class Value> struct TypeInMap<OrderedMap<Key, Value>> : MapType<Key, Value, true> {};

template <class Message> struct FieldTable {
    static constexpr size_t Count = [] {
        size_t count = 0;
        Message::ForEachField([&](const FieldName&, auto) { ++count; });
        return count;
    }();
    static constexpr std::array<FieldSchema, Count + 1> Fields = [] {
        std::array<FieldSchema, Count + 1> fields{};
        size_t i = 1;
        Message::ForEachField([&]<class T>(const FieldName& field, T Message::*) {
            fields[i++] = {&TypeOf<T>::Type, field.Name,           field.Type, uint32_t(field.Offset),
                           field.Number,     TypeOf<T>::Type.Kind, false};
        });
        return fields;
    }();
    static constexpr uint16_t LastNumber = Fields[Count].Number;
    static constexpr std::array<uint8_t, LastNumber + 1> ByNumber = [] {
        std::array<uint8_t, LastNumber + 1> places{};
        for (size_t i = 1; i <= Count; ++i) places[Fields[i].Number] = uint8_t(i);
        return places;
    }();
};

template <class Message> constexpr MessageSchema Describe(int32_t key, const char* name) {
    using Table = FieldTable<Message>;
    return {
        .Key = key,
        .Name = name,
        .Size = sizeof(Message),
        .FieldCount = uint16_t(Table::Count),
        .LastNumber = Table::LastNumber,
        .Fields = Table::Fields.data(),
        .FieldsByNumber = Table::ByNumber.data(),
        .Construct = [](void* place) { new (place) Message(); },
        .Destroy = [](void* message) { static_cast<Message*>(message)->~Message(); },
    };
}

} // namespace Palvo::inline Communication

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

namespace Palvo::Communication {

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

template <class Map, bool Strict> constexpr ValueType DescribeMap() {
    using Key = typename Map::key_type;
    using Value = typename Map::mapped_type;
    using Entry = typename Map::value_type;
    return {
        .Kind = ValueKind::Map,
        .Size = sizeof(Entry),
        .GetElements = [](const void* field) -> Elements {
            const auto& map = *static_cast<const Map*>(field);
            return {map.IsEmpty() ? nullptr : reinterpret_cast<const char*>(&*map.begin()), map.Count()};
        },
        .Key = &TypeOf<Key>::Type,
        .Value = &TypeOf<Value>::Type,
        .ValueOffset = offsetof(Entry, second),
        .Strict = Strict,
        .Put = [](void* field, const void* key, bool strict) -> void* {
            auto& map = *static_cast<Map*>(field);
            const size_t count = map.Count();
            Value& value = map[*static_cast<const Key*>(key)];
            if (map.Count() == count) {
                if (strict) return nullptr;
                value = Value();
            }
            return &value;
        },
        .Reserve = [](void* field, size_t count) { static_cast<Map*>(field)->Reserve(count); },
    };
}

template <class T> inline constexpr bool IsMapOrList = false;
template <class T> inline constexpr bool IsMapOrList<std::vector<T>> = true;
template <class Key, class Value> inline constexpr bool IsMapOrList<OrderedMap<Key, Value>> = true;

template <class Key, class Value> struct TypeOf<OrderedMap<Key, Value>> {
    static constexpr ValueType Type = DescribeMap<OrderedMap<Key, Value>, IsMapOrList<Value>>();
};
template <class Key, class Value> struct TypeOf<UniqueMap<Key, Value>> {
    static constexpr ValueType Type = DescribeMap<UniqueMap<Key, Value>, true>();
};

template <class Message> struct FieldTable {
    static constexpr size_t Count = [] {
        size_t count = 0;
        Message::ForEachField([&](const FieldName&, auto) { ++count; });
        return count;
    }();
    static constexpr std::array<FieldSchema, Count> Fields = [] {
        std::array<FieldSchema, Count> fields{};
        size_t i = 0;
        Message::ForEachField([&]<class T>(const FieldName& field, T Message::*) {
            fields[i++] = {&TypeOf<T>::Type,       field.Name,   field.Type,
                           uint32_t(field.Offset), field.Number, TypeOf<T>::Type.Kind};
        });
        return fields;
    }();
    static constexpr uint16_t LastNumber = Count ? Fields[Count - 1].Number : 0;
    static constexpr std::array<uint8_t, LastNumber + 1> ByNumber = [] {
        std::array<uint8_t, LastNumber + 1> places{};
        for (size_t i = 0; i < Count; ++i) places[Fields[i].Number] = uint8_t(i + 1);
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

} // namespace Palvo::Communication

#include "protocol/tests/Samples.h"

#include "protocol/Wire.h"

namespace Palvo::inline Communication {

template <class T> T Samples::Value() {
    const uint32_t random = _random();
    if constexpr (std::is_same_v<T, std::string>) {
        static const std::string words[] = {"", "Ada", "42,-7", "b1c3e5a7-0f2d-4c6e-8a90-1b2c3d4e5f60",
                                            "Königreich der Schönen Künste"};
        return words[random % std::size(words)];
    } else if constexpr (std::is_same_v<T, DateTime>) {
        return random % 8 ? DateTime::FromUnixSeconds(1'500'000'000 + random % 100'000'000) : DateTime();
    } else if constexpr (std::is_same_v<T, TimeSpan>) {
        return TimeSpan(int64_t(random % 100'000) * TimeSpan::TicksPerSecond);
    } else if constexpr (std::is_floating_point_v<T>) {
        return T(random % 1000) / 8;
    } else if constexpr (std::is_signed_v<T>) {
        return T(random % 10 ? random % 5000 : -int32_t(random % 100));
    } else {
        return T(random % 5000); // one in 5000 is zero, as on the wire
    }
}

void Samples::Fill(const MessageSchema& message, void* object) {
    ++_depth;
    for (const FieldSchema& field : message)
        FillField(*field.Type, static_cast<char*>(object) + field.Offset);
    --_depth;
}

void Samples::FillField(const ValueType& type, void* field) {
    const size_t count = _depth == 1 ? _outerCount : _innerCount;
    switch (type.Kind) {
    case ValueKind::Text:
        *static_cast<std::optional<std::string>*>(field) = Value<std::string>();
        break;
    case ValueKind::Optional:
        WithTypeOf(type.Element, [&]<class T> { *static_cast<std::optional<T>*>(field) = Value<T>(); });
        break;
    case ValueKind::List:
        WithTypeOf(type.Element, [&]<class T> {
            for (size_t i = 0; i < count; ++i) static_cast<std::vector<T>*>(field)->push_back(Value<T>());
        });
        break;
    case ValueKind::Record:
    case ValueKind::Records: {
        const size_t added = type.Kind == ValueKind::Record ? 1 : count;
        char* record = static_cast<char*>(type.Add(field, added));
        for (size_t i = 0; i < added; ++i, record += type.Size) Fill(*type.Message, record);
        break;
    }
    case ValueKind::Map: {
        const FieldSchema& key = type.Message->begin()[0];
        const FieldSchema& value = type.Message->begin()[1];
        char* entry = static_cast<char*>(type.Add(field, count));
        for (size_t i = 0; i < count; ++i, entry += type.Size) {
            // Keys count up from zero, which travels in a way of its own.
            if (key.Kind == ValueKind::String)
                *reinterpret_cast<std::string*>(entry) = std::string(i, 'k');
            else
                *reinterpret_cast<uint32_t*>(entry) = uint32_t(i);
            FillField(*value.Type, entry + value.Offset);
        }
        type.Settle(field, count);
        break;
    }
    default:
        WithTypeOf(type.Kind, [&]<class T> { *static_cast<T*>(field) = Value<T>(); });
    }
}

} // namespace Palvo::inline Communication

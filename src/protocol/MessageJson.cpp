#include "protocol/MessageJson.h"

#include "core/Errors.h"
#include "protocol/Wire.h"

#include <charconv>
#include <cmath>
#include <nlohmann/json.hpp>

namespace Palvo::inline Communication {

std::string SpanToText(TimeSpan span) {
    const uint64_t ticks = span.Ticks() < 0 ? 0 - uint64_t(span.Ticks()) : uint64_t(span.Ticks());
    const uint64_t seconds = ticks / TimeSpan::TicksPerSecond;
    char text[64];
    int length = std::snprintf(text, sizeof(text), "%s%d.%02d:%02d:%02d.%07d", span.Ticks() < 0 ? "-" : "",
                               int(seconds / 86400), int(seconds / 3600 % 24), int(seconds / 60 % 60),
                               int(seconds % 60), int(ticks % TimeSpan::TicksPerSecond));
    while (text[length - 1] == '0') --length;
    if (text[length - 1] == '.') --length;
    return std::string(text, size_t(length));
}

namespace {

using Json = nlohmann::ordered_json;

TimeSpan SpanFromText(const std::string& text) {
    const bool isNegative = text.starts_with('-');
    const char* at = text.c_str() + isNegative;
    unsigned days = 0, hours = 0, minutes = 0, seconds = 0, fraction = 0;
    int length = 0;
    std::sscanf(at, "%8u.%2u:%2u:%2u%n", &days, &hours, &minutes, &seconds, &length);
    if (length && at[length] == '.') {
        ++length;
        for (unsigned unit = 1'000'000; at[length] >= '0' && at[length] <= '9'; unit /= 10)
            fraction += unit * unsigned(at[length++] - '0');
    }
    if (!length || at[length]) throw Error("not a span like \"1.02:30:00\"");
    const uint64_t ticks =
        (((days * 24ull + hours) * 60 + minutes) * 60 + seconds) * TimeSpan::TicksPerSecond + fraction;
    if (ticks > uint64_t(INT64_MAX) + isNegative) throw Error("a span out of range");
    return TimeSpan(int64_t(isNegative ? 0 - ticks : ticks));
}

template <class T> Json SingleToJson(const T& value) {
    if constexpr (std::is_same_v<T, DateTime>) {
        return value.ToIsoString();
    } else if constexpr (std::is_same_v<T, TimeSpan>) {
        return SpanToText(value);
    } else if constexpr (std::is_floating_point_v<T>) {
        // JSON has no word for these.
        if (std::isnan(value)) return "NaN";
        if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
        // The shortest text of the number in its own precision: 0.1, not 0.10000000149.
        char text[32];
        *std::to_chars(text, text + sizeof(text), value).ptr = 0;
        return std::strtod(text, nullptr);
    } else {
        return value;
    }
}

template <class T> void SingleFromJson(const Json& json, T& value) {
    if constexpr (std::is_same_v<T, DateTime>) {
        if (!DateTime::TryParse(json.get_ref<const std::string&>(), value))
            throw Error("not an ISO 8601 date");
    } else if constexpr (std::is_same_v<T, TimeSpan>) {
        value = SpanFromText(json.get_ref<const std::string&>());
    } else if constexpr (std::is_floating_point_v<T>) {
        value = json.is_string() ? T(std::strtod(json.get_ref<const std::string&>().c_str(), nullptr))
                                 : json.get<T>();
    } else {
        // Too large a number may not even be looked at as a whole one.
        if (json.is_number_float() && !(std::abs(json.get<double>()) < double(1LL << 62)))
            throw Error("a number out of range");
        if constexpr (std::is_integral_v<T>)
            value = json.is_number_float() ? T(json.get<int64_t>()) : json.get<T>();
        else
            value = json.get<T>();
        if (Json(value) != json) throw Error("a number out of range");
    }
}

Json RecordToJson(const MessageSchema& schema, const char* record);
void RecordFromJson(const MessageSchema& schema, char* record, const Json& json);

bool HasValue(const ValueType& type, const void* field);

Json FieldToJson(const ValueType& type, const void* field) {
    switch (type.Kind) {
    case ValueKind::Text:
        return **static_cast<const std::optional<std::string>*>(field);
    case ValueKind::Optional:
        return WithTypeOf(type.Element, [&]<class T> {
            return SingleToJson(**static_cast<const std::optional<T>*>(field));
        });
    case ValueKind::List:
        return WithTypeOf(type.Element, [&]<class T> {
            Json list = Json::array();
            for (const T& value : *static_cast<const std::vector<T>*>(field))
                list.push_back(SingleToJson(value));
            return list;
        });
    case ValueKind::Record:
        return RecordToJson(*type.Message, type.GetElements(field).First);
    case ValueKind::Records: {
        const Elements records = type.GetElements(field);
        Json list = Json::array();
        for (size_t i = 0; i < records.Count; ++i)
            list.push_back(RecordToJson(*type.Message, records.First + i * type.Size));
        return list;
    }
    case ValueKind::Map: {
        const Elements entries = type.GetElements(field);
        const FieldSchema& keyField = type.Message->begin()[0];
        const FieldSchema& valueField = type.Message->begin()[1];
        Json map = Json::object();
        for (size_t i = 0; i < entries.Count; ++i) {
            const char* entry = entries.First + i * type.Size;
            const char* value = entry + valueField.Offset;
            const Json key = FieldToJson(*keyField.Type, entry);
            const bool isMissing = valueField.Kind == ValueKind::Record && !HasValue(*valueField.Type, value);
            map[key.is_string() ? key.get<std::string>() : key.dump()] =
                isMissing ? Json() : FieldToJson(*valueField.Type, value);
        }
        return map;
    }
    default:
        return WithTypeOf(type.Kind, [&]<class T> { return SingleToJson(*static_cast<const T*>(field)); });
    }
}

void FieldFromJson(const ValueType& type, void* field, const Json& json) {
    if (json.is_null()) return;
    switch (type.Kind) {
    case ValueKind::Text:
        *static_cast<std::optional<std::string>*>(field) = json.get<std::string>();
        break;
    case ValueKind::Optional:
        WithTypeOf(type.Element,
                   [&]<class T> { SingleFromJson(json, static_cast<std::optional<T>*>(field)->emplace()); });
        break;
    case ValueKind::List:
        WithTypeOf(type.Element, [&]<class T> {
            for (const Json& element : json) {
                T value;
                SingleFromJson(element, value);
                static_cast<std::vector<T>*>(field)->push_back(value);
            }
        });
        break;
    case ValueKind::Record:
        RecordFromJson(*type.Message, static_cast<char*>(type.Add(field, 1)), json);
        break;
    case ValueKind::Records: {
        char* record = static_cast<char*>(type.Add(field, json.size()));
        for (const Json& element : json) {
            RecordFromJson(*type.Message, record, element);
            record += type.Size;
        }
        break;
    }
    case ValueKind::Map: {
        const FieldSchema& keyField = type.Message->begin()[0];
        const FieldSchema& valueField = type.Message->begin()[1];
        char* entry = static_cast<char*>(type.Add(field, json.size()));
        for (const auto& [name, value] : json.items()) {
            FieldFromJson(*keyField.Type, entry,
                          keyField.Kind == ValueKind::String ? Json(name) : Json::parse(name));
            FieldFromJson(*valueField.Type, entry + valueField.Offset, value);
            entry += type.Size;
        }
        if (!type.Settle(field, json.size())) throw Error("a repeated key");
        break;
    }
    default:
        WithTypeOf(type.Kind, [&]<class T> { SingleFromJson(json, *static_cast<T*>(field)); });
    }
}

bool HasValue(const ValueType& type, const void* field) {
    switch (type.Kind) {
    case ValueKind::Text:
        return static_cast<const std::optional<std::string>*>(field)->has_value();
    case ValueKind::Optional:
        return WithTypeOf(type.Element,
                          [&]<class T> { return static_cast<const std::optional<T>*>(field)->has_value(); });
    case ValueKind::List:
        return WithTypeOf(type.Element,
                          [&]<class T> { return !static_cast<const std::vector<T>*>(field)->empty(); });
    case ValueKind::Record:
    case ValueKind::Records:
    case ValueKind::Map:
        return type.GetElements(field).Count != 0;
    default:
        return WithTypeOf(type.Kind, [&]<class T> { return *static_cast<const T*>(field) != T(); });
    }
}

Json RecordToJson(const MessageSchema& schema, const char* record) {
    Json json = Json::object();
    for (const FieldSchema& field : schema)
        if (HasValue(*field.Type, record + field.Offset))
            json[field.Name] = FieldToJson(*field.Type, record + field.Offset);
    return json;
}

void RecordFromJson(const MessageSchema& schema, char* record, const Json& json) {
    if (!json.is_object()) throw Error(std::string("A ") + schema.Name + " is written in braces");
    for (const auto& [name, value] : json.items()) {
        const FieldSchema* field = schema.Find(name);
        if (!field) throw Error(std::string(schema.Name) + " has no field " + name);
        try {
            FieldFromJson(*field->Type, record + field->Offset, value);
        } catch (const std::exception& error) {
            throw Error(name + ": " + error.what());
        }
    }
}

} // namespace

std::string ToJson(const MessageSchema& schema, const void* message) {
    return RecordToJson(schema, static_cast<const char*>(message)).dump(2);
}

void FromJson(const MessageSchema& schema, void* message, std::string_view json) {
    try {
        RecordFromJson(schema, static_cast<char*>(message), Json::parse(json));
    } catch (const Json::exception& error) {
        throw Error(error.what());
    }
}

} // namespace Palvo::inline Communication

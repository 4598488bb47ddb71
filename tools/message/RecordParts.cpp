// The records are shown by templates, which take the compiler long. So this is compiled once for each PART of
// them.
#include "Records.h"

#include "api/records/Conversions.h"
#include "api/records/Records.h"
#include "core/Fields.h"
#include "protocol/MessageJson.h"
#include "protocol/messages/Army.h"
#include "protocol/messages/Base.h"
#include "protocol/messages/Empire.h"
#include "protocol/messages/Inbox.h"
#include "protocol/messages/Inventory.h"
#include "protocol/messages/Map.h"
#include "protocol/messages/Player.h"
#include "protocol/messages/Shared.h"
#include "protocol/messages/Shop.h"

#include <nlohmann/json.hpp>

using namespace Palvo;
using Json = nlohmann::ordered_json;

namespace {

// Whoever knows these could act for the player, or cash in a prize.
bool IsSecret(std::string_view field) {
    return field == "Jwt" || field == "RefreshToken" || field == "RewardCode";
}

void AddField(Json& json, std::string_view name, Json shown) {
    const bool isEmpty = shown.is_null() || (!shown.is_primitive() && shown.empty()) || shown == "";
    if (!isEmpty) json[std::string(name)] = IsSecret(name) ? "(hidden)" : std::move(shown);
}

// Those that a part shows, for this and all others.
#define OR_IS(Record, Message) || std::is_same_v<T, Record>
template <class T> constexpr bool IsShownByAPart = false RECORD_CONVERSIONS(OR_IS);

template <class T> Json Show(const T& value);
template <class T> Json ShowAllOf(const T& value);

template <class T> void ShowFields(const T& record, Json& json) {
    ForEachField(record,
                 [&](std::string_view name, const auto& field) { AddField(json, name, Show(field)); });
}

std::string ShowKey(const auto& key) {
    const Json shown = Show(key);
    return shown.is_string() ? shown.get<std::string>() : shown.dump();
}

template <class T> Json Show(const T& value) {
    if constexpr (Enumeration<T>) {
        return ToString(value);
    } else if constexpr (std::is_arithmetic_v<T> || std::is_same_v<T, std::string>) {
        return value;
    } else if constexpr (std::is_same_v<T, DateTime>) {
        return value == DateTime::MinValue() ? Json() : Json(value.ToIsoString());
    } else if constexpr (std::is_same_v<T, TimeSpan>) {
        return Communication::SpanToText(value);
    } else if constexpr (std::is_same_v<T, ParcelBuilding::Level>) {
        return uint32_t(value);
    } else if constexpr (std::is_same_v<T, Vector2>) {
        return Json{value.X, value.Y};
    } else if constexpr (requires { value.ToString(); }) {
        return value.ToString();
    } else if constexpr (std::is_same_v<T, Ref<BuildingModel>>) {
        return Json();
    } else if constexpr (Detail::IsRef<T> || Detail::IsOptional<T>) {
        return value ? Show(*value) : Json();
    } else if constexpr (Detail::IsList<T>) {
        Json list = Json::array();
        for (const auto& element : value) list.push_back(Show(element));
        return list;
    } else if constexpr (Detail::IsMap<T>) {
        Json map = Json::object();
        for (const auto& [key, element] : value) map[ShowKey(key)] = Show(element);
        return map;
    } else if constexpr (IsShownByAPart<T>) {
        return ShowRecord(typeid(T), &value);
    } else {
        return ShowAllOf(value);
    }
}

template <class T> Json ShowAllOf(const T& value) {
    Json record = Json::object();
    if constexpr (std::is_same_v<T, AlertIcon>) {
        record = {{"AlertType", Show(value.AlertType)},
                  {"ActiveAt", Show(value.ActiveAt())},
                  {"AlertCount", value.AlertCount()}};
    } else if constexpr (std::is_base_of_v<NotificationBase, T>) {
        record = {{"NotificationType", Show(value.NotificationType)},
                  {"Identifier", value.Identifier},
                  {"PlayerId", value.PlayerId}};
        ShowFields(static_cast<const typename T::Data&>(value), record);
    } else {
        ShowFields(value, record);
    }
    return record;
}

template <class Record, class Message> Ref<const void> Make(const void* message) {
    return To<Ref<Record>>(*static_cast<const Message*>(message));
}

constexpr int First = __COUNTER__ + 1;
#define COUNT(Record, Message) +1
constexpr int Count = RECORD_CONVERSIONS(COUNT);

template <class Record, class Message, int Number>
void AddIfInPart(std::vector<RecordType>& types, const char* name) {
    if constexpr (Number * RecordPartCount / Count == PART)
        types.push_back({name, &Message::Schema, typeid(Record), &Make<Record, Message>,
                         [](const void* record) { return ShowAllOf(*static_cast<const Record*>(record)); }});
}

} // namespace

template <> void AddRecordTypes<PART>(std::vector<RecordType>& types) {
#define ADD(Record, Message) AddIfInPart<Record, Message, __COUNTER__ - First>(types, #Record);
    RECORD_CONVERSIONS(ADD)
}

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

template <class T> Json Show(const T& value);

template <class T> void ShowFields(const T& record, Json& json) {
    ForEachField(record, [&](std::string_view name, const auto& field) {
        Json shown = Show(field);
        const bool isEmpty = shown.is_null() || (!shown.is_primitive() && shown.empty()) || shown == "";
        if (!isEmpty) json[std::string(name)] = IsSecret(name) ? "(hidden)" : std::move(shown);
    });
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
    } else {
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
}

template <class Record, class Message> std::string ShowConverted(const void* message) {
    return Show(To<Ref<Record>>(*static_cast<const Message*>(message))).dump(2);
}

} // namespace

const std::vector<RecordType>& RecordTypes() {
    static const std::vector<RecordType> types = {
#define RECORD_TYPE(Record, Message) {#Record, &Message::Schema, &ShowConverted<Record, Message>},
        RECORD_CONVERSIONS(RECORD_TYPE)
#undef RECORD_TYPE
    };
    return types;
}

const RecordType& FindRecordType(const std::string& record, const std::string& message) {
    const RecordType* found = nullptr;
    std::string messages;
    for (const RecordType& type : RecordTypes()) {
        if (type.Name != record) continue;
        if (type.Message->Name == message) return type;
        messages += messages.empty() ? "" : ", ";
        messages += type.Message->Name;
        found = &type;
    }
    if (messages.empty()) throw Error("There is no record " + record + "; see `message record`");
    if (!message.empty() || messages.find(',') != messages.npos)
        throw Error(record + " is made of: " + messages);
    return *found;
}

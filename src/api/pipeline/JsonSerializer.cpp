#include "api/pipeline/JsonSerializer.h"

#include "api/records/ApiRoute.h"
#include "api/records/Fields.h"
#include "api/records/Leaderboard.h"
#include "api/records/Lumora.h"
#include "api/records/ServerInfo.h"
#include "core/Errors.h"

#include <nlohmann/json.hpp>

#include <algorithm>

namespace Palvo {
namespace {

using nlohmann::json;
using nlohmann::ordered_json;

bool IsSameName(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return std::tolower(uint8_t(x)) == std::tolower(uint8_t(y)); });
}

template <class T> void Read(const json& value, T& field);

template <class T> void ReadValue(const json& value, std::optional<T>& field) {
    Read(value, field.emplace());
}
template <class T> void ReadValue(const json& value, std::vector<T>& field) {
    for (const json& element : value.get_ref<const json::array_t&>()) Read(element, field.emplace_back());
}
template <class T> void ReadValue(const json& value, T& field) {
    if constexpr (requires { value.get_to(field); }) {
        value.get_to(field);
    } else {
        const auto& members = value.get_ref<const json::object_t&>();
        ForEachField(field, [&](std::string_view name, auto& member) {
            for (const auto& [key, content] : members)
                if (IsSameName(key, name)) Read(content, member);
        });
    }
}
template <class T> void Read(const json& value, T& field) {
    if (!value.is_null()) ReadValue(value, field);
}

template <class T> ordered_json Written(const T& record);
ordered_json Written(const std::string& text) { return text; }
ordered_json Written(DateTime date) { return date.ToIsoString(); }
template <class T> ordered_json Written(const std::vector<T>& list) {
    auto array = ordered_json::array();
    for (const T& element : list) array.push_back(Written(element));
    return array;
}
template <class T> ordered_json Written(const T& record) {
    auto object = ordered_json::object();
    ForEachField(record, [&](std::string_view name, const auto& member) {
        object[std::string(name)] = Written(member);
    });
    return object;
}

} // namespace

template <class Document> Document JsonSerializer::Deserialize(const std::string& text) {
    Document document;
    if (!text.empty()) ReadValue(json::parse(text), document);
    return document;
}
template ApiRoute JsonSerializer::Deserialize(const std::string&);
template EmptyBody JsonSerializer::Deserialize(const std::string&);
template BackendHealth JsonSerializer::Deserialize(const std::string&);
template LeaderboardDto JsonSerializer::Deserialize(const std::string&);
template EmpireLeaderboardDto JsonSerializer::Deserialize(const std::string&);
template SeasonalLeaderboardDto JsonSerializer::Deserialize(const std::string&);
template TerritoryWarsLeaderboardDto JsonSerializer::Deserialize(const std::string&);

std::string JsonSerializer::Serialize(const LumoraBatchEvents& events) { return Written(events).dump(); }

} // namespace Palvo

#include "api/pipeline/JsonSerializer.h"

#include "api/records/ApiRoute.h"
#include "api/records/shop/Lumora.h"
#include "api/records/social/Leaderboard.h"
#include "core/Fields.h"
#include "foundation/ReadJson.h"
#include "foundation/contracts/ServerInfo.h"

#include <nlohmann/json.hpp>

namespace Palvo {
namespace {

using nlohmann::ordered_json;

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
    if (!text.empty()) ReadJson(text, document);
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

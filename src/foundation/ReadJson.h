#pragma once

#include "core/Enumeration.h"
#include "core/Errors.h"
#include "core/Fields.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <cctype>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Reads JSON into plain records, whose fields are the members. Names are compared without regard to case,
// unknown members are skipped, and a missing one leaves its field as it was made. Members of enumerations are
// names or numbers, and a pair is written ["Gold", 500].
namespace Palvo {
namespace Detail {

inline bool IsSameName(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return std::tolower(uint8_t(x)) == std::tolower(uint8_t(y)); });
}

template <class T> void ReadJsonValue(const nlohmann::json& value, std::optional<T>& field);
template <class T> void ReadJsonValue(const nlohmann::json& value, std::vector<T>& field);
template <class A, class B> void ReadJsonValue(const nlohmann::json& value, std::pair<A, B>& field);
template <Enumeration E> void ReadJsonValue(const nlohmann::json& value, E& field);

template <class T> void ReadJsonValue(const nlohmann::json& value, T& field) {
    if constexpr (requires { value.get_to(field); }) {
        value.get_to(field);
    } else {
        const auto& members = value.get_ref<const nlohmann::json::object_t&>();
        ForEachField(field, [&](std::string_view name, auto& member) {
            for (const auto& [key, content] : members)
                if (IsSameName(key, name) && !content.is_null()) ReadJsonValue(content, member);
        });
    }
}
template <class T> void ReadJsonValue(const nlohmann::json& value, std::optional<T>& field) {
    ReadJsonValue(value, field.emplace());
}
template <class T> void ReadJsonValue(const nlohmann::json& value, std::vector<T>& field) {
    for (const nlohmann::json& element : value.get_ref<const nlohmann::json::array_t&>()) {
        T& added = field.emplace_back();
        if (!element.is_null()) ReadJsonValue(element, added);
    }
}

template <class A, class B> void ReadJsonValue(const nlohmann::json& value, std::pair<A, B>& field) {
    ReadJsonValue(value.at(0), field.first);
    ReadJsonValue(value.at(1), field.second);
}
template <Enumeration E> void ReadJsonValue(const nlohmann::json& value, E& field) {
    if (!value.is_string()) {
        field = E(value.get<int32_t>());
    } else {
        const auto member = Parse<E>(value.get_ref<const std::string&>());
        if (!member) throw Error(value.dump() + " is no " + TableOf<E>().TypeName());
        field = *member;
    }
}

} // namespace Detail

// Throws an exception of the JSON library for a text that does not fit.
template <class Record> void ReadJson(const std::string& text, Record& record) {
    Detail::ReadJsonValue(nlohmann::json::parse(text), record);
}

} // namespace Palvo

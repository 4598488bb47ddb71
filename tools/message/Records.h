#pragma once

#include "core/Ref.h"
#include "protocol/Schema.h"

#include <nlohmann/json.hpp>

#include <string>
#include <typeindex>
#include <vector>

// What the client makes of messages.
struct RecordType {
    std::string Name;
    const Palvo::Communication::MessageSchema* Message;
    std::type_index Type;
    Palvo::Ref<const void> (*Make)(const void* message);
    nlohmann::ordered_json (*ToJson)(const void* record);

    std::string Show(const void* message) const { return ToJson(Make(message).get()).dump(2); }
};
// As JSON, with the names of kinds.
nlohmann::ordered_json ShowRecord(std::type_index type, const void* record);

const std::vector<RecordType>& RecordTypes();
constexpr int RecordPartCount = 4; // as many as CMakeLists.txt compiles
template <int Part> void AddRecordTypes(std::vector<RecordType>& types);

// Throws an Error if there is no such record, or if it is made of several messages and none of them is named.
const RecordType& FindRecordType(const std::string& record, const std::string& message);

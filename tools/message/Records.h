#pragma once

#include "protocol/Schema.h"

#include <string>
#include <vector>

// What the client makes of messages.
struct RecordType {
    std::string Name;
    const Palvo::Communication::MessageSchema* Message;
    std::string (*Show)(const void* message); // as JSON, with the names of kinds
};

const std::vector<RecordType>& RecordTypes();

// Throws an Error if there is no such record, or if it is made of several messages and none of them is named.
const RecordType& FindRecordType(const std::string& record, const std::string& message);

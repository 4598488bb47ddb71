#include "Records.h"

#include "core/Errors.h"

#include <algorithm>
#include <utility>

using namespace Palvo;

const std::vector<RecordType>& RecordTypes() {
    static const auto types = []<int... Part>(std::integer_sequence<int, Part...>) {
        std::vector<RecordType> all;
        (AddRecordTypes<Part>(all), ...);
        return all;
    }
    (std::make_integer_sequence<int, RecordPartCount>());
    return types;
}

nlohmann::ordered_json ShowRecord(std::type_index type, const void* record) {
    return std::ranges::find(RecordTypes(), type, &RecordType::Type)->ToJson(record);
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

#include "Faults.h"

#include <charconv>
#include <utility>

namespace LocalServer {

bool Faults::Set(const std::string& name, const std::string& value) {
    int number = 0;
    const bool isNumber = std::from_chars(value.data(), value.data() + value.size(), number).ptr ==
                              value.data() + value.size() &&
                          !value.empty() && number >= 0;
    if (name == "off") {
        Clear();
    } else if (name == "path") {
        StatusPath = value;
    } else if (name == "ping") {
        PingBody = value;
    } else if (name == "downtime") {
        const size_t slash = value.find('/');
        DowntimeSeconds = isNumber ? number : 0;
        if (slash == value.npos) return isNumber;
        DowntimeStart = value.substr(0, slash);
        DowntimeEnd = value.substr(slash + 1);
    } else if (!isNumber) {
        return false;
    } else if (name == "latency") {
        Latency = std::chrono::milliseconds(number);
    } else if (name == "slow") {
        Slowness = std::chrono::milliseconds(number);
    } else if (name == "arrives") {
        Lateness = std::chrono::seconds(number);
    } else if (name == "holds") {
        Holds = number != 0;
    } else if (name == "lost") {
        LostAnswers = number;
    } else if (name == "mute") {
        MuteAnswers = number;
    } else if (name == "dead") {
        DeadUntil = std::chrono::steady_clock::now() + std::chrono::milliseconds(number);
    } else if (name == "hangup") {
        HangsUp = number != 0;
    } else if (name == "status") {
        Status = number;
    } else if (name == "gateway") {
        Gateway = number;
    } else if (name == "count") {
        StatusCount = number;
    } else if (name == "unreadable") {
        Unreadable = number != 0;
    } else if (name == "overload") {
        IsNearOverload = number != 0;
        IsOverloaded = false;
    } else if (name == "upgrade") {
        UpgradeRequired = number != 0;
    } else if (name == "manifest") {
        Manifest = number;
    } else if (name == "bare") {
        BareAnswers = number;
    } else if (name == "cut") {
        CutBundles = number;
    } else if (name == "rough") {
        Roughness = number;
    } else if (name == "reluctant") {
        Reluctance = number;
    } else {
        return false;
    }
    return true;
}

void Faults::CountCommand(const std::string& command) {
    IsOverloaded = IsNearOverload;
    if (Reluctance && _refused.insert(command).second) Status = Reluctance, StatusCount = 1;
    if (!Roughness || ++_commands % Roughness) return;
    const int turn = _commands / Roughness % 4;
    if (turn == 0) Slowness = std::chrono::seconds(4);
    if (turn == 1) MuteAnswers = HangsUp = true;
    if (turn == 2) Gateway = 502, StatusCount = 1;
    if (turn == 3) Lateness = std::chrono::seconds(3);
}

bool Faults::IsNextOf(int& left, const std::string& path) const {
    if (left <= 0 || path.find(StatusPath) == path.npos) return false;
    --left;
    return true;
}

std::chrono::seconds Faults::LatenessOf(const std::string& path) {
    return path.find(StatusPath) == path.npos ? std::chrono::seconds(0) : std::exchange(Lateness, {});
}

std::chrono::milliseconds Faults::DelayOf(const std::string& path) {
    if (path.find(StatusPath) == path.npos) return Latency;
    return Latency + std::exchange(Slowness, {});
}

std::optional<int> Faults::Next(int status, const std::string& path) {
    if (!status || StatusCount == 0 || path.find(StatusPath) == path.npos) return std::nullopt;
    if (StatusCount > 0) --StatusCount;
    return status;
}

} // namespace LocalServer

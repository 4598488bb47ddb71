#include "Commands.h"

namespace LocalServer {
namespace {

std::string NameOf(const Request& command) {
    return command.Method + " " + command.Path + " " + std::to_string(std::hash<std::string>()(command.Body));
}

} // namespace

void Commands::Hold(const Request& command, std::function<void()> carryOut) {
    _held.emplace_back(NameOf(command), std::move(carryOut));
}

void Commands::Release() {
    for (const auto& [name, carryOut] : std::exchange(_held, {})) carryOut();
}

void Commands::NoteDone(const Request& command) { _done += "done " + NameOf(command) + "\n"; }

std::string Commands::Tell() {
    std::string told;
    for (const auto& [name, carryOut] : _held) told += "held " + name + "\n";
    return told + std::exchange(_done, "");
}

} // namespace LocalServer

#pragma once

#include "foundation/ReadJson.h"

#include <string>

namespace LocalServer {

std::string ReadFiguresFile(const std::string& name);
std::string ReadPicture(const std::string& name); // of the folder pictures there; empty if there is none

// Reads what a file of local_server/content says into records: what things cost, bring and can do.
//     static const auto kinds = ReadFigures<std::vector<BuildingKind>>("Buildings");
template <class Figures> Figures ReadFigures(const std::string& name) {
    Figures figures;
    Palvo::ReadJson(ReadFiguresFile(name), figures);
    return figures;
}

} // namespace LocalServer

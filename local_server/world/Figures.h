#pragma once

#include "foundation/ReadJson.h"

#include <string>

namespace LocalServer {

std::string ReadFiguresFile(const std::string& name);
// What lies in a folder of local_server/content; empty if there is none of this name.
std::string ReadContent(const std::string& folder, const std::string& name);

// Reads what a file of local_server/content says into records: what things cost, bring and can do.
//     static const auto kinds = ReadFigures<std::vector<BuildingKind>>("Buildings");
template <class Figures> Figures ReadFigures(const std::string& name) {
    Figures figures;
    Palvo::ReadJson(ReadFiguresFile(name), figures);
    return figures;
}

} // namespace LocalServer

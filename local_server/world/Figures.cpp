#include "world/Figures.h"

#include <fstream>
#include <iterator>

namespace LocalServer {

namespace {

std::string Read(const std::string& path) {
    std::ifstream file(FIGURES_FOLDER "/" + path, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(file), {});
}

} // namespace

std::string ReadFiguresFile(const std::string& name) { return Read(name + ".json"); }

std::string ReadContent(const std::string& folder, const std::string& name) {
    // The name comes from outside, and must not lead elsewhere.
    return name.find('/') == name.npos && !name.starts_with('.') ? Read(folder + "/" + name) : "";
}

} // namespace LocalServer

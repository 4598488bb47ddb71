#include "world/Figures.h"

#include <fstream>
#include <iterator>

namespace LocalServer {

std::string ReadFiguresFile(const std::string& name) {
    std::ifstream file(FIGURES_FOLDER "/" + name + ".json", std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(file), {});
}

} // namespace LocalServer

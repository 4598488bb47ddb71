#pragma once

#include <filesystem>
#include <string_view>

namespace Palvo {

// Puts the whole file in its place, or throws and leaves everything as it was. Its folder is made on demand.
void WriteWholeFile(const std::filesystem::path& file, std::string_view data);

} // namespace Palvo

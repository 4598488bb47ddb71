#pragma once

#include <filesystem>
#include <string>
#include <vector>

namespace Palvo {

// Joins files of lines like "KEY = TEXT" into the document of texts that the game reads. References like
// {{KEY}} are replaced by the texts that they name, wherever those stand.
std::string JoinStrings(const std::vector<std::filesystem::path>& files, std::vector<std::string>& faults);

} // namespace Palvo

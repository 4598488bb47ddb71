/*
 * Writes to a neighbouring ".part" file first and renames it only when it is complete.
 */
#include "core/WholeFile.h"

#include "core/Errors.h"

#include <fstream>

namespace Palvo {

void WriteWholeFile(const std::filesystem::path& file, std::string_view data) {
    const std::filesystem::path unfinished = file.string() + ".part";
    try {
        std::filesystem::create_directories(file.parent_path());
        std::ofstream stream(unfinished, std::ios::binary);
        stream.write(data.data(), std::streamsize(data.size()));
        // Closing flushes the buffer, so a late write error shows in the stream before the rename.
        stream.close();
        if (!stream) throw Error("The disk is full or cannot be written");
        std::filesystem::rename(unfinished, file);
    } catch (const std::exception&) {
        // With an error code, a failed removal cannot replace the exception being rethrown.
        std::error_code ignored;
        std::filesystem::remove(unfinished, ignored);
        throw;
    }
}

} // namespace Palvo

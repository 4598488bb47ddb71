// Packs a folder of content as a bundle, shows what a bundle holds, and unpacks it. See docs/bundles.md.
#include "ContentFolder.h"

#include <cstdio>
#include <fstream>
#include <iostream>
#include <map>

using namespace Palvo;
namespace fs = std::filesystem;

namespace {

constexpr const char* usage =
    R"(bundle pack FOLDER [FILE]       packs content/sounds as sounds.bundle, or as FILE
bundle list FILE                shows type, name and size of each asset
bundle extract FILE [FOLDER]    unpacks into a folder, by default one named after the file
)";

// A file is replaced as a whole or not at all.
void Write(const fs::path& path, const std::string& data) {
    // The draft lies beside its target, so the rename stays within one file system and can take
    // the place of an older file in one step.
    const fs::path draft = path.string() + ".part";
    std::ofstream file(draft, std::ios::binary);
    file << data;
    // Closing writes out what is still buffered. The check must come after it, or a disk that
    // fills up with the last bytes would go unnoticed.
    file.close();
    if (!file) {
        fs::remove(draft);
        throw BundleError(path.string() + " cannot be written");
    }
    fs::rename(draft, path);
}

int Pack(const fs::path& folder, fs::path file) {
    // The canonical path gives a name even to a folder like ".": run inside content/sounds, "pack
    // ." writes sounds.bundle.
    const fs::path name = fs::weakly_canonical(folder).filename();
    if (file.empty()) file = name.string() + ".bundle";
    const Content content = ReadContent(folder);
    for (const std::string& fault : content.Faults) std::cerr << fault << "\n";
    // Nothing is written while there are faults, so an older bundle stays as it was.
    if (!content.Faults.empty()) return 1;
    Write(file, PackBundle(content.Assets));
    return 0;
}

// The second path is unused. It is there so that the function fits the table of commands in main.
int List(const fs::path& file, fs::path) {
    for (const Asset& asset : OpenBundle(file.filename(), file).Assets)
        std::printf("%-10s %9zu  %s\n", ToString(asset.Type).c_str(), asset.Data.size(), asset.Name.c_str());
    return 0;
}

int Extract(const fs::path& file, fs::path folder) {
    // The stem drops folders as well as the extension: "out/sounds.bundle" unpacks into "sounds"
    // below the current folder.
    if (folder.empty()) folder = file.stem();
    for (const Asset& asset : OpenBundle(file.filename(), file).Assets) {
        // Write makes no folders, so the one for the type has to exist before it opens its draft.
        fs::create_directories(folder / ToString(asset.Type));
        Write(folder / PathOf(asset), asset.Data);
    }
    return 0;
}

} // namespace

int main(int argc, char** argv) {
    const std::map<std::string, int (*)(const fs::path&, fs::path)> commands = {
        {"pack", Pack}, {"list", List}, {"extract", Extract}};
    // A wrong count of arguments and an unknown command both end here as end() and exit with 2. A
    // command that fails exits with 1.
    const auto command = argc == 3 || argc == 4 ? commands.find(argv[1]) : commands.end();
    if (command == commands.end()) {
        std::cerr << usage;
        return 2;
    }
    try {
        return command->second(argv[2], argc == 4 ? argv[3] : "");
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}

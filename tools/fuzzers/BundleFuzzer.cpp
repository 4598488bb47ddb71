// Opens damaged bundles, and reads what they hold: models, the looks of the map, sounds. Each may be refused.
//
//     export LSAN_OPTIONS=suppressions=tests/leaks.supp:print_suppressions=0
//     build-fuzz/bin/bundle_fuzzer -max_len=100000 -timeout=20 -max_total_time=600
#include "bundles/Bundle.h"
#include "engine/models/ModelLibrary.h"
#include "engine/sound/VorbisStream.h"
#include "modules/map/ground/MapVisualizerConfiguration.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <random>

using namespace Palvo;

// Provided by libFuzzer: its own mutation of bytes, which returns the new size, at most the given
// limit.
extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t most);

namespace {

// Half of the -max_len in the command above, which leaves room for the damage and for what the
// archive adds.
constexpr size_t LargestAsset = 50'000;

Bundle ReadSoundBundle() {
    Bundle bundle;
    for (const char* folder : {"mapping", "models", "sounds"})
        for (const auto& entry :
             std::filesystem::recursive_directory_iterator(std::string(CONTENT_FOLDER "/") + folder)) {
            if (!entry.is_regular_file() || entry.file_size() > LargestAsset) continue;
            const auto& path = entry.path();
            try {
                // AssetAt gets the last folder and the file name:
                // "mapping/Document/NightMapConfig0.json" becomes "Document/NightMapConfig0.json".
                // A file that it refuses with a BundleError is left out of the samples.
                Asset asset =
                    AssetAt(path.parent_path().filename().string() + "/" + path.filename().string());
                std::ifstream file(path, std::ios::binary);
                asset.Data.assign(std::istreambuf_iterator<char>(file), {});
                bundle.Assets.push_back(std::move(asset));
            } catch (const BundleError&) {
            }
        }
    return bundle;
}

// An exception counts as a proper refusal and is dropped. Crashes and reports of the sanitizers
// are no exceptions and still end the run.
template <class Read> void Try(Read read) {
    try {
        read();
    } catch (const std::exception&) {
    }
}

// The type does not tell whether a document holds models or a look of the map, so it is tried as
// both, each in its own Try. Types other than Sound and Document are not read further.
void Use(const Bundle& bundle, const Asset& asset) {
    if (asset.Type == AssetType::Sound)
        Try([&] {
            VorbisStream stream(std::make_shared<const std::string>(asset.Data));
            stream.Read(1 << 16, true);
            // The jump to the middle and the read after it test seeking in a stream that has
            // already been read from.
            stream.Seek(stream.Length() / 2);
            stream.Read(1 << 16, false);
        });
    if (asset.Type != AssetType::Document) return;
    Try([&] {
        ModelLibrary models;
        models.Read(asset.Data);
        // Each recipe has a Try of its own, so one that is refused does not keep the others from
        // being built.
        for (const auto& [name, recipe] : models.Recipes()) Try([&] { models.Build(name, 5); });
    });
    Try([&] {
        // Further documents that the configuration names come from the same damaged bundle. One
        // that is not in it is given as empty text.
        ReadMapConfiguration(asset.Name, [&](const std::string& name) {
            const Asset* found = bundle.Find(AssetType::Document, name);
            return found ? found->Data : "";
        });
    });
}

} // namespace

// Most damage to the archive itself is noticed at once. What stands in it is damaged before it is packed.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t most, unsigned seed) {
    static const Bundle sound = ReadSoundBundle();
    std::minstd_rand random(seed);
    // About one input in three is damaged as plain bytes, archive and all.
    if (size > 2 && random() % 3 == 0) return LLVMFuzzerMutate(data, size, most);
    std::vector<Asset> assets;
    // Bytes that do not open as a bundle leave the list empty, and the next line begins afresh
    // with one sound asset. The same happens about once in twenty times, so that damage does not
    // pile up for good.
    Try([&] { assets = ReadBundle("", {reinterpret_cast<const char*>(data), size}).Assets; });
    if (assets.empty() || random() % 20 == 0) assets = {sound.Assets[random() % sound.Assets.size()]};
    std::string& text = assets[random() % assets.size()].Data;
    const size_t length = text.size();
    // The text is made longer to give the mutation room to insert. It is told the old length as
    // content and the new one as limit, so 1000 bytes can become at most 1100, and the outer
    // resize cuts to what was really used.
    text.resize(length + 100);
    text.resize(LLVMFuzzerMutate(reinterpret_cast<uint8_t*>(text.data()), length, text.size()));
    const std::string packed = PackBundle(std::move(assets));
    // A bundle that does not fit is given up. The data has not been touched yet, so its old size
    // still holds.
    if (packed.size() > most) return size;
    std::copy(packed.begin(), packed.end(), data);
    return packed.size();
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    Try([&] {
        // The outer Try covers a bundle that is refused as a whole. One that opens has its assets
        // used one by one.
        const Bundle bundle = ReadBundle("fuzz", {reinterpret_cast<const char*>(data), size});
        for (const Asset& asset : bundle.Assets) Use(bundle, asset);
    });
    return 0;
}

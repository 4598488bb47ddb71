// Checks the tutorials of the content, so that nobody is led to what there is not.
#include "bundles/Bundle.h"
#include "modules/tutorial/flows/FlowFaults.h"
#include "modules/tutorial/flows/TutorialFlow.h"

#include <iostream>

using namespace Palvo;

namespace {

constexpr const char* usage =
    "flows TUTORIAL.bundle SOUNDS.bundle       names what is wrong with each flow\n";

// Returns the exit status, 1 with faults and 0 without. The count itself would not do: systems
// that keep eight bits of it would show 256 faults as 0.
int Check(const Bundle& tutorial, const Bundle& sounds) {
    int count = 0;
    for (const Asset& asset : tutorial.Assets) {
        // A flow is an asset of type Text. The text of this name is not one and would be reported
        // as faulty.
        if (asset.Type != AssetType::Text || asset.Name == "AssetBundleVersion") continue;
        std::vector<std::string> faults;
        try {
            faults = FaultsOf(TutorialFlow(asset.Data), tutorial, sounds);
        } catch (const std::exception& error) {
            // A flow that cannot even be read counts as one fault, and the check goes on with the
            // next.
            faults.emplace_back(error.what());
        }
        for (const std::string& fault : faults) std::cerr << PathOf(asset) << ": " << fault << "\n";
        count += int(faults.size());
    }
    return count > 0;
}

} // namespace

int main(int argc, char** argv) {
    // An argument like -h shows the usage instead of being opened as a bundle.
    if (argc != 3 || argv[1][0] == '-') {
        std::cerr << usage;
        return 2;
    }
    try {
        return Check(OpenBundle("tutorial", argv[1]), OpenBundle("sounds", argv[2]));
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}

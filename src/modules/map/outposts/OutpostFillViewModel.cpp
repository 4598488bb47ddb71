#include "modules/map/outposts/OutpostFillViewModel.h"

#include "api/records/map/MapEntity.h"

#include <algorithm>

namespace Palvo {

void OutpostFillViewModel::OnPropertyChanged(const std::string& propertyName) {
    ViewModel::OnPropertyChanged(propertyName);
    if (propertyName.find("Token") != propertyName.npos) ViewModel::OnPropertyChanged("Fill");
}

OutpostFillViewModel::Requirements OutpostFillViewModel::TokenRequirements() const {
    return {GetTierOneTokenRequirement(), GetTierTwoTokenRequirement(), GetTierThreeTokenRequirement(),
            GetTierFourTokenRequirement()};
}

void OutpostFillViewModel::SetTokenRequirements(const Requirements& requirements) {
    SetTierOneTokenRequirement(requirements[0]);
    SetTierTwoTokenRequirement(requirements[1]);
    SetTierThreeTokenRequirement(requirements[2]);
    SetTierFourTokenRequirement(requirements[3]);
}

OutpostFillViewModel::Requirements OutpostFillViewModel::RequirementsOf(const MapEntity& outpost) {
    Requirements all{};
    for (uint32_t tier = 1; tier <= all.size(); ++tier) {
        const TierCrateStats* stats = outpost.TieredLoot.Find(tier);
        if (!stats) break;
        std::shift_left(all.begin(), all.end(), 1);
        all.back() = int(stats->TokensRequired);
    }
    return all;
}

// Each tier takes a quarter of the bar, however many tokens that are.
double OutpostFillViewModel::GetFill() const {
    const int count = GetCurrentTokenCount();
    const Requirements requirements = TokenRequirements();
    size_t tier = 0;
    while (tier < 3 && count > requirements[tier]) ++tier;
    const int before = tier ? requirements[tier - 1] : 0, needed = requirements[tier] - before;
    const double share = needed ? std::clamp(double(count - before) / needed, 0., 1.) : 0;
    return 0.25 * (double(tier) + share);
}

} // namespace Palvo

#include "moc_OutpostFillViewModel.cpp"

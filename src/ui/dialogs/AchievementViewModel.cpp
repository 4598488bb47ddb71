#include "ui/dialogs/AchievementViewModel.h"

#include "core/Log.h"

namespace Palvo {

void AchievementViewModel::SetTier(const uint& value) {
    if (_valueTier == value) return;
    _valueTier = value;
    for (const char* name : {"Tier", "IsFirstStarLit", "IsSecondStarLit", "IsThirdStarLit"})
        OnPropertyChanged(name);
}

bool AchievementViewModel::GetIsFirstStarLit() const { return GetTier() > 0; }
bool AchievementViewModel::GetIsSecondStarLit() const { return GetTier() > 1; }
bool AchievementViewModel::GetIsThirdStarLit() const { return GetTier() > 2; }

void AchievementViewModel::OnCollectButtonPressed() {
    RaiseLogged("AchievementViewModel.OnCollectButtonPressed OnCollect event failed!", OnCollect);
}

} // namespace Palvo

#include "moc_AchievementViewModel.cpp"

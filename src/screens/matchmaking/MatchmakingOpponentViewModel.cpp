#include "screens/matchmaking/MatchmakingOpponentViewModel.h"

#include "api/records/base/BaseInfo.h"
#include "ui/Texts.h"

namespace Palvo {

void MatchmakingOpponentViewModel::SetupFromBaseInfo(const BaseInfo& baseInfo) {
    SetScaleValue(1);
    SetShowEmpireInfo(!baseInfo.MatchedEmpireName.empty());
    if (GetShowEmpireInfo()) {
        SetEmpireFlag(int(baseInfo.MatchedEmpireFlagID));
        SetEmpireName(QString::fromStdString(baseInfo.MatchedEmpireName));
    }
    SetOpponentName(QString::fromStdString(baseInfo.MatchedPlayer));
    SetOpponentAvatar(int(baseInfo.MatchedAvatar));
    SetCityName(QString::fromStdString(baseInfo.MatchedCityName));
    GetTextOr(_textProvider, this, baseInfo.MatchedCountry, baseInfo.MatchedCountry)
        .Then(this, [this](const std::string& name) { SetCountryName(QString::fromStdString(name)); });
}

} // namespace Palvo

#include "moc_MatchmakingOpponentViewModel.cpp"

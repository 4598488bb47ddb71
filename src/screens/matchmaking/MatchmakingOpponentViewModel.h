#pragma once

#include "engine/views/ViewModel.h"

namespace Palvo::inline Api::inline Poco {
struct BaseInfo;
}

namespace Palvo {

class ITextProvider;

// The card of the opponent whom a search has found.
class MatchmakingOpponentViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(bool, IsActive, false)
    QUIET_PROPERTY(bool, ShowEmpireInfo, false)
    QUIET_PROPERTY(QString, OpponentName)
    QUIET_PROPERTY(int, OpponentAvatar, 0)
    QUIET_PROPERTY(QString, EmpireName)
    QUIET_PROPERTY(int, EmpireFlag, 0)
    QUIET_PROPERTY(QString, CityName)
    QUIET_PROPERTY(QString, CountryName)
    TRIGGER(FadeOut)
    QUIET_PROPERTY(float, ScaleValue, 1) // grows while the globe comes nearer
public:
    explicit MatchmakingOpponentViewModel(ITextProvider& textProvider) : _textProvider(textProvider) {}

    void SetupFromBaseInfo(const BaseInfo& baseInfo);

private:
    ITextProvider& _textProvider;
};

} // namespace Palvo

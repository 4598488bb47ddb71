#pragma once

#include "engine/views/ViewModel.h"

#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class AlertTypeEnum : int32_t;
}

namespace Palvo {

class IAlertIconService;
enum class MappingState : int32_t;
class MappingStateSignal;

// Tells what the player has gained, once: who confirms it has seen its alert, and goes on to the map.
class MapNoticeViewModel : public ViewModel {
    Q_OBJECT
    Q_PROPERTY(QString Key MEMBER _key CONSTANT) // its texts are KEY.Title and KEY.Text
    Q_PROPERTY(QString Icon MEMBER _icon CONSTANT)
    Q_PROPERTY(QString Tint MEMBER _tint CONSTANT) // a colour of the theme
public:
    Q_INVOKABLE void OnConfirmClick();

protected:
    MapNoticeViewModel(MappingStateSignal& mappingStateSignal, IAlertIconService& alertIconService,
                       std::vector<AlertTypeEnum> alerts, const char* key, const char* icon, const char* tint)
        : _mappingStateSignal(mappingStateSignal), _alertIconService(alertIconService),
          _alerts(std::move(alerts)), _key(key), _icon(icon), _tint(tint) {}
    virtual MappingState Next() const;

private:
    MappingStateSignal& _mappingStateSignal;
    IAlertIconService& _alertIconService;
    const std::vector<AlertTypeEnum> _alerts;
    QString _key, _icon, _tint;
};

// From now on the player can place outposts.
class OutpostUnlockedPopupViewModel final : public MapNoticeViewModel {
    Q_OBJECT
public:
    OutpostUnlockedPopupViewModel(MappingStateSignal& mappingStateSignal,
                                  IAlertIconService& alertIconService);
};

// ... can join an empire.
class EmpireUnlockedPopupViewModel final : public MapNoticeViewModel {
    Q_OBJECT
public:
    EmpireUnlockedPopupViewModel(MappingStateSignal& mappingStateSignal, IAlertIconService& alertIconService);
};

// ... reaches further over the map.
class UpgradedReachPopupViewModel final : public MapNoticeViewModel {
    Q_OBJECT
public:
    UpgradedReachPopupViewModel(MappingStateSignal& mappingStateSignal, IAlertIconService& alertIconService);
};

// A card dealer has given the player a calling card, in the tutorial.
class CallingCardReceivedViewModel final : public MapNoticeViewModel {
    Q_OBJECT
public:
    CallingCardReceivedViewModel(MappingStateSignal& mappingStateSignal, IAlertIconService& alertIconService);

protected:
    MappingState Next() const override;
};

} // namespace Palvo

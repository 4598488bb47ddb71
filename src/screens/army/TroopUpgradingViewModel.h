#pragma once

#include "engine/views/ViewModel.h"
#include "protocol/enumerations/Army.h"

namespace Palvo {

class ICountLerpController;
class ITextProvider;
class Navigator;

// The moment in which a troop reaches its next level. The animation of the view starts the counting.
class TroopUpgradingViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, SoldierName)
    QUIET_PROPERTY(int, TroopType, 0)
    QUIET_PROPERTY(int, Level, 0)
    QUIET_PROPERTY(QString, LevelText)
    OWN_PROPERTY(int, CardsShown, 0)
    OWN_PROPERTY(int, CardsNeededShown, 0)
    QUIET_PROPERTY(QString, CardRatioText)
    QUIET_PROPERTY(float, CardRatio, 0)
    QUIET_PROPERTY(bool, CanUpgrade, false)
    QUIET_PROPERTY(int, HitpointsShown, 0)
    QUIET_PROPERTY(QString, HitpointIncreaseString)
    QUIET_PROPERTY(int, DamagePerHitShown, 0)
    QUIET_PROPERTY(QString, DamagePerHitIncreaseText)
    // A count has come to its end.
    TRIGGER(CardBarTrigger)
    TRIGGER(HitpointTrigger)
    TRIGGER(DamageTrigger)
public:
    struct Upgrade {
        TroopTypeEnum Troop{};
        QString Name;
        int NewLevel = 0;
        int CardsTaken = 0;
        int CardsLeft = 0;
        int NextCards = 0; // that the level after it needs; 0 if there is none
        int HP = 0, IncreaseHP = 0;
        int DPS = 0, IncreaseDPS = 0;
    };

    TroopUpgradingViewModel(ICountLerpController& countLerpController, ITextProvider& textProvider,
                            Navigator& navigator)
        : _count(countLerpController), _textProvider(textProvider), _navigator(navigator) {}

    void Setup(const Upgrade& upgrade);

    Q_INVOKABLE void OnWhiteOut();
    Q_INVOKABLE void StartBarLerp();
    Q_INVOKABLE void StartHitpointLerp();
    Q_INVOKABLE void StartDamageLerp();
    Q_INVOKABLE void OnScreenTapped();

private:
    void ShowLevel(int level);
    void UpdateCardRatioText();

    ICountLerpController& _count;
    ITextProvider& _textProvider;
    Navigator& _navigator;
    Upgrade _upgrade;
    Scope _counting; // of the upgrade on show
};

} // namespace Palvo

#include "screens/army/TroopUpgradingViewModel.h"

#include "screens/Navigator.h"
#include "ui/Texts.h"
#include "ui/contracts/ICountLerpController.h"

#include <algorithm>

namespace Palvo {
namespace {

constexpr float SecondsToTakeCards = 2;
constexpr float SecondsToNextCards = 1.25f;
constexpr float SecondsToCountFigures = 0.15f;

QString WithPlus(int increase) { return "+" + QString::number(increase); }

} // namespace

void TroopUpgradingViewModel::Setup(const Upgrade& upgrade) {
    _counting.Renew();
    _upgrade = upgrade;
    SetSoldierName(upgrade.Name);
    SetTroopType(int(upgrade.Troop));
    SetLevel(upgrade.NewLevel - 1);
    ShowLevel(upgrade.NewLevel - 1);
    SetCardsShown(upgrade.CardsTaken + upgrade.CardsLeft);
    SetCardsNeededShown(upgrade.CardsTaken);
    SetCardRatio(1);
    SetCanUpgrade(true);
    SetHitpointsShown(upgrade.HP);
    SetHitpointIncreaseString(WithPlus(upgrade.IncreaseHP));
    SetDamagePerHitShown(upgrade.DPS);
    SetDamagePerHitIncreaseText(WithPlus(upgrade.IncreaseDPS));
}

void TroopUpgradingViewModel::ShowLevel(int level) {
    GetTextOr(_textProvider, &_counting, "level", "Level")
        .Then(&_counting, [this, level](const std::string& word) {
            SetLevelText(
                QString("%1 <color=#FBED42FF>%2</color>").arg(QString::fromStdString(word)).arg(level));
        });
}

void TroopUpgradingViewModel::OnWhiteOut() { ShowLevel(_upgrade.NewLevel); }

void TroopUpgradingViewModel::SetCardsShown(const int& value) {
    _valueCardsShown = value;
    OnPropertyChanged("CardsShown");
    UpdateCardRatioText();
}

void TroopUpgradingViewModel::SetCardsNeededShown(const int& value) {
    _valueCardsNeededShown = value;
    OnPropertyChanged("CardsNeededShown");
    UpdateCardRatioText();
}

void TroopUpgradingViewModel::UpdateCardRatioText() {
    if (GetCardsNeededShown() > 0)
        return SetCardRatioText(QString("%1/%2").arg(GetCardsShown()).arg(GetCardsNeededShown()));
    GetTextOr(_textProvider, &_counting, "maxed", "MAXED").Then(&_counting, [this](const std::string& text) {
        SetCardRatioText(QString::fromStdString(text).toUpper() + "!");
    });
}

void TroopUpgradingViewModel::StartBarLerp() {
    const auto fill = [this](float from, float to, float seconds) {
        return _count.CountTo(
            &_counting, [this](Decimal share) { SetCardRatio(float(share.ToDouble())); }, Decimal(from),
            Decimal(to), seconds);
    };
    fill(1, 0, SecondsToTakeCards).Then(&_counting, [this, fill] {
        if (_upgrade.CardsLeft == 0 || _upgrade.NextCards == 0) return;
        fill(0, std::min(1.f, float(_upgrade.CardsLeft) / float(_upgrade.NextCards)), SecondsToNextCards);
    });
    _count
        .CountTo(
            &_counting, [this](int32_t cards) { SetCardsShown(cards); }, GetCardsShown(), _upgrade.CardsLeft,
            SecondsToTakeCards)
        .Then(&_counting,
              [this] {
                  SetLevel(_upgrade.NewLevel);
                  SetCanUpgrade(false);
                  if (_upgrade.NextCards > 0)
                      return _count.CountTo(
                          &_counting, [this](int32_t cards) { SetCardsNeededShown(cards); },
                          GetCardsNeededShown(), _upgrade.NextCards, SecondsToNextCards);
                  SetCardsNeededShown(0);
                  return Promise<>::Resolved();
              })
        .Then(&_counting, [this] {
            if (_upgrade.NextCards > 0 && _upgrade.CardsLeft >= _upgrade.NextCards) SetCanUpgrade(true);
            SetCardBarTrigger(true);
        });
}

void TroopUpgradingViewModel::StartHitpointLerp() {
    _count
        .CountTo(
            &_counting, [this](int32_t value) { SetHitpointsShown(value); }, GetHitpointsShown(),
            _upgrade.HP + _upgrade.IncreaseHP, SecondsToCountFigures)
        .Then(&_counting, [this] { SetHitpointTrigger(true); });
}

void TroopUpgradingViewModel::StartDamageLerp() {
    _count
        .CountTo(
            &_counting, [this](int32_t value) { SetDamagePerHitShown(value); }, GetDamagePerHitShown(),
            _upgrade.DPS + _upgrade.IncreaseDPS, SecondsToCountFigures)
        .Then(&_counting, [this] { SetDamageTrigger(true); });
}

void TroopUpgradingViewModel::OnScreenTapped() { _navigator.Open("TrainingGround"); }

} // namespace Palvo

#include "moc_TroopUpgradingViewModel.cpp"
